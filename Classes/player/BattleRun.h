#pragma once

#include <array>
#include <functional>

#include "core/Constants.h"

namespace zok {

// What a battle and the forms around it share. Nothing of it is saved.
class BattleRun {
public:
    enum GameMode { kNormalMode, kBossMode, kEndlessMode, kPvpMode, kActivityMode };
    int gameMode = kNormalMode;  // ranked and live matches are both `kPvpMode`
    int levelDifficulty = 0;     // 0 normal, 1 hard, 2 hell
    int bossDifficulty = 0;
    bool heroModeActive = false;  // the level is one of hero mode

    // --- planes; 0 is none
    int curPlaneShipIndex = 0;      // flown for one of its pieces
    int showcasePlaneId = 0;        // flown on trial, as level 0
    bool flyingTrialPlane = false;  // the fire level has no limit but the highest
    void setCurPlaneShipIndex(int plane) { curPlaneShipIndex = plane; }

    // --- props, by kind
    enum Prop { kPowerProp, kSuperPowerProp, kLifeProp, kBombProp, kShieldProp };
    std::array<bool, 5> propSelected{};  // chosen for the next battle
    std::array<bool, 5> propInUse{};     // taken into this one
    bool lifePropArmed = false;
    bool getPropType(int kind) const { return kind >= 0 && kind < 5 && propSelected[kind]; }
    void setPropType(int kind, bool selected);
    void resetIsPropUse() { propInUse = {}; }

    // --- waves; the battle layer listens while it lives
    int curWave = 0;
    int curWaveSubCount = 0;  // seconds in this wave
    int curPowerWave = 0;     // the plane's fire level plus 1
    std::function<void(int)> waveCallback;
    std::function<void(int)> powerWaveCallback;
    void setCurWave(int wave);
    void setCurPowerWave(int level);

    // --- what the battle counts
    int battleLifeCount = 0;  // spare lives
    int battleKillCount = 0;  // enemies
    int bossesKilled = 0;
    int battleJewelCount = 0;
    int battleScore = 0;

    // --- what lasts longer than one battle
    int winStreak = 0;        // normal levels won without a revive
    int longBattleCount = 0;  // battles of several waves
    // By level, where 0 is the trial flight, and by boss.
    std::array<int, kLastLevel + 1> levelVideoReviveCount{};
    std::array<int, kLastLevel + 1> levelLoseCount{};
    std::array<int, kBossCount> bossVideoReviveCount{};

    // --- between the stage, its objects and the battle layer
    std::array<bool, 200> triggerFlags{};  // raised by scripts, by object
    bool bossPending = false;
    int pendingBossId = 0;

    double pauseStartTime = 0;  // seconds since 1970 when the back key paused the battle; 0 is none
    bool leavingBattle = false;  // effects must not remove themselves any more
};

}  // namespace zok
