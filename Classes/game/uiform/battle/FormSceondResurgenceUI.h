#pragma once

#include "game/uiform/battle/ReviveOffer.h"

namespace zok {

// "savemezuan": the last offer after a defeat, to fly on for a jewel.
class FormSceondResurgenceUI : public cc::CreateSimpleT<FormSceondResurgenceUI, ReviveOffer> {
public:
    explicit FormSceondResurgenceUI(Parameters&& parameters);

private:
    void reviveForJewel();
};

}  // namespace zok
