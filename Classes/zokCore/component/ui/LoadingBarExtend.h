#pragma once

#include "engine/widget/LoadingBar.h"

namespace cc {

// The engine's bar, which can also grow up and down.
class LoadingBarExtend : public engine::LoadingBar {
public:
    // The edge that the bar grows from.
    enum class Direction { Left, Right, Top, Bottom };

    static LoadingBarExtend* create();
    static LoadingBarExtend* create(const std::string& picture, float percent = 0);
    static LoadingBarExtend* create(const std::string& picture, engine::TextureKind kind,
                                    float percent = 0);

    void setDirection(Direction direction);

protected:
    LoadingBar* createCloneInstance() override { return create(); }
};

}  // namespace cc
