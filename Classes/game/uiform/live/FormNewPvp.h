#pragma once

#include "game/uiform/live/RoomProtocol.h"
#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "newpvp1": the room in which the player waits for an opponent, or after half a minute gets a
// robot.
class FormNewPvp : public cc::CreateSimpleT<FormNewPvp, cc::UICustomBase> {
public:
    explicit FormNewPvp(Parameters&& parameters);

    // How strong the next robot is: every second one may be hard.
    static void initHardAndEasy();

    void onEnter() override;
    void onExit() override;

private:
    void waitFor(int seconds, void (FormNewPvp::*tick)());
    void poll();
    void timeOut();
    void timeOutByCreate();
    void meetRobot();
    void refreshUI(const RoomProtocol::States& players);
    void beginGame();

    RoomProtocol room_;
    int countDown_ = 0;  // seconds
    bool isBegin_ = false;
};

}  // namespace zok
