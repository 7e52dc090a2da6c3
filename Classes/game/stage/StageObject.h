#pragma once

#include <array>
#include <cstdint>

namespace zok {

// The numbered fields of an object of the editor scene. Cameras give some of them other meanings.
namespace field {
enum : int {
    kClass = 1,
    kFlags = 2,
    kScript = 5,
    kX = 7,
    kY = 8,  // from the scene's top
    kBoxLeft = 9,
    kBoxTop = 10,
    kBoxRight = 11,
    kBoxBottom = 12,

    // --- cameras
    kMapSpeed = 14,        // per cent
    kScrollSpeed = 15,     // hundredths of a point a frame; -1 keeps it
    kMapSpeedAtOnce = 16,  // 1 when the camera is reached, 0 when its enemies are dead
    kResyncFrames = 18,    // `kBeforeBoss` also announces a boss
    kResyncValue = 19,

    // --- enemies
    kAiRow = 13,
    kSpawnOffset = 15,  // comes after so much more scrolling, and so much higher
    kCamera = 16,       // which waits for it; -1 is none
    kTargetKind = 18,   // -1 cannot be hit; a boss with 4 dies of one bomb
    kImpactRow = 19,
    kDropKind = 20,
    kDropChance = 21,
    kGroup = 22,
    kNoHpBar = 23,
    kExplosion = 24,  // 0 large, 1 small
    kExtraHp = 25,    // per cent
    kScale = 26,      // per cent
    kNoBoss = 27,
    kHpBarSegments = 28,
    kImpactKind = 29,
    kFireChance = 30,
    kJewels0 = 37,
    kJewels1 = 38,

    // --- lairs
    kDiscardsMonsters = 17,
    kLair = 31,
    kMonstersPerWave = 32,
    kMonsterFrames = 33,
    kMonsterGroup = 34,
    kWaves = 35,
    kWaveFrames = 36,

    kCount = 39,
};
}  // namespace field

// A copy of one object of the editor scene. Enemies may outlive their scene, and their index then
// names a stranger; so each takes along what it is.
class StageObject {
public:
    // Copies the object from the scene that is loaded now.
    explicit StageObject(int index);

    int index() const { return index_; }
    int operator[](int field) const { return fields_[field]; }
    // Whether the scene that it was copied from is still the loaded one.
    bool isOfLoadedScene() const;

private:
    int index_;
    unsigned sceneLoad_;
    std::array<int16_t, field::kCount> fields_;
};

}  // namespace zok
