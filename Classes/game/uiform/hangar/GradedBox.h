#pragma once

#include <string>

#include "zokCore/component/ui/UIAniBox.h"

namespace cc {
class BaseAniPlayer;
}

namespace zok {

// A frame, plate or badge whose animation has an action for each grade, counted from the one that
// the layout gave it. Without the box or its animation it does nothing.
class GradedBox {
public:
    GradedBox() = default;
    GradedBox(cc::UIBase* owner, const std::string& box);

    void show(int grade);

private:
    cc::BaseAniPlayer* getPlayer() const;

    cc::UIAniBox* box_ = nullptr;
    int baseAction_ = 0;
};

}  // namespace zok
