#pragma once

#include "game/uiform/common/VideoOffer.h"
#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "feidie": the UFO of the merge game offers a king box or a coin rain for a video, never the one
// that was asked for last time. The merge game grants it, and closes this form.
class FormUFOUI : public cc::CreateSimpleT<FormUFOUI, cc::UICustomBase> {
public:
    explicit FormUFOUI(Parameters&& parameters);

private:
    VideoOffer video_;
};

}  // namespace zok
