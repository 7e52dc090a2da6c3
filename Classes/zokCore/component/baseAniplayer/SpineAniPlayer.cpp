/*
 * Plays numbered actions by turning each number into an animation name and handing that to a
 * skeleton. create and resetAnimation both lead to start, which sets the data, action and state
 * and builds the skeleton if the action has an animation. Otherwise skeleton_ stays null, and the
 * methods that use it check for that. The running speed is decided in two places: update stops or
 * starts the skeleton with the parent's visibility, and visit sets its time scale for every drawn
 * frame.
 */
#include "zokCore/component/baseAniplayer/SpineAniPlayer.h"

#include <algorithm>
#include <cmath>

#include "engine/base/MainThread.h"
#include "zokCore/component/SingletonT.h"
#include "zokCore/component/baseAniplayer/SkeletonAnimation.h"
#include "zokCore/component/editorData/EditorDataManager.h"

namespace cc {

using engine::skeleton::Attachment;
using engine::skeleton::Event;
using engine::skeleton::TrackEntry;

bool SpineAniPlayer::bOpacityIsModifyRGB = true;

SpineAniPlayer* SpineAniPlayer::create(std::shared_ptr<const SpineAnimationData> data,
                                       const AnimationID& id) {
    if (!data) return nullptr;
    auto* player = engine::autoreleased(new SpineAniPlayer);
    player->setCascadeColorEnabled(true);
    player->setCascadeOpacityEnabled(true);
    player->setSelfUpdate(id.selfUpdate);
    player->start(std::move(data), id);
    return player;
}

void SpineAniPlayer::start(std::shared_ptr<const SpineAnimationData> data, const AnimationID& id) {
    static const auto kNothing = std::make_shared<const SpineAnimationData>();
    // data_ is never null once start has run, so the box getters and the action count can use it
    // unchecked.
    data_ = data ? std::move(data) : kNothing;
    action_ = id.actionId;
    state_ = id.state;
    const std::string& animation = data_->getActionNameByIndex(action_);
    if (animation.empty()) return;

    skeleton_ = SkeletonAnimation::createWithData(data_->getSkeletonData());
    skeleton_->setCascadeColorEnabled(true);
    skeleton_->setCascadeOpacityEnabled(true);
    skeleton_->setOpacityModifyRGB(bOpacityIsModifyRGB);
    // Each state other than Once loops.
    skeleton_->setAnimation(0, animation, state_ != AniPlayState::Once);
    skeleton_->update(0);
    addChild(skeleton_);
    skeletonGoes_ = true;
}

SpineAniPlayer* SpineAniPlayer::clone(bool) const {
    // The data is shared, not looked up again, so -1 does for the animation's number. Only the
    // action, the self-update flag and the state go along; the copy begins its action from the
    // start.
    return create(data_, {-1, action_, 0, selfUpdate_, state_});
}

void SpineAniPlayer::resetAnimation(const AnimationID& id) {
    auto data = the<EditorDataManager>().getSpineAnimationDataBy(id.animationId);
    // With the same data the skeleton stays, together with its listeners, and only the action
    // begins again. It is forced because the number may be the one already playing.
    if (data == data_) {
        state_ = id.state;
        setActionID(id.actionId, true);
        return;
    }
    if (skeleton_) {
        // Not removed at once, because its own listener may have called this.
        skeleton_->setVisible(false);
        // The reference keeps the old skeleton alive until the posted task has taken it out.
        engine::postToMainThread([old = RefPtr<Node>(skeleton_)] { old->removeFromParent(); });
        // Cleared before start, which returns early when the action has no animation and would
        // leave the old skeleton in use.
        skeleton_ = nullptr;
    }
    start(std::move(data), id);
}

// --- what plays

void SpineAniPlayer::setActionID(int action, bool force, int track) {
    if (!force && action == action_) return;
    action_ = action;
    // getCollisionBox reads action_, so the new number has to be stored first.
    setContentSize(getCollisionBox().size);
    if (!skeleton_) return;
    skeleton_->setContentSize(getContentSize());

    const std::string& animation = data_->getActionNameByIndex(action);
    // The number and the size have changed by now, but the animation that was playing goes on.
    if (animation.empty()) return;
    skeleton_->setAnimation(track, animation, state_ != AniPlayState::Once);
    // Shows the first moment at once.
    skeleton_->update(0.016f);
}

void SpineAniPlayer::setPlayState(AniPlayState state, bool) {
    // Stored first, because setActionID reads it to decide about looping. The restart is forced
    // since the action stays the same.
    state_ = state;
    setActionID(action_, true);
    // Going over to Once drops the function, so a caller who wants to hear of the end sets it
    // after this call.
    if (state == AniPlayState::Once) setPlayOverFunction(nullptr);
}

void SpineAniPlayer::breakTrack(int track) {
    if (skeleton_) skeleton_->breakTrack(track);
}

void SpineAniPlayer::setPlayOverFunction(PlayOverFunction function) {
    // Handed over directly, so it is called while the skeleton updates. Without a skeleton the
    // function is not kept.
    if (skeleton_) skeleton_->setCompleteListener(std::move(function));
}

void SpineAniPlayer::setEventNameListener(EventNameListener listener) {
    if (!skeleton_) return;
    if (!listener) return skeleton_->setEventListener(nullptr);
    skeleton_->setEventListener(
        [listener](TrackEntry*, Event* event) { listener(event->name.c_str()); });
}

// --- time

void SpineAniPlayer::onEnter() {
    BaseAniPlayer::onEnter();
    skeletonGoes_ = true;  // entering has started it
    scheduleUpdate();
}

void SpineAniPlayer::update(float) {
    if (!skeleton_ || !getParent()) return;
    // Only the direct parent is asked, not the nodes above it.
    const bool goes = !pauseWhenParentHidden || getParent()->isVisible();
    // Acts on a change only, so the skeleton is not scheduled again in every frame.
    if (goes == skeletonGoes_) return;
    skeletonGoes_ = goes;
    if (goes) {
        skeleton_->scheduleUpdate();
    } else {
        skeleton_->unscheduleUpdate();
    }
}

void SpineAniPlayer::setPlayRate(float rate) {
    BaseAniPlayer::setPlayRate(rate);
    if (skeleton_) skeleton_->setTimeScale(rate);
}

void SpineAniPlayer::visit(Renderer* renderer, const Transform& parentTransform,
                           uint32_t parentFlags) {
    if (!skeleton_ || !isVisible()) return;
    // Holds the pose by the number of draws. setExDuration(3) sets framesHeld_ to 6, so six visits
    // use scale 0 and the seventh goes back to the play rate. While the player is hidden the count
    // stands still, because the return above comes first.
    skeleton_->setTimeScale(framesHeld_ > 0 ? 0 : getPlayRate());
    framesHeld_ = std::max(0, framesHeld_ - 1);
    BaseAniPlayer::visit(renderer, parentTransform, parentFlags);
}

// --- looks

void SpineAniPlayer::setFlippedX(bool flipped) {
    if (!skeleton_) return;
    // The absolute value makes repeated calls harmless and keeps the size: a scale of -1.5 becomes
    // 1.5 when not flipped and stays -1.5 when flipped.
    const float height = std::abs(skeleton_->getSkeleton()->getScaleY());
    skeleton_->getSkeleton()->setScaleY(flipped ? -height : height);
}

void SpineAniPlayer::setCustomBlendFunc(engine::BlendFunc blend) {
    if (skeleton_) skeleton_->setBlendFunc(blend);
}

void SpineAniPlayer::setI18nFunc(I18nFunction, const std::string& skin) {
    // Only the skin's name counts here; an empty one keeps the present skin.
    if (skeleton_ && !skin.empty()) skeleton_->setSkin(skin);
}

void SpineAniPlayer::setColor(Color3B color) {
    if (skeleton_) skeleton_->setColor(color);
}

Color3B SpineAniPlayer::getColor() const {
    return skeleton_ ? skeleton_->getColor() : Color3B();
}

void SpineAniPlayer::setGLProgramState(GLProgramState* state) {
    if (skeleton_) skeleton_->setGLProgramState(state);
}

GLProgramState* SpineAniPlayer::getBaseGLProgramState() const {
    return skeleton_ ? skeleton_->getGLProgramState() : nullptr;
}

std::vector<SpineAniPlayer::Polygon> SpineAniPlayer::getCollisionPolygons(
    const std::string& name) const {
    std::vector<Polygon> polygons;
    if (!skeleton_) return polygons;
    for (const auto& slot : skeleton_->getSkeleton()->getSlots()) {
        const Attachment* box = slot.attachment;
        if (!box || box->type != Attachment::Type::BoundingBox) continue;
        // An empty name takes the bounding boxes of all slots.
        if (!name.empty() && box->name != name) continue;
        // emplace_back adds an empty polygon and returns it to be filled in place.
        skeleton_->getSkeleton()->getWorldVertices(slot, *box, polygons.emplace_back());
    }
    return polygons;
}

}  // namespace cc
