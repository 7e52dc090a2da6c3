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
    // The player is not there. Pauses the battle, unless it has hardly begun.
    void pauseForAbsence() const;

    int frameCount = 0;

private:
    void showBanner();
};

}  // namespace zok
