/*
 * Reads the JSON files of the scenes folder into a list of scenes and a set of the flights that
 * their waves ask for. readFile makes one scene of each level in a file with "levels", and a
 * single scene of a file without. On the way it changes the parsed document itself: bringBack
 * fills in waves of earlier levels, then WaveCompleter adds colours and mirrored groups, and only
 * then are the flights collected. The scenes point into the document and share its ownership,
 * which keeps their waves valid.
 */
#include "tools/assetc/stages/SceneSources.h"

#include <algorithm>
#include <cstdlib>

#include "tools/assetc/base/Text.h"

namespace assetc {

namespace {

using Value = rapidjson::Value;

constexpr int kWidth = 480;
constexpr char kBringsTheSky[] = "enter-scene";

// To be completed. Null unless the object has such a member, and it is an object, too.
Value* objectIn(const Json& file, Value& object, const char* member, Problems& problems) {
    members(file, object, member, problems);  // complains of another kind
    const auto found = object.FindMember(member);
    return found != object.MemberEnd() && found->value.IsObject() ? &found->value : nullptr;
}

// The enemies of each wave.
template <class Waves, class Visit>
void forEachSquad(Waves& waves, Visit visit) {
    for (auto& wave : waves.GetObject()) {
        // Passed over in silence, since SceneMaker::addWave reports a wave that is no object.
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
          colours_(members(file, file.root(), "colours", workshop.problems)) {
        for (const auto& colour : colours_) {
            for (const Value* set : {&colour.name, &colour.value}) {
                const std::string name = set->IsString() ? set->GetString() : "";
                if (workshop.drawings.hasColours(name)) continue;
                problems().add(file.placeOf(colour.name), "there are no colours \"" + name + "\"");
            }
        }
    }

    void complete(Value& waves) {
        forEachSquad(waves, [&](Value& groups) {
            // The size is taken before the loop because mirrored groups are appended to the same
            // array. They still have their "mirrored" member, so visiting them would mirror them
            // again without end.
            for (rapidjson::SizeType i = 0, written = groups.Size(); i < written; ++i) {
                if (!groups[i].IsObject()) continue;
                // Comes before the copy is made, so that the mirrored half gets the same colours.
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
        if (group.HasMember("colours")) return;
        const std::string enemy = text(file_, group, "enemy", problems());
        const std::vector<const Picture*> pictures = workshop_.drawings.in("actor/" + enemy + "/");
        if (pictures.empty()) return;
        // The colours of the first picture stand for the whole enemy. With "colours": {"a": "b"}
        // in the file, a group whose first picture has "a" gets "b"; colours that the file does
        // not list stay as they are.
        const auto instead = colours_.FindMember(pictures[0]->colours.c_str());
        if (instead == colours_.MemberEnd() || !instead->value.IsString()) return;
        // Adding a member takes its value away from the source, so a copy is added and the file's
        // list stays whole for the next group.
        group.AddMember("colours", Value(instead->value, memory()), memory());
    }

    void mirror(Value& group) {
        if (const auto x = group.FindMember("x"); x != group.MemberEnd()) mirrorPlaces(x->value);
        const std::string way = text(file_, group, "way", problems());
        // In "hook-left" the hyphen is at 4, so the side starts at 5. Without a hyphen, rfind
        // gives npos, and adding 1 wraps it to 0.
        const size_t side = way.rfind('-') + 1;  // 0 in "left"
        for (const auto& [here, there] : {std::pair("left", "right"), std::pair("right", "left")}) {
            // Compares with the way as it was read, not with the changed member; otherwise the
            // second round would turn "right" back into "left". A way that ends in neither side is
            // kept.
            if (way.substr(side) != here) continue;
            group["way"].SetString((way.substr(0, side) + there).c_str(), memory());
        }
    }

    static void mirrorPlaces(Value& places) {
        // 100 becomes 380, and -40, left of the screen, becomes 520, as far to the right of it.
        // Lists within lists keep their shape, so those who come together still do.
        if (places.IsInt()) places.SetInt(kWidth - places.GetInt());
        if (!places.IsArray()) return;
        for (Value& place : places.GetArray()) mirrorPlaces(place);
    }

    Workshop& workshop_;
    Json& file_;
    Value::ConstObject colours_;
};

}  // namespace

Flight::Flight(const Json& json, const Value& group, Problems& problems)
    : enemy(text(json, group, "enemy", problems)),
      way(text(json, group, "way", problems)),
      colours(text(json, group, "colours", problems)) {}

std::string Flight::group() const {
    // With neither colours nor way this is the bare name of the enemy, the same that readEnemies
    // looks up.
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
        // Moves "start" to the front and keeps the order of the others: a, b, start, c becomes
        // start, a, b, c. makeScenes numbers scenes by this order, and SceneMaker::addStart treats
        // number 0 as the first.
        std::rotate(scenes.begin(), start, start + 1);
    }
}

void SceneSources::readFile(Workshop& workshop, const std::string& path) {
    const auto file = std::make_shared<Json>(path, readText(path), workshop.problems);
    for (const SceneSource& earlier : scenes) file->borrowFrom(*earlier.file);
    Value& root = file->document();
    SceneSource scene;
    scene.file = file;
    scene.sky = text(*file, root, "sky", workshop.problems);
    // The file's own "start" is read only if it has no sky.
    scene.start = scene.sky.empty() ? text(*file, root, "start", workshop.problems) : kBringsTheSky;

    WaveCompleter completer(workshop, *file);
    // Fills in the one shared `scene` and stores a copy, so what is set outside, such as the sky,
    // carries over from level to level. Without waves the scene is stored all the same.
    const auto add = [&](const std::string& name, Value* waves) {
        scene.name = name;
        scene.waves = waves;
        if (waves) {
            // Must come before the flights are collected, or they would lack the mirrored ways and
            // the region's colours.
            completer.complete(*waves);
            forEachSquad(*scene.waves, [&](const Value& groups) {
                for (const Value& group : groups.GetArray()) {
                    if (group.IsObject()) flights.emplace(*file, group, workshop.problems);
                }
            });
        }
        scenes.push_back(scene);
    };
    if (!root.HasMember("levels")) {
        refuseOthers(*file, root, {"sky", "start", "colours", "waves"}, workshop.problems);
        return add(baseName(path), objectIn(*file, root, "waves", workshop.problems));
    }
    refuseOthers(*file, root, {"sky", "start", "colours", "later skies", "fire", "levels"},
                 workshop.problems);
    Value* levels = objectIn(*file, root, "levels", workshop.problems);
    if (!levels) return;
    scene.isLevel = true;
    scene.fire = number(*file, root, "fire", 0, workshop.problems);
    // 0 also stands for a missing member, so only a "fire" that is really written can be refused
    // for being below 1.
    if (root.HasMember("fire") && scene.fire < 1) {
        workshop.problems.add({path, 0}, "\"fire\" is 1 or more; leave it out where no guns grow");
    }
    const auto laterSkies = members(*file, root, "later skies", workshop.problems);
    for (const auto& sky : laterSkies) {
        if (levels->HasMember(sky.name)) continue;
        workshop.problems.add(file->placeOf(sky.name), "no level here begins with this sky");
    }
    for (const auto& level : levels->GetObject()) {
        const std::string number = level.name.GetString();
        if (laterSkies.HasMember(number.c_str())) {
            // Stays in force for the levels after this one, until another later sky replaces it.
            scene.sky = text(*file, root["later skies"], number.c_str(), workshop.problems);
        }
        Value* waves = objectIn(*file, *levels, number.c_str(), workshop.problems);
        // Must run before add completes the waves, because it records them as written. A completed
        // copy would be completed again: a mirrored group and its other half would become four,
        // and the colours of the earlier region would stay, since dress leaves groups that have
        // some alone.
        if (waves) bringBack(*file, std::atoi(number.c_str()), *waves, workshop.problems);
        add("level-" + number, waves);
    }
}

void SceneSources::bringBack(Json& file, int level, Value& waves, Problems& problems) {
    auto& memory = file.document().GetAllocator();
    // No step in the loop head: erasing a wave already gives the iterator to the next one.
    for (auto wave = waves.MemberBegin(); wave != waves.MemberEnd();) {
        const std::string name = wave->name.GetString();
        if (wave->value.IsObject() && wave->value.HasMember("from level")) {
            const int from = number(file, wave->value, "from level", 0, problems);
            refuseOthers(file, wave->value, {"from level"}, problems);
            const auto found = written_.find({from, name});
            if (found == written_.end()) {
                problems.add(file.placeOf(wave->value),
                             "no earlier level " + std::to_string(from) + " has this wave");
                wave = waves.EraseMember(wave);
                continue;
            }
            // Replaces the whole wave, "from level" included, by a deep copy, so that completing
            // it leaves the recorded one unchanged.
            wave->value.CopyFrom(found->second, memory);
        }
        // Waves that were brought back are recorded under this level, too, so level 3 can take
        // from level 2 what that took from level 1. The record outlasts the file, so later files
        // can draw on it.
        written_[{level, name}].CopyFrom(wave->value, memory);
        ++wave;
    }
}

}  // namespace assetc
