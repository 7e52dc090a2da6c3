/*
 * Keeps the day's numbered counters behind one getter and one setter, beside a separate count with
 * its own reset value.
 */
#include "player/record/DailyRecord.h"

namespace zok {

int DailyRecord::getDailyNumManager(int counter) const {
    return counter >= 0 && counter < 11 ? counters_(counter) : -1;
}

void DailyRecord::setDailyNumManager(int counter, int count) {
    constexpr int kStars = 5;
    const bool set = counter == kStars || count == 0;
    set ? counters_.set(counter, count) : counters_.add(counter, count);
}

void DailyRecord::setShowPasslevelCount(int count) {
    // Unlike the counters, this one resets on -1 and not on 0.
    showPasslevelCount = count == -1 ? 0 : boundedSum(showPasslevelCount(), count);
}

}  // namespace zok
