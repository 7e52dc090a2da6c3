#pragma once

#include "player/record/Saved.h"

namespace zok {

// The battle pass, which begins anew with the month. It has 20 levels with two rewards each.
class BattlePassRecord : SavedRecord {
public:
    SAVED_SET(int, battlePassLevel, setBattlePassLevel, "battlePassLevel");  // 0 before the first
    void resetBattlePassLevel() { battlePassLevel = 0; }
    SAVED_SUM(killEnemyCount, setKillEnemyCount, "battlePassKillEnemy");
    void resetKillEnemyCount() { killEnemyCount = 0; }
    // The enemies that a level row, from 0, wants; that the next level wants in all; and how many
    // of them are left.
    int getTargetNumByLevel(int row) const;
    int getNexttartgetNum() const;
    int getRestnumOfNextTargerNum() const { return getNexttartgetNum() - killEnemyCount(); }

    SAVED_SET(int, lastEmojiIndex, setLastEmojiIndex, "battlePassLastEmojiIndex");

    // Rewards taken; level L, from 1, has the numbers 2 * L - 2 and 2 * L - 1.
    bool getBattlePassComplete(int reward) const { return taken_(reward); }
    void setBattlePassComplete(int reward) { taken_.set(reward); }
    void resetBattlePassComplete() { taken_.clear(); }
    int getBattlePassCanGetNum() const;  // reached and not taken

    SAVED_SET(int, battlePassMon, setBattlePassMon, "battlePassMon");  // from 1; 0 at first
    static bool isBattlePassOpen();                                    // closed from the 29th on
    // Starts the season of a new month. One wrong date, earlier than the season, changes nothing.
    void checkBattlePassMonth();

protected:
    void load();

private:
    Saved<int> battlePassYear_{this, "battlePassYear"};  // 0 in the saves of earlier versions
    // The month before the season's that the clock has shown since, counted from the year 0; 0 for
    // none.
    Saved<int> earlierMonth_{this, "battlePassEarlierMon"};
    SavedBits<40> taken_{this, "battlePassComplete"};
};

}  // namespace zok
