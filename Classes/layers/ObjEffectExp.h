#pragma once

#include <functional>

#include "core/EngineNames.h"
#include "engine/scene/Node.h"

// A small layout of the older screen kit that plays once and is gone.
class ObjEffectExp : public Node {
public:
    // 1 to 12 are the stars of a level.
    enum Kind { kFlyingStar = 13, kFlyingStarTrail = 14, kHarvest = 15, kNoVideo = 18 };

    // Null when there is no such layout.
    static ObjEffectExp* create(int kind);
    using Node::init;
    bool init(int kind);

    // Called with the two numbers when it is over.
    void setEndAniCallFunc(std::function<void(int, int)> callback, int a, int b);

private:
    std::function<void()> whenOver_;
};
