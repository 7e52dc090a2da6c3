#pragma once

#include "player/record/Saved.h"

namespace zok {

// The lucky wheels and the jewel UFO.
class LotteryRecord : SavedRecord {
public:
    // The home wheel.
    SAVED_SET(bool, freeLotterySpin, setFreeSpin, "lotteryfreespin");
    SAVED_SUM(mainLotteryCount, setMainLotteryCount, "keymainlcount");
    // It has a spin for a video so many seconds after the last one.
    static constexpr int kLotteryVideoPause = 1800;
    SAVED_SET(bool, freeLotteryVideo, setWatchVideo, "lotterywatchvideo", true);
    SAVED_TIME(lotteryTime, setLotteryTime, "freespintime");
    // Seconds since the last one. Makes the next available when it is due.
    int getLotteyTime();

    // The wheel after a level.
    SAVED_ONCE(firstShowWinL, setFirstShowWinL, "firstshowwinl", true);
    SAVED_SUM(winLotteryCount, setWinLotteryCount, "keywinlcount");
    SAVED_TIME(winLotteryTime, setWinLotteryTime, "keywinlotteryt");

    SAVED_SUM(jewelUFOCount, setJewelUFOCount, "jewelCount");
    SAVED_TIME(jewelUFOTime, setJewelUFOTime, "jeweladd");

protected:
    using SavedRecord::load;
};

}  // namespace zok
