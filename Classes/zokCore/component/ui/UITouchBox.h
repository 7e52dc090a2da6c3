#pragma once

#include "zokCore/component/ui/UITouchable.h"

namespace cc {

// What the boxes with pictures share: they can catch touches, and grow with the screen.
class UITouchBox : public CreateT<UITouchBox, UITouchable> {
protected:
    // How a box catches touches, as the editor numbers it: not at all, those on it, or all on the
    // screen, so that nothing behind it gets any.
    enum CatchMode { kCatchNone, kCatchInside, kCatchAll };

    // The action runs on a box that catches all when a touch ends outside it; -1 for none.
    void catchTouches(int mode, int outsideAction);
    void adaptToScreen() override;
    bool covers(Vec2 worldPoint) const override;
    bool onTouchBegan(Touch* touch) override;
    void onTouchEnded(Touch* touch) override;

private:
    int catchMode_ = kCatchNone;
    int outsideAction_ = -1;
    bool isMeant_ = false;  // the touch that it has caught
};

}  // namespace cc
