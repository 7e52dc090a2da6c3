/*
 * Reading the time since the last video spin also makes the next one available.
 */
#include "player/record/LotteryRecord.h"

#include "zokCore/component/UIManager.h"

namespace zok {

int LotteryRecord::getLotteyTime() {
    const int passed = lotteryTime.passed();
    // The flag keeps later calls from refreshing the forms again.
    if (passed >= kLotteryVideoPause && !freeLotteryVideo()) {
        setWatchVideo(true);
        forms().callUIRefreshFunctions(true);
    }
    return passed;
}

}  // namespace zok
