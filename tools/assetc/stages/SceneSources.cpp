#include "tools/assetc/stages/SceneSources.h"

#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

#include <algorithm>
#include <map>
#include <memory>

#include "tools/assetc/base/Text.h"

namespace assetc {

namespace {

using Value = rapidjson::Value;

template <class Visit>
void forEachGroup(const Value& wave, Visit visit) {
    const auto enemies = wave.FindMember("enemies");
    if (enemies == wave.MemberEnd() || !enemies->value.IsArray()) return;
    for (const auto& group : enemies->value.GetArray()) {
        if (group.IsObject()) visit(group);
    }
}

template <class Visit>
void forEachWave(const Value& scene, Visit visit) {
    const auto waves = scene.FindMember("waves");
    if (waves == scene.MemberEnd() || !waves->value.IsObject()) return;
    for (const auto& wave : waves->value.GetObject()) {
        if (wave.value.IsObject()) visit(wave);
    }
}

// The waves of the files by name, from which the regions choose.
class KnownWaves {
public:
    KnownWaves(const std::vector<SceneSource>& scenes, Problems& problems) {
        for (const SceneSource& scene : scenes) {
            const Json& json =
                *scenes_.emplace_back(std::make_unique<Json>(scene.path, scene.text, problems));
            forEachWave(json.root(), [&](const auto& wave) {
                waves_.emplace(wave.name.GetString(), &wave.value);
            });
        }
    }
    const Value* find(const std::string& name) const {
        const auto found = waves_.find(name);
        return found == waves_.end() ? nullptr : found->second;
    }

private:
    std::vector<std::unique_ptr<Json>> scenes_;
    std::map<std::string, const Value*> waves_;
};

// Makes the scene of a region: waves of others, flown by its own enemies in its own colours.
class RegionMaker {
public:
    RegionMaker(Workshop& workshop, const KnownWaves& known, const Table::Row& row)
        : workshop_(workshop), known_(known), row_(row), waves_(rapidjson::kObjectType) {
        for (const std::string& change : parts(row["instead"], '/')) {
            std::vector<std::string> enemies = wordsOf(change);
            if (enemies.size() < 2) {
                workshop.problems.add(row.place(), "nobody flies for \"" + change + "\"");
                continue;
            }
            const std::string from = enemies.front();
            enemies.erase(enemies.begin());
            stands_[from] = {enemies, 0};
        }
    }

    // Gives the list of the waves as they are called here.
    std::string add(const std::string& list) {
        std::string own;
        for (const std::string& wave : parts(list, '/')) {
            const std::string name = row_["region"] + "-" + wave;
            own += (own.empty() ? "" : "/") + name;
            if (!waves_.HasMember(name.c_str())) addWave(name, wave);
        }
        return own;
    }

    SceneSource finish() {
        Value scene(rapidjson::kObjectType);
        scene.AddMember("start", "enter-region", memory());
        scene.AddMember("waves", waves_, memory());
        rapidjson::StringBuffer text;
        rapidjson::Writer<rapidjson::StringBuffer> writer(text);
        scene.Accept(writer);
        // Its problems are those of the row's line.
        const std::string above(static_cast<size_t>(row_.place().line - 1), '\n');
        return {row_["region"], row_.place().file, above + text.GetString()};
    }

private:
    struct StandIns {
        std::vector<std::string> enemies;
        size_t next = 0;
    };

    rapidjson::Document::AllocatorType& memory() { return document_.GetAllocator(); }

    void addWave(const std::string& name, const std::string& model) {
        const Value* found = known_.find(model);
        if (!found) {
            workshop_.problems.add(row_.place(), "there is no wave \"" + model + "\"");
            return;
        }
        Value wave(*found, memory());
        if (wave.HasMember("enemies") && wave["enemies"].IsArray()) {
            for (Value& group : wave["enemies"].GetArray()) dress(group);
        }
        waves_.AddMember(Value(name.c_str(), memory()), wave, memory());
    }

    // Those who stand in for the same enemy take turns, so that they fly together.
    void dress(Value& group) {
        if (!group.IsObject() || !group.HasMember("enemy") || !group["enemy"].IsString()) return;
        std::string enemy = group["enemy"].GetString();
        const auto standIns = stands_.find(enemy);
        if (standIns != stands_.end()) {
            auto& [enemies, next] = standIns->second;
            enemy = enemies[next++ % enemies.size()];
            group["enemy"].SetString(enemy.c_str(), memory());
        }
        const std::vector<const Picture*> pictures = workshop_.drawings.in("actor/" + enemy + "/");
        const std::string colours = pictures.empty() ? "" : row_[pictures[0]->colours];
        if (colours.empty()) return;
        if (!workshop_.drawings.hasColours(colours)) {
            workshop_.problems.add(row_.place(), "there are no colours \"" + colours + "\"");
            return;
        }
        group.AddMember("colours", Value(colours.c_str(), memory()), memory());
    }

    Workshop& workshop_;
    const KnownWaves& known_;
    const Table::Row& row_;
    rapidjson::Document document_;
    Value waves_;
    std::map<std::string, StandIns> stands_;
};

}  // namespace

Flight::Flight(const Json& json, const Value& group, Problems& problems)
    : enemy(text(json, group, "enemy", problems)),
      way(text(json, group, "way", problems)),
      colours(text(json, group, "colours", problems)) {}

std::string Flight::group() const {
    return (colours.empty() ? "" : colours + "-") + enemy + (way.empty() ? "" : "-" + way);
}

SceneSources::SceneSources(Workshop& workshop) {
    readFiles(workshop);
    readRegions(workshop);
    collectFlights(workshop);
}

void SceneSources::readFiles(Workshop& workshop) {
    for (const std::string& path : filesIn(workshop.sources + "/scenes", ".json")) {
        scenes.push_back({baseName(path), path, readText(path)});
    }
    const auto start = std::find_if(scenes.begin(), scenes.end(),
                                    [](const SceneSource& scene) { return scene.name == "start"; });
    if (start == scenes.end()) {
        workshop.problems.add({workshop.sources + "/scenes", 0},
                              "there is no \"start.json\", in which every battle begins");
    } else {
        std::rotate(scenes.begin(), start, start + 1);
    }
}

void SceneSources::readRegions(Workshop& workshop) {
    const std::string path = workshop.sources + "/scenes/regions.csv";
    const std::string text = readText(path);
    if (text.empty()) return;  // a game can do without
    const Table table(path, text, workshop.problems);
    const KnownWaves known(scenes, workshop.problems);
    for (const Table::Row& row : table.rows()) {
        RegionMaker region(workshop, known, row);
        for (const char* set : {"a", "b", "c", "x", "y", "z"}) {
            if (row[set].empty()) continue;
            sets.push_back({row["region"] + "-" + set, region.add(row[set]), row.place()});
        }
        scenes.push_back(region.finish());
    }
}

void SceneSources::collectFlights(Workshop& workshop) {
    for (const SceneSource& scene : scenes) {
        const Json json(scene.path, scene.text, workshop.problems);
        forEachWave(json.root(), [&](const auto& wave) {
            forEachGroup(wave.value, [&](const Value& group) {
                flights.emplace(json, group, workshop.problems);
            });
        });
    }
}

}  // namespace assetc
