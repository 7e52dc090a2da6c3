/*
 * Shows a jewel as a skeleton in a match and as a glittering sprite elsewhere, and throws it out
 * of the enemy in an arc. Both ways of building it must set pictureSize_, from which Drop makes
 * the box that the plane touches.
 */
#include "game/stage/Diamond.h"

#include "core/Tools.h"
#include "engine/action/Composites.h"
#include "engine/action/Instants.h"
#include "engine/action/Moves.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Director.h"
#include "nodes/models/AttackManager.h"
#include "nodes/models/Player.h"
#include "player/GameData.h"
#include "zokCore/component/baseAniplayer/Spine.h"
#include "zokCore/component/extension/particle/Particle.h"

namespace zok {

Diamond::Diamond(int kind) : Drop(static_cast<Node&>(*this)), kind_(kind) {}

bool Diamond::init() {
    return player().gameMode == BattleRun::kPvpMode ? addSkeleton() : addSprite();
}

bool Diamond::addSkeleton() {
    cc::Spine* skeleton = cc::Spine::create("zuanzuan");
    if (!skeleton) return false;
    skeleton->setAnimation(0, std::to_string(kind_), true);
    addChild(skeleton);
    pictureSize_ = skeleton->getSkeleton()->getSkeleton()->getData()->size;
    return true;
}

bool Diamond::addSprite() {
    Sprite* sprite = Sprite::createWithSpriteFrameName("img/sdj_ld1.png");
    if (!sprite) return false;
    sprite->setScale(0.5f);
    ParticleSystem* glitter = cc::Particle::create("particles/itempower.plist");
    glitter->setPosition(sprite->getContentSize().middle());
    glitter->setPositionType(ParticleSystem::PositionType::Relative);
    sprite->addChild(glitter, -1);
    addChild(sprite);
    // The sprite's own scale of 0.5 does not count here: Drop reads only the scale of the jewel's
    // node.
    pictureSize_ = sprite->getTextureRect().size;
    return true;
}

void Diamond::onEnter() {
    Node::onEnter();
    the<AttackManager>().regiestBuffs(this);
}

void Diamond::spreadAndMoveToScreen() {
    const int side = Tools::nextValue(2, 0) != 0 ? 1 : -1;
    // Up to 79 points to either side, and down by the window's height and 100 more, so the jewel
    // is out of sight before it is removed, even if it starts at the upper edge.
    const Vec2 way(float(side * Tools::nextValue(80, 0)),
                   -100 - Director::get().getWinSize().height);
    const auto height = float(300 + Tools::nextValue(200, 0));
    runAction(Sequence::create({JumpBy::create(4, way, height, 1), RemoveSelf::create()}));
}

void Diamond::onShapeCollide() {
    // Ends the leap first, or it would pull against the flight to the plane. After the base call
    // it would stop that flight as well.
    stopAllActions();
    Drop::onShapeCollide();
}

void Diamond::grantTo(Player& plane) {
    plane.pickJewel(kind_);
}

}  // namespace zok
