#pragma once

#include <array>
#include <vector>

#include "zokCore/component/SingletonT.h"

namespace cc {

// What the player does with the controls that have a number, so that game code can ask in its own
// frame instead of listening to touches. There is a list of sticks and one of buttons; nothing is
// kept until somebody has sized them, or while the manager is switched off.
class ControlManager : public SingletonT<ControlManager> {
public:
    enum ControlState {
        kDoubleTapped,  // the first three hold for one frame
        kPressed,
        kReleased,
        kHeld,  // as long as the finger is down
        kControlStateCount = 5
    };
    struct JoyBaseState {
        bool active = false;
        int angle = 0;     // degrees clockwise from the top
        int strength = 0;  // in percent
    };
    struct ButtonBaseState {
        bool active = false;
    };
    template <class State>
    using States = std::array<State, kControlStateCount>;
    using JoyControlData = States<JoyBaseState>;
    using ButtonControlData = States<ButtonBaseState>;

    // Everything is off then.
    void initJoyControlCount(int count);
    void initButtonControlCount(int count);
    void setActivate(bool active);
    void reset();

    // --- for the game. What does not exist is off.

    JoyBaseState getJoyState(int index, ControlState state) const;
    ButtonBaseState getButtonState(int index, ControlState state) const;
    bool testJoyState(int index, ControlState state) const {
        return getJoyState(index, state).active;
    }
    bool testButtonState(int index, ControlState state) const {
        return getButtonState(index, state).active;
    }

    // --- for the controls

    void setJoyState(int index, ControlState state, bool active, int angle, int strength);
    void setButtonState(int index, ControlState state, bool active);

private:
    template <class State>
    using Table = std::vector<States<State>>;

    template <class State>
    static State get(const Table<State>& table, int index, ControlState state);
    template <class State>
    void store(Table<State>& table, int index, ControlState state, State value);
    template <class State>
    void tell(Table<State>& table, int index, ControlState state, State value);

    bool active_ = false;
    Table<JoyBaseState> joysticks_;
    Table<ButtonBaseState> buttons_;
};

}  // namespace cc
