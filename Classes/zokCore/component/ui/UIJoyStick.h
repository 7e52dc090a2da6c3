#pragma once

#include "zokCore/component/ui/UITouchable.h"

namespace cc {

// A thumb stick, which follows the finger as far as the edge of its circle. It says where it points
// as long as it is held, and game code can also ask the `ControlManager`.
class UIJoyStick : public CreateT<UIJoyStick, UITouchable> {
public:
    // One that code makes; it goes on with `initWith`.
    UIJoyStick() = default;
    UIJoyStick(const std::string& formName, const std::string& elementName,
               const UISourceControlData& record);
    // In a rectangle in world coordinates, as wide as the circle. The last number is for the
    // `ControlManager`; -1 for none.
    UIJoyStick(Sprite* base, Sprite* stick, Vec2 origin, Size size, int controlIndex);
    void initWith(Sprite* base, Sprite* stick, Vec2 origin, Size size, int controlIndex);
    // In the place of one of the editor's elements, with its animations.
    void initWith(int formIndex, int elementIndex, TouchMode mode);

    // Whether it can be held. It can from the start.
    void Active();
    void InActive();

    // Clockwise from the top, from 0 to 360.
    float getDegree() const;
    // Of length 1, or 0 in the middle.
    Vec2 getDirection() const { return stick_.normalized(); }
    // From 0 in the middle to 100 at the edge; it grows with the square of the way.
    int getStrength() const;

    void update(float seconds) override;
    void onExit() override;

protected:
    // Begins to work, after the layout. The picture follows the stick.
    void start(Node* stickPicture, int controlIndex, TouchMode mode);
    // In every frame, before the touching function hears of it.
    virtual void showDirection() {}

    bool onTouchBegan(Touch* touch) override;
    void onTouchMoved(Touch* touch) override;
    void onTouchEnded(Touch* touch) override;
    void onTouchCancelled(Touch* touch) override { onTouchEnded(touch); }

private:
    void initAnimations(int controlIndex, TouchMode mode);
    void reportToControlManager(int index);
    void moveStickTo(Vec2 worldPoint);
    void letGo();
    void countTap();

    TouchMode mode_ = kTouchOneByOne;
    bool active_ = false;
    float radius_ = 0;
    Vec2 stick_;  // from the middle
    Node* stickPicture_ = nullptr;

    static constexpr int kLongAgo = 1000;
    int framesSinceTap_ = kLongAgo;
    bool doubleTapped_ = false;  // by the last tap
};

}  // namespace cc
