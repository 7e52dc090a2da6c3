#include "zokCore/component/baseAniplayer/Spine.h"

#include <tuple>

#include "engine/base/MainThread.h"
#include "zokCore/component/SingletonT.h"
#include "zokCore/component/editorData/EditorDataManager.h"
#include "zokCore/component/editorData/SpineAnimationData.h"

namespace cc {

Spine* Spine::create(const std::string& name) {
    auto* node = engine::autoreleased(new Spine);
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

Spine::~Spine() {
    *isGone_ = true;
}

void Spine::onEnter() {
    *isGone_ = false;
    Node::onEnter();
}

void Spine::cleanup() {
    *isGone_ = true;
    Node::cleanup();
}

// --- listeners

namespace {

// Puts the call off to the next frame, unless the node is removed before. What it is about is held
// until then.
template <class... Things>
std::function<void(Things*...)> later(const std::shared_ptr<bool>& isGone,
                                      const std::function<void(Things*...)>& listener) {
    if (!listener) return nullptr;
    return [listener, isGone](Things*... things) {
        engine::postToMainThread(
            [listener, isGone, held = std::make_tuple(RefPtr<Things>(things)...)] {
                if (*isGone) return;
                std::apply([&](const auto&... thing) { listener(thing.get()...); }, held);
            });
    };
}

}  // namespace

void Spine::setStartListener(const Listener& listener) {
    skeleton_->setStartListener(later(isGone_, listener));
}

void Spine::setEndListener(const Listener& listener) {
    skeleton_->setEndListener(later(isGone_, listener));
}

void Spine::setCompleteListener(const Listener& listener, const Listener& atOnce) {
    if (!listener || !atOnce) return skeleton_->setCompleteListener(later(isGone_, listener));
    skeleton_->setCompleteListener(
        [atOnce, listener = later(isGone_, listener)](TrackEntry* entry) {
            atOnce(entry);
            listener(entry);
        });
}

void Spine::setTrackCompleteListener(TrackEntry* entry, const Listener& listener) {
    if (entry) entry->setCompleteListener(later(isGone_, listener));
}

void Spine::setEventListener(const EventListener& listener) {
    skeleton_->setEventListener(later(isGone_, listener));
}

void Spine::setEventNameListener(const std::function<void(const char*)>& listener) {
    if (!listener) return setEventListener(nullptr);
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
