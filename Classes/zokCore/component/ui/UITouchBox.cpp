/*
 * Catches touches for boxes with pictures and fits the boxes to the screen. catchTouches stores
 * the mode that covers, onTouchBegan and onTouchEnded then follow.
 */
#include "zokCore/component/ui/UITouchBox.h"

namespace cc {

void UITouchBox::adaptToScreen() {
    const int adapt = layoutValue(UIEditorData::kAdapt);
    // 1 moves the box, 2 and 3 also resize it; other values leave it alone.
    if (adapt < 1 || adapt > 3) return;
    placeAtCenterOf(getStretchedBlockRect());
    if (adapt > 1) setContentSize(designRect_.size);
}

void UITouchBox::catchTouches(int mode, int outsideAction) {
    catchMode_ = mode;
    outsideAction_ = outsideAction;
    if (mode != kCatchNone) listenToTouches(kTouchOneByOne, true);
}

// A box catches as far as it is seen. A button keeps its room while it shrinks under the finger.
bool UITouchBox::covers(Vec2 worldPoint) const {
    if (catchMode_ == kCatchNone) return CreateT::covers(worldPoint);
    // A box scaled to nothing has no inverse transform for convertToNodeSpace.
    return !getNodeToWorldTransform().isFlat() &&
           getTouchRect().contains(convertToNodeSpace(worldPoint));
}

bool UITouchBox::onTouchBegan(Touch* touch) {
    if (!canBeTouched() || (catchMode_ == kCatchInside && !isTouchedBy(touch))) return false;
    isMeant_ = isMeantBy(touch);
    // Returning true still swallows the touch, though it has no other effect.
    if (!isMeant_) return true;
    if (catchMode_ == kCatchInside) press(touch);
    call(touchEnter_);
    return true;
}

void UITouchBox::onTouchEnded(Touch* touch) {
    if (!isMeant_) return;
    const bool inside = isTouchedBy(touch);
    // With kCatchAll, an end outside calls touchEnd_ and then runs outsideAction_; with
    // kCatchInside it does neither.
    if (inside || catchMode_ == kCatchAll) call(touchEnd_);
    if (!inside && catchMode_ == kCatchAll) runGameAction(outsideAction_);
}

}  // namespace cc
