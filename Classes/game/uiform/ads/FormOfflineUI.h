#pragma once

#include "game/uiform/common/VideoOffer.h"
#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "offline": what the planes of the merge game have earned while the player was away. It is paid
// when the form goes, whatever closes it, and once more for a video.
class FormOfflineUI : public cc::CreateSimpleT<FormOfflineUI, cc::UICustomBase> {
public:
    explicit FormOfflineUI(Parameters&& parameters);
    ~FormOfflineUI() override;

private:
    void payAgain();

    VideoOffer video_;
};

}  // namespace zok
