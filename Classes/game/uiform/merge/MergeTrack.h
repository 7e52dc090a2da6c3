#pragma once

#include <array>

#include "game/uiform/merge/MergeGame.h"
#include "zokCore/component/ui/UIBase.h"

namespace zok {

// The oval of the merge game. A plane flies its laps clockwise from the middle of the left side,
// and is paid in the middle of the right one. A member of its form.
class MergeTrack {
public:
    explicit MergeTrack(cc::UIBase* form) : form_(form) {}

    bool exists() const { return track() != nullptr; }
    bool isOut(int slot) const { return planeOf(slot) != nullptr; }
    // For a slot that the rules have sent flying.
    void launch(int slot);
    // Harmless for a plane that is parked.
    void land(int slot);
    // The speed-up has begun or ended.
    void setSpeedUp();
    // Pays all planes that have flown behind a resting phone, and gives the sum. Before others fly
    // in their place.
    bign payRests();
    // For a player who leaves. Time away counts from the last payment, which one plane has got:
    // pays the others for what they had flown by then.
    void settle();

private:
    cc::UIBase* track() const { return form_->findChildByName("or11"); }
    Node* planeOf(int slot) const;
    FiniteTimeAction* createLap(int level, int slot);
    void showRewardEffect(int slot);
    bign pay(int slot);

    cc::UIBase* form_;
    std::array<double, merge::kSlots> paidAt_{};  // by the wall clock
};

}  // namespace zok
