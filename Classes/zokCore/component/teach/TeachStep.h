#pragma once

#include <string>

#include "core/EngineNames.h"

namespace cc {

class UITeachLayerBase;

// One step of a tutorial on its overlay: the values of its columns, and the things that steps of
// all types put on the screen. It only looks, and is made anew for every call of a step type.
//
// Places are those of the world here.
class TeachStep {
public:
    // By these a later call, or a later step, finds what an earlier one has made.
    enum Tag { kDimming = 10, kShape, kSecondShape, kPointer, kBubble };

    // Where a type has the values of each thing.
    struct ShapeColumns {
        int picture, entry, exit;
    };
    struct PointerColumns {
        int animation, offset, entry, exit;
    };
    // Those of a bubble stand in this order, from its first column on.
    enum BubbleColumn {
        kBubbleShown,
        kBubbleText,
        kBubbleRect,
        kBubbleBackground,
        kBubbleCapOrigin,
        kBubbleCapSize,
        kBubbleMargin,
        kBubbleLineSpacing,
        kBubbleEntry,
        kBubbleExit
    };

    TeachStep(UITeachLayerBase* layer, int tutorial, int step)
        : layer_(layer), tutorial_(tutorial), step_(step) {}

    UITeachLayerBase& layer() const { return *layer_; }
    // Whether the tutorial still stands at this step. The overlay may have gone.
    bool isCurrent() const;
    // For a type that has so many more columns in front than the one that it is made from.
    TeachStep shifted(int columns) const;

    // --- values

    int number(int column) const;
    bool flag(int column) const;
    int action(int column) const;
    float decimal(int column) const;
    const std::string& text(int column) const;
    Vec2 point(int column) const;
    Rect worldRect(int column) const;
    // An offset of the editor, which counts downwards.
    Vec2 worldOffset(int column) const { return {point(column).x, -point(column).y}; }

    // --- what it shows. A picture or an animation that is missing is left out.

    // Null until a step has dimmed; then it stays to the end of the tutorial.
    Node* findDimming() const;
    // Opaque when it is new.
    Node* getDimming() const;
    void dim(int opacity) const;
    // It cuts its hole into the dimming once it covers something.
    void addShape(Tag tag, const ShapeColumns& columns) const;
    void coverWithShape(Tag tag, const Rect& rect) const;
    void showBubble(int firstColumn, const Rect& place) const;
    // Null when the step has none.
    Node* showPointer(const PointerColumns& columns, Vec2 place) const;

    // --- how it ends

    // A shape, the pointer or the bubble goes, with the action of that column.
    void dismiss(Tag tag, int exitColumn) const;
    // The next step begins with the next frame.
    void goOnPosted() const;
    // The next step begins when the action of that column has run on the dimming; at once when
    // either is missing.
    void goOnAfterDimming(int actionColumn) const;

private:
    Node* createBackground(int firstColumn, Size text) const;
    void goOn() const;

    UITeachLayerBase* layer_;
    int tutorial_, step_;
    int shift_ = 0;
};

}  // namespace cc
