/*
 * Carries a drop from the enemy to the plane. dropAt starts the fall, the shape methods give the
 * AttackManager a box to test, and a touch starts a short flight at whose end the drop is granted
 * and removed.
 */
#include "game/stage/Drop.h"

#include "engine/action/Composites.h"
#include "engine/action/Instants.h"
#include "engine/action/Moves.h"
#include "game/layer/GameLayer.h"
#include "game/layer/GameManager.h"
#include "nodes/models/AttackManager.h"
#include "nodes/models/Player.h"

namespace zok {

namespace {

constexpr int kDropDepth = 5;
constexpr float kFlightSeconds = 0.1f;

}  // namespace

Drop::Drop(Node& node) : node_(node) {
    battleClock().registerNodeUseCustomSchedulerAndActionManager(&node);
}

Drop::~Drop() {
    // A drop that nobody caught is still registered when it goes.
    AttackManager::tryRemoveBuffs(this);
}

void Drop::dropAt(Vec2 position) {
    node_.setPosition(position);
    // Comes after the position is set, because a fall may work out its end from there.
    spreadAndMoveToScreen();
    if (GameLayer* layer = GameLayer::getCurrent()) layer->addChild(&node_, kDropDepth);
}

Vec2 Drop::getScaledReach() const {
    const Size reach = getReach();
    return {reach.width * node_.getScaleX(), reach.height * node_.getScaleY()};
}

void Drop::getShapeAndTrans(int, b2PolygonShape& shape, b2Transform& transform) {
    const Vec2 reach = getScaledReach();
    const Vec2 centre = GameLayer::getBattlePoint(node_);
    // SetAsBox takes half the width and half the height, which is what the reach holds.
    shape.SetAsBox(reach.x, reach.y);
    // Box2D wants radians and turns the other way, hence the minus.
    transform.Set({centre.x, centre.y}, -node_.getRotation() * kDegreesToRadians);
}

void Drop::getAABB(int, AABB& box) {
    const Vec2 reach = getScaledReach();
    const Vec2 centre = GameLayer::getBattlePoint(node_);
    box = {{centre.x - reach.x, centre.y - reach.y, 0},
           {centre.x + reach.x, centre.y + reach.y, 0}};
}

void Drop::onShapeCollide() {
    // Taken off the list before the flight, so that it cannot be touched a second time on its way.
    the<AttackManager>().removeBuffs(this);
    const Player* plane = GameLayer::currentPlayer();
    node_.runAction(
        Sequence::create({MoveTo::create(kFlightSeconds, plane ? plane->getPosition() : Vec2()),
                          CallFunc::create([this] { onMoveEnded(); })}));
}

void Drop::onMoveEnded() {
    Player* plane = GameLayer::currentPlayer();
    if (!plane || plane->hasDie()) return;
    // Granted before the removal, which may destroy the drop.
    grantTo(*plane);
    node_.removeFromParent();
}

}  // namespace zok
