#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "battle_ui": the head-up display. The battle layer drives its controls; the form itself settles
// the props of this battle, opens the pause, and has the banner shown while it lives.
class FormGameL : public cc::CreateSimpleT<FormGameL, cc::UICustomBase> {
public:
    explicit FormGameL(cc::CustomControlCreateFuncParameters&& parameters);
    ~FormGameL() override;

    void update(float) override;
    // The player is not there. Pauses the battle as soon as it can be paused, unless he is back by
    // then, and once.
    void pauseForAbsence();

    int frameCount = 0;

private:
    void showBanner();

    bool isPauseDue_ = true;  // for those who have turned away while it loaded
};

}  // namespace zok
