#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "battle_ui": the head-up display. The battle layer drives its controls; the form itself settles
// the props of this battle, opens the pause, and has the banner shown while it lives.
class FormGameL : public cc::CreateSimpleT<FormGameL, cc::UICustomBase> {
public:
    explicit FormGameL(cc::CustomControlCreateFuncParameters&& parameters);
    ~FormGameL() override;

    void update(float) override { ++frameCount; }

    // Since it was built. Coming back to the foreground pauses only a battle that is under way.
    int frameCount = 0;

private:
    void showBanner();
};

}  // namespace zok
