/*
 * Switches a layout box's animation by grade: the constructor reads the base action once, before
 * show() replaces it, and show(2) on base 5 plays action 7.
 */
#include "game/uiform/hangar/GradedBox.h"

#include "zokCore/component/baseAniplayer/AniPlayer.h"

namespace zok {

GradedBox::GradedBox(cc::UIBase* owner, const std::string& box)
    : box_(owner->findChildByName<cc::UIAniBox*>(box)) {
    if (const auto* animation = getPlayer()) baseAction_ = animation->getActionID();
}

void GradedBox::show(int grade) {
    if (auto* animation = getPlayer()) animation->setActionID(baseAction_ + grade, true);
}

cc::BaseAniPlayer* GradedBox::getPlayer() const {
    return box_ && box_->getAniPlayer() ? box_->getAniPlayer()->getInnerPlayer() : nullptr;
}

}  // namespace zok
