#pragma once

#include <bitset>
#include <ctime>
#include <string>

#include "player/record/Saved.h"

namespace zok {

// What has been done in one season of the battle pass.
struct PassSeason {
    // Of a moment in seconds since 1970. Months are counted from the year 0.
    static int monthOf(std::time_t moment);

    bool hasBegun() const { return kills > 0 || taken.any(); }

    int month = 0;  // 0 for no season
    int kills = 0, level = 0;
    std::bitset<40> taken;
};
// It lies in the store as one text.
void readSaved(const std::string& key, PassSeason& season);
void writeSaved(const std::string& key, const PassSeason& season);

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
    // Starts the season of a new month, or goes on with the one that this month had: a phone may
    // have shown a wrong date meanwhile.
    void checkBattlePassMonth();
    // Another phone's season takes the place of the one that its month has here, and waits for that
    // month if it is not this one. What was taken here stays taken.
    void adoptSeason(PassSeason season);

protected:
    void load();

private:
    static constexpr int kEndedSeasons = 4;

    int getMonth() const;          // in which the season has begun
    PassSeason getSeason() const;  // with the earlier month, if there is one
    void setSeason(const PassSeason& season);
    PassSeason findEnded(int month) const;
    void keepEnded(const PassSeason& season);

    Saved<int> battlePassYear_{this, "battlePassYear"};  // 0 in the saves of earlier versions
    // The month before the season's that the clock has shown since; 0 for none.
    Saved<int> earlierMonth_{this, "battlePassEarlierMon"};
    SavedBits<40> taken_{this, "battlePassComplete"};
    // The last in which something was done, the latest first.
    SavedList<PassSeason> ended_{this, numbered("battlePassEnded", kEndedSeasons)};
};

}  // namespace zok
