/*
 * Builds a plane's animated figure from its bullet group or, once the player has advanced it
 * beyond grade 0, from its advance data. Both ways end in withFlames, which links the flame
 * particles and passes null on, so a caller has to check the result before it lets the look hover.
 */
#include "game/uiform/common/PlaneLooks.h"

#include "data/RDAirIDData.h"
#include "engine/action/Composites.h"
#include "engine/action/Moves.h"
#include "game/bullet/BulletManager.h"
#include "game/uiform/hangar/HangarItems.h"
#include "nodes/models/ParticleLinker.h"
#include "player/GameData.h"
#include "player/record/PlaneUpgrade.h"

namespace zok {

namespace {

cc::AniPlayer* withFlames(cc::AniPlayer* look, int plane) {
    if (!look) return nullptr;
    the<ParticleLinker>().addLinkedGroupParticles(look, plane, ParticleLinker::kFirstFlameTag);
    return look;
}

}  // namespace

cc::AniPlayer* createPlainLook(int plane) {
    const auto* group = the<BulletManager>().getGroup(the<RDAirIDData>().getGroupID(plane));
    if (!group || group->main->aniFile.empty()) return nullptr;
    return withFlames(cc::AniPlayer::create(group->main->aniFile, group->main->aniId), plane);
}

cc::AniPlayer* createPresentLook(int plane) {
    if (!hasAdvances(plane) || gradeOf(player().advanceLevel(plane)) == 0) {
        return createPlainLook(plane);
    }
    // The data for advance 1 is read whatever the grade, so all grades from 1 up share this
    // animation.
    const int animation = the<RDAirIDData>().getAdvanceData(plane, 1).advanceAnimationId;
    return withFlames(cc::AniPlayer::create(animation, 0), plane);
}

void hover(Node* look) {
    // Both targets are absolute, y 3 and y -3, half a second each. A position given to the look
    // itself is lost, so an offset belongs on its parent.
    look->runAction(RepeatForever::create(
        Sequence::create({MoveTo::create(0.5f, {0, 3}), MoveTo::create(0.5f, {0, -3})})));
}

}  // namespace zok
