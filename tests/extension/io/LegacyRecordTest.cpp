/*
 * Checks the saved game record byte by byte, and the day and second counters that are worked out
 * from it at a start. The values live in static members of uiData and uiDataTime, and uiRms writes
 * them to one file and reads them back. The fixture points the writable path at a temporary
 * folder, so the game's own record is not touched. Tests that depend on the time set the clock
 * before they run the start code.
 */
#include <gtest/gtest.h>

#include <climits>
#include <filesystem>

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/service/Files.h"
#include "extension/io/uiData.h"
#include "extension/io/uiDataTime.h"
#include "extension/io/uiRms.h"
#include "layers/uiTools.h"
#include "tests/support/TempFolder.h"

namespace {

struct LegacyRecordTest : testing::Test {
    LegacyRecordTest() { engine::Files::get().setWritablePath(folder.file("")); }
    // The clock is shared by the whole process, so a set time must not outlast the test.
    ~LegacyRecordTest() override { engine::Clock::useSystemTime(); }

    // May 2024, local time.
    void setClock(int day, int hour, int minute, int second) {
        std::tm moment{};
        // The standard counts years from 1900 and months from 0. The -1 further down lets mktime
        // find out whether summer time applies.
        moment.tm_year = 124;
        moment.tm_mon = 4;
        moment.tm_mday = day;
        moment.tm_hour = hour;
        moment.tm_min = minute;
        moment.tm_sec = second;
        moment.tm_isdst = -1;
        engine::Clock::set(static_cast<double>(std::mktime(&moment)));
    }

    const TempFolder folder;
    const std::string path = folder.file("quorva_x_rms_db");
};

TEST_F(LegacyRecordTest, ExtremeTimesStayInTheirRanges) {
    setClock(10, 10, 0, 5);
    // Plain subtraction from such values would overflow an int. The day count still has to come
    // out positive and both countdowns have to end at 0.
    uiDataTime::firstLoginAllDays = uiDataTime::lastOnlineSecs = INT_MIN;
    uiDataTime::onLineSecond = 1800;
    uiDataTime::onLineDragonSecond = INT_MIN;
    uiDataTime::initAfterReadRms();
    uiDataTime::updataTimeSecond();
    EXPECT_GT(uiDataTime::installDays, 0);
    EXPECT_EQ(uiDataTime::onLineSecond, 0);
    EXPECT_EQ(uiDataTime::onLineDragonSecond, 0);
}

TEST_F(LegacyRecordTest, TheFirstStartIsNotedAndSaved) {
    setClock(10, 10, 0, 5);
    const engine::LogCapture log;
    uiData::Ins();
    // With no record in the folder, the failed read is logged once and the values for a first
    // start stay in force, among them a countdown of 3600 seconds.
    EXPECT_EQ(log.count("file isNULL"), 1);
    EXPECT_EQ(uiData::privacyShowCount, 0);
    EXPECT_TRUE(uiData::getMusic());
    EXPECT_EQ(uiDataTime::firstLoginAllDays, uiTools::GetAbsDays(uiTools::getcurrTime()));
    EXPECT_EQ(uiDataTime::installDays, 0);
    EXPECT_EQ(uiDataTime::onLineSecond, 3600);

    uiData::privacyShowCount = 1;
    uiRms::writeRMS();
    EXPECT_EQ(std::filesystem::file_size(path), 1847u);
    // Writing also notes the time: 10:00:05 is 10 * 3600 + 5 = 36005 seconds after midnight.
    EXPECT_EQ(uiDataTime::lastOnlineSecs, 36005);
}

TEST_F(LegacyRecordTest, EveryFieldComesBackFromItsPlace) {
    uiData::Version = 0x01020304;
    uiData::_musicOn = false;
    uiData::privacyShowCount = 1;
    uiData::eventOnce[19] = -2;
    uiDataTime::onLineAccSecond = 500;
    uiRms::writeRMS();

    const std::string record = engine::Files::get().readText(path);
    // Numbers are stored with the low byte first: four bytes of version, one each for music and
    // sound, then four each for the privacy count and the teach index, which is 30 or 0x1E. The
    // length is given because the text contains zero bytes.
    EXPECT_EQ(record.substr(0, 14), std::string("\4\3\2\1\0\1\1\0\0\0\x1E\0\0\0", 14));
    EXPECT_EQ(record.substr(103, 4), "\xFE\xFF\xFF\xFF");
    // 500 is 0x1F4, so the bytes are F4 and 01 followed by zeros.
    EXPECT_EQ(record.substr(163, 5), std::string("\xF4\1\0\0\0", 5));

    // Other values are put in place first, so that only reading can bring the saved ones back.
    uiData::Version = 1;
    uiData::_musicOn = true;
    uiData::privacyShowCount = 0;
    uiData::eventOnce[19] = 0;
    uiDataTime::onLineAccSecond = 0;
    uiRms::readRMS();
    // The version in the file is passed over: the program keeps its own.
    EXPECT_EQ(uiData::Version, 1);
    EXPECT_FALSE(uiData::_musicOn);
    EXPECT_EQ(uiData::privacyShowCount, 1);
    EXPECT_EQ(uiData::teachIndex, 30);
    EXPECT_EQ(uiData::eventOnce[19], -2);
    EXPECT_EQ(uiDataTime::onLineAccSecond, 500);
}

TEST_F(LegacyRecordTest, WhatAShortFileLacksIsZero) {
    uiData::privacyShowCount = 1;
    uiRms::writeRMS();
    std::filesystem::resize_file(path, 13);  // three of the four bytes of the teach index
    uiRms::readRMS();
    EXPECT_TRUE(uiData::_soundOn);
    EXPECT_EQ(uiData::privacyShowCount, 1);
    // A number that is cut off is not put together from the bytes that are there. It becomes 0,
    // like everything after it, while the fields before it keep their saved values.
    EXPECT_EQ(uiData::teachIndex, 0);
    EXPECT_FALSE(uiData::firstRate);
    EXPECT_EQ(uiData::curCoin, 0);
}

TEST_F(LegacyRecordTest, AnEmptyFileChangesNothing) {
    uiData::_musicOn = true;
    uiRms::writeRMS();
    // A file without a single byte is treated unlike a short one: the values in memory stay, where
    // a short file would have turned the music off.
    std::filesystem::resize_file(path, 0);
    uiRms::readRMS();
    EXPECT_TRUE(uiData::getMusic());
}

TEST_F(LegacyRecordTest, LaterStartsCountDaysAndTheTimeAway) {
    setClock(10, 10, 0, 0);
    uiDataTime::initAfterReadRms();
    uiDataTime::curdayWinCount = 4;
    uiDataTime::onLineAccSecond = 86400;

    setClock(10, 10, 0, 5);
    uiDataTime::initAfterReadRms();
    EXPECT_EQ(uiDataTime::curdayLoginCount, 1);
    EXPECT_EQ(uiDataTime::curdayWinCount, 4);
    // Five seconds have passed since the first start, so 3600 becomes 3595. On the same day the
    // login count rises and the wins stay.
    EXPECT_EQ(uiDataTime::onLineSecond, 3595);
    // Notes 10:00:05 as the time of leaving, from which the next start counts.
    uiDataTime::recordTimeData();

    setClock(11, 9, 0, 0);
    uiDataTime::initAfterReadRms();
    EXPECT_EQ(uiDataTime::installDays, 1);
    EXPECT_EQ(uiDataTime::curdayLoginCount, 0);
    EXPECT_EQ(uiDataTime::curdayWinCount, 0);
    EXPECT_EQ(uiDataTime::onLineSecond, 0);
    // Five seconds went at the second start and 23 hours less 5 seconds at the third. The longer
    // countdown bears this, while the one of an hour stops at 0.
    EXPECT_EQ(uiDataTime::onLineAccSecond, 86400 - 5 - (23 * 3600 - 5));
}

TEST_F(LegacyRecordTest, CountsDaysAcrossLeapYears) {
    const auto days = [](int year, int month, int day) {
        return uiTools::GetAbsDays({year, month, day, 0, 0, 0, 0, 0});
    };
    // The first day of year 1 is day 0. The pairs below cover a leap year, a century without a
    // leap day and 2000, which has one.
    EXPECT_EQ(days(1, 1, 1), 0);
    EXPECT_EQ(days(1970, 1, 1), 719162);
    EXPECT_EQ(days(2024, 3, 1) - days(2024, 2, 28), 2);
    EXPECT_EQ(days(2100, 3, 1) - days(2100, 2, 28), 1);
    EXPECT_EQ(days(2001, 1, 1) - days(2000, 1, 1), 366);
}

TEST_F(LegacyRecordTest, CountdownsEndAtZero) {
    uiDataTime::onLineSecond = 2;
    uiDataTime::onLineDragonSecond = -5;
    uiDataTime::updataTimeSecond();
    EXPECT_EQ(uiDataTime::onLineSecond, 1);
    EXPECT_EQ(uiDataTime::onLineDragonSecond, 0);
    // Two more steps from 1 show that the count stays at 0 and does not go below it.
    uiDataTime::updataTimeSecond();
    uiDataTime::updataTimeSecond();
    EXPECT_EQ(uiDataTime::onLineSecond, 0);
}

}  // namespace
