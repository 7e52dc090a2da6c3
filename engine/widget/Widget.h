#pragma once

#include <functional>
#include <string>

#include "engine/draw/SpriteFrame.h"
#include "engine/input/Event.h"
#include "engine/scene/Node.h"

namespace engine {

class Sprite;

// Where a widget's picture comes from; the numbers are those of the editors.
enum class TextureKind { File = 0, Frame = 1 };

// Null when there is no such picture.
SpriteFrame* findPicture(const std::string& name, TextureKind kind);
// Null empties the sprite.
void showPicture(Sprite* sprite, SpriteFrame* picture);

// Calls a copy of the handler, which may set another one meanwhile.
template <class Handler, class... Arguments>
void callHandler(const Handler handler, Arguments... arguments) {
    if (handler) handler(arguments...);
}

// Something that the player touches. Its anchor is its centre.
//
// It takes a touch that begins inside it while it and everything above it is visible, no widget
// above it is disabled and none of them cuts it off there. Of several fingers the first one counts.
class Widget : public Node {
public:
    enum class TouchEvent { Began = 0, Moved = 1, Ended = 2, Cancelled = 3 };
    using TouchHandler = std::function<void(Widget*, TouchEvent)>;

    Widget();

    // Off by default.
    void setTouchEnabled(bool enabled);
    bool isTouchEnabled() const { return listener_ && listener_->isEnabled(); }
    // Whether what lies below gets no part of a taken touch; on by default.
    void setSwallowTouches(bool swallow);
    bool isSwallowTouches() const { return swallow_; }
    virtual void setEnabled(bool enabled);
    bool isEnabled() const { return enabled_; }
    bool isPressed() const { return bool(touch_); }

    // A finger that is lifted outside counts as cancelled.
    void setTouchHandler(TouchHandler handler) { handler_ = std::move(handler); }

    virtual bool containsPoint(Vec2 worldPoint) const;
    void onExit() override;

    // --- for controls that are no widgets but may stand in one

    // Offers what a finger does on a node to the widgets above it, up to the one that goes along:
    // so a list is dragged by its items, also by those that swallow touches.
    static void offerTouch(Node* from, TouchKind kind, Touch* touch);
    // Whether the node lies in a view that moves by itself. The touch that stops the view presses
    // nothing in it.
    static bool isCarriedAlong(Node* node);

protected:
    // Called when a finger has come or gone, for widgets that look different meanwhile.
    virtual void setPressed(bool) {}

    // The later calls come for every touch that was taken, also when the widget has let go of it.
    virtual bool onTouchBegan(Touch* touch, Event* event);
    virtual void onTouchMoved(Touch* touch, Event* event);
    virtual void onTouchEnded(Touch* touch, Event* event);
    virtual void onTouchCancelled(Touch* touch, Event* event);

    // Gives the finger up without a further call of the handler, because the widget is switched off
    // or leaves the tree.
    virtual void letGo();

    // Answers an offered touch: whether the widget goes along.
    virtual bool followTouch(TouchKind, Touch*) { return false; }
    // Whether a finger presses it, and does not only drag.
    virtual bool isPressable() const { return true; }
    // Whether it carries what it holds some way further, by itself.
    virtual bool isOnTheMove() { return false; }

private:
    bool isReachableAt(Vec2 worldPoint) const;

    RefPtr<TouchListener> listener_;
    RefPtr<Touch> touch_;  // of the finger that is on the widget
    TouchHandler handler_;
    bool swallow_ = true;
    bool enabled_ = true;
};

}  // namespace engine
