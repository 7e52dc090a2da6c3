#include "tools/assetc/stages/SceneSources.h"

#include <algorithm>
#include <cstdlib>

#include "tools/assetc/base/Text.h"

namespace assetc {

namespace {

using Value = rapidjson::Value;

constexpr int kWidth = 480;
constexpr char kBringsTheSky[] = "enter-scene";

// Null unless the object has such a member, and it is an object, too.
Value* objectIn(const Json& file, Value& object, const char* member, Problems& problems) {
    if (!file.find(object, member)) return nullptr;
    const auto found = object.FindMember(member);
    if (found->value.IsObject()) return &found->value;
    problems.add(file.placeOf(found->name), "\"" + std::string(member) + "\" is written in braces");
    return nullptr;
}

// The enemies of each wave.
template <class Waves, class Visit>
void forEachSquad(Waves& waves, Visit visit) {
    for (auto& wave : waves.GetObject()) {
        if (!wave.value.IsObject()) continue;
        const auto enemies = wave.value.FindMember("enemies");
        if (enemies != wave.value.MemberEnd() && enemies->value.IsArray()) visit(enemies->value);
    }
}

// Writes out what the waves of a file leave to the compiler: the other half of a mirrored group,
// and the colours of the region.
class WaveCompleter {
public:
    WaveCompleter(Workshop& workshop, Json& file)
        : workshop_(workshop),
          file_(file),
          colours_(objectIn(file, file.document(), "colours", workshop.problems)) {
        if (!colours_) return;
        for (const auto& colour : colours_->GetObject()) {
            const std::string set = text(file, *colours_, colour.name.GetString(), problems());
            if (workshop.drawings.hasColours(set)) continue;
            problems().add(file.placeOf(colour.name), "there are no colours \"" + set + "\"");
        }
    }

    void complete(Value& waves) {
        forEachSquad(waves, [&](Value& groups) {
            for (rapidjson::SizeType i = 0, written = groups.Size(); i < written; ++i) {
                if (!groups[i].IsObject()) continue;
                dress(groups[i]);
                if (yes(file_, groups[i], "mirrored", problems())) {
                    Value other(groups[i], memory());
                    mirror(other);
                    groups.PushBack(other, memory());
                }
            }
        });
    }

private:
    Problems& problems() { return workshop_.problems; }
    rapidjson::Document::AllocatorType& memory() { return file_.document().GetAllocator(); }

    void dress(Value& group) {
        if (!colours_ || group.HasMember("colours")) return;
        const std::string enemy = text(file_, group, "enemy", problems());
        const std::vector<const Picture*> pictures = workshop_.drawings.in("actor/" + enemy + "/");
        if (pictures.empty()) return;
        const auto instead = colours_->FindMember(pictures[0]->colours.c_str());
        if (instead == colours_->MemberEnd()) return;
        group.AddMember("colours", Value(instead->value, memory()), memory());
    }

    void mirror(Value& group) {
        if (const auto x = group.FindMember("x"); x != group.MemberEnd()) mirrorPlaces(x->value);
        const std::string way = text(file_, group, "way", problems());
        const size_t side = way.rfind('-') + 1;  // 0 in "left"
        for (const auto& [here, there] : {std::pair("left", "right"), std::pair("right", "left")}) {
            if (way.substr(side) != here) continue;
            group["way"].SetString((way.substr(0, side) + there).c_str(), memory());
        }
    }

    static void mirrorPlaces(Value& places) {
        if (places.IsInt()) places.SetInt(kWidth - places.GetInt());
        if (!places.IsArray()) return;
        for (Value& place : places.GetArray()) mirrorPlaces(place);
    }

    Workshop& workshop_;
    Json& file_;
    const Value* colours_;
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
    for (const std::string& path : filesIn(workshop.sources + "/scenes", ".json")) {
        readFile(workshop, path);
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

void SceneSources::readFile(Workshop& workshop, const std::string& path) {
    const auto file = std::make_shared<Json>(path, readText(path), workshop.problems);
    Value& root = file->document();
    SceneSource scene;
    scene.file = file;
    scene.sky = text(*file, root, "sky", workshop.problems);
    scene.start = scene.sky.empty() ? text(*file, root, "start", workshop.problems) : kBringsTheSky;

    WaveCompleter completer(workshop, *file);
    const auto add = [&](const std::string& name, Value* waves) {
        scene.name = name;
        scene.waves = waves;
        if (waves) {
            completer.complete(*waves);
            forEachSquad(*scene.waves, [&](const Value& groups) {
                for (const Value& group : groups.GetArray()) {
                    if (group.IsObject()) flights.emplace(*file, group, workshop.problems);
                }
            });
        }
        scenes.push_back(scene);
    };
    const auto objectOf = [&](Value& object, const char* member) {
        return objectIn(*file, object, member, workshop.problems);
    };
    Value* levels = objectOf(root, "levels");
    if (!levels) return add(baseName(path), objectOf(root, "waves"));
    scene.isLevel = true;
    scene.fire = number(*file, root, "fire", 0, workshop.problems);
    if (root.HasMember("fire") && scene.fire < 1) {
        workshop.problems.add({path, 0}, "\"fire\" is 1 or more; leave it out where no guns grow");
    }
    const Value* laterSkies = objectOf(root, "later skies");
    if (laterSkies) {
        for (const auto& sky : laterSkies->GetObject()) {
            if (levels->HasMember(sky.name)) continue;
            workshop.problems.add(file->placeOf(sky.name), "no level here begins with this sky");
            file->find(*laterSkies, sky.name.GetString());  // so this is said once
        }
    }
    for (const auto& level : levels->GetObject()) {
        const std::string number = level.name.GetString();
        if (laterSkies && laterSkies->HasMember(number.c_str())) {
            scene.sky = text(*file, *laterSkies, number.c_str(), workshop.problems);
        }
        Value* waves = objectOf(*levels, number.c_str());
        if (waves) bringBack(*file, std::atoi(number.c_str()), *waves, workshop.problems);
        add("level-" + number, waves);
    }
}

void SceneSources::bringBack(Json& file, int level, Value& waves, Problems& problems) {
    auto& memory = file.document().GetAllocator();
    for (auto& wave : waves.GetObject()) {
        const std::string name = wave.name.GetString();
        if (file.find(wave.value, "from level")) {
            const int from = number(file, wave.value, "from level", 0, problems);
            file.refuseOthers(wave.value, problems);
            const auto found = written_.find({from, name});
            if (found != written_.end()) {
                wave.value.CopyFrom(found->second, memory);
            } else {
                problems.add(file.placeOf(wave.value),
                             "no earlier level " + std::to_string(from) + " has this wave");
            }
        }
        written_[{level, name}].CopyFrom(wave.value, memory);
    }
}

}  // namespace assetc
