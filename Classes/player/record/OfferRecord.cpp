#include "player/record/OfferRecord.h"

#include "core/Tools.h"
#include "engine/base/Clock.h"

namespace zok {

std::string OfferRecord::getAthenaT() {
    constexpr int kDuration = 48 * 60 * 60;
    const int passed = athenaTime.passed();
    return passed < kDuration ? Tools::toTimeHMS(kDuration - passed, kWithHours) : "";
}

void OfferRecord::setPlaneGiftTime() {
    planeGiftTime = static_cast<double>(engine::Clock::seconds());
}

}  // namespace zok
