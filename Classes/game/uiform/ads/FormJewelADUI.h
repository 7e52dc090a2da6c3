#pragma once

#include "game/uiform/common/VideoOffer.h"
#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "feidie2": the flying saucer of the level map offers jewels for a video. The map grants them,
// and closes this form.
class FormJewelADUI : public cc::CreateSimpleT<FormJewelADUI, cc::UICustomBase> {
public:
    explicit FormJewelADUI(Parameters&& parameters);

private:
    VideoOffer video_;
};

}  // namespace zok
