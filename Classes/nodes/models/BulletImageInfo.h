#pragma once

#include <string>

#include "core/EngineNames.h"
#include "engine/base/Ref.h"

namespace zok {

// A bullet image of the design data: a picture or an animation, its box, and how a bullet that
// wears it circles and bounces.
class BulletImageInfo {
public:
    static constexpr int kSheet = 32;

    // Reads a row of the sheet and loads the pictures of its animation.
    explicit BulletImageInfo(int row);
    BulletImageInfo(BulletImageInfo&&) noexcept;
    ~BulletImageInfo();

    // The name as a picture file, which missiles show, and as a sprite frame, which all others do.
    // Each is looked up once; null when it is missing.
    Texture* getTexture();
    SpriteFrame* getFrame();

    std::string name;
    RefPtr<Animation> animation;  // null for a still picture
    Rect rect;                    // the origin is the box's centre, seen from the bullet
    int square = 0;
    int frameDelay = 0;
    bool circling = false;
    bool bottomBounce = false;
    int circleSpeed = 0;
    int circleDirection = 0;
    int circleRadius = 0;
    int edgeBounces = 0;
    int hitBounces = 0;

private:
    RefPtr<Texture> texture_;
    RefPtr<SpriteFrame> frame_;
};

}  // namespace zok
