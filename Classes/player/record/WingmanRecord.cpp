/*
 * Settles at load whether the gift form is owed: the gift must still be due and some wingman
 * unlocked, or the gift is closed.
 */
#include "player/record/WingmanRecord.h"

namespace zok {

void WingmanRecord::load() {
    SavedRecord::load();

    setIsPopWQZengForm(giftIsDue_() && wingmanUnlockStatus().any());
    if (!isPopWQZengForm) closeGift();
}

std::vector<int> WingmanRecord::getWingmanUnclock() const {
    std::vector<int> wingmen;
    for (int wingman = 0; wingman < kWingmanCount; ++wingman) {
        if (wingmanUnlockStatus(wingman)) wingmen.push_back(wingman);
    }
    return wingmen;
}

}  // namespace zok
