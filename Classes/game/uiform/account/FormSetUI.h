#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "setting": music, sounds and the language, and the ways to the pages outside the game.
class FormSetUI : public cc::CreateSimpleT<FormSetUI, cc::UICustomBase> {
public:
    explicit FormSetUI(Parameters&& parameters);
    ~FormSetUI() override;

private:
    void initUIStatus();
    void followUs();
};

}  // namespace zok
