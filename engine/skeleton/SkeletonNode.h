#pragma once

#include <memory>

#include "engine/scene/Node.h"
#include "engine/skeleton/AnimationState.h"

namespace engine {

class Renderer;

namespace skeleton {
class OutlineClip;
}

// Shows a skeleton and plays its animations. It goes by the main scheduler, also while it or a
// node above is hidden: screens wait for the end of animations that nobody sees.
class SkeletonNode : public Node {
public:
    using Skeleton = skeleton::Skeleton;
    using TrackEntry = skeleton::TrackEntry;
    using Notice = skeleton::Notice;
    using Listener = TrackEntry::Listener;
    using EventListener = std::function<void(TrackEntry*, skeleton::Event*)>;

    // Null without data. The data is held in any case; with `ownsData` the caller gives its own
    // reference away.
    static SkeletonNode* createWithData(skeleton::SkeletonData* data, bool ownsData = false);
    // Null when one of the files is missing or damaged.
    static SkeletonNode* createWithFiles(const std::string& json, const std::string& atlas,
                                         float scale = 1);
    SkeletonNode();
    ~SkeletonNode() override;
    bool initWithData(skeleton::SkeletonData* data, bool ownsData);
    bool initWithFiles(const std::string& json, const std::string& atlas, float scale);

    // --- playing; see `AnimationState`

    TrackEntry* setAnimation(int track, const std::string& name, bool loop);
    TrackEntry* addAnimation(int track, const std::string& name, bool loop, float delay = 0);
    void clearTrack(int track);
    // 0 freezes all tracks.
    void setTimeScale(float scale) { timeScale_ = scale; }
    float getTimeScale() const { return timeScale_; }
    // False for an unknown name, which changes nothing.
    bool setSkin(const std::string& name);

    skeleton::SkeletonData* getData() const;
    Skeleton* getSkeleton() const { return skeleton_.get(); }
    skeleton::AnimationState* getState() const { return state_.get(); }

    // --- listeners. They may do anything, also set other listeners or remove the node. What
    // happened in an update is told at its end.

    void setStartListener(Listener listener) { startListener_ = std::move(listener); }
    // A playback ends when it is replaced or taken off its track.
    void setEndListener(Listener listener) { endListener_ = std::move(listener); }
    // At the end of every pass.
    void setCompleteListener(Listener listener) { completeListener_ = std::move(listener); }
    void setEventListener(EventListener listener) { eventListener_ = std::move(listener); }

    // --- the frame

    // Goes on by so many seconds and shows the new pose. Runs in every frame from entering on.
    void update(float seconds) override;
    void onEnter() override;
    void draw(Renderer* renderer, const Transform& transform, uint32_t flags) override;

    // --- colours

    // Takes the place of the blending of plain slots.
    void setBlendFunc(BlendFunc blend) { blend_ = blend; }
    BlendFunc getBlendFunc() const { return blend_; }
    // On by default, as pictures are premultiplied.
    void setOpacityModifyRGB(bool modify) override { opacityModifiesColor_ = modify; }
    bool isOpacityModifyRGB() const override { return opacityModifiesColor_; }

protected:
    // Everything that happens to a playback comes through here; `event` is null for most.
    virtual void onNotice(Notice::Type type, TrackEntry* entry, skeleton::Event* event);
    // Draws what lies right above a slot's picture; the node itself has nothing there.
    virtual void drawAbove(const skeleton::Slot&, Renderer*, const Transform&) {}

private:
    void tellNotices();
    void drawPicture(const skeleton::Slot& slot, const skeleton::OutlineClip* clip,
                     Renderer* renderer, const Transform& transform);
    Color4F getTint(Color4F own) const;
    GLProgramState* getTwoColorState(const skeleton::Slot& slot);

    std::unique_ptr<Skeleton> skeleton_;
    std::unique_ptr<skeleton::AnimationState> state_;
    float timeScale_ = 1;
    bool telling_ = false;
    BlendFunc blend_;
    bool opacityModifiesColor_ = true;
    std::vector<RefPtr<GLProgramState>> twoColorStates_;  // by slot
    Listener startListener_, endListener_, completeListener_;
    EventListener eventListener_;
};

}  // namespace engine
