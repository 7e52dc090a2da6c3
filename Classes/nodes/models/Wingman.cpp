/*
 * Builds an emitter group for a wingman and scales the attack of its emitters by the plane's power
 * when it enters the scene.
 */
#include "nodes/models/Wingman.h"

#include "engine/base/Log.h"
#include "game/bullet/BulletManager.h"
#include "nodes/models/PowerCompare.h"

namespace zok {

Wingman* Wingman::create(int groupIndex, int powerCompare) {
    // Checked before construction, because the constructor hands the group that it looks up
    // straight to the base class.
    if (!the<BulletManager>().getGroup(groupIndex)) {
        engine::log("There is no emitter group %d for a wingman", groupIndex);
        return nullptr;
    }
    return engine::autoreleased(new Wingman(groupIndex, powerCompare));
}

Wingman::Wingman(int groupIndex, int powerCompare)
    : BulletEmitterGroup(the<BulletManager>().getGroup(groupIndex), true, false, false, true, -1),
      groupIndex_(groupIndex),
      powerCompare_(powerCompare) {}

void Wingman::onEnter() {
    BulletEmitterGroup::onEnter();
    forEachEmitter([this](BulletEmitter& emitter) {
        emitter.setAttack(scaleAttack(emitter.getAttack(), powerCompare_));
    });
}

}  // namespace zok
