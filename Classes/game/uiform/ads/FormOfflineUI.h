#pragma once

#include "game/uiform/common/VideoOffer.h"
#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "offline": what the planes of the merge game have earned while the player was away.
// `merge::payTimeAway` has reckoned and paid it; a video pays it once more.
class FormOfflineUI : public cc::CreateSimpleT<FormOfflineUI, cc::UICustomBase> {
public:
    explicit FormOfflineUI(Parameters&& parameters);
    ~FormOfflineUI() override;

private:
    void payAgain();

    VideoOffer video_;
};

}  // namespace zok
