#pragma once

#include <set>
#include <string>
#include <tuple>
#include <vector>

#include "tools/assetc/Workshop.h"
#include "tools/assetc/base/Json.h"

namespace assetc {

// An enemy as a wave wants it.
struct Flight {
    std::string enemy;
    std::string way;      // empty: the enemy's own
    std::string colours;  // empty: those of its pictures

    Flight(const Json& json, const rapidjson::Value& group, Problems& problems);
    // Of the emitter group that flies like this: "dart-hook-left", "jade-dart-hook-left".
    std::string group() const;
    bool operator<(const Flight& other) const {
        return std::tie(enemy, way, colours) < std::tie(other.enemy, other.way, other.colours);
    }
};

// One scene in JSON, as the files of "scenes/" have it.
struct SceneSource {
    std::string name;
    std::string path;  // that its problems are reported under
    std::string text;
};

// What the folder "scenes/" says, before anything is made of it: its files, and a scene for each
// row of "regions.csv".
struct SceneSources {
    explicit SceneSources(Workshop& workshop);

    std::vector<SceneSource> scenes;  // "start" is the first
    struct Set {
        std::string name;
        std::string waves;
        Place place;
    };
    std::vector<Set> sets;  // of the regions
    std::set<Flight> flights;

private:
    void readFiles(Workshop& workshop);
    void readRegions(Workshop& workshop);
    void collectFlights(Workshop& workshop);
};

}  // namespace assetc
