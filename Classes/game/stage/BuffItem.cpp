/*
 * Builds a power-up whose picture depends on its type, lets it sink out of the window and hands
 * its values to the plane that catches it. Entering the scene registers it with the AttackManager;
 * Drop does the rest, from the touch to the removal.
 */
#include "game/stage/BuffItem.h"

#include "engine/action/Composites.h"
#include "engine/action/Instants.h"
#include "engine/action/Moves.h"
#include "engine/action/Transforms.h"
#include "engine/base/Format.h"
#include "engine/scene/Director.h"
#include "nodes/models/AttackManager.h"
#include "nodes/models/Player.h"

namespace zok {

BuffItem* BuffItem::create(int type, int plane, int pvpProp) {
    BuffItem* item = engine::autoreleased(new BuffItem(type, plane, pvpProp));
    if (!item->initWithSpriteFrameName(item->getFrameName())) return nullptr;
    // The scale also shrinks the box, because Drop multiplies the reach by it.
    item->setScale(type == Player::kPlaneBuff ? 1 : 0.65f);
    return item;
}

// Sprite is the first base, so the node is already built when Drop registers it.
BuffItem::BuffItem(int type, int plane, int pvpProp)
    : Drop(static_cast<Node&>(*this)), type_(type), plane_(plane), pvpProp_(pvpProp) {}

std::string BuffItem::getFrameName() const {
    if (type_ == Player::kPvpAttackBuff) return engine::formatText("img/pvp%d.png", pvpProp_);
    if (type_ == Player::kPlaneBuff) return engine::formatText("img/zuan%d_%d.png", type_, plane_);
    return engine::formatText("img/zuan%d.png", type_);
}

void BuffItem::onEnter() {
    Sprite::onEnter();
    the<AttackManager>().regiestBuffs(this);
}

void BuffItem::spreadAndMoveToScreen() {
    // The way is one and a half windows long wherever it starts. A window 960 high gives 1440
    // points in 8 seconds, or 180 a second.
    const Vec2 end = getPosition() - Vec2(0, 1.5f * Director::get().getWinSize().height);
    runAction(Sequence::create({MoveTo::create(8, end), RemoveSelf::create()}));
}

void BuffItem::addGlow() {
    Sprite* glow = Sprite::createWithSpriteFrameName("img/zuan3_guang.png");
    if (!glow) return;
    glow->setPosition(getContentSize().middle());
    glow->runAction(RepeatForever::create(RotateBy::create(3, 360)));
    addChild(glow, -1);
}

Size BuffItem::getReach() const {
    const Size picture = getTextureRect().size;
    // A picture of 100 by 80 reaches 50 by 40 from its middle, before the scale.
    return picture / 2;
}

void BuffItem::grantTo(Player& plane) {
    plane.pickBuff(type_, plane_, pvpProp_);
}

}  // namespace zok
