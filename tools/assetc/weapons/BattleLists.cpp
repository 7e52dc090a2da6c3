/*
 * Turns the battle tables into property lists: bullet boxes matched to pictures by pattern, and
 * particle sets numbered in table order. Particle links handed in from outside are grouped by
 * owner in a separate step. Faulty rows go to the shared list of problems and the work goes on. A
 * gun's "ends in" looks up the set names added here, so makeBattleLists must run before guns are
 * read.
 */
#include "tools/assetc/weapons/BattleLists.h"

#include <fnmatch.h>

#include <map>

#include "tools/assetc/base/PropertyLists.h"
#include "tools/assetc/base/Text.h"

namespace assetc {

namespace {

using Array = engine::Value::Array;
using Object = engine::Value::Object;

// The game shows the second set wherever it clears a bullet away.
constexpr size_t kLeastSets = 2;

// The lookup serves as a check and its number is dropped; the path is built from the name alone.
std::string findParticleList(Workshop& workshop, const std::string& list, const Place& place) {
    workshop.names.find("particle list", list, place);
    return "particles/" + list + ".plist";
}

void makeShapes(Workshop& workshop) {
    Problems& problems = workshop.problems;
    const std::string path = workshop.sources + "/battle/bullet-boxes.csv";
    const Table table(path, readText(path), problems);
    std::map<std::string, Object> boxes;
    for (const Table::Row& row : table.rows()) {
        const int width = row.number("width", 0, problems);
        const int height = row.number("height", 0, problems);
        if (width < 1 || height < 1) problems.add(row.place(), "the box has no size");

        // The table may use wildcards: "red*" covers the bullet pictures whose names begin with
        // "red". With flags of 0, "*" also runs across slashes.
        const std::string pattern = "bullets/" + row["pictures"] + ".png";
        bool fitsOne = false;
        for (const Picture* picture : workshop.drawings.in("bullets/")) {
            if (fnmatch(pattern.c_str(), picture->name.c_str(), 0) != 0) continue;
            // Where several rows fit one picture, the last row wins. Dividing by 2.0 keeps odd
            // sizes exact: a width of 7 gives 3.5.
            boxes[picture->name] = {
                {"type", 0}, {"width_half", width / 2.0}, {"height_half", height / 2.0}};
            fitsOne = true;
        }
        if (!fitsOne) problems.add(row.place(), "there is no picture \"" + pattern + "\"");
    }

    Array shapes;
    for (const auto& [name, box] : boxes) shapes.push_back(Object{{"src", name}, {"shape", box}});
    workshop.output.write("shapes.plist", propertyListText(Object{{"shapes", shapes}}));
}

void makeParticleSets(Workshop& workshop) {
    const std::string path = workshop.sources + "/battle/particle-sets.csv";
    const Table table(path, readText(path), workshop.problems);
    Array sets;
    for (const Table::Row& row : table.rows()) {
        Array files;
        for (const std::string& list : parts(row["lists"], '/')) {
            files.push_back(findParticleList(workshop, list, row.place()));
        }
        // The set goes in before it is named, so the numbers count from 1.
        sets.push_back(Object{{"files", files}});
        workshop.names.add("particle set", row["set"], static_cast<int>(sets.size()), row.place());
    }
    if (sets.size() < kLeastSets) {
        workshop.problems.add(table.place(), "the game needs at least two sets");
    }
    workshop.output.write("particles/index.plist", propertyListText(Object{{"particles", sets}}));
}

// Gathers the links of one owner under a single entry. Owners come out by ascending id, their
// links in the order given; an owner without links gets no entry.
Array listOwners(Workshop& workshop, const std::vector<ParticleLink>& links,
                 ParticleLink::Owner kind) {
    std::map<int, Array> byId;
    for (const ParticleLink& link : links) {
        if (link.owner != kind) continue;
        byId[link.id].push_back(Object{{"file", findParticleList(workshop, link.list, link.place)},
                                       {"x", link.x},
                                       {"y", link.y},
                                       {"zOrder", link.depth}});
    }
    Array owners;
    for (const auto& [id, list] : byId) owners.push_back(Object{{"id", id}, {"particles", list}});
    return owners;
}

}  // namespace

void makeBattleLists(Workshop& workshop) {
    makeShapes(workshop);
    makeParticleSets(workshop);
}

void writeParticleLinks(Workshop& workshop, const std::vector<ParticleLink>& links) {
    // The two lists are kept apart because a gun may have the same number as a plane or a group.
    const Object root{{"groups", listOwners(workshop, links, ParticleLink::Group)},
                      {"bullets", listOwners(workshop, links, ParticleLink::Bullet)}};
    workshop.output.write("particles/links.plist", propertyListText(root));
}

}  // namespace assetc
