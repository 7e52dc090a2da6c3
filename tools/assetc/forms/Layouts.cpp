/*
 * Writes the JSON layouts under ".csb" names and reports what is wrong in them. Once they are
 * written, a Layout object for each file walks its element tree and then its timeline. The tree
 * has to come first, since it gathers the paths in which the tracks look up their nodes. Pictures
 * and fonts are looked up among what the workshop has already put out or registered, so they must
 * be there before makeLayouts is called. The walk also leaves the names of elements and animations
 * and the shown texts in the workshop.
 */
#include "tools/assetc/forms/Layouts.h"

#include <filesystem>
#include <map>
#include <set>

#include "tools/assetc/base/Json.h"
#include "tools/assetc/base/Text.h"

namespace assetc {

namespace {

// Together with kOfOneType this makes the list handed to refuseOthers, so a new member has to be
// entered in one of the two and its value tested in checkMembers.
const std::vector<std::string> kOfEveryElement = {"type",  "name",    "position", "anchor",
                                                  "size",  "scale",   "rotation", "opacity",
                                                  "color", "visible", "z",        "children"};
// Keyed by the text of "type". An empty list, as for "node", means nothing beyond the common
// members, while a missing key makes the type unknown.
const std::map<std::string, std::vector<std::string>> kOfOneType = {
    {"node", {}},
    {"panel", {"picture", "insets", "clip"}},
    {"sprite", {"picture"}},
    {"button", {"normal", "pressed", "disabled"}},
    {"label", {"text", "font", "fontSize", "align"}},
    {"scroll", {"innerSize", "direction"}},
    {"layout", {"file"}}};
// What a track can change, and what its frames may say of it.
const std::map<std::string, std::set<rapidjson::Type>> kOfTracks = {
    {"position", {rapidjson::kArrayType}},
    {"scale", {rapidjson::kArrayType, rapidjson::kNumberType}},
    {"rotation", {rapidjson::kNumberType}},
    {"opacity", {rapidjson::kNumberType}},
    {"color", {rapidjson::kStringType}},
    {"visible", {rapidjson::kTrueType, rapidjson::kFalseType}},
    {"picture", {rapidjson::kStringType}}};

// The workshop and the JSON are held by reference and must outlive the object. paths_ starts empty
// for each file, since a path means something only within its layout.
class Layout {
public:
    Layout(Workshop& workshop, const std::string& file, const Json& json)
        : workshop_(workshop), file_(file), json_(json) {}

    void check() {
        const rapidjson::Value& root = json_.root();
        refuseOthers(json_, root, {"root", "timeline"}, workshop_.problems);
        if (!root.HasMember("root")) return problem(root, "the layout has no \"root\"");
        checkElement(root["root"], "");
        if (root.HasMember("timeline")) checkTimeline(root["timeline"]);
    }

private:
    void problem(const rapidjson::Value& at, const std::string& sentence) {
        workshop_.problems.add(json_.placeOf(at), sentence);
    }
    std::string textOf(const rapidjson::Value& object, const char* member) {
        return text(json_, object, member, workshop_.problems);
    }

    // `path` leads from the root to the element.
    void checkElement(const rapidjson::Value& element, const std::string& path) {
        // The root goes in with the empty path, so a track can name it with "". It is kept out of
        // the registered names below.
        paths_.insert(path);
        if (!path.empty()) {
            workshop_.names.add("element of \"" + file_ + "\"", path, 0, json_.placeOf(element));
        }
        checkMembers(element);
        for (const char* member : {"picture", "normal", "pressed", "disabled"}) {
            const std::string picture = textOf(element, member);
            // A picture may be a file in the output or a sprite frame, and is a problem only if it
            // is neither. A negative number from ifKnown means that the name is unknown.
            if (!picture.empty() && !workshop_.output.has(picture) &&
                workshop_.names.ifKnown("sprite frame", picture) < 0) {
                problem(element, "there is no picture \"" + picture + "\"");
            }
        }
        workshop_.shownTexts.emplace_back(textOf(element, "text"), json_.placeOf(element));
        for (const auto& [member, kind] : {std::pair("file", "layout"), {"font", "font"}}) {
            const std::string file = textOf(element, member);
            if (file.empty() || workshop_.output.has(file)) continue;
            problem(element, std::string("there is no ") + kind + " \"" + file + "\"");
        }
        for (const auto& child : list(json_, element, "children", workshop_.problems)) {
            std::string name = textOf(child, "name");
            // One without a name is none that others ask for, and may stand beside another.
            if (name.empty()) name = "#" + std::to_string(paths_.size());
            // A child "title" of the root's "panel" gets "panel/title"; the root adds neither a
            // name nor a slash. For an unnamed child the count of paths serves as its number, and
            // that has grown by the time the next one comes.
            checkElement(child, path + (path.empty() ? "" : "/") + name);
        }
    }

    // As "engine/layout/Layout.cpp" reads them.
    void checkMembers(const rapidjson::Value& element) {
        Problems& problems = workshop_.problems;
        const std::string type = textOf(element, "type");
        const auto own = kOfOneType.find(type);
        // Without a known type there is no list of members to compare with, so the other tests are
        // skipped. The children are still checked, by checkElement.
        if (own == kOfOneType.end()) {
            return problem(element, "there is no type \"" + type + "\"");
        }
        std::vector<std::string> read = kOfEveryElement;
        read.insert(read.end(), own->second.begin(), own->second.end());
        refuseOthers(json_, element, read, problems);

        // The values are thrown away here and below: the helpers are called for the problems they
        // report.
        for (const char* member : {"name", "color"}) textOf(element, member);
        for (const char* member : {"rotation", "opacity", "z", "fontSize"}) {
            decimal(json_, element, member, 0, problems);
        }
        for (const char* member : {"visible", "clip"}) yes(json_, element, member, problems);
        for (const char* member : {"position", "anchor", "size", "innerSize"}) {
            numbers(json_, element, member, 2, problems);
        }
        const auto scale = element.FindMember("scale");
        if (scale != element.MemberEnd() && !scale->value.IsNumber()) {
            numbers(json_, element, "scale", 2, problems);
        }
        numbers(json_, element, "insets", 4, problems);
        word(json_, element, "align", {"left", "center", "right"}, problems);
        word(json_, element, "direction", {"vertical", "horizontal", "both"}, problems);
    }

    void checkTimeline(const rapidjson::Value& timeline) {
        Problems& problems = workshop_.problems;
        refuseOthers(json_, timeline, {"fps", "end", "animations", "tracks"}, problems);
        const int end = number(json_, timeline, "end", 0, problems);
        if (end < 1) problem(timeline, "the timeline has no last frame, and somebody waits for it");
        decimal(json_, timeline, "fps", 0, problems);
        for (const auto& animation : members(json_, timeline, "animations", problems)) {
            const auto& range = animation.value;
            workshop_.names.add("animation of \"" + file_ + "\"", animation.name.GetString(), 0,
                                json_.placeOf(animation.name));
            // The order of the tests matters: RapidJSON must hold an array before its size is
            // asked for, and an integer before GetInt. With an end of 60, [30, 30] and [0, 60]
            // pass, while [40, 20] and [50, 61] do not.
            if (!range.IsArray() || range.Size() != 2 || !range[0].IsInt() || !range[1].IsInt() ||
                range[0].GetInt() > range[1].GetInt() || range[1].GetInt() > end) {
                problem(animation.name, "\"" + std::string(animation.name.GetString()) +
                                            "\" lies outside the timeline");
            }
        }
        for (const auto& track : list(json_, timeline, "tracks", problems)) checkTrack(track);
    }

    void checkTrack(const rapidjson::Value& track) {
        Problems& problems = workshop_.problems;
        refuseOthers(json_, track, {"node", "key", "frames"}, problems);
        const std::string node = textOf(track, "node"), key = textOf(track, "key");
        // After a wrong node the track is checked further. A wrong key ends the check, since the
        // key alone tells which values the frames may hold.
        if (paths_.count(node) == 0) problem(track, "there is no element \"" + node + "\"");
        const auto values = kOfTracks.find(key);
        if (values == kOfTracks.end()) {
            return problem(track, "no track can change \"" + key + "\"");
        }
        for (const auto& frame : list(json_, track, "frames", problems)) {
            // For "opacity", [12, 0.5] passes and [12, "half"] does not. "visible" lists two types
            // because RapidJSON has one for true and one for false. A third entry must be a name
            // for which easeNumber gives something other than 0.
            if (!frame.IsArray() || frame.Size() < 2 || !frame[0].IsNumber() ||
                values->second.count(frame[1].GetType()) == 0) {
                problem(track, "a frame is its number and a value for \"" + key + "\"");
            } else if (frame.Size() > 2 &&
                       easeNumber(frame[2].IsString() ? frame[2].GetString() : "") == 0) {
                problem(track, "the way towards a frame is one like \"sineOut\"");
            }
        }
    }

    Workshop& workshop_;
    std::string file_;
    const Json& json_;
    std::set<std::string> paths_;
};

}  // namespace

void makeLayouts(Workshop& workshop) {
    namespace fs = std::filesystem;
    const fs::path folder = workshop.sources + "/layouts";
    std::vector<std::pair<std::string, std::string>> layouts;  // the game's name and the source
    // With an error code, a folder that does not exist gives no files instead of an exception.
    std::error_code missing;
    for (const auto& entry : fs::recursive_directory_iterator(folder, missing)) {
        if (entry.path().extension() != ".json") continue;
        fs::path name = fs::relative(entry.path(), folder);
        // "layouts/shop/main.json" becomes "wqui/shop/main.csb": folders are kept, and
        // generic_string writes forward slashes on every platform.
        layouts.emplace_back("wqui/" + name.replace_extension(".csb").generic_string(),
                             entry.path().string());
    }
    // All of them first: they may hold each other.
    for (const auto& [name, source] : layouts) workshop.output.write(name, readText(source));
    for (const auto& [name, source] : layouts) {
        const Json json(source, readText(source), workshop.problems);
        Layout(workshop, name, json).check();
    }
}

}  // namespace assetc
