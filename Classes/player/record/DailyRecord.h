#pragma once

#include "core/Constants.h"
#include "player/record/Saved.h"

namespace zok {

// What begins anew with the day: the counters behind the daily tasks, the rewards taken today and
// the sign-in.
class DailyRecord : SavedRecord {
public:
    // The counters, by number: 0 normal levels, 1 bosses, 2 endless runs, 3 lottery spins, 4 props
    // bought, 5 stars, 6 plane upgrades, 7 coins spent, 8 jewels spent, 9 coins got, 10 boxes.
    int getDailyNumManager(int counter) const;  // -1 for one that does not exist
    // Adds, and 0 sets the counter back. The stars alone are set to what is given.
    void setDailyNumManager(int counter, int count);

    void setPlayNormalCount(int count) { setDailyNumManager(0, count); }
    void setBeatBossCount(int count) { setDailyNumManager(1, count); }
    void setPlayEndlessCount(int count) { setDailyNumManager(2, count); }
    void setPlayLotteryCount(int count) { setDailyNumManager(3, count); }
    void setBuyPropCount(int count) { setDailyNumManager(4, count); }
    void setStarCount(int count) { setDailyNumManager(5, count); }
    void setUpgradePlaneCount(int count) { setDailyNumManager(6, count); }
    void setCostCoinCount(int count) { setDailyNumManager(7, count); }
    void setCostDiamondCount(int count) { setDailyNumManager(8, count); }
    void setcoinCount(int count) { setDailyNumManager(9, count); }
    void setOpenBoxCount(int count) { setDailyNumManager(10, count); }

    // What the player had when the day began.
    SAVED_SET(int, todayFirstInGameCoinNum, setTodayFirstInGameCoinNum, "firstingamecoin");
    SAVED_SET(int, todayFirstInGameDiamondNum, setTodayFirstInGameDiamondNum, "firstingamediamond");
    SAVED_SET(int, todayFirstInGameStarsNum, setTodayFirstInGameStarsNum, "firstingamestars");

    SAVED_SET(int, todayTaskIndex, setTodayTaskIndex, "dailytaskindex");
    SAVED_BITS(6, isDailyTaskComplete, setDailyTaskComplete, "dailytaskcomplete");
    void resetDailyTaskComplete() { isDailyTaskComplete.clear(); }
    SAVED_BITS(3, isGetAccDailyTaskReward, setAccDailyTaskReward, "accdailytaskreward");
    void resetAccDailyTaskReward() { isGetAccDailyTaskReward.clear(); }

    // The day's gift, "vipzuan", waits for the player.
    SAVED_SET(bool, dailyRewardPending, setDailyRewardPending, "dailyrewardpending");

    SAVED_COUNT(intervalDay, setIntervalDay,
                "everyotherdaypropsub");  // days; some offers take turns
    void resetInervalDay() { intervalDay = 0; }
    Saved<int> showPasslevelCount{this, "showpasslevelcount"};
    void setShowPasslevelCount(int count);  // adds; -1 sets it back

    // The days of the sign-in calendar are numbered from 1.
    SAVED_COUNT(signInIndex, setSignInIndex, "signinindex");  // days signed in
    void resetSignInIndex(int days) { signInIndex = days; }
    void resetSignIn28Days() { signInIndex = 0; }
    SAVED_ONCE(hasSignInToday, setHasSignInToday, "hassignintoday");
    void resetSignInEveryDay() { hasSignInToday = false; }
    SAVED_SET(bool, firstHasShowToday, setFirstHasShowToday, "showsignintoday");
    bool getSignIsTrack(int day) const { return signInReported_(day - 1); }
    void setSignIsTrack(int day) { signInReported_.set(day - 1); }

protected:
    using SavedRecord::load;

private:
    SavedList<int> counters_{this,
                             {"playnormalcount", "beatbosscount", "playendlesscount", "palylottery",
                              "buypropcount", "getstarscount", "upgradeplanecount", "costcoincount",
                              "costdiamondcount", "getcoincount", "openboxcount"}};
    SavedBits<kSignInDays> signInReported_{this, "signIsTrack"};
};

}  // namespace zok
