#pragma once

#include "game/uiform/modes/EndlessBoxes.h"
#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "boxdaoshu": what the player can do with the box of one slot. Whoever opens it, it acts on the
// events page, and does nothing where there is none.
class FormEndlessBoxOpenInfo : public cc::CreateSimpleT<FormEndlessBoxOpenInfo, cc::UICustomBase> {
public:
    using BoxType = EndlessBoxes::BoxType;

    explicit FormEndlessBoxOpenInfo(Parameters&& parameters);

    // The opener calls one of these: for a waiting box while nothing counts, for one behind
    // another, or for the box that is unlocking.
    void createOpenBox(int slot, const BoxType& type);
    void createLineUpBox(int slot, const BoxType& type, bool queued);
    void createUnlockBox(int slot, const BoxType& type);

    int getSlot() const { return slot_; }
    // Only the dialog of the unlocking box shows it.
    void refreshUnlockBoxTime(double seconds);

private:
    void showBox(int slot, BoxType type);
    // A copy of the template in the upper or the lower area.
    UIBase* addPart(const char* area, const char* name);
    void offerAtFullPrice(UIBase* part, const char* button, const char* priceLabel);

    void startUnlocking();
    void queue();
    void openForJewels(int price);
    void openUnlocking();
    void speedUp();

    int slot_ = EndlessBoxes::kNone;
    BoxType type_ = 0;
    UIBase* clock_ = nullptr;
    UIBase* offers_ = nullptr;
    double secondsLeft_ = 0;  // as last shown
};

}  // namespace zok
