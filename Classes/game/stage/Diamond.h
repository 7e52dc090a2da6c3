#pragma once

#include "engine/scene/Node.h"
#include "game/stage/Drop.h"
#include "zokCore/component/CreateT.h"

namespace zok {

// A jewel that an enemy has left. It leaps up and to one side before it falls, and its box is
// twice as large as its picture.
class Diamond : public cc::CreateT<Diamond, Node>, public Drop {
public:
    // Of kind 0 or 1, which look different only in a match.
    explicit Diamond(int kind);
    // False when it has no picture.
    bool init() override;

    int getKind() const { return kind_; }

    void onEnter() override;
    void spreadAndMoveToScreen() override;
    void onShapeCollide() override;

private:
    bool addSkeleton();
    bool addSprite();
    Size getReach() const override { return pictureSize_; }
    void grantTo(Player& plane) override;

    int kind_;
    Size pictureSize_;
};

}  // namespace zok
