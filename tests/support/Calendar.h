#pragma once

#include <ctime>

#include "engine/base/Clock.h"

// Stops the wall clock at the local noon of that day. Month and day count from 1.
inline void setDate(int year, int month, int day) {
    std::tm date{};
    date.tm_year = year - 1900;
    date.tm_mon = month - 1;
    date.tm_mday = day;
    date.tm_hour = 12;
    date.tm_isdst = -1;
    engine::Clock::set(static_cast<double>(std::mktime(&date)));
}
