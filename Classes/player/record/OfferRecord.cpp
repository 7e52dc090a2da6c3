/*
 * Changes counts and flags of the offers, refreshes the forms concerned by name, and tells how
 * much of a two-day offer is left.
 */
#include "player/record/OfferRecord.h"

#include "core/Tools.h"
#include "engine/base/Clock.h"
#include "zokCore/component/UIManager.h"

namespace zok {

void OfferRecord::setWatchADCount(int count) {
    watchADCount += count;
    forms().callUIRefreshFunctionsWithName("UpdateGiftADC", true);
}

void OfferRecord::setGift099One() {
    // Returning early spares the forms a refresh when the offer is already gone.
    if (!gift099One()) return;
    gift099One = false;
    forms().callUIRefreshFunctionsWithName("tPackG", true);
}

std::string OfferRecord::getAthenaT() {
    constexpr int kDuration = 48 * 60 * 60;
    const int passed = athenaTime.passed();
    // At 172800 seconds the text is already empty, so the clock ends at one second.
    return passed < kDuration ? Tools::toTimeHMS(kDuration - passed, kWithHours) : "";
}

void OfferRecord::setPlaneGiftTime() {
    planeGiftTime = static_cast<double>(engine::Clock::seconds());
}

}  // namespace zok
