/*
 * Builds the records of numbered fields that scenes consist of and writes them out as a scene
 * file. makeSceneObject sets the usual values, and readEnemies turns the rows of the enemy table
 * into such records, which serve as patterns by name. SceneMaker copies the patterns, places them
 * and hands the finished list to writeScene. Emitter groups, dives and AIs are looked up by name
 * here, so they must have been named before readEnemies runs.
 */
#include "tools/assetc/stages/SceneObjects.h"

#include <algorithm>

#include "tools/assetc/base/Text.h"

namespace assetc {

namespace {

constexpr int kAboveScreen = 100;  // where enemies appear, so that they fly in; large ones higher

// `first` is the number of the first choice.
int choice(const Table::Row& row, const char* column, const std::vector<std::string>& choices,
           int first, Problems& problems) {
    const auto found = std::find(choices.begin(), choices.end(), row[column]);
    if (found != choices.end()) return first + static_cast<int>(found - choices.begin());
    // The first choice stands in for a wrong one, so the caller still gets a valid number, even
    // where it is the index into kDrops.
    problems.add(row.place(), "\"" + std::string(column) + "\" cannot be \"" + row[column] + "\"");
    return first;
}

}  // namespace

SceneObject makeSceneObject(ObjectClass type, int x, int y) {
    // Every field starts at 0; only those with another usual value are set below.
    SceneObject object{};
    object[kClass] = type;
    object[kFlags] = 2;
    object[kScript] = -1;
    object[kX] = x;
    object[kY] = y;
    object[kAi] = -1;
    object[kDrop] = -1;
    object[kScale] = 100;
    object[kMonster] = 1;
    // The guns of a death burst ask the first object of the scene, whatever it is.
    object[kFireChance] = 100;
    if (type == kScriptClass) object[kCamera] = -1;
    if (type == kCameraClass) {
        object[kMapSpeed] = 100;
        object[kOffset] = -1;
        object[kCamera] = 1;
    }
    return object;
}

void writeScene(zok::DataOutputStreamEx& out, const std::string& name, int number,
                const std::vector<SceneObject>& objects) {
    out.writeUTF(name);
    out.writeInt(number);
    for (int i = 0; i < 3; ++i) out.writeUTF({});

    constexpr struct {
        int ai, flags;
        const char* name;
    } kClasses[] = {{3, 0, "camera"}, {57, 0, "enemy"}, {0, 4, "script"}};
    out.writeShort(std::size(kClasses));
    for (const auto& type : kClasses) {
        out.writeShort(type.ai);
        out.writeChar(0);
        out.writeChar(type.flags);
        out.writeUTF(std::string(type.name));
    }

    out.writeShort(static_cast<int>(objects.size()));
    for (const SceneObject& object : objects) {
        for (int i = 0; i < 3; ++i) out.writeUTF({});
        out.writeShort(0);
        out.writeShort(kFieldCount);
        // A field is known only by its position in the array, so all of them go out, in order, the
        // unused ones too.
        for (const int field : object) out.writeShort(field);
        out.writeChar(0);
    }
    out.writeShort(0);
}

std::map<std::string, SceneObject> readEnemies(Workshop& workshop) {
    const std::string path = workshop.sources + "/scenes/enemies.csv";
    Problems& problems = workshop.problems;
    const Table table(path, readText(path), problems);
    std::map<std::string, SceneObject> enemies;
    for (const Table::Row& row : table.rows()) {
        SceneObject enemy = makeSceneObject(kEnemyClass, 0, 0);
        enemy[kGroup] = workshop.names.find("emitter group", row["enemy"], row.place());
        // The enemy goes by the number of its emitter group, not by one of its own.
        workshop.names.add("enemy", row["enemy"], enemy[kGroup], row.place());
        enemy[kExplosion] = choice(row, "explosion", {"large", "small", "none"}, 0, problems);
        if (!row["drop"].empty()) {
            constexpr Drop kDrops[] = {kFire, kFullFire, kOtherPlane, kAttack};
            // The choice is an index into kDrops, so both lists must keep the same order: "plane"
            // is 2, which gives kOtherPlane. An empty cell leaves the -1 of makeSceneObject.
            enemy[kDrop] =
                kDrops[choice(row, "drop", {"fire", "full fire", "plane", "attack"}, 0, problems)];
        }
        enemy[kDropChance] = row.number("chance", 0, problems);
        enemy[kJewels] = row.number("jewels", 0, problems);
        enemy[kLargeJewels] = row.number("large jewels", 0, problems);
        enemy[kScale] = row.number("scale", 100, problems);
        // In whole numbers the product must come first: 100 * 150 / 100 is 150, while 150 / 100
        // alone would already have lost the half.
        enemy[kOffset] = kAboveScreen * enemy[kScale] / 100;
        enemy[kFireChance] = row.number("shoots", 100, problems);
        enemy[kBars] = 1;
        if (!row["dive"].empty()) {
            enemy[kDiveRow] = workshop.names.find("dive", row["dive"], row.place());
            // Counted from 1, so that the 0 of a new object remains for enemies without a dive:
            // "once" is 1, "pauses" is 3.
            enemy[kDive] = choice(row, "dives", {"once", "again", "pauses"}, 1, problems);
        }
        if (!row["ai"].empty()) {
            enemy[kMonster] = 0;
            enemy[kAi] = workshop.names.find("AI", row["ai"], row.place());
        }
        enemies[row["enemy"]] = enemy;
    }
    return enemies;
}

}  // namespace assetc
