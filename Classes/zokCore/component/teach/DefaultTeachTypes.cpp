/*
 * Supplies the built-in kinds of tutorial step: a tap, a drag between two rectangles, a wait, and
 * two that work on the dimming. Each kind is a set of callbacks that registerUIDefaultTeachType
 * hands to the tutorial manager. The callbacks keep no state: they wrap layer, tutorial and step
 * in a TeachStep and read their settings from its numbered columns. What must last between calls
 * is kept on the layer, above all the touch lock, which for the drag tells whether the current
 * touch may still finish the step.
 */
#include "zokCore/component/teach/DefaultTeachTypes.h"

#include "engine/action/Composites.h"
#include "engine/action/Moves.h"
#include "engine/input/Event.h"
#include "zokCore/component/baseAniplayer/ClippingNode.h"
#include "zokCore/component/editorData/KodoActionDataManager.h"
#include "zokCore/component/teach/TapStep.h"
#include "zokCore/component/teach/UITeachLayerBase.h"

namespace cc {

namespace {

// --- the drag from one rectangle to another

namespace drag {

// These are positions in the step's data, so a changed number reads another setting. The columns
// for shapes and pointer are grouped in the constants below.
enum Column {
    kEndsOnlyByRelease = 0,
    kMustStayInside = 1,
    kSource = 2,
    kDestination = 3,
    kDims = 4,
    kOpacity = 5,
    kAlphaThreshold = 6,
    kPointerTravels = 14,
    kTravelSeconds = 15,
    kEarliestFrame = 19,
    kFirstOfBubble = 21
};
constexpr TeachStep::ShapeColumns kSourceShape{7, 8, 9}, kDestinationShape{10, 11, 12};
constexpr TeachStep::PointerColumns kPointer{13, 16, 17, 18};
// So short that the pointer seems to jump back and is seen to travel only towards the destination.
constexpr float kReturnSeconds = 0.01f;

void showPointer(const TeachStep& step) {
    const auto placeOver = [&](Column column) {
        const Rect rect = step.worldRect(column);
        return Vec2(rect.midX(), rect.midY()) + step.worldOffset(kPointer.offset);
    };
    Node* pointer = step.showPointer(kPointer, placeOver(kSource));
    if (!pointer || !step.flag(kPointerTravels)) return;
    pointer->runAction(RepeatForever::create(
        Sequence::create({MoveTo::create(step.decimal(kTravelSeconds), placeOver(kDestination)),
                          MoveTo::create(kReturnSeconds, placeOver(kSource))})));
}

void enter(const TeachStep& step) {
    // Locked from the start: only a touch that begins in the source opens the drag.
    step.layer().setTouchCallBackLocked(true);
    step.layer().clipNode()->setAlphaThreshold(step.decimal(kAlphaThreshold));
    if (step.flag(kDims)) {
        step.dim(step.number(kOpacity));
        step.addShape(TeachStep::kShape, kSourceShape);
        step.coverWithShape(TeachStep::kShape, step.worldRect(kSource));
        step.addShape(TeachStep::kSecondShape, kDestinationShape);
        step.coverWithShape(TeachStep::kSecondShape, step.worldRect(kDestination));
    }
    step.showBubble(kFirstOfBubble, step.worldRect(kFirstOfBubble + TeachStep::kBubbleRect));
    showPointer(step);
}

void dismissAll(const TeachStep& step) {
    step.dismiss(TeachStep::kShape, kSourceShape.exit);
    step.dismiss(TeachStep::kSecondShape, kDestinationShape.exit);
    step.dismiss(TeachStep::kBubble, kFirstOfBubble + TeachStep::kBubbleExit);
    step.dismiss(TeachStep::kPointer, kPointer.exit);
}

// With an earliest frame of 30, touches up to frame 29 are early and 30 is the first that counts.
bool isEarly(const TeachStep& step) {
    return step.layer().stepFrames() < step.number(kEarliestFrame);
}

bool beginTouch(const TeachStep& step, Vec2 place) {
    // An accepted touch opens the lock and is not swallowed, so what lies below the layer can
    // follow the drag. A refused one is locked and swallowed. Both return true; the lock, not the
    // return value, keeps a refused touch from finishing the step.
    const bool refused = isEarly(step) || !step.worldRect(kSource).contains(place);
    step.layer().setTouchCallBackLocked(refused);
    step.layer().setSwallowTouches(refused);
    return true;
}

void moveTouch(const TeachStep& step, Vec2 place) {
    UITeachLayerBase& layer = step.layer();
    layer.setSwallowTouches(isEarly(step));
    if (isEarly(step)) return;

    const bool hasArrived = step.worldRect(kDestination).contains(place);
    if (step.flag(kMustStayInside) && !hasArrived && !step.worldRect(kSource).contains(place)) {
        // Once the finger is seen outside both rectangles the drag is lost: coming back does not
        // open the lock, only a new touch in the source does.
        layer.setTouchCallBackLocked(true);
    }
    if (step.flag(kEndsOnlyByRelease) || !hasArrived || layer.isTouchCallBackLocked()) return;
    dismissAll(step);
    // The release of this same touch still reaches endTouch; the lock keeps it from going on a
    // second time.
    layer.setTouchCallBackLocked(true);
    step.goOnPosted();
}

void endTouch(const TeachStep& step, Vec2) {
    step.layer().setSwallowTouches(isEarly(step));
    if (isEarly(step)) return;
    dismissAll(step);
    // The place of the release is not looked at; the lock alone decides.
    if (!step.layer().isTouchCallBackLocked()) step.goOnPosted();
}

// The handler is a template argument, so each one yields a plain function with the signature of
// the callbacks. The deduced return type lets beginTouch give its bool and the others nothing.
template <auto hear>
auto touchCallback(UITeachLayerBase* layer, Touch* touch, Event*, int tutorial, int step) {
    return hear({layer, tutorial, step}, touch->getLocation());
}

TeachSourceTypeCallBackData callbacks() {
    TeachSourceTypeCallBackData type;
    type.onEnter_ = [](UITeachLayerBase* layer, int tutorial, int step) {
        enter({layer, tutorial, step});
    };
    type.onTouchBeganCallBack_ = touchCallback<beginTouch>;
    type.onTouchMovedCallBack_ = touchCallback<moveTouch>;
    type.onTouchEndedCallBack_ = touchCallback<endTouch>;
    return type;
}

}  // namespace drag

// --- the steps that only work on the dimming, and take every touch meanwhile

constexpr int kDimmingAction = 0;

TeachSourceTypeCallBackData blocking(void (*enter)(const TeachStep&)) {
    TeachSourceTypeCallBackData type;
    type.onEnter_ = [enter](UITeachLayerBase* layer, int tutorial, int step) {
        layer->setTouchCallBackLocked(true);
        layer->setSwallowTouches(true);
        enter({layer, tutorial, step});
    };
    return type;
}

TeachSourceTypeCallBackData waiting() {
    // Columns of the waiting step alone; they have nothing to do with those of the drag.
    enum Column { kLastFrame, kFirstAction, kLastAction };
    TeachSourceTypeCallBackData type = blocking([](const TeachStep& step) {
        the<KodoActionDataManager>().runActionByNode(step.findDimming(), step.action(kFirstAction),
                                                     -1);
    });
    type.onUpdateCallBack_ = [](UITeachLayerBase* layer, int tutorial, int index, float) {
        const TeachStep step(layer, tutorial, index);
        // Equality starts the last action at one frame only; a comparison with >= would start it
        // again on each later update.
        if (layer->stepFrames() == step.number(kLastFrame)) step.goOnAfterDimming(kLastAction);
    };
    return type;
}

void runDimmingAction(const TeachStep& step) {
    step.goOnAfterDimming(kDimmingAction);
}

void bringDimmingIn(const TeachStep& step) {
    // Called for its effect, before the action that runs on the dimming; the result is not needed.
    step.getDimming();
    runDimmingAction(step);
}

}  // namespace

void registerUIDefaultTeachType() {
    TeachManager& manager = tutorials();
    manager.registerTeachSourceTypeCallBack(kTapTeach, TapStep::callbacksOf<TapStep>());
    manager.registerTeachSourceTypeCallBack(kDragTeach, drag::callbacks());
    manager.registerTeachSourceTypeCallBack(kWaitTeach, waiting());
    // The last two kinds differ only in that this one calls getDimming first.
    manager.registerTeachSourceTypeCallBack(kDimmingInTeach, blocking(bringDimmingIn));
    manager.registerTeachSourceTypeCallBack(kDimmingActionTeach, blocking(runDimmingAction));
}

}  // namespace cc
