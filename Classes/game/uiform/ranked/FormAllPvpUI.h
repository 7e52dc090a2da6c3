#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "newpvpzjm": the choice between a ranked match and a live one.
class FormAllPvpUI : public cc::CreateSimpleT<FormAllPvpUI, cc::UICustomBase> {
public:
    explicit FormAllPvpUI(Parameters&& parameters);

    void onEnter() override;

private:
    void initUI();
    void initECO();
};

}  // namespace zok
