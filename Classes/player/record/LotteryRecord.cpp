#include "player/record/LotteryRecord.h"

namespace zok {

int LotteryRecord::getLotteyTime() {
    const int passed = lotteryTime.passed();
    if (passed >= 30 * 60) setWatchVideo(true);
    return passed;
}

}  // namespace zok
