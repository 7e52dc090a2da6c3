#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace cc {
class Spine;
}

namespace zok {

// "pvp_mlv": builds the lobby's gold mine, and raises its level for PVP coins.
class FormPvpMineUI : public cc::CreateSimpleT<FormPvpMineUI, cc::UICustomBase> {
public:
    explicit FormPvpMineUI(Parameters&& parameters);

    void onExit() override;

private:
    void initUI();
    void nowStage();
    void nextStage();
    void upgrade();
    void showUpdate();

    cc::Spine* effect_ = nullptr;  // below one of the controls, from the first upgrade on
};

}  // namespace zok
