#pragma once

#include <array>
#include <optional>
#include <string>

#include "core/Constants.h"

namespace zok {

// The player's progress as the cloud keeps it: one JSON object with always the same keys.
struct StorageDataKit {
    static constexpr int kProps = 5, kWingmen = kWingmanCount, kDifficulties = 3;
    static constexpr int kFragments = 4, kBattlePassRewards = 40;
    static constexpr int kCounters = 20;

    struct Plane {
        int shipCount = 0;
        bool unlocked = false;
        int levelLimit = 0, powerLevel = 0, dodgeLevel = 0, advanceLevel = 0;
    };
    struct Wingman {
        bool unlocked = false;
        int levelLimit = 0, levelCount = 0;
    };
    struct Boss {
        bool rewardTaken = false;
        std::array<bool, kDifficulties> passed{};
        std::array<int, kDifficulties> jewels{};
    };

    // What the text lacks, or has of another kind, keeps its first value. A text that is no object
    // is logged.
    static StorageDataKit parse(const std::string& text);
    // The same of a copy that a service may have put into another form: also 22.0 and "22" are 22,
    // and 1 is true. Only null and "" keep the first value. Nothing when another value cannot be
    // read, as whoever took over the rest would lose it, and for a text that is no record.
    static std::optional<StorageDataKit> parseLoosely(const std::string& text);
    // Compact, with every key.
    std::string toJson() const;
    // Tells records apart by what a device that takes one over sends back as it was: all but the
    // time, and the battle pass, which begins anew with each month.
    std::string getFingerprint() const;
    // With every level, id and count at the nearest value that the game has.
    StorageDataKit withinRanges() const;

    int topLevel = 1, heroTopLevel = 1;
    int coins = 0, jewels = 0, titanDebris = 0, normalBoxes = 0, epicBoxes = 0;
    std::array<int, kProps> props{};
    std::array<Plane, kPlaneCount> planes{};
    std::array<Wingman, kWingmen> wingmen{};
    std::array<int, kFragments> fragments{};

    std::string mergeCoins;
    int bestMergePlane = 0;
    std::string parking;

    int endlessHighWave = 0, endlessWaveIndex = 0;
    std::string boxStatus;
    double boxTime = 0;
    int queuedBox = 0;

    int bossIndex = -1;
    std::array<Boss, kBossCount> bosses{};

    int pvpCoins = 0, pvpStars = 0, pvpWins = 0, pvpMatches = 0;

    std::array<bool, kBattlePassRewards> battlePassTaken{};
    int battlePassKills = 0, battlePassLevel = 0;
    std::string starRewards;
    std::array<std::array<bool, kAchievementCount>, kAchievementLevels> achievements{};
    std::array<int, kCounters> counters{};  // what the achievements count

    int time = 0;          // when it was built, in seconds since 1970
    int gameEndCount = 0;  // battles
};

}  // namespace zok
