#pragma once

#include <string>

#include "core/EngineNames.h"
#include "engine/scene/Node.h"
#include "zokCore/component/CreateT.h"

namespace cc {
class BaseAniPlayer;
}

namespace zok {

// The path from a level to the next one, whose index is the lower level's number. Its animation
// has three actions from `baseAction` on: locked, leading to the current level, passed.
class LineItem : public cc::CreateSimpleT<LineItem, Node> {
public:
    // Shows nothing when the animation is missing.
    LineItem(int index, const std::string& animation, int baseAction);

    void setLineIndex(int index);

private:
    void fillLineInfo();

    int index_ = 0;
    int baseAction_;
    cc::BaseAniPlayer* player_ = nullptr;
};

}  // namespace zok
