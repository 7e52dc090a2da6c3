/*
 * Shows a plane that changes into its super form and back in a cycle of nine seconds. Init builds
 * the look and the optional aura and starts the endless sequence; unfold and fold each play a
 * transition once, and the callback at its end starts the matching loop.
 */
#include "game/uiform/map/PlaneShipLook.h"

#include "engine/action/Composites.h"
#include "engine/action/Instants.h"
#include "game/uiform/common/PlaneLooks.h"

namespace zok {

namespace {

using cc::AniPlayState;

constexpr float kScale = 0.65f;
constexpr float kSuperSeconds = 4, kPlainSeconds = 5;

enum PlaneAction { kFly = 0, kToSuper = 3, kSuper = 4, kFromSuper = 7 };

void play(cc::AniPlayer* animation, int action, AniPlayState state) {
    animation->getInnerPlayer()->setActionID(action, true);
    animation->getInnerPlayer()->setPlayState(state, true);
}

}  // namespace

bool PlaneShipLook::init() {
    look_ = createPresentLook(plane_);
    if (!look_) return false;
    look_->setScale(kScale);
    addChild(look_);

    aura_ = cc::AniPlayer::create("effecting", 0);
    if (aura_) {
        aura_->setVisible(false);
        // As a child of the look it shares its scale, and -1 puts it behind the plane.
        look_->addChild(aura_, -1);
    }
    runAction(RepeatForever::create(Sequence::create(
        {CallFunc::create([this] { unfold(); }), DelayTime::create(kSuperSeconds),
         CallFunc::create([this] { fold(); }), DelayTime::create(kPlainSeconds)})));
    return true;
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
    // Each plane has two aura actions: plane 3 loops 6 and closes with 7.
    play(aura_, 2 * plane_, AniPlayState::Loop);
    aura_->setPlayOverFunction([this](void*) { aura_->setVisible(false); });
}

void PlaneShipLook::fold() {
    play(look_, kFromSuper, AniPlayState::Once);
    look_->setPlayOverFunction([this](void*) { play(look_, kFly, AniPlayState::Loop); });
    // When this action ends, the callback from showAura hides the aura.
    if (aura_) play(aura_, 2 * plane_ + 1, AniPlayState::Once);
}

}  // namespace zok
