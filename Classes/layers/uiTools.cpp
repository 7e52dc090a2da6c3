#include "layers/uiTools.h"

#include "engine/base/Clock.h"
#include "extension/io/uiDataTime.h"

namespace {

constexpr int kSecondsOfDay = 86400;
constexpr int kLongestPlay = 3599;  // days that still fit into the seconds

bool isLeapYear(int year) {
    return year % 400 == 0 || (year % 4 == 0 && year % 100 != 0);
}

}  // namespace

MyDate uiTools::getcurrTime() {
    const std::tm now = engine::Clock::localTime();
    return {now.tm_year + 1900, now.tm_mon + 1, now.tm_mday, now.tm_hour,
            now.tm_min,         now.tm_sec,     now.tm_yday, now.tm_wday};
}

int uiTools::GetAbsDays(const MyDate& date) {
    static constexpr int kDaysOfMonths[] = {31, 28, 31, 30, 31, 30, 31, 31, 30, 31, 30, 31};
    const int years = date.year - 1;
    int days = 365 * years + years / 4 - years / 100 + years / 400;
    for (int month = 1; month < date.month; ++month) days += kDaysOfMonths[month - 1];
    if (date.month > 2 && isLeapYear(date.year)) ++days;
    return days + date.day - 1;
}

int uiTools::GetAbsSecs(const MyDate& date) {
    const int days = GetAbsDays(date) - uiDataTime::firstLoginAllDays;
    const int secondsOfDay = date.hour * 3600 + date.minute * 60 + date.second;
    return secondsOfDay + (days >= 1 && days <= kLongestPlay ? days * kSecondsOfDay : 0);
}
