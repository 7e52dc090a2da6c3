#pragma once

#include <map>
#include <string>

#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"
#include "engine/input/Event.h"

namespace engine {

enum class ResolutionPolicy { ShowAll, FixedWidth };

// The picture that the game draws into, and the way from its pixels to design units.
//
// World coordinates have their origin at the bottom left, view coordinates at the top left, both
// in design units; frame pixels count from the top left.
class View {
public:
    View(std::string name, Size frameSize) : name_(std::move(name)), frame_(frameSize) {}

    const std::string& getName() const { return name_; }

    Size getFrameSize() const { return frame_; }
    // What is laid out stays as it is: a frame of other proportions gets equal borders.
    void setFrameSize(Size size);

    // `ShowAll` takes the smaller scale and leaves equal borders. `FixedWidth` fills the width;
    // the height that is then reported follows the frame of this moment.
    void setDesignResolution(Size size, ResolutionPolicy policy);
    // After the policy; the frame size until a design resolution is set.
    Size getDesignResolution() const { return hasDesign_ ? reported_ : frame_; }
    float getScale() const { return scale_; }
    // From the lower left corner of the frame. Whole pixels: a part of one would stay dark.
    Rect getViewportInPixels() const;
    // In design units; its origin is (0, 0).
    Rect getViewport() const { return {{}, getDesignResolution()}; }

    Vec2 frameToView(Vec2 pixel) const;
    Vec2 viewToFrame(Vec2 point) const;
    Vec2 viewToWorld(Vec2 point) const { return {point.x, getDesignResolution().height - point.y}; }

    // Run the normal dispatch at once, also from inside an update. In frame pixels. The first
    // finger on the glass is number 0, and most buttons obey no other. Nobody hears of a finger
    // that comes down during a transition; it begins a late touch when it moves after that.
    void touchBegin(int id, Vec2 pixel);
    void touchMove(int id, Vec2 pixel);
    void touchEnd(int id, Vec2 pixel);
    // All touches end here, but the fingers stay on the glass: the next move of each begins a late
    // touch.
    void restTouches();
    // As the director counts them: the last one in which a finger was on the glass.
    unsigned getLastTouchFrame() const;

    // The player turns to another window, which gets the fingers from then on; and back.
    void loseFocus();
    void regainFocus() { hasFocus_ = true; }
    bool hasFocus() const { return hasFocus_; }

private:
    void fitIntoFrame();
    // Takes a touch that is under way out of the list; null when there is none.
    RefPtr<Touch> take(int id);
    void start(const RefPtr<Touch>& touch);
    void moveRestingFinger(int id, Vec2 worldPoint);
    static void send(TouchKind kind, const RefPtr<Touch>& touch);

    std::string name_;
    Size frame_;
    Size reported_;
    bool hasDesign_ = false;
    float scale_ = 1;
    Vec2 offset_;  // of the viewport, in pixels
    std::map<int, RefPtr<Touch>> touches_;
    std::map<int, Vec2> restingFingers_;  // down without a touch, and where in the world
    unsigned lastTouchFrame_ = 0;
    bool hasFocus_ = true;
};

}  // namespace engine
