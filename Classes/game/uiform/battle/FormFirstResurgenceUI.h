#pragma once

#include "game/uiform/battle/ReviveOffer.h"
#include "game/uiform/common/VideoOffer.h"

namespace zok {

// "saveme": the first offer after a defeat, to fly on for coins or for a video.
class FormFirstResurgenceUI : public cc::CreateSimpleT<FormFirstResurgenceUI, ReviveOffer> {
public:
    explicit FormFirstResurgenceUI(Parameters&& parameters);

private:
    int getPrice() const { return 1500 + 250 * (level_ / 10); }
    void reviveForCoins();
    void startVideo();
    void reviveForVideo();

    VideoOffer video_;
};

}  // namespace zok
