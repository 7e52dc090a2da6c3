#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "pause": the battle stands still as long as it is in the scene.
class FormPauseUI : public cc::CreateSimpleT<FormPauseUI, cc::UICustomBase> {
public:
    explicit FormPauseUI(Parameters&& parameters);

    void onEnter() override;
    void onExit() override;

private:
    void quit();

    bool isQuitting_ = false;
};

}  // namespace zok
