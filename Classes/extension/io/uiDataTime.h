#pragma once

#include <atomic>

// The days on which the game was started, and some countdowns. All but one of the values are kept
// in the record file. Days are counted as `uiTools::GetAbsDays` does.
class uiDataTime {
public:
    // Takes note of this start and catches the countdowns up with the time away.
    static void initAfterReadRms();
    // Sets the time of the last save to now.
    static void recordTimeData();

    // One second of the countdowns; the timer thread calls it.
    static void updataTimeSecond();
    // One second less, down to 0, whatever the other thread does.
    static void countDown(std::atomic<int>& seconds);

    inline static int installDays = 0;  // since the first start
    inline static int firstLoginAllDays = 0;
    inline static int lastLoginAllDays = 0;
    inline static int last7AllDays = 0;
    inline static int last28AllDays = 0;
    inline static int loginDays7 = 0;
    inline static int loginDays28 = 0;

    // These begin anew with each day.
    inline static int curdayLoginCount = 0;
    inline static int curdayWinCount = 0;
    inline static int curdayFailCount = 0;
    inline static int curdayShowRateCount = 0;
    inline static int rateShowAllCount = 0;

    inline static int lastOnlineSecs = 0;  // of the last save; see `uiTools::GetAbsSecs`

    inline static std::atomic<int> onLineSecond{3600};
    inline static std::atomic<int> onLineAccSecond{0};
    inline static std::atomic<int> onLineDragonSecond{0};  // not saved

private:
    static void recordFirstLoginTimeData();
};
