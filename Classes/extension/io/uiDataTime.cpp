/*
 * Keeps the day counts and the countdowns going across starts. The start-up pass counts the login
 * first, then takes the time since the last save off the countdowns; from then on they fall by
 * single seconds.
 */
#include "extension/io/uiDataTime.h"

#include <algorithm>
#include <climits>
#include <cstdint>

#include "layers/uiTools.h"

void uiDataTime::initAfterReadRms() {
    recordFirstLoginTimeData();

    const int64_t away = int64_t{uiTools::GetAbsSecs(uiTools::getcurrTime())} - lastOnlineSecs;
    // With 3000 seconds left and 1000 away, 2000 remain. If the clock was set back, `away` is
    // negative and the upper bound keeps the countdown within its hour.
    onLineSecond = int(std::clamp<int64_t>(onLineSecond - away, 0, 3600));
    onLineAccSecond = int(std::clamp<int64_t>(onLineAccSecond - away, 0, 86400));
}

void uiDataTime::recordFirstLoginTimeData() {
    const int today = uiTools::GetAbsDays(uiTools::getcurrTime());
    if (firstLoginAllDays == 0) {
        firstLoginAllDays = last7AllDays = last28AllDays = lastLoginAllDays = today;
        recordTimeData();
        installDays = curdayLoginCount = curdayShowRateCount = 0;
        return;
    }

    if (today > firstLoginAllDays) installDays = today - std::max(0, firstLoginAllDays);
    if (today > lastLoginAllDays) {
        lastLoginAllDays = today;
        curdayLoginCount = curdayWinCount = curdayFailCount = curdayShowRateCount = 0;
    } else {
        if (curdayLoginCount < INT_MAX) ++curdayLoginCount;
    }
}

void uiDataTime::recordTimeData() {
    lastOnlineSecs = uiTools::GetAbsSecs(uiTools::getcurrTime());
}

void uiDataTime::updataTimeSecond() {
    countDown(onLineSecond);
    countDown(onLineAccSecond);
    countDown(onLineDragonSecond);
}

void uiDataTime::countDown(std::atomic<int>& seconds) {
    int left = seconds;
    // A failed exchange reloads `left`, so a change by another thread is not lost. 1 becomes 0,
    // and 0 stays 0.
    while (!seconds.compare_exchange_weak(left, std::max(1, left) - 1)) {
    }
}
