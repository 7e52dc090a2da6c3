#pragma once

#include <bitset>
#include <vector>

#include "game/uiform/merge/MergeGame.h"
#include "zokCore/component/ui/UIBase.h"

namespace cc {
class Spine;
}

namespace zok {

// The fifteen slots on the screen of the merge game, with their planes and the gift boxes that drop
// into them. Whatever comes into a slot of the record is shown in the next frame. A member of its
// form.
class MergeParking {
public:
    explicit MergeParking(cc::UIBase* form) : form_(form) {}
    // Opens the boxes that are still closed.
    ~MergeParking();
    MergeParking(const MergeParking&) = delete;
    MergeParking& operator=(const MergeParking&) = delete;

    // Makes the slots and shows what stands in them.
    void initParking();
    // What a slot's plane or gift hangs in; null without the panel.
    cc::UIBase* getCarPort(int slot) const;
    // Adds what the record has in the slot to what is shown there.
    void updatePark(int slot, bool yellow);

    // In every frame.
    void update();
    // The gifts of king boxes come from now on, each when there is a slot for it.
    void dropKingGifts();

    // --- what the rules have done

    void showMerge(const merge::Pair& pair);
    void showSold(int slot);
    void showFlying(int slot);

private:
    void refreshKingGift();
    int getKingGiftsLeft() const;  // in no slot yet
    void showPlane(int slot);
    void showMergeTips();
    cc::Spine* replaceWithMerging(int slot, int level);
    void showGift(int slot, bool yellow);
    void openGift(cc::UIBase* box, int slot, cc::Spine* skeleton, bool yellow);

    cc::UIBase* form_;
    std::vector<cc::UIBase*> holders_;  // by slot
    // By slot, too: it shows what the record has in it, and that is a closed box of a king box.
    std::bitset<merge::kSlots> shown_, kingGifts_;
    int kingGiftsToDrop_ = 0;
};

// The plane as it stands in a slot.
Sprite* createParkedPlane(int level);

}  // namespace zok
