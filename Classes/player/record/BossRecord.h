#pragma once

#include "core/Constants.h"
#include "player/record/Saved.h"

namespace zok {

// What the player has done to the bosses, which are numbered from 0, in the three difficulties.
class BossRecord : SavedRecord {
public:
    SAVED_SET(int, findBossIndex, setFindBossIndex, "findbossindex", -1);  // shown first; -1 none
    SAVED_ONCE(firstCompeteBoss, setFirstCompeteBoss, "firstcompeteboss", true);
    SAVED_ONCE(firstBeatBoss, setFirstBeatBoss, "firstbeatboss", true);
    SAVED_BITS(kBossCount, isGetBossReward, setIsGetBossReward, "isgetbossreward");

    bool getIsPassBossMode(int boss, int difficulty) const {
        return hasBit(passed_(boss), difficulty);
    }
    void setIsPassBossMode(int boss, int difficulty) { setBit(passed_, boss, difficulty); }

    // Jewels won from a boss. A number below 0 stands for one more than now.
    int getBossDiffModeGetJewel(int boss, int difficulty) const {
        return jewels_(jewelIndex(boss, difficulty));
    }
    void setBossDiffModeGetJewel(int boss, int difficulty, int count) {
        jewels_.setOrRaise(jewelIndex(boss, difficulty), count);
    }

    // Bosses beaten in a difficulty.
    SavedList<int> diffModeBossDieCount{this, numbered("diffbossdiecount", 3)};
    void setDiffModeBossDieCount(int difficulty) { diffModeBossDieCount.add(difficulty, 1); }
    void resetDiffModeBossDieCount(int count, int difficulty) {
        diffModeBossDieCount.set(difficulty, count);
    }

    // Fights of today, numbered 3 * boss + difficulty.
    bool getBossPlayEvery(int fight) const { return playedToday_(fight); }
    void setBossPlayEvery(int fight) { playedToday_.set(fight); }
    void resetBossPlayEvery() { playedToday_.clear(); }

    std::string getBossIndexKey(int boss) const { return passed_.key(boss); }
    std::string getDiffBossGetJewelKey(int boss, int difficulty) const {
        return jewels_.key(jewelIndex(boss, difficulty));
    }
    std::string getDiffBossDieIndexKey(int difficulty) const {
        return diffModeBossDieCount.key(difficulty);
    }
    // Nothing is stored under it: today's fights are the bits of one value.
    static std::string getEveryBossFightKey(int boss, int difficulty) {
        return "bossEveryDayCount" + std::to_string(boss) + std::to_string(difficulty);
    }

protected:
    using SavedRecord::load;

private:
    static int jewelIndex(int boss, int difficulty) {
        return difficulty >= 0 && difficulty < 3 ? 3 * boss + difficulty : -1;
    }

    SavedList<std::bitset<3>> passed_{this, numbered("passbossmode", kBossCount)};
    SavedList<int> jewels_{this, numbered(numbered("bossjewelcount", kBossCount), 3)};
    SavedBits<3 * kBossCount> playedToday_{this, "BossEveryPlay"};
};

}  // namespace zok
