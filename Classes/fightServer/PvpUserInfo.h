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
    // The numbers of the stay in the room, and of that of the rival who was met there. 0: none.
    int64_t visit = 0;
    int64_t rivalsVisit = 0;

    // Whether the two can play a match: the rival has met nobody yet, or this player.
    bool isOpenTo(const PvpUserInfo& rival) const {
        return rivalsVisit == 0 || rivalsVisit == rival.visit;
    }
    // Whether this player has told that he begins a match against the rival.
    bool isReadyFor(const PvpUserInfo& rival) const {
        return isReady && (visit == 0 || rivalsVisit == rival.visit);
    }
};
