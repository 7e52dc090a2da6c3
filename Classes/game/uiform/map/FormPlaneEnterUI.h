#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "_enter": the take-off between every start and its battle. When the plane has left the screen it
// sets up the battle of the game mode and changes the scene, with which it goes.
class FormPlaneEnterUI : public cc::CreateSimpleT<FormPlaneEnterUI, cc::UICustomBase> {
public:
    explicit FormPlaneEnterUI(Parameters&& parameters);

    // Sets up the chosen level and goes there through the loading scene.
    static void normalMode();

private:
    static void clearData();
    // `whenGone` may be empty.
    void takeOff(const std::string& place, int plane, Task whenGone);
    void showOpponents();

    static void beginGame();
    static void bossMode();
    static void endlessMode();
    static void pvpMode();
    static void activityMode();
};

}  // namespace zok
