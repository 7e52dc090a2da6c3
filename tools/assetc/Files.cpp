/*
 * Copies the tree under "files/" to the output and parses the JSON files on the way; three of them
 * are also checked against the names and files that they mention. makeFiles picks the check by the
 * file's name. The checks return nothing: what they find goes to the problems that the Workshop
 * shares. checkRequired treats the rows of a table in the same way. Lookups go to the Workshop's
 * names and output, so the answers depend on what has been registered and written before the call.
 */
#include "tools/assetc/Files.h"

#include <filesystem>

#include "core/Constants.h"
#include "tools/assetc/base/Counts.h"
#include "tools/assetc/base/Json.h"
#include "tools/assetc/base/Text.h"

namespace assetc {

namespace {

// The logo form loads all of these.
void checkResourceList(Workshop& workshop, const Json& json) {
    const std::vector<std::string> kinds = {"plist", "music", "png", "jpg", "skeleton"};
    refuseOthers(json, json.root(), kinds, workshop.problems);
    for (const std::string& kind : kinds) {
        const bool skeletons = kind == "skeleton";
        for (const auto& item : list(json, json.root(), kind.c_str(), workshop.problems)) {
            const std::string name = item.IsString() ? item.GetString() : "";
            // Skeletons are looked up among the registered names, the other four kinds among the
            // files of the output.
            if (skeletons) {
                workshop.names.find("skeleton", name, json.placeOf(item));
            } else if (!workshop.output.has(name)) {
                workshop.problems.add(json.placeOf(item), "there is no file \"" + name + "\"");
            }
        }
    }
}

void checkRobots(Workshop& workshop, const Json& json) {
    Problems& problems = workshop.problems;
    // The keys are decimal texts that count from "1" without a gap.
    for (int i = 1; i <= zok::kRobotCount; ++i) {
        const std::string number = std::to_string(i);
        const auto found = json.root().FindMember(number.c_str());
        if (found == json.root().MemberEnd() || !found->value.IsObject()) {
            problems.add(json.placeOf(json.root()), "there is no opponent \"" + number + "\"");
            // Without an object there are no members to read, and the end iterator must not be
            // followed.
            continue;
        }
        const auto& robot = found->value;
        const Place place = json.placeOf(robot);
        for (const char* member : {"id", "country", "picture", "proProp", "score", "planeID"}) {
            if (!robot.HasMember(member) || !robot[member].IsString()) {
                problems.add(place, "the opponent needs the text \"" + std::string(member) + "\"");
            }
        }
        for (const char* member : {"power", "die"}) {
            if (!robot.HasMember(member) || !robot[member].IsInt()) {
                problems.add(place,
                             "the opponent needs the number \"" + std::string(member) + "\"");
            }
        }
        int plane = -1;
        // The number stands in a text: "3" can pass, a bare 3 cannot. isPlane is asked only after
        // readNumber has filled the variable.
        if (!readNumber(text(json, robot, "planeID", problems), plane) || !zok::isPlane(plane)) {
            problems.add(place, "\"planeID\" must be a text from \"0\" to \"" +
                                    std::to_string(zok::kPlaneCount - 1) + "\"");
        }
        workshop.names.find("sprite frame",
                            "flag/" + text(json, robot, "country", problems) + "@2x.png", place);
    }
}

// Of a misspelt one the game would take what the host offers.
void checkSettings(Workshop& workshop, const Json& json) {
    const std::vector<std::string> names = {
        "rankService",        "rankKey",          "gameServices",     "cloudService",
        "geolocationService", "challengeService", "promotionService", "statisticsService",
        "newsPage",           "privacyPage",      "socialPage",       "termsPage",
        "developerCode",      "levelCodePrefix"};
    refuseOthers(json, json.root(), names, workshop.problems);
    // The texts themselves are dropped; the calls are made for what they report.
    for (const std::string& name : names) text(json, json.root(), name.c_str(), workshop.problems);
}

}  // namespace

void makeFiles(Workshop& workshop) {
    const std::filesystem::path folder = workshop.sources + "/files";
    std::error_code missing;
    // Given an error code, the constructor does not throw when the folder is missing, and the loop
    // then has nothing to visit.
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder, missing)) {
        if (!entry.is_regular_file()) continue;
        // Slashes go forward on every platform, so "files/a/b.json" is written as "a/b.json"
        // everywhere.
        const std::string name = std::filesystem::relative(entry.path(), folder).generic_string();
        const std::string content = readText(entry.path().string());
        workshop.output.write(name, content);
        if (entry.path().extension() != ".json") continue;
        // Parsed for its problems even if none of the names below fits. The names are relative to
        // the folder, so a file of the same name in a subfolder gets no further check.
        const Json json(entry.path().string(), content, workshop.problems);
        if (name == "resourceConfig.json") checkResourceList(workshop, json);
        if (name == "123.json") checkRobots(workshop, json);
        if (name == "settings.json") checkSettings(workshop, json);
    }
}

void checkRequired(Workshop& workshop) {
    const std::string path = workshop.sources + "/required.csv";
    const Table table(path, readText(path), workshop.problems);
    for (const Table::Row& row : table.rows()) {
        const std::string& pattern = row["name"];
        // The number takes the place of the first "#": "a_#.png" from 1 to 3 asks for "a_1.png",
        // "a_2.png" and "a_3.png".
        const size_t hole = pattern.find('#');
        const int first = row.number("first", 0, workshop.problems);
        int last = first;
        // If readLast does not take the cell, it is read as a plain number with the first one as
        // its default, which makes a single pass.
        if (!readLast(row["last"], first, last)) {
            last = row.number("last", first, workshop.problems);
        }
        for (int i = first; i <= last; ++i) {
            std::string name = pattern;
            if (hole != std::string::npos) name.replace(hole, 1, std::to_string(i));
            const std::string& kind = row["kind"];
            if (kind != "file") {
                workshop.names.find(kind, name, row.place());
            } else if (!workshop.output.has(name)) {
                workshop.problems.add(row.place(), "there is no file \"" + name + "\"");
            }
        }
    }
}

}  // namespace assetc
