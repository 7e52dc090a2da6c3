#include "tools/assetc/stages/Scenes.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <utility>

#include "tools/assetc/base/Json.h"
#include "tools/assetc/base/Text.h"
#include "tools/assetc/stages/SceneObjects.h"
#include "tools/assetc/stages/Supplies.h"

namespace assetc {

namespace {

constexpr int kSceneWidth = 1440;
constexpr int kSceneHeight = 19200;
constexpr int kUnit = 32;             // waves start at multiples of it
constexpr int kTallestScreen = 1330;  // what lies lower than this above the start appears at once
constexpr int kScrollPerSecond = 90;
constexpr int kUsualSpeed = 150;   // the same in hundredths of a point a frame
constexpr int kHurry = 2775;       // until a wave's first enemies are due, in 20 frames at most
constexpr int kMostObjects = 200;  // the battle has a mark for each
constexpr const char* kBossWarning = "boss-warning";  // the script that comes with each boss

constexpr int kEntryHeight = 824;  // on a screen of 854, of an enemy without an offset
// On a taller screen a quarter of what it has more lies above that height, the rest below. Up to
// 1040 points nobody is seen to appear; beyond, it happens in the dusk behind the head-up display.
constexpr int kNearerToTop = (1040 - 854) / 4;
constexpr int kFurtherFromFoot = (kTallestScreen - 854) * 3 / 4;

int scrolledIn(double seconds) {
    return static_cast<int>(std::lround(seconds * kScrollPerSecond));
}

// Who is placed above or below the screen is out of sight on tall ones, too. Those who come from
// the side keep their height.
int offsetOutOfSight(int offset, int x) {
    if (x < 0 || x > 480) return offset;
    if (offset > 0) return offset + kNearerToTop;
    return offset < -kEntryHeight ? offset - kFurtherFromFoot : offset;
}

// A lair counts as gone with its first monster, so its camera must come when the last one is out
// and has had some time.
double secondsAtWork(const SceneObject& enemy) {
    if (!enemy[kLair]) return 0;
    const int wave = (enemy[kLairCount] - 1) * enemy[kLairGap];
    return (enemy[kLairWaves] * (wave + enemy[kLairPause]) - enemy[kLairPause]) / 60.0 + 1.5;
}

class SceneMaker {
public:
    SceneMaker(Workshop& workshop, Waves& waves, const std::map<std::string, SceneObject>& enemies,
               const std::map<int, int>& hitPoints, const SceneSource& source, int number)
        : workshop_(workshop),
          waves_(waves),
          enemies_(enemies),
          hitPoints_(hitPoints),
          source_(source),
          json_(*source.file),
          name_(source.name),
          number_(number) {}

    void make();

private:
    void addStart();
    void addWaves();
    void addWave(const std::string& name, const rapidjson::Value& wave, const Place& place);
    void addFire();
    // Gives the row that the last of them appears at.
    int addEnemies(const rapidjson::Value& group, int bottom);
    // All but its place.
    std::optional<SceneObject> readEnemy(const rapidjson::Value& group);
    // Those of a list within the list come together.
    std::vector<std::vector<int>> readPlaces(const rapidjson::Value& group);
    // Whether one of the enemies from this object on is a boss.
    bool hasBoss(size_t firstEnemy) const;
    void addCamera(size_t firstEnemy, int row);
    void addHurry(int bottom);
    std::string text(const rapidjson::Value& object, const char* member) {
        return assetc::text(json_, object, member, workshop_.problems);
    }
    int number(const rapidjson::Value& object, const char* member, int otherwise) {
        return assetc::number(json_, object, member, otherwise, workshop_.problems);
    }
    int script(const std::string& name, const Place& place);
    void write();

    Workshop& workshop_;
    Waves& waves_;
    const std::map<std::string, SceneObject>& enemies_;
    const std::map<int, int>& hitPoints_;  // by emitter group
    const SceneSource& source_;
    const Json& json_;
    const std::string& name_;
    int number_;
    std::vector<SceneObject> objects_;
    std::vector<std::string> scripts_;  // by number, in the order of their first use
    int start_ = kSceneHeight / kUnit;  // of the next wave; waves are stacked upwards
    std::vector<size_t> firsts_;        // the number of each wave's first object
};

void SceneMaker::make() {
    if (!source_.start.empty()) addStart();
    if (source_.waves) addWaves();
    if (objects_.size() > kMostObjects) {
        workshop_.problems.add({json_.name(), 0}, "the scene \"" + name_ + "\" has " +
                                                      std::to_string(objects_.size()) +
                                                      " objects, 200 are the most");
    }
    write();
}

// The object whose script runs as the scene begins. Every battle begins at the foot of the first
// scene, where nothing else may be.
void SceneMaker::addStart() {
    SceneObject object = makeSceneObject(kScriptClass, kSceneWidth / 2, kSceneHeight - kUnit);
    object[kFlags] = 6;  // works wherever the screen is
    object[kScript] = script(source_.start, {json_.name(), 0});
    objects_.push_back(object);
    if (number_ == 0) start_ = 0;
}

// All waves of a level have its name, too. Within it they are called as one likes.
void SceneMaker::addWaves() {
    std::string all;
    for (const auto& wave : source_.waves->GetObject()) {
        const std::string name = (source_.isLevel ? name_ + " " : "") + wave.name.GetString();
        addWave(name, wave.value, json_.placeOf(wave.name));
        all += (all.empty() ? "" : "/") + name;
    }
    if (!source_.isLevel) return;
    waves_.addSet(name_, all, json_.placeOf(*source_.waves));
    if (source_.fire > 0) addFire();
}

void SceneMaker::addFire() {
    const Place place{json_.name(), 0};
    const auto found = enemies_.find("reactor");
    if (found == enemies_.end()) {
        return workshop_.problems.add(
            place, "levels with \"fire\" need a row \"reactor\" in \"scenes/enemies.csv\"");
    }
    SceneObject reactor = found->second;
    reactor[kX] = kSceneWidth / 2;
    if (!addSupplies(objects_, firsts_, source_.fire, reactor, hitPoints_)) {
        workshop_.problems.add(place, "in the first two thirds of \"" + name_ +
                                          "\" too few enemies come for its \"fire\"");
    }
}

void SceneMaker::addWave(const std::string& name, const rapidjson::Value& wave,
                         const Place& place) {
    if (!wave.IsObject()) return workshop_.problems.add(place, "a wave is written in braces");
    refuseOthers(json_, wave, {"script", "enemies"}, workshop_.problems);
    const std::string scriptName = text(wave, "script");
    const int bottom = start_ * kUnit;
    waves_.addWave(name, number_, start_, place);
    firsts_.push_back(objects_.size());
    if (!scriptName.empty()) {
        SceneObject object = makeSceneObject(kScriptClass, kSceneWidth / 2, bottom - kUnit);
        object[kFlags] = 10;  // works while it is on the screen
        object[kScript] = script(scriptName, place);
        objects_.push_back(object);
    }

    const size_t first = objects_.size();
    int top = bottom - kTallestScreen;
    for (const auto& group : list(json_, wave, "enemies", workshop_.problems)) {
        top = std::min(top, addEnemies(group, bottom));
    }
    start_ = (top - 1) / kUnit;
    if (top < 0) {
        workshop_.problems.add(place, "the scene has no room left for the wave \"" + name + "\"");
    } else if (objects_.size() > first) {
        if (scriptName == kBossWarning && !hasBoss(first)) {
            workshop_.problems.add(place, "the wave \"" + name +
                                              "\" warns of a boss and has none: a boss needs an "
                                              "\"ai\" in \"scenes/enemies.csv\"");
        }
        addCamera(first, top);
        addHurry(bottom);
    } else if (scriptName.empty()) {
        workshop_.problems.add(place,
                               "the wave \"" + name + "\" has no enemies and would never end");
    }
}

bool SceneMaker::hasBoss(size_t firstEnemy) const {
    return std::any_of(objects_.begin() + static_cast<ptrdiff_t>(firstEnemy), objects_.end(),
                       [](const SceneObject& enemy) { return enemy[kMonster] == 0; });
}

// It holds the scene until all of them are gone. It comes last, with the last of them; so its
// number is never 0, which the battle takes for none.
void SceneMaker::addCamera(size_t firstEnemy, int row) {
    for (size_t i = firstEnemy; i < objects_.size(); ++i) {
        objects_[i][kCamera] = static_cast<int>(objects_.size());
    }
    objects_.push_back(makeSceneObject(kCameraClass, kSceneWidth / 2, row));
}

// `DungeonManager::nextWave` lays a wave's start at the foot of the screen, and an enemy comes when
// its row reaches the top. So on all but the tallest screens the first one is due only after some
// scrolling, which two cameras that wait for nobody shorten.
void SceneMaker::addHurry(int bottom) {
    const auto scrollFrom = [this](int row, int speed) {
        SceneObject camera = makeSceneObject(kCameraClass, kSceneWidth / 2, row);
        camera[kOffset] = speed;
        camera[kCamera] = 0;  // the backdrop keeps its own speed
        objects_.push_back(camera);
    };
    scrollFrom(bottom - kUnit, kHurry);
    // Reached before the first enemy, however far the last quick step goes.
    scrollFrom(bottom - kTallestScreen + kHurry / 100, kUsualSpeed);
}

int SceneMaker::addEnemies(const rapidjson::Value& group, int bottom) {
    int top = bottom;
    const std::optional<SceneObject> enemy = readEnemy(group);
    if (!enemy) return top;

    double at = decimal(json_, group, "at", 0, workshop_.problems);
    const double every = decimal(json_, group, "every", 0, workshop_.problems);
    for (const std::vector<int>& together : readPlaces(group)) {
        const int appears = bottom - kTallestScreen - scrolledIn(at);
        for (const int x : together) {
            SceneObject object = *enemy;
            object[kX] = (kSceneWidth - 480) / 2 + x;
            if (group.HasMember("y")) object[kOffset] = offsetOutOfSight(object[kOffset], x);
            object[kY] = appears + object[kOffset];
            objects_.push_back(object);
            top = std::min(top, appears - scrolledIn(secondsAtWork(object)));
        }
        at += every;
    }
    return top;
}

std::optional<SceneObject> SceneMaker::readEnemy(const rapidjson::Value& group) {
    const Place place = json_.placeOf(group);
    if (!group.IsObject()) {
        workshop_.problems.add(place, "a group of enemies is written in braces");
        return {};
    }
    std::vector<std::string> read = {"enemy", "way",   "colours", "hit points", "x",   "y",
                                     "at",    "every", "count",   "mirrored",   "lair"};
    if (group.HasMember("lair")) read.insert(read.end(), {"apart", "waves", "pause"});
    refuseOthers(json_, group, read, workshop_.problems);
    const std::string kind = text(group, "enemy");
    const auto known = enemies_.find(kind);
    if (known == enemies_.end()) {
        workshop_.problems.add(place, "\"" + kind + "\" has no row in \"scenes/enemies.csv\"");
        return {};
    }

    SceneObject enemy = known->second;
    enemy[kExtraHitPoints] = number(group, "hit points", 0);
    if (group.HasMember("y")) enemy[kOffset] = number(group, "y", 0) - kEntryHeight;
    const Flight flight(json_, group, workshop_.problems);
    enemy[kGroup] = workshop_.names.find("emitter group", flight.group(), place);
    if (const std::string lair = text(group, "lair"); !lair.empty()) {
        enemy[kLair] = 1;
        enemy[kLairGroup] =
            std::exchange(enemy[kGroup], workshop_.names.find("emitter group", lair, place));
        enemy[kLairCount] = number(group, "count", 1);
        enemy[kLairGap] = number(group, "apart", 20);
        enemy[kLairWaves] = number(group, "waves", 1);
        enemy[kLairPause] = number(group, "pause", 60);
        if (enemy[kLairWaves] < 1 || enemy[kMonster] == 0) {
            workshop_.problems.add(place, "a lair has one wave or more, and not of bosses");
        }
    }
    return enemy;
}

std::vector<std::vector<int>> SceneMaker::readPlaces(const rapidjson::Value& group) {
    const Place place = json_.placeOf(group);
    std::vector<std::vector<int>> places;
    const auto add = [&](std::vector<int>& together, const rapidjson::Value& x) {
        if (x.IsInt()) return together.push_back(x.GetInt());
        workshop_.problems.add(place, "an \"x\" is no whole number");
    };
    const auto addAll = [&](const rapidjson::Value& x) {
        std::vector<int>& together = places.emplace_back();
        if (!x.IsArray()) return add(together, x);
        for (const auto& one : x.GetArray()) add(together, one);
    };
    const auto x = group.FindMember("x");
    if (x != group.MemberEnd() && x->value.IsArray()) {
        for (const auto& one : x->value.GetArray()) addAll(one);
    } else if (x != group.MemberEnd()) {
        addAll(x->value);
    }
    if (places.empty()) workshop_.problems.add(place, "the enemies have no \"x\"");

    if (group.HasMember("lair")) return places;  // which counts for itself
    const std::vector<std::vector<int>> once = places;
    for (int more = number(group, "count", 1); more > 1; --more) {
        places.insert(places.end(), once.begin(), once.end());
    }
    return places;
}

int SceneMaker::script(const std::string& name, const Place& place) {
    const auto found = std::find(scripts_.begin(), scripts_.end(), name);
    const int number = static_cast<int>(found - scripts_.begin());
    if (found == scripts_.end()) {
        scripts_.push_back(name);
        workshop_.names.add("script of \"" + name_ + "\"", name, number, place);
    }
    return number;
}

void SceneMaker::write() {
    workshop_.output.write("Scene/" + name_ + ".sc", [&](zok::DataOutputStreamEx& out) {
        writeScene(out, name_, number_, objects_);
    });
}

void readStrengthsAndSets(Workshop& workshop, Waves& waves) {
    const std::string strengthPath = workshop.sources + "/scenes/strengths.csv";
    const Table strengths(strengthPath, readText(strengthPath), workshop.problems);
    for (const Table::Row& row : strengths.rows()) {
        const auto column = [&](const char* name) {
            return row.number(name, 0, workshop.problems);
        };
        waves.addStrength(
            row["strength"],
            {column("hit points"), column("fire"), column("start speed"), column("end speed")},
            row.place());
    }
    const std::string setPath = workshop.sources + "/scenes/sets.csv";
    const Table sets(setPath, readText(setPath), workshop.problems);
    for (const Table::Row& row : sets.rows()) waves.addSet(row["set"], row["waves"], row.place());
}

void writeConfiguration(Workshop& workshop, const std::vector<std::string>& scenes) {
    const std::vector<std::string> animations = workshop.names.all("animation");
    workshop.output.write("Scene/scene.config", [&](zok::DataOutputStreamEx& out) {
        for (int i = 0; i < 4; ++i) out.writeShort(0);
        out.writeShort(static_cast<int>(animations.size()));
        for (const std::string& animation : animations) {
            for (int i = 0; i < 4; ++i) out.writeChar(0);
            out.writeUTF(animation);
        }
        out.writeShort(static_cast<int>(scenes.size()));
        for (const std::string& scene : scenes) {
            out.writeUTF(scene);
            for (int i = 0; i < 3; ++i) out.writeUTF({});
        }
        const std::vector<std::string> pagesOfLight = workshop.names.all("page of light");
        out.writeShort(static_cast<int>(pagesOfLight.size()));
        for (const std::string& page : pagesOfLight) {
            out.writeUTF(page);
            out.writeBoolean(true);
        }
    });
}

}  // namespace

void makeScenes(Workshop& workshop, const SceneSources& sources,
                const std::map<int, int>& hitPoints, Waves& waves) {
    const std::map<std::string, SceneObject> enemies = readEnemies(workshop);
    std::vector<std::string> scenes;
    for (const SceneSource& source : sources.scenes) {
        const int number = static_cast<int>(scenes.size());
        scenes.push_back(source.name);
        workshop.names.add("scene", source.name, number, {source.file->name(), 0});
        SceneMaker(workshop, waves, enemies, hitPoints, source, number).make();
    }
    readStrengthsAndSets(workshop, waves);
    writeConfiguration(workshop, scenes);
    // A list that the game reads and does not use.
    workshop.output.write("Scene/flyer.bin", [](zok::DataOutputStreamEx& out) { out.writeInt(0); });
}

}  // namespace assetc
