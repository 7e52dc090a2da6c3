#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace zok {

class DataInputStreamEx;

// What one gun or body is: its picture, what it fires, how many, how fast and how often. Records
// belong to the `BulletManager` and live as long as the process.
//
// The texts named `...Expr` are value expressions, "12" or "12+3": a middle and a range around it.
struct BulletEmitterM {
    // Every other kind is an ordinary bullet.
    enum BulletKind {
        kMissile = 1,
        kHomingOnPlane = 3,
        kLaser = 4,
        kFromPlane = 5,
        kLockedAtOnce = 7,
        kLockedLater = 8,
        kSlowedByHits = 9,
        kTurningLaser = 10,
        kBurstingAtEdge = 11,
    };
    enum Flag {
        kRingStart = 0x2,
        kAnglePerWave = 0x4,
        kAdditive = 0x40,
        kAim = 0x100,
        kPiercing = 0x200,
        kShootable = 0x400,
        kShootableWhileDurable = 0x800,
    };
    // What runs on every bullet.
    enum Effect {
        kFlicker,
        kSpin,
        kPulse,
        kShrinkIn,
        kGrowIn,
        kStretchIn,
        kFade,
        kFastSpin,
        kEffectCount,
    };
    static constexpr int kNoAction = -1;
    static constexpr int kEndless = -1;  // waves
    static constexpr uint32_t kNoTint = 0xFFFFFFFF;
    // Of the numbers in `bulletDieEffects`, 10003 stands for the set of particles 3, and 3 for the
    // emitter record 3.
    static constexpr int kParticleEffectBase = 10000;

    // 12 of "12+3".
    static int getRandomMiddle(const std::string& expression);
    // With "12+3" one of base - 3 to base + 2; without a range the base. Allocates nothing.
    static float getRandomValue(float base, const std::string& expression);

    bool initWithBin(DataInputStreamEx* stream);

    bool has(Flag flag) const { return (flags & flag) != 0; }
    bool firesLaser() const { return bulletKind == kLaser || bulletKind == kTurningLaser; }

    std::string aniFile;  // empty: no picture of its own
    std::string dieSound;
    std::string bulletsPerShotExpr;
    std::string angleExpr;
    std::string spreadExpr;
    std::string waveDelayExpr;
    std::string shotsPerWaveExpr;
    std::string shotDelayExpr;
    std::string bulletImage;     // a sprite frame; for a laser a picture file
    std::string speedExpr;       // tenths of a point per frame
    std::string bulletLifeExpr;  // frames, -1 without limit; also the durability
    uint16_t offsetAngle = 0;
    int index = 0;  // its position in the file
    int aniId = 0;
    int firstWaveDelay = 0;
    int life = 0;  // frames; 0 or less: no limit, and minus the hit points
    int offsetDistance = 0;
    int waveCount = 0;  // -1 without end
    int bulletKind = 0;
    int baseAttack = 0;
    int bulletImageId = 0;    // from 1 on: a row of the bullet pictures, instead of `bulletImage`
    int accelX = 0;           // the switch that silences the plane: 1 does, anything else ends that
    int speedStepFrames = 0;  // 0 never, -1 every frame
    uint32_t color = 0;       // 0xAARRGGBB
    int fireAniId = 0;
    int reservedInt = 0;
    int muzzleAniId = 0;
    float endSpeed = 0;  // points per frame
    float speedStep = 0;
    float scaleX = 0;
    float scaleY = 0;
    int flags = 0;
    std::vector<int> reservedList;
    std::vector<int> bulletDieEffects;
    std::vector<int> bulletEffects;
    std::vector<std::string> sounds;  // the file; perhaps how often, and the frames before each
};

}  // namespace zok
