#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "pipei": draws the five opponents of a ranked match and shows them beside the player. After three
// seconds all take off; it stays until the battle takes the scene.
class FormMatchUI : public cc::CreateSimpleT<FormMatchUI, cc::UICustomBase> {
public:
    explicit FormMatchUI(Parameters&& parameters);

    void onExit() override;

private:
    void myInfo();
    void roll(int rollsLeft);
    void randOpponent();
    void opponentInfo();
    void showTitle(UIBase* holder, int opponent);
    void showPlane(UIBase* holder, int plane);
    void showProps(int firstMarker, const std::string& flags);
    void endData();
};

}  // namespace zok
