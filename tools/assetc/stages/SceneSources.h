#pragma once

#include <map>
#include <memory>
#include <set>
#include <string>
#include <tuple>
#include <utility>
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

// One scene: a file of "scenes/", or a level in the file of its region.
struct SceneSource {
    std::string name;
    std::shared_ptr<const Json> file;
    const rapidjson::Value* waves = nullptr;  // by name; null: none
    bool isLevel = false;
    std::string start;  // the script that it begins with; empty: none
    std::string sky;
    int fire = 0;  // that enemies of a level leave behind; 0: as chance will have it
};

// What the folder "scenes/" says, before anything is made of it.
struct SceneSources {
    explicit SceneSources(Workshop& workshop);

    std::vector<SceneSource> scenes;  // "start" is the first
    std::set<Flight> flights;

private:
    void readFile(Workshop& workshop, const std::string& path);
    // Writes out the waves that come back from an earlier level.
    void bringBack(Json& file, int level, rapidjson::Value& waves, Problems& problems);

    std::map<std::pair<int, std::string>, rapidjson::Value> written_;  // waves by level and name
};

}  // namespace assetc
