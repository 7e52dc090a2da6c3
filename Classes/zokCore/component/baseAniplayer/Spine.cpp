/*
 * Builds a node around one skeleton and passes the skeleton's callbacks on to the game a frame
 * later. The skeleton data is looked up by name, and the finished skeleton becomes a child of the
 * node. Setters for listeners wrap what they get with later(), which uses two lifetimes: one for
 * the node itself and one for its present stay in the scene. onEnter and cleanup open and close
 * that stay. The remaining methods look things up in the skeleton or its data.
 */
#include "zokCore/component/baseAniplayer/Spine.h"

#include <tuple>

#include "engine/base/MainThread.h"
#include "zokCore/component/SingletonT.h"
#include "zokCore/component/editorData/EditorDataManager.h"
#include "zokCore/component/editorData/SpineAnimationData.h"

namespace cc {

Spine* Spine::create(const std::string& name) {
    auto* node = engine::autoreleased(new Spine);
    // A node whose data is not found is not deleted here; the autorelease pool disposes of it.
    return node->initWithFile(name) ? node : nullptr;
}

bool Spine::initWithFile(const std::string& name) {
    const auto data = the<EditorDataManager>().getSpineAnimationDataBy(name);
    if (!data) return false;
    skeleton_ = SkeletonAnimation::createWithData(data->getSkeletonData());
    addChild(skeleton_);
    setCascadeOpacityEnabled(true);
    return true;
}

void Spine::onEnter() {
    // Only a stay that cleanup has ended is renewed. Without this, a node that is put back would
    // never get its postponed calls again.
    if (stay_.isOver()) stay_.renew();
    Node::onEnter();
}

void Spine::cleanup() {
    // Calls that were posted but have not run yet are dropped from here on.
    stay_.end();
    Node::cleanup();
}

// --- listeners

// Puts the call off to the next frame, unless the node is removed before. What it is about is held
// until then. The skeleton may outlast the node.
template <class... Things>
std::function<void(Things*...)> Spine::later(
    const std::function<void(Things*...)>& listener) const {
    // An empty function must stay empty. A wrapper around it would count as set and fail when
    // called.
    if (!listener) return nullptr;
    // The outer guard protects the use of stay_ through this. The inner one is made anew at each
    // call, so it belongs to the stay in which the callback came.
    return life_.guard([this, listener](Things*... things) {
        engine::postToMainThread(
            stay_.guard([listener, held = std::make_tuple(RefPtr<Things>(things)...)] {
                std::apply([&](const auto&... thing) { listener(thing.get()...); }, held);
            }));
    });
}

void Spine::setStartListener(const Listener& listener) {
    skeleton_->setStartListener(later(listener));
}

void Spine::setEndListener(const Listener& listener) {
    skeleton_->setEndListener(later(listener));
}

void Spine::setCompleteListener(const Listener& listener, const Listener& atOnce) {
    // Without a listener this clears the callback, and atOnce is not installed either.
    if (!listener || !atOnce) return skeleton_->setCompleteListener(later(listener));
    skeleton_->setCompleteListener([atOnce, listener = later(listener)](TrackEntry* entry) {
        atOnce(entry);
        listener(entry);
    });
}

void Spine::setTrackCompleteListener(TrackEntry* entry, const Listener& listener) {
    if (entry) entry->setCompleteListener(later(listener));
}

void Spine::setEventListener(const EventListener& listener) {
    skeleton_->setEventListener(later(listener));
}

void Spine::setEventNameListener(const std::function<void(const char*)>& listener) {
    // Passed on as empty, because the lambda below would count as a listener even with nothing in
    // it.
    if (!listener) return setEventListener(nullptr);
    // The event is held only until the listener returns, so a listener that needs the name longer
    // has to copy it.
    setEventListener([listener](TrackEntry*, Event* event) { listener(event->name.c_str()); });
}

// --- what there is

int Spine::getAnimationsCount() const {
    return static_cast<int>(skeleton_->getData()->animations.size());
}

engine::skeleton::Animation* Spine::findAnimation(const std::string& name) const {
    return skeleton_->getData()->findAnimation(name);
}

std::string Spine::getAnimationName(const TrackEntry* entry) {
    return entry ? entry->getAnimation()->name : std::string();
}

float Spine::getAnimationDuration(const TrackEntry* entry) {
    return entry ? entry->getAnimation()->duration : 0;
}

float Spine::getAnimationDuration(const std::string& name) const {
    const auto* animation = findAnimation(name);
    return animation ? animation->duration : 0;
}

engine::skeleton::Bone* Spine::findBone(const std::string& name) const {
    return skeleton_->getSkeleton()->findBone(name);
}

engine::skeleton::Slot* Spine::findSlot(const std::string& name) const {
    return skeleton_->getSkeleton()->findSlot(name);
}

const engine::skeleton::Skin* Spine::findSkin(const std::string& name) const {
    return skeleton_->findSkin(name);
}

Spine::Event* Spine::findEvent(const std::string& name) const {
    return skeleton_->findEvent(name);
}

}  // namespace cc
