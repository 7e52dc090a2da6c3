/*
 * Shows a plane that keeps changing into its super form and back, with an aura while it is super.
 * init() builds the look, hangs particles and the aura on it, and starts an endless action that
 * calls unfold() and fold() in turn. Each of them plays a transition once and sets a callback that
 * starts the matching loop when the transition ends. Without a look init() fails; without an aura
 * the plane is shown all the same.
 */
#include "game/uiform/front/PlaneShipLook.h"

#include "data/RDAirIDData.h"
#include "engine/action/Composites.h"
#include "engine/action/Instants.h"
#include "game/bullet/BulletManager.h"
#include "nodes/models/ParticleLinker.h"
#include "player/GameData.h"

namespace zok {

namespace {

using cc::AniPlayState;

constexpr float kScale = 0.65f;
constexpr int kFirstFlameTag = 100;
// Counted from the start of each transition, so a full round takes 9 s and a transition has to fit
// into its share.
constexpr float kSuperSeconds = 4, kPlainSeconds = 5;

enum PlaneAction { kFly = 0, kToSuper = 3, kSuper = 4, kFromSuper = 7 };

void play(cc::AniPlayer* animation, int action, AniPlayState state) {
    animation->getInnerPlayer()->setActionID(action, true);
    animation->getInnerPlayer()->setPlayState(state, true);
}

}  // namespace

bool PlaneShipLook::init() {
    look_ = createLook();
    if (!look_) return false;
    look_->setScale(kScale);
    the<ParticleLinker>().addLinkedGroupParticles(look_, plane_, kFirstFlameTag);
    addChild(look_);

    aura_ = cc::AniPlayer::create("effecting", 0);
    if (aura_) {
        aura_->setVisible(false);
        // The negative depth puts the aura behind the plane.
        look_->addChild(aura_, -1);
    }
    runAction(RepeatForever::create(Sequence::create(
        {CallFunc::create([this] { unfold(); }), DelayTime::create(kSuperSeconds),
         CallFunc::create([this] { fold(); }), DelayTime::create(kPlainSeconds)})));
    return true;
}

bool PlaneShipLook::isAdvanced() const {
    const int level = player().advanceLevel(plane_);
    // Planes 9, 12 and 13 keep their plain look whatever their level.
    return level >= 1 && level <= 10 && plane_ != 9 && plane_ != 12 && plane_ != 13;
}

cc::AniPlayer* PlaneShipLook::createLook() const {
    const auto& planes = the<RDAirIDData>();
    if (isAdvanced()) {
        // The 1 is fixed, so the plane looks the same at each of the levels 1 to 10.
        return cc::AniPlayer::create(planes.getAdvanceData(plane_, 1).advanceAnimationId, kFly);
    }
    const BulletEmitterGroupM* group = the<BulletManager>().getGroup(planes.getGroupID(plane_));
    // Null here makes init() return false.
    if (!group || group->main->aniFile.empty()) return nullptr;
    return cc::AniPlayer::create(group->main->aniFile, group->main->aniId);
}

void PlaneShipLook::unfold() {
    play(look_, kToSuper, AniPlayState::Once);
    look_->setPlayOverFunction([this](void*) {
        play(look_, kSuper, AniPlayState::Loop);
        showAura();
    });
}

// Only the aura's closing action ends.
void PlaneShipLook::showAura() {
    if (!aura_) return;
    aura_->setVisible(true);
    // Two actions for each plane, the even one to loop and the odd one to close: plane 3 uses 6
    // and 7.
    play(aura_, 2 * plane_, AniPlayState::Loop);
    aura_->setPlayOverFunction([this](void*) { aura_->setVisible(false); });
}

void PlaneShipLook::fold() {
    play(look_, kFromSuper, AniPlayState::Once);
    look_->setPlayOverFunction([this](void*) { play(look_, kFly, AniPlayState::Loop); });
    // Played once, so it ends and sets off the callback from showAura(), which hides the aura.
    if (aura_) play(aura_, 2 * plane_ + 1, AniPlayState::Once);
}

}  // namespace zok
