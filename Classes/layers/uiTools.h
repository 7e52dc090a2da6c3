#pragma once

// A moment of the local calendar.
struct MyDate {
    int year, month, day;  // month and day count from 1
    int hour, minute, second;
    int dayOfYear, dayOfWeek;  // both count from 0; 0 is Sunday
};

// The small helpers of the older screen kit.
class uiTools {
public:
    static MyDate getcurrTime();
    // Days since the first of January of the year 1.
    static int GetAbsDays(const MyDate& date);
    // Seconds since the day of the first start began. A date before that day, or more than 3599
    // days after it, counts as that day.
    static int GetAbsSecs(const MyDate& date);
};
