/*
 * Places pictures into named controls and copies templates out of forms, for the other forms and
 * cells to build on. A fixed tag lets a later call find and replace the earlier picture.
 */
#include "game/uiform/modes/Pictures.h"

#include "data/SheetRow.h"
#include "zokCore/component/UIManager.h"
#include "zokCore/component/baseAniplayer/AniPlayer.h"

namespace zok {

Node* showPicture(cc::UIBase* owner, const std::string& holder, const cc::AnimationID& picture,
                  float scale) {
    // Another child of the holder must not use this tag, or it could be removed as the old
    // picture.
    constexpr int kPictureTag = 520;
    Node* control = owner->findChildByName(holder);
    if (!control) return nullptr;
    // The old picture goes before the new one is known to exist, so a negative animation id
    // empties the control.
    if (Node* old = control->getChildByTag(kPictureTag)) old->removeFromParent();

    Node* player = picture.animationId < 0 ? nullptr : cc::AniPlayer::create(picture);
    if (!player) return nullptr;
    player->setScale(scale);
    player->setTag(kPictureTag);
    control->addChild(player);
    return player;
}

Node* showPicture(cc::UIBase* owner, const std::string& holder, const std::vector<int>& pair,
                  float scale) {
    return showPicture(owner, holder, toPicture(pair), scale);
}

cc::UIBase* copyTemplate(const std::string& form, const std::string& name) {
    auto* copy = forms().createUIControlByName<cc::UIBase*>(form, name, true);
    if (copy) copy->setDesignPosition({});
    return copy;
}

}  // namespace zok
