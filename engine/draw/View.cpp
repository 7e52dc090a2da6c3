#include "engine/draw/View.h"

#include <algorithm>

#include "engine/input/EventDispatcher.h"
#include "engine/scene/Director.h"

namespace engine {

void View::setFrameSize(Size size) {
    // A minimised window reports nothing; the last size then stays.
    if (size.width <= 0 || size.height <= 0) return;
    frame_ = size;
    layOut();
}

void View::setDesignResolution(Size size, ResolutionPolicy policy) {
    design_ = size;
    policy_ = policy;
    hasDesign_ = true;
    layOut();
}

void View::layOut() {
    if (!hasDesign_) return;
    const float fullWidth = frame_.width / design_.width;
    const float fullHeight = frame_.height / design_.height;
    scale_ = policy_ == ResolutionPolicy::ShowAll ? std::min(fullWidth, fullHeight) : fullWidth;
    reported_ = policy_ == ResolutionPolicy::ShowAll ? design_
                                                     : Size(design_.width, frame_.height / scale_);
    offset_ = {(frame_.width - reported_.width * scale_) / 2,
               (frame_.height - reported_.height * scale_) / 2};
}

Rect View::getViewportInPixels() const {
    return {offset_, getDesignResolution() * scale_};
}

Vec2 View::frameToView(Vec2 pixel) const {
    return (pixel - offset_) / scale_;
}

Vec2 View::viewToFrame(Vec2 point) const {
    return point * scale_ + offset_;
}

void View::touchBegin(int id, Vec2 pixel) {
    const auto touch = RefPtr<Touch>::adopt(new Touch(id));
    touch->begin(viewToWorld(frameToView(pixel)));
    touches_[id] = touch;
    Director::get().getEventDispatcher()->dispatchTouches(EventDispatcher::TouchKind::Began,
                                                          {touch.get()});
}

void View::touchMove(int id, Vec2 pixel) {
    const auto found = touches_.find(id);
    if (found == touches_.end()) return;
    const RefPtr<Touch> touch = found->second;
    touch->moveTo(viewToWorld(frameToView(pixel)));
    Director::get().getEventDispatcher()->dispatchTouches(EventDispatcher::TouchKind::Moved,
                                                          {touch.get()});
}

void View::touchEnd(int id, Vec2 pixel) {
    const auto found = touches_.find(id);
    if (found == touches_.end()) return;
    const RefPtr<Touch> touch = found->second;
    touches_.erase(found);
    touch->moveTo(viewToWorld(frameToView(pixel)));
    Director::get().getEventDispatcher()->dispatchTouches(EventDispatcher::TouchKind::Ended,
                                                          {touch.get()});
}

void View::cancelTouches() {
    const auto cancelled = std::exchange(touches_, {});
    for (const auto& [id, touch] : cancelled) {
        Director::get().getEventDispatcher()->dispatchTouches(EventDispatcher::TouchKind::Cancelled,
                                                              {touch.get()});
    }
}

}  // namespace engine
