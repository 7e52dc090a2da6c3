#pragma once

#include <functional>

#include "engine/base/Lifetime.h"
#include "engine/scene/Node.h"
#include "zokCore/component/baseAniplayer/SkeletonAnimation.h"
#include "zokCore/component/baseAniplayer/SkeletonHolder.h"

namespace cc {

// A skeletal animation that the game plays by the names of its animations.
class Spine : public Node, public SkeletonHolder {
public:
    using TrackEntry = engine::skeleton::TrackEntry;
    using Event = engine::skeleton::Event;
    using Listener = std::function<void(TrackEntry*)>;
    using EventListener = std::function<void(TrackEntry*, Event*)>;

    // Null when the skeleton is missing or damaged.
    static Spine* create(const std::string& name);

    // --- playing; see `AnimationState` and `SkeletonAnimation`

    TrackEntry* setAnimation(int track, const std::string& name, bool loop) {
        return skeleton_->setAnimation(track, name, loop);
    }
    TrackEntry* addAnimation(int track, const std::string& name, bool loop, float delay = 0) {
        return skeleton_->addAnimation(track, name, loop, delay);
    }
    void clearTrack(int track) { skeleton_->clearTrack(track); }
    void breakTrack(int track) { skeleton_->breakTrack(track); }
    void reverseAnimation(int track) { skeleton_->reverseAnimation(track); }
    void pauseAnimation() { skeleton_->unscheduleUpdate(); }
    void resumeAnimation() { skeleton_->scheduleUpdate(); }
    void setTimeScale(float scale) { skeleton_->setTimeScale(scale); }
    float getTimeScale() const { return skeleton_->getTimeScale(); }

    // --- listeners. They are called at the start of the next frame, unless the node has gone by
    // then. An empty one takes the last one away.

    void setStartListener(const Listener& listener);
    void setEndListener(const Listener& listener);
    // At the end of every pass. `atOnce` is called while the skeleton still updates.
    void setCompleteListener(const Listener& listener, const Listener& atOnce = nullptr);
    void setTrackCompleteListener(TrackEntry* entry, const Listener& listener);
    void setEventListener(const EventListener& listener);
    void setEventNameListener(const std::function<void(const char*)>& listener);

    // --- looks

    // False for an unknown name, which changes nothing.
    bool setSkin(const std::string& name) { return skeleton_->setSkin(name); }
    void setSkeletonFlipX(bool flip) { skeleton_->getSkeleton()->setScaleX(flip ? -1.0f : 1.0f); }
    void setSkeletonFlipY(bool flip) { skeleton_->getSkeleton()->setScaleY(flip ? -1.0f : 1.0f); }

    // --- what there is

    engine::skeleton::AnimationState* getState() const { return skeleton_->getState(); }
    int getAnimationsCount() const;
    // Empty, and 0 seconds, without an entry or for an unknown name.
    static std::string getAnimationName(const TrackEntry* entry);
    static float getAnimationDuration(const TrackEntry* entry);
    float getAnimationDuration(const std::string& name) const;
    // Null for unknown names.
    engine::skeleton::Animation* findAnimation(const std::string& name) const;
    engine::skeleton::Bone* findBone(const std::string& name) const;
    engine::skeleton::Slot* findSlot(const std::string& name) const;
    const engine::skeleton::Skin* findSkin(const std::string& name) const;
    Event* findEvent(const std::string& name) const;

    void onEnter() override;
    void cleanup() override;

private:
    bool initWithFile(const std::string& name);

    template <class... Things>
    std::function<void(Things*...)> later(const std::function<void(Things*...)>& listener) const;

    engine::Lifetime life_;
    engine::Lifetime stay_;  // until it is removed, and anew when it is put back
};

}  // namespace cc
