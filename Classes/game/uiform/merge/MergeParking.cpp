/*
 * Keeps what hangs in the slots in step with the record. In each frame `update` lets waiting
 * planes and then king gifts into empty slots, and draws the occupied slots whose `shown_` bit is
 * off. The bit stays on while a merge or a box plays in a slot, so that the result is not drawn
 * too early; the end of that animation calls `updatePark` itself. Merges and sales happen in the
 * record first and are shown here afterwards. Until `initParking` has made the holders, nothing
 * can be drawn.
 */
#include "game/uiform/merge/MergeParking.h"

#include <algorithm>

#include "core/SoundManager.h"
#include "engine/action/Composites.h"
#include "engine/action/Ease.h"
#include "engine/action/Instants.h"
#include "engine/action/Moves.h"
#include "engine/action/Transforms.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Director.h"
#include "game/uiform/merge/MergeWords.h"
#include "zokCore/component/UIManager.h"
#include "zokCore/component/baseAniplayer/Spine.h"
#include "zokCore/component/ui/UIFlowLayoutPanel.h"

namespace zok {

namespace {

constexpr const char* kSkeleton = "feijihecheng";
constexpr int kSkeletonZ = 100;
constexpr Vec2 kPlanePlace(-1, 10);
constexpr Vec2 kGiftPlace(1, 10.5f);

cc::UIBase* copyOf(const char* element) {
    return forms().createUIControlByName<cc::UIBase*>("wingman", element, true);
}

void showLanding(Node* gift) {
    cc::Spine* dust = cc::Spine::create("diaoluo");
    if (!dust) return;
    gift->addChild(dust, -1);
    merge::playOnce(dust, "animation", [dust] { dust->removeFromParent(); });
}

}  // namespace

Sprite* createParkedPlane(int level) {
    return Sprite::createWithSpriteFrameName("img/ce" + std::to_string(level) + ".png");
}

// A box is otherwise opened by an action on its own node, which cannot be counted on once the form
// goes. `kingGifts_` still tells which boxes are yellow, and `unwrapGift` needs that to lower the
// count of unopened ones.
MergeParking::~MergeParking() {
    for (int slot = 0; slot < merge::kSlots; ++slot) {
        if (merge::levelAt(slot) == merge::kGift) merge::unwrapGift(slot, kingGifts_[slot]);
    }
}

void MergeParking::initParking() {
    auto* panel = form_->findChildByName<cc::UIFlowLayoutPanel*>("or4");
    if (!panel) return;
    panel->setAutoLayout(false);
    for (int slot = 0; slot < merge::kSlots; ++slot) {
        cc::UIBase* place = copyOf("or5");
        panel->pushBack(place);
        // A null is kept as well, so that the index stays the slot.
        holders_.push_back(place ? place->findChildByName("or36") : nullptr);
    }
    panel->setAutoLayout(true);
    panel->doLayout();
    dropKingGifts();
    update();
}

cc::UIBase* MergeParking::getCarPort(int slot) const {
    return holders_.empty() ? nullptr : holders_[slot];
}

void MergeParking::updatePark(int slot, bool yellow) {
    const int level = merge::levelAt(slot);
    if (level == merge::kEmpty || !getCarPort(slot)) return;
    // Set before drawing, so that a picture that cannot be made is not tried again in every frame.
    // An empty slot has returned above with its bit off, and `update` therefore notices the next
    // plane in it.
    shown_.set(slot);
    level == merge::kGift ? showGift(slot, yellow) : showPlane(slot);
}

void MergeParking::showPlane(int slot) {
    if (Sprite* plane = createParkedPlane(merge::levelAt(slot))) {
        plane->setPosition(kPlanePlace);
        // The slot is also the tag by which `showFlying` finds the plane.
        getCarPort(slot)->addChild(plane, 0, slot);
    }
    if (merge::isFlying(slot)) showFlying(slot);
    showMergeTips();
}

void MergeParking::showMergeTips() {
    form_->show("or46", merge::isMerge());
}

// --- what comes

void MergeParking::update() {
    merge::parkWaiting();
    refreshKingGift();
    for (int slot = 0; slot < merge::kSlots; ++slot) {
        if (!shown_[slot]) updatePark(slot, kingGifts_[slot]);
    }
}

void MergeParking::dropKingGifts() {
    kingGiftsToDrop_ = getKingGiftsLeft();
}

// With four unopened gifts, one of which stands in a slot as a box, three are left. Opening that
// box lowers both numbers, so it stays at three.
int MergeParking::getKingGiftsLeft() const {
    return merge::unopenedKingGifts() - int(kingGifts_.count());
}

void MergeParking::refreshKingGift() {
    // A cloud save that is adopted meanwhile takes them away.
    kingGiftsToDrop_ = std::min(kingGiftsToDrop_, getKingGiftsLeft());
    for (; kingGiftsToDrop_ > 0; --kingGiftsToDrop_) {
        const std::optional<int> slot = merge::park(merge::kGift);
        // What is left of the count waits for a frame with an empty slot.
        if (!slot) return;
        kingGifts_.set(*slot);
    }
}

// --- what the rules have done

void MergeParking::showMerge(const merge::Pair& pair) {
    shown_.reset(pair.freed);
    form_->allowTaps("or13", false);
    showMergeTips();

    if (cc::Spine* leaving = replaceWithMerging(pair.freed, pair.level)) {
        merge::playOnce(leaving, "1", [leaving] { leaving->removeFromParent(); });
    }
    cc::Spine* rising = replaceWithMerging(pair.kept, pair.level);
    const auto showNewPlane = [this, rising, slot = pair.kept] {
        form_->allowTaps("or13", true);
        updatePark(slot, false);
        if (rising) rising->removeFromParent();
    };
    merge::playOnce(rising, "1", [=] { merge::playOnce(rising, "2", showNewPlane); });
}

cc::Spine* MergeParking::replaceWithMerging(int slot, int level) {
    cc::UIBase* holder = getCarPort(slot);
    if (!holder) return nullptr;
    holder->removeAllChildren();
    cc::Spine* skeleton = cc::Spine::create(kSkeleton);
    if (!skeleton) return nullptr;
    skeleton->setPosition(kPlanePlace);
    skeleton->setSkin(std::to_string(level));
    holder->addChild(skeleton, kSkeletonZ);
    return skeleton;
}

void MergeParking::showSold(int slot) {
    shown_.reset(slot);
    // The merge that would have freed the button may have been in this slot.
    form_->allowTaps("or13", true);
    if (cc::UIBase* holder = getCarPort(slot)) holder->removeAllChildren();
    showMergeTips();
}

// A plane that is still coming out of a merge or a gift has no sprite yet; it is greyed then.
void MergeParking::showFlying(int slot) {
    const cc::UIBase* holder = getCarPort(slot);
    Node* plane = holder ? holder->getChildByTag(slot) : nullptr;
    if (!plane) return;
    plane->setColor({150, 150, 150});
    plane->setOpacity(100);
}

// --- gifts

void MergeParking::showGift(int slot, bool yellow) {
    cc::UIBase* gift = copyOf("or7");
    cc::UIBase* box = gift ? gift->findChildByName("or8") : nullptr;
    cc::Spine* skeleton = cc::Spine::create(kSkeleton);
    if (!box || !skeleton) return;
    box->addChild(skeleton, kSkeletonZ);
    skeleton->setAnimation(0, yellow ? "zyellowxiang2" : "zgreenxiang2", true);

    gift->setPosition(0, Director::get().getWinSize().height);
    gift->runAction(Sequence::create(
        {Ease::in(MoveTo::create(0.4f, kGiftPlace), Curve::Sine), CallFuncN::create(showLanding)}));
    getCarPort(slot)->addChild(gift);
    // The fall takes 0.4 seconds; the box starts to rock at 0.5 and rocks for 0.1 + 0.2, so it
    // opens about 0.8 seconds after it appeared.
    box->after(0.5f, [=] { openGift(box, slot, skeleton, yellow); });
}

void MergeParking::openGift(cc::UIBase* box, int slot, cc::Spine* skeleton, bool yellow) {
    const auto open = [=] {
        // Comes first, because the skin below needs the level that the slot has now. The slot's
        // `shown_` bit is still on from the box, so the plane waits for the end of the animation.
        merge::unwrapGift(slot, yellow);
        kingGifts_.reset(slot);
        skeleton->setSkin(std::to_string(merge::levelAt(slot)));
        SoundManager::playSound(SoundManager::kOpenBox);
        merge::playOnce(skeleton, yellow ? "yellowxiang" : "greenxiang", [=] {
            box->setVisible(false);
            skeleton->removeFromParent();
            updatePark(slot, false);
        });
    };
    // 20 - 40 + 20 leaves the box upright again.
    box->runAction(Sequence::create({RotateBy::create(0.1f, 20), RotateBy::create(0.2f, -40),
                                     RotateBy::create(0, 20), CallFunc::create(open)}));
}

}  // namespace zok
