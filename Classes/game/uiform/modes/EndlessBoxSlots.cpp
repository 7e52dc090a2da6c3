/*
 * Draws the box slots of a form and keeps their countdown going. The state itself lives in
 * EndlessBoxes; the methods here change it there and then call showSlots(). tick() compares that
 * state with the shown values and redraws only what differs. Each slot keeps one copy of a
 * template for every state it has been in, and shows the one that fits.
 */
#include "game/uiform/modes/EndlessBoxSlots.h"

#include "cloud/DataServerManager.h"
#include "engine/service/KeyValueStore.h"
#include "game/uiform/modes/FormEndlessBox.h"
#include "game/uiform/modes/FormEndlessBoxOpenInfo.h"
#include "game/uiform/modes/Pictures.h"
#include "player/GameData.h"

namespace zok {

namespace {

using Boxes = EndlessBoxes;

constexpr const char* kCountdown = "boxCountdown";
constexpr const char* kDialog = "boxdaoshu";

// By state, which is also the tag of the copy in its slot.
constexpr struct {
    // The name serves twice: for the template to copy and for the control that takes the tap.
    const char* name;
    const char* pictureHolder;
    // A pointer to a member, so that one table serves all box types. It is null for the empty
    // slot, which has no picture.
    std::vector<int> EndlessBox::*picture;
} kLooks[] = {
    {"or31", nullptr, nullptr},
    {"or32", "or35", &EndlessBox::lockedPicture},
    {"or33", "or37", &EndlessBox::unlockingPicture},
    {"or34", "or36", &EndlessBox::readyPicture},
};

}  // namespace

// The stored state has to be restored before the slots are first drawn.
void EndlessBoxSlots::start() {
    Boxes::restore();
    showSlots();

    // Clears a countdown left by an earlier start() before a new one is set.
    form_->unschedule(kCountdown);
    form_->schedule(kCountdown, [this](float) { tick(); });
    // The slots are another device's now, and the menu is about to be built anew.
    form_->onRefresh(DataServerManager::kAdoptedRefresh, [this] { form_->unschedule(kCountdown); });
}

void EndlessBoxSlots::put(int slot, Boxes::State state, BoxType type) {
    Boxes::put(slot, state, type);
    showSlots();
}

void EndlessBoxSlots::getBox(BoxType type) {
    if (type != Boxes::kNone && Boxes::place(type)) showSlots();
}

void EndlessBoxSlots::inLineLogic(int slot, BoxType) {
    Boxes::queue(slot);
    showSlots();
}

// The box is out of its slot before the opening form appears, which is why the type comes as a
// parameter.
void EndlessBoxSlots::directOpenBox(int slot, BoxType type) {
    const KeyValueStore::Hold together;
    Boxes::takeOut(slot);
    if (auto* opening = popUp<FormEndlessBox>("endlesbox")) opening->onInit(type);
    showSlots();
}

void EndlessBoxSlots::tick() {
    // Read before Boxes::tick(), which may end the unlocking and change the slot.
    const int slot = Boxes::getUnlocking();
    auto* dialog = forms().getPopUpForm<FormEndlessBoxOpenInfo*>(kDialog);
    if (dialog && slot != Boxes::kNone && dialog->getSlot() == slot) {
        dialog->refreshUnlockBoxTime(Boxes::getSecondsLeft());
    }
    Boxes::tick();

    // A changed status or queue redraws everything, the countdown included. Otherwise the labels
    // are written only when the number of seconds changes, not on every call.
    if (shownStatus_ != player().getBoxStatus() || shownQueued_ != Boxes::getQueued()) {
        showSlots();
    } else if (slot != Boxes::kNone && shownSeconds_ != Boxes::getSecondsLeft()) {
        showCountdown();
    }
}

void EndlessBoxSlots::tapSlot(int slot) {
    const auto [state, type] = Boxes::getSlot(slot);
    if (state == Boxes::kEmpty) return;
    // A ready box opens without a dialog. For a waiting one the dialog depends on the others: it
    // can start unlocking only when no box is being unlocked, and else it can queue.
    if (state == Boxes::kReady) return directOpenBox(slot, type);

    auto* dialog = popUp<FormEndlessBoxOpenInfo>(kDialog);
    if (!dialog) return;
    if (state == Boxes::kUnlocking) {
        dialog->createUnlockBox(slot, type);
    } else if (Boxes::getUnlocking() == Boxes::kNone) {
        dialog->createOpenBox(slot, type);
    } else {
        dialog->createLineUpBox(slot, type, slot == Boxes::getQueued());
    }
}

// --- what is seen

cc::UIBase* EndlessBoxSlots::findLook(int slot, int state) const {
    // A negative slot, a missing holder and a state not yet drawn all give null, so callers must
    // check the result.
    const cc::UIBase* holder = slot < 0 ? nullptr : form_->findChildByName(holders_[size_t(slot)]);
    return holder ? dynamic_cast<cc::UIBase*>(holder->getChildByTag(state)) : nullptr;
}

void EndlessBoxSlots::showSlots() {
    // Remembered here so that tick() reacts only to later changes.
    shownStatus_ = player().getBoxStatus();
    for (int slot = 0; slot < Boxes::kSlots; ++slot) showSlot(slot);
    refreshNormalBoxStatus();
    showCountdown();
}

void EndlessBoxSlots::showSlot(int slot) {
    const auto [state, type] = Boxes::getSlot(slot);
    for (int other = Boxes::kEmpty; other <= Boxes::kReady; ++other) {
        // Copies of other states are hidden, not removed, and serve again when the slot returns to
        // that state.
        if (Node* shown = findLook(slot, other)) shown->setVisible(other == state);
    }

    // The state is the index, so kLooks must keep the order of the states.
    const auto& [name, pictureHolder, picture] = kLooks[state];
    cc::UIBase* look = findLook(slot, state);
    if (!look) {
        look = copyTemplate(form_->getFormName(), name);
        if (!look) return;
        look->setTag(state);
        form_->addTo(holders_[size_t(slot)], look);
        look->runEnterAction();
        // Set once for each copy. It holds only the slot, because the copy outlives the box, and
        // tapSlot() reads the current state and type.
        look->onTap(name, [this, slot] { tapSlot(slot); });
    }
    if (!picture) return;
    const EndlessBox& box = Boxes::getBox(type);
    showPicture(look, pictureHolder, box.*picture, box.pictureScale);
    look->setText("tb20", Boxes::getHoursText(box.unlockMinutes));
}

void EndlessBoxSlots::refreshNormalBoxStatus() {
    shownQueued_ = Boxes::getQueued();
    const bool isCounting = Boxes::getUnlocking() != Boxes::kNone;
    for (int slot = 0; slot < Boxes::kSlots; ++slot) {
        cc::UIBase* look = findLook(slot, Boxes::kWaiting);
        if (!look) continue;
        // Exactly one of the three labels shows: queued, free to start, or waiting while another
        // box counts down.
        const bool isQueued = slot == shownQueued_;
        look->show("tb26", isQueued);
        look->show("tb19", !isQueued && !isCounting);
        look->show("tb27", !isQueued && isCounting);
    }
}

void EndlessBoxSlots::showCountdown() {
    cc::UIBase* look = findLook(Boxes::getUnlocking(), Boxes::kUnlocking);
    if (!look) return;
    // Both labels and the next comparison in tick() use this one reading, so time and price agree.
    shownSeconds_ = Boxes::getSecondsLeft();
    look->setText("tb21", Boxes::getClockText(shownSeconds_));
    look->setText("tb23", Boxes::getPrice(shownSeconds_));
}

}  // namespace zok
