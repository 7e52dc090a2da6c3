/*
 * Wraps a `BaseAniPlayer` so that it can be exchanged for one of another kind while callers keep
 * the same node. The `create` overloads make the inner player first and end in the one that takes
 * it. Later calls are handed on to the inner player, and do nothing when it is missing.
 */
#include "zokCore/component/baseAniplayer/AniPlayer.h"

#include "engine/base/MainThread.h"

namespace cc {

AniPlayer* AniPlayer::create(BaseAniPlayer* player) {
    if (!player) return nullptr;
    auto* facade = CreateT::create();
    facade->setCascadeColorEnabled(true);
    facade->setCascadeOpacityEnabled(true);
    facade->setInnerPlayer(player);
    return facade;
}

AniPlayer* AniPlayer::create(const AnimationID& id) {
    return create(BaseAniPlayer::create(id));
}

AniPlayer* AniPlayer::create(int animationId, int actionId, int keyFrame, bool selfUpdate,
                             AniPlayState state, AniPlayType type) {
    return create(AnimationID{animationId, actionId, keyFrame, selfUpdate, state, type});
}

AniPlayer* AniPlayer::create(const std::string& name, int actionId, int keyFrame, bool selfUpdate,
                             AniPlayState state, AniPlayType type) {
    return create(BaseAniPlayer::create(name, actionId, keyFrame, selfUpdate, state, type));
}

void AniPlayer::setInnerPlayer(BaseAniPlayer* player) {
    innerPlayer_ = player;
    if (player) addChild(player);
}

BaseAniPlayer::PlayerType AniPlayer::getPlayerType() const {
    return innerPlayer_ ? innerPlayer_->getPlayerType() : BaseAniPlayer::kNoPlayer;
}

AniPlayer* AniPlayer::clone(bool flag) const {
    // An inner player that cannot be cloned gives null, and `create` passes that on.
    AniPlayer* copy = innerPlayer_ ? create(innerPlayer_->clone(flag)) : nullptr;
    if (!copy) return nullptr;
    copy->setScale(getScaleX(), getScaleY());
    copy->setRotation(getRotation());
    return copy;
}

void AniPlayer::resetAnimation(const AnimationID& id) {
    // The same kind changes its animation in place and so keeps its functions. An animation
    // without files is `kNoPlayer`, which differs from a clip or a skeleton: the old player goes
    // and none follows.
    if (innerPlayer_ && innerPlayer_->getPlayerType() == BaseAniPlayer::getPlayerType(id)) {
        innerPlayer_->resetAnimation(id);
        return;
    }
    if (innerPlayer_) {
        // Not removed at once, because its own callback may have called this.
        innerPlayer_->setVisible(false);
        // The `RefPtr` keeps the old player alive until then. For that time both are children,
        // hence the hiding.
        engine::postToMainThread(
            [old = RefPtr<BaseAniPlayer>(innerPlayer_)] { old->removeFromParent(); });
    }
    setInnerPlayer(BaseAniPlayer::create(id));
}

void AniPlayer::update(float seconds) {
    if (innerPlayer_) innerPlayer_->update(seconds);
}

// Nothing is remembered here: a function set while there is no inner player is lost.
void AniPlayer::setPlayOverFunction(BaseAniPlayer::PlayOverFunction function) {
    if (innerPlayer_) innerPlayer_->setPlayOverFunction(std::move(function));
}

void AniPlayer::setEventNameListener(BaseAniPlayer::EventNameListener listener) {
    if (innerPlayer_) innerPlayer_->setEventNameListener(std::move(listener));
}

void AniPlayer::setCustomBlendFunc(engine::BlendFunc blend) {
    if (innerPlayer_) innerPlayer_->setCustomBlendFunc(blend);
}

void AniPlayer::setCheckI18nFunc(BaseAniPlayer::I18nFunction function, const std::string& skin) {
    if (innerPlayer_) innerPlayer_->setI18nFunc(std::move(function), skin);
}

// The color lives in the inner player, not in this node, so a change of kind starts with the new
// player's own.
void AniPlayer::setColor(Color3B color) {
    if (innerPlayer_) innerPlayer_->setColor(color);
}

Color3B AniPlayer::getColor() const {
    return innerPlayer_ ? innerPlayer_->getColor() : Color3B();
}

}  // namespace cc
