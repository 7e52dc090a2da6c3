#include "player/record/WingmanRecord.h"

namespace zok {

void WingmanRecord::load() {
    SavedRecord::load();

    // For players of earlier versions, once.
    if (!giftIsDue_()) return;
    if (wingmanUnlockStatus().any()) setIsPopWQZengForm(true);
    giftIsDue_ = false;
}

std::vector<int> WingmanRecord::getWingmanUnclock() const {
    std::vector<int> wingmen;
    for (int wingman = 0; wingman < 10; ++wingman) {
        if (wingmanUnlockStatus(wingman)) wingmen.push_back(wingman);
    }
    return wingmen;
}

}  // namespace zok
