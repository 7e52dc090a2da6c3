#pragma once

#include <array>
#include <map>
#include <string>
#include <vector>

#include "tools/assetc/Workshop.h"

namespace assetc {

// What an editor scene says about one thing in it: numbered fields.
constexpr int kFieldCount = 39;

// The numbers of an object's fields, as the battle reads them.
enum Field {
    kClass = 1,
    kFlags = 2,
    kScript = 5,
    kX = 7,
    kY = 8,
    kAi = 13,
    kMapSpeed = 14,
    kOffset = 15,  // how far above the screen an enemy appears; a camera changes the speed with it
    kCamera = 16,  // that waits for an enemy
    kHittable = 18,  // 0 is yes
    kDiveRow = 19,
    kDrop = 20,
    kDropChance = 21,
    kGroup = 22,
    kExplosion = 24,
    kExtraHitPoints = 25,
    kScale = 26,
    kMonster = 27,  // 0 is a boss
    kBars = 28,
    kDive = 29,
    kFireChance = 30,
    kLair = 31,
    kLairCount = 32,  // monsters of a wave
    kLairGap = 33,    // frames between them
    kLairGroup = 34,
    kLairWaves = 35,
    kLairPause = 36,  // frames between the waves
    kJewels = 37,
    kLargeJewels = 38,
};
enum ObjectClass { kCameraClass, kEnemyClass, kScriptClass };
// What an enemy leaves behind: fire, the super form, another plane, an attack in a match.
enum Drop { kFire = 1, kFullFire = 2, kOtherPlane = 3, kAttack = 12 };

using SceneObject = std::array<int, kFieldCount>;

// In its place in the scene, which counts from the upper left corner; all else as usual.
SceneObject makeSceneObject(ObjectClass type, int x, int y);

// The whole file of an editor scene.
void writeScene(zok::DataOutputStreamEx& out, const std::string& name, int number,
                const std::vector<SceneObject>& objects);

// The kinds of enemies by name, from "scenes/enemies.csv". Each has the emitter group of its name.
std::map<std::string, SceneObject> readEnemies(Workshop& workshop);

}  // namespace assetc
