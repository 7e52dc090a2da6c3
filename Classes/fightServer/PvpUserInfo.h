#pragma once

#include <cstdint>
#include <string>

// How one of the two in a live room is doing.
struct PvpUserInfo {
    std::string id;  // the name that is shown
    int power = 0;
    std::string country;
    std::string picture;  // a social profile for `FBRole`, or empty
    int score = 0;
    int planeID = 0;
    bool isDie = false;
    bool isSelf = false;  // never published
    int curWave = 0;
    int curWaveUseTime = 0;  // seconds in this wave
    int lifeCount = 0;       // spare lives
    bool isReady = false;
    // The number of his stay in the room, and of that of the rival whom he has met there. 0: none,
    // or his game writes no numbers.
    int64_t visit = 0;
    int64_t rivalsVisit = 0;
    // Those of the rivals whom he has beaten last, with a comma behind each.
    std::string beatenVisits;

    // Whether he has met nobody yet, or whoever has that number.
    bool isOpenTo(int64_t number) const { return rivalsVisit == 0 || rivalsVisit == number; }
    bool hasBeaten(int64_t number) const {
        return ("," + beatenVisits).find("," + std::to_string(number) + ",") != std::string::npos;
    }
    // Whether he has told that he begins a match against whoever has that number.
    bool isReadyFor(int64_t number) const {
        return isReady && (visit == 0 || rivalsVisit == number);
    }
};
