#pragma once

#include "game/uiform/common/VideoOffer.h"
#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "adstixing": explains that a video doubles the coins of a result, and offers it. The result
// hears of the video and takes the tip away.
class FormTipsUI : public cc::CreateSimpleT<FormTipsUI, cc::UICustomBase> {
public:
    explicit FormTipsUI(Parameters&& parameters);

    // The player takes the coins as they are, which the result has paid already. Called at most
    // once.
    Task whenDeclined;

private:
    void decline();

    VideoOffer video_;
};

}  // namespace zok
