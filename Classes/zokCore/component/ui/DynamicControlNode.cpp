/*
 * Builds a tab from a background, an optional icon and an optional label, and brings them to a
 * state and a room in show(). Pictures and visibility change at once, while position, width and
 * icon place may glide. Every glide carries the same tag, so a new one first stops the old one on
 * that node and leaves its other actions running.
 */
#include "zokCore/component/ui/DynamicControlNode.h"

#include "engine/action/Moves.h"
#include "engine/action/Transforms.h"
#include "engine/draw/Sprite.h"
#include "engine/text/Label.h"
#include "engine/widget/Widget.h"
#include "zokCore/component/baseAniplayer/AniPlayer.h"
#include "zokCore/component/ui/UIBase.h"

namespace cc {

namespace {

constexpr int kGlideTag = 9001;

void glide(Node* node, FiniteTimeAction* way, int ease) {
    FiniteTimeAction* eased = UIBase::createUIEaseAction(ease, way);
    eased->setTag(kGlideTag);
    node->runAction(eased);
}

}  // namespace

DynamicControlNode* DynamicControlNode::create(const Look& look, AniPlayer* icon,
                                               IconActions iconActions, engine::Label* label) {
    auto* tab = engine::create<DynamicControlNode>();
    tab->setCascadeColorEnabled(true);
    tab->setCascadeOpacityEnabled(true);
    // Only the address is kept, so the look must outlive the tab.
    tab->look_ = &look;
    tab->background_ = Sprite::create();
    tab->icon_ = icon;
    tab->iconActions_ = iconActions;
    tab->label_ = label;
    tab->addChild(tab->background_);
    if (icon) tab->addChild(icon);
    if (label) tab->addChild(label);
    return tab;
}

void DynamicControlNode::show(State state, const Rect& room, bool gliding) {
    room_ = room;
    engine::showPicture(background_, look_->pictures[state].get());
    if (icon_) icon_->getInnerPlayer()->setActionID(iconActions_[state], false);
    if (label_) {
        const int when = look_->labelVisibility;
        // The last comparison serves both remaining modes: under kWhenNotSelected a normal or
        // locked tab gives false == false, so its label shows.
        label_->setVisible(when != kNever &&
                           (when == kAlways || (when == kWhenSelected) == (state == kSelected)));
    }

    const float seconds = gliding ? look_->seconds : 0;
    glideTo(this, {room.midX(), 0}, seconds, look_->ease);
    const float picture = background_->getContentSize().width;
    // The width is read after the new picture is set, as pictures may differ in width. A room of
    // 120 over a picture of 80 gives a scale of 1.5; an empty picture is left alone to avoid
    // dividing by zero.
    if (picture > 0) stretch(room.size.width / picture, seconds);
    if (icon_) {
        glideTo(icon_, look_->iconPlaces[state], gliding ? look_->iconSeconds : 0, look_->iconEase);
    }
}

void DynamicControlNode::stretch(float factor, float seconds) {
    // Stopped even when the new width is set at once, or the old glide would go on and overwrite
    // it.
    stopGliding(background_);
    if (seconds <= 0) return background_->setScaleX(factor);
    glide(background_, ScaleTo::createX(seconds, factor), look_->ease);
}

void DynamicControlNode::glideTo(Node* node, Vec2 place, float seconds, int ease) {
    stopGliding(node);
    if (seconds <= 0) return node->setPosition(place);
    glide(node, MoveTo::create(seconds, place), ease);
}

void DynamicControlNode::stopGliding(Node* node) {
    node->stopActionByTag(kGlideTag);
}

}  // namespace cc
