#pragma once

#include "core/EngineNames.h"
#include "engine/scene/Node.h"

namespace engine {
class ClippingView;
}

namespace zok {

// A bar made of one picture that is cut off from the right. Its middle is the node's position.
class HLProgressTimer : public Node {
public:
    // Null without a sprite.
    static HLProgressTimer* create(Sprite* sprite);
    bool initWithSprite(Sprite* sprite);

    // 0 at first, although the whole bar shows until a percentage is set.
    virtual float getPercentage() { return percentage_; }
    virtual void setPercentage(float percentage);

private:
    Size size_;
    engine::ClippingView* view_ = nullptr;  // a child
    float percentage_ = 0;
};

}  // namespace zok
