#pragma once

#include <array>
#include <string>

#include "game/uiform/modes/EndlessBoxes.h"
#include "zokCore/component/ui/UIBase.h"

namespace zok {

// The four box slots on a form, which has the templates "or31" to "or34" for their four states. It
// shows what `EndlessBoxes` has stored, runs the countdown, and opens the dialogs at a tap.
//
// It is a member or a base of its form.
class EndlessBoxSlots {
public:
    using BoxType = EndlessBoxes::BoxType;
    using Holders = std::array<const char*, EndlessBoxes::kSlots>;

    EndlessBoxSlots(cc::UIBase* form, const Holders& holders) : form_(form), holders_(holders) {}

    // Whenever the form enters the scene.
    void start();

    // The slot waits, unlocks, or is ready.
    void createBox(int slot, BoxType type) { put(slot, EndlessBoxes::kWaiting, type); }
    void countDownBox(int slot, BoxType type) { put(slot, EndlessBoxes::kUnlocking, type); }
    void openBox(int slot, BoxType type) { put(slot, EndlessBoxes::kReady, type); }
    // Places a new box, unless all slots are taken.
    void getBox(BoxType type);
    void inLineLogic(int slot, BoxType type);
    // Empties the slot and grants what was in the box.
    void directOpenBox(int slot, BoxType type);
    // What the waiting boxes say of themselves.
    void refreshNormalBoxStatus();

private:
    void put(int slot, EndlessBoxes::State state, BoxType type);
    void tick();
    void tapSlot(int slot);

    void showSlots();
    void showSlot(int slot);
    void showCountdown();
    // Null while that state of the slot has never been shown.
    cc::UIBase* findLook(int slot, int state) const;

    cc::UIBase* const form_;
    const Holders holders_;
    // The slots that are shown; another form may change them.
    std::string shownStatus_;
    int shownQueued_ = EndlessBoxes::kNone;
    int shownSeconds_ = -1;
};

}  // namespace zok
