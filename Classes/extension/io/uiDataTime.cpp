#include "extension/io/uiDataTime.h"

#include <algorithm>

#include "layers/uiTools.h"

void uiDataTime::initAfterReadRms() {
    recordFirstLoginTimeData();

    const int away = uiTools::GetAbsSecs(uiTools::getcurrTime()) - lastOnlineSecs;
    onLineSecond = std::clamp(onLineSecond - away, 0, 3600);
    onLineAccSecond = std::clamp(onLineAccSecond - away, 0, 86400);
}

void uiDataTime::recordFirstLoginTimeData() {
    const int today = uiTools::GetAbsDays(uiTools::getcurrTime());
    if (firstLoginAllDays == 0) {
        firstLoginAllDays = last7AllDays = last28AllDays = lastLoginAllDays = today;
        recordTimeData();
        installDays = curdayLoginCount = curdayShowRateCount = 0;
        return;
    }

    if (today > firstLoginAllDays) installDays = today - firstLoginAllDays;
    if (today > lastLoginAllDays) {
        lastLoginAllDays = today;
        curdayLoginCount = curdayWinCount = curdayFailCount = curdayShowRateCount = 0;
    } else {
        ++curdayLoginCount;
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
    while (!seconds.compare_exchange_weak(left, std::max(0, left - 1))) {
    }
}
