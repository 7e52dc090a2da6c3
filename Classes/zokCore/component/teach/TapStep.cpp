/*
 * Runs a tap step through calls that share nothing but the overlay and its nodes, since the step
 * object is made anew for each of them. Entering locks touches and puts up the dimming, the hole,
 * the bubble and the pointer. After that, a release on the target or the step's own frame leads to
 * finish, which clears the screen and posts the move to the next step.
 */
#include "zokCore/component/teach/TapStep.h"

#include "engine/base/MainThread.h"
#include "engine/draw/View.h"
#include "engine/input/Event.h"
#include "engine/scene/Director.h"
#include "zokCore/component/Tools.h"
#include "zokCore/component/baseAniplayer/ClippingNode.h"
#include "zokCore/component/teach/UITeachLayerBase.h"

namespace cc {

namespace {

// So long nothing hears a touch, so that nobody taps a step away before it has been seen.
constexpr int kLastDeafFrame = 60;

// It goes the way of a finger's, through the overlay first.
void injectTap(const Rect& area) {
    engine::View* view = Director::get().getView();
    const Vec2 pixel = view->viewToFrame(Tools::ConvertPointFromGL({area.midX(), area.midY()}));
    view->touchBegin(0, pixel);
    // The release is posted, so that press and release are not handled within one call.
    engine::postToMainThread([view, pixel] { view->touchEnd(0, pixel); });
}

}  // namespace

// dimScreen has to come before coverWithShape, which looks up by its tag the shape that dimScreen
// adds. A step that does not dim has no shape, and the cover call then does nothing.
void TapStep::enter() const {
    lockTouches();
    dimScreen();
    const Rect target = step_.worldRect(kTarget);
    step_.coverWithShape(TeachStep::kShape, target);
    step_.showBubble(kFirstOfBubble, step_.worldRect(kFirstOfBubble + TeachStep::kBubbleRect));
    step_.showPointer(kPointer,
                      Vec2(target.midX(), target.midY()) + step_.worldOffset(kPointer.offset));
}

void TapStep::lockTouches() const {
    step_.layer().setTouchCallBackLocked(true);
    step_.layer().clipNode()->setAlphaThreshold(step_.decimal(kAlphaThreshold));
}

void TapStep::dimScreen() const {
    if (!step_.flag(kDims)) return;
    step_.dim(step_.number(kOpacity));
    step_.addShape(TeachStep::kShape, kShape);
}

void TapStep::update() const {
    const int ownFrame = step_.number(kOwnFrame);
    // Equality makes this happen on one frame only. A missing column reads as 0 and turns it off.
    // A tap made here passes through beginTouch and endTouch like a finger's, so its frame has to
    // be above kLastDeafFrame and not before kEarliestFrame.
    if (ownFrame <= 0 || step_.layer().stepFrames() != ownFrame) return;
    if (!step_.flag(kLetsThrough)) return finish();
    if (const auto area = findOwnTapArea()) injectTap(*area);
}

bool TapStep::beginTouch(const Touch& touch, Event& event) const {
    // The control below hears only the first finger. The step would go on without it.
    if (step_.layer().stepFrames() <= kLastDeafFrame || touch.getID() != 0) {
        event.stopPropagation();
        return false;
    }
    const auto area = findTouchArea();
    if (!area) return false;
    judgeTouch(area->contains(touch.getLocation()));
    return true;
}

void TapStep::endTouch(const Touch& touch) const {
    const UITeachLayerBase& layer = step_.layer();
    if (layer.stepFrames() <= kLastDeafFrame) return;  // it began in the step before
    const auto area = findTouchArea();
    if (!area) return;
    // The lock is still set unless the press was on the target too, so sliding onto it from
    // outside does not count.
    const bool counts = area->contains(touch.getLocation()) && !layer.isTouchCallBackLocked();
    judgeTouch(counts);
    if ((counts || isOptional()) && layer.stepFrames() >= step_.number(kEarliestFrame)) finish();
}

void TapStep::judgeTouch(bool counts) const {
    step_.layer().setTouchCallBackLocked(!counts);
    step_.layer().setSwallowTouches(!counts || !step_.flag(kLetsThrough));
}

void TapStep::finish() const {
    step_.dismiss(TeachStep::kShape, kShape.exit);
    step_.dismiss(TeachStep::kBubble, kFirstOfBubble + TeachStep::kBubbleExit);
    step_.dismiss(TeachStep::kPointer, kPointer.exit);
    step_.goOnPosted();
}

}  // namespace cc
