#pragma once

#include <deque>
#include <vector>

#include "game/uiform/merge/MergeGame.h"
#include "zokCore/component/ui/UIBase.h"

namespace cc {
class Spine;
}

namespace zok {

// The fifteen slots on the screen of the merge game: their planes, the gift boxes that drop into
// them, and what waits for one to become free. A member of its form.
class MergeParking {
public:
    explicit MergeParking(cc::UIBase* form) : form_(form) {}

    // Makes the slots and shows what stands in them.
    void initParking();
    // What a slot's plane or gift hangs in; null without the panel.
    cc::UIBase* getCarPort(int slot) const;
    // Adds what the record has in the slot to what is shown there.
    void updatePark(int slot, bool yellow);

    // --- what comes

    // A plane or a green gift. False when no slot is empty.
    bool park(int level) { return parkAndShow(level, false); }
    // These two wait for empty slots as long as the screen is open.
    void shopQuickBuy(int level);
    void addKingBox();
    // In every frame.
    void fillEmptySlots();

    // --- what the rules have done

    void showMerge(const merge::Pair& pair);
    void showSold(int slot);
    void showFlying(int slot);

private:
    bool parkAndShow(int level, bool yellow);
    void refreshKingGift();
    void showPlane(int slot);
    void showMergeTips();
    cc::Spine* replaceWithMerging(int slot, int level);
    void showGift(int slot, bool yellow);
    void openGift(cc::UIBase* box, int slot, cc::Spine* skeleton, bool yellow);

    cc::UIBase* form_;
    std::vector<cc::UIBase*> holders_;  // by slot
    std::deque<int> waitingPlanes_;     // their levels
    int waitingKingGifts_ = 0;
};

// The plane as it stands in a slot.
Sprite* createParkedPlane(int level);

}  // namespace zok
