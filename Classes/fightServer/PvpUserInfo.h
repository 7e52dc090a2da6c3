#pragma once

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
};
