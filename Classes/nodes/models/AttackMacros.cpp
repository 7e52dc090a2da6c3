/*
 * Offers an attacker's shape to the targets near it, one after another, until it has left play or
 * a hit uses it up.
 */
#include "nodes/models/AttackMacros.h"

#include "engine/scene/Node.h"
#include "nodes/models/Targets.h"

namespace zok {

void Attacker::attackLogic(const Targets& targets) {
    b2PolygonShape shape;
    b2Transform transform({0, 0}, b2Rot(0));
    getShapeAndTrans(kAttackShape, shape, transform);
    Bounds reach;
    reach.add(shape, transform);

    for (size_t i = targets.findNear(reach); i < targets.size() && !hasLeftPlay();
         i = targets.findNear(reach, i + 1)) {
        if (!targets[i]->canBeAttackBy()) continue;
        if (!targets[i]->attackBy(this, shape, transform, false)) continue;
        // The hit may have changed the target's bounds, which later attackers are compared with.
        targets.measure(i);
        if (!canAttackMulti()) return;
    }
}

Vec2 Attacker::getSearchOrigin() {
    const auto* node = dynamic_cast<const Node*>(this);
    return node ? node->getPosition() : Vec2();
}

}  // namespace zok
