#pragma once

#include <optional>

#include "zokCore/component/teach/TeachManager.h"
#include "zokCore/component/teach/TeachStep.h"

namespace cc {

// A step that shows the player where to tap, and ends with that tap or at a frame of its own. Its
// target is a rectangle; other types derive from it to find theirs in other ways.
class TapStep {
public:
    explicit TapStep(const TeachStep& step) : step_(step) {}
    virtual ~TapStep() = default;

    // What the manager needs to run steps of this class, or of one that derives from it.
    template <class Step>
    static TeachSourceTypeCallBackData callbacksOf() {
        TeachSourceTypeCallBackData type;
        type.onEnter_ = [](UITeachLayerBase* layer, int tutorial, int step) {
            Step({layer, tutorial, step}).enter();
        };
        type.onUpdateCallBack_ = [](UITeachLayerBase* layer, int tutorial, int step, float) {
            Step({layer, tutorial, step}).update();
        };
        type.onTouchBeganCallBack_ = [](UITeachLayerBase* layer, Touch* touch, Event* event,
                                        int tutorial, int step) {
            return Step({layer, tutorial, step}).beginTouch(*touch, *event);
        };
        type.onTouchEndedCallBack_ = [](UITeachLayerBase* layer, Touch* touch, Event*, int tutorial,
                                        int step) {
            Step({layer, tutorial, step}).endTouch(*touch);
        };
        return type;
    }

    virtual void enter() const;
    void update() const;
    bool beginTouch(const Touch& touch, Event& event) const;
    void endTouch(const Touch& touch) const;

protected:
    enum Column {
        kTarget = 0,
        kDims = 1,
        kOpacity = 2,
        kAlphaThreshold = 4,
        kEarliestFrame = 11,
        kOwnFrame = 12,
        kFirstOfBubble = 13,
        kLetsThrough = 23
    };
    static constexpr TeachStep::ShapeColumns kShape{3, 5, 6};
    static constexpr TeachStep::PointerColumns kPointer{7, 8, 9, 10};

    // Where a tap counts, in the world; nothing when the target is not there.
    virtual std::optional<Rect> findTouchArea() const { return step_.worldRect(kTarget); }
    // The same for the tap that the step makes itself.
    virtual std::optional<Rect> findOwnTapArea() const { return findTouchArea(); }
    // Whether a tap beside the target ends the step, too. It presses nothing.
    virtual bool isOptional() const { return false; }

    void lockTouches() const;
    // With a shape that covers nothing yet.
    void dimScreen() const;

    TeachStep step_;

private:
    void judgeTouch(bool counts) const;
    void finish() const;
};

}  // namespace cc
