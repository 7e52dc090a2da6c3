#pragma once

#include "player/record/Saved.h"

namespace zok {

// The lucky wheels and the jewel UFO.
class LotteryRecord : SavedRecord {
public:
    // The home wheel. It has a spin for a video every half an hour.
    SAVED_SET(bool, freeLotteryVideo, setWatchVideo, "lotterywatchvideo", true);
    SAVED_SET(bool, freeLotterySpin, setFreeSpin, "lotteryfreespin");
    SAVED_SUM(mainLotteryCount, setMainLotteryCount, "keymainlcount");
    SAVED_TIME(lotteryTime, setLotteryTime, "freespintime");
    // Seconds since the last spin for a video. Makes the next one available when it is due.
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
