/*
 * Wraps a layout and its looping timeline in one node. The timeline is not kept as a member but
 * looked up on root_ by its tag, since stopping the root's actions takes it away; ReloadTimeline
 * then starts a new one from file_. Removing itself, chaining an animation and reporting
 * completion all share the timeline's single last-frame callback, so the one registered last wins.
 */
#include "layers/ObjAni.h"

#include "engine/layout/Timeline.h"
#include "layers/uiTools.h"

namespace {

constexpr int kTimelineTag = 999999999;

}  // namespace

// Kind 2 with index 3 gives "wqui/effect_anis/Node_Item_AniLoadCircle_3.csb". The index is not
// checked here.
std::string ObjAni::getFilename(int kind, int index) {
    constexpr const char* kNames[] = {"AniClick", "AniLoadCircle", "ui_down", "AniLuckWheel"};
    if (kind < kClick || kind > kLuckWheel) return "";
    return std::string("wqui/effect_anis/Node_Item_") + kNames[kind - kClick] + "_" +
           std::to_string(index) + ".csb";
}

ObjAni* ObjAni::create(int kind, int index, bool removeSelf) {
    return engine::create<ObjAni>(getFilename(kind, index), removeSelf);
}

bool ObjAni::init(const std::string& file, bool removeSelf) {
    root_ = uiTools::createLayout(file);
    if (!root_) return false;
    addChild(root_);
    file_ = file;
    LoadTimeline();
    // Has to follow LoadTimeline, because the callback is attached to the running timeline.
    if (removeSelf) callAtLastFrame([this] { removeFromParent(); });
    return true;
}

Timeline* ObjAni::getTimeline() const {
    return static_cast<Timeline*>(root_->getActionByTag(kTimelineTag));
}

void ObjAni::ReloadTimeline() {
    if (!getTimeline()) LoadTimeline();
}

void ObjAni::LoadTimeline() {
    // Without this a second timeline with the same tag would run beside the first.
    root_->stopActionByTag(kTimelineTag);
    if (Timeline* timeline = uiTools::playTimeLineAni(root_, file_, true)) {
        timeline->setTag(kTimelineTag);
    }
}

void ObjAni::setAnimation(int, const std::string& name, bool loop) {
    ReloadTimeline();
    if (Timeline* timeline = getTimeline()) timeline->play(name, loop);
}

void ObjAni::addAnimation(int, const std::string& name, bool loop, float) {
    callAtLastFrame([this, name, loop] { setAnimation(0, name, loop); });
}

void ObjAni::setCompleteListener(const std::function<void()>& onComplete,
                                 const std::function<void()>& onStart) {
    if (onComplete) callAtLastFrame(onComplete);
    if (onStart) onStart();
}

void ObjAni::callAtLastFrame(std::function<void()> callback) {
    Timeline* timeline = getTimeline();
    // Without a timeline there is no last frame, and the callback is dropped.
    if (!timeline) return;
    timeline->setLastFrameCallback([timeline, callback = std::move(callback)] {
        // Cleared before the call: the callback may register the next one, which clearing
        // afterwards would wipe out.
        timeline->setLastFrameCallback(nullptr);
        callback();
    });
}
