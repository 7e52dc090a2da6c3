/*
 * Keeps one table of states for sticks and one for buttons, which controls write through tell()
 * and the game reads through get(). A held state is stored at once, while the other three go
 * through the main thread's queue and are wiped by a second post. Sizing a table anew or switching
 * the manager off drops what was stored.
 */
#include "zokCore/component/ui/ControlManager.h"

#include <algorithm>

#include "engine/base/MainThread.h"

namespace cc {

void ControlManager::initJoyControlCount(int count) {
    joysticks_.assign(static_cast<size_t>(std::max(0, count)), {});
}

void ControlManager::initButtonControlCount(int count) {
    buttons_.assign(static_cast<size_t>(std::max(0, count)), {});
}

void ControlManager::setActivate(bool active) {
    active_ = active;
    if (!active) reset();
}

void ControlManager::reset() {
    std::fill(joysticks_.begin(), joysticks_.end(), JoyControlData());
    std::fill(buttons_.begin(), buttons_.end(), ButtonControlData());
}

template <class State>
State ControlManager::get(const Table<State>& table, int index, ControlState state) {
    // A negative index turns into a huge unsigned number, so -1 fails the same size check as an
    // index past the end.
    const auto place = static_cast<size_t>(index), what = static_cast<size_t>(state);
    return place < table.size() && what < kControlStateCount ? table[place][what] : State();
}

template <class State>
void ControlManager::store(Table<State>& table, int index, ControlState state, State value) {
    const auto place = static_cast<size_t>(index);
    // Checked again here because a posted call may arrive after the manager was switched off or
    // the table was made smaller.
    if (active_ && place < table.size()) table[place][state] = value;
}

template <class State>
void ControlManager::tell(Table<State>& table, int index, ControlState state, State value) {
    if (!active_ || state < kDoubleTapped || state > kHeld) return;
    if (state == kHeld) return store(table, index, state, value);
    // The first post stores the value, and an active one posts its own wiping, so it can be read
    // between the two. An inactive value is already the resting state and needs no second post.
    engine::postToMainThread([this, &table, index, state, value] {
        store(table, index, state, value);
        if (!value.active) return;
        engine::postToMainThread(
            [this, &table, index, state] { store(table, index, state, State()); });
    });
}

ControlManager::JoyBaseState ControlManager::getJoyState(int index, ControlState state) const {
    return get(joysticks_, index, state);
}

ControlManager::ButtonBaseState ControlManager::getButtonState(int index,
                                                               ControlState state) const {
    return get(buttons_, index, state);
}

void ControlManager::setJoyState(int index, ControlState state, bool active, int angle,
                                 int strength) {
    tell(joysticks_, index, state, JoyBaseState{active, angle, strength});
}

void ControlManager::setButtonState(int index, ControlState state, bool active) {
    tell(buttons_, index, state, ButtonBaseState{active});
}

}  // namespace cc
