/*
 * Turns one row of a design sheet into the settings of a bullet image. The constructor reads the
 * columns at once and loads the numbered pictures of the animation, while the still texture and
 * the sprite frame wait until a getter first asks for them. Once found, they are held by the
 * object for later calls.
 */
#include "nodes/models/BulletImageInfo.h"

#include <algorithm>

#include "engine/action/Appearance.h"
#include "engine/base/Log.h"
#include "engine/draw/SpriteFrame.h"
#include "zokCore/component/SingletonT.h"
#include "zokCore/component/Tools.h"
#include "zokCore/component/editorData/EditorDataManager.h"

namespace zok {

namespace {

enum Column {
    kName,
    kX,
    kY,
    kSquare,
    kWidth,
    kHeight,
    // Column 6 is not read, so the numbering starts again at 7 and the columns after it follow on.
    kFrameCount = 7,
    kFrameDelay,
    kCircling,
    kCircleSpeed,
    kCircleDirection,
    kCircleRadius,
    kEdgeBounces,
    kHitBounces,
    kBottomBounce,
};

// Two digits number them. A damaged sheet may ask for more than could ever be looked for.
constexpr int kMostPictures = 99;

// Of those of the files PREFIX_01.png and on that exist; null without any.
Animation* loadAnimation(const std::string& prefix, int frameCount, int frameDelay) {
    std::vector<SpriteFrame*> frames;
    for (int number = 1; number <= std::min(frameCount, kMostPictures); ++number) {
        // A missing number is skipped and does not end the search: with a count of 3 and no 02,
        // the animation has 01 and 03.
        const std::string file = engine::formatText("%s_%02d.png", prefix.c_str(), number);
        if (SpriteFrame* frame = SpriteFrame::createFromFile(file)) frames.push_back(frame);
    }
    // A delay of 6 becomes 0.1. Without the cast, integer division would turn each delay below 60
    // into 0.
    return frames.empty() ? nullptr : Animation::create(frames, float(frameDelay) / 60);
}

}  // namespace

BulletImageInfo::BulletImageInfo(int row) {
    const auto& data = the<cc::EditorDataManager>();
    const auto number = [&](Column column) { return data.getValue<int>(kSheet, row, column); };

    name = data.getString<std::string>(kSheet, row, kName);
    square = number(kSquare);
    // Only the first piece counts: for red_ball.png the pictures are looked for as red_01.png,
    // red_02.png and so on.
    const std::string prefix = cc::Tools::splitByMultiSeparator(name, "_", ".")[0];
    ENGINE_ASSERT(!prefix.empty() && square >= 0, "initBulletImageInfo");

    frameDelay = number(kFrameDelay);
    animation = loadAnimation(prefix, number(kFrameCount), frameDelay);
    // A square box ignores the height column: width 20 and height 30 give 20 by 20.
    rect = Rect(float(number(kX)), float(number(kY)), float(number(kWidth)),
                float(number(square != 0 ? kWidth : kHeight)));
    circling = number(kCircling) == 1;
    circleSpeed = number(kCircleSpeed);
    circleDirection = number(kCircleDirection);
    circleRadius = number(kCircleRadius);
    edgeBounces = number(kEdgeBounces);
    hitBounces = number(kHitBounces);
    bottomBounce = number(kBottomBounce) != 0;
}

BulletImageInfo::BulletImageInfo(BulletImageInfo&&) noexcept = default;
BulletImageInfo::~BulletImageInfo() = default;

Texture* BulletImageInfo::getTexture() {
    if (!texture_) texture_ = TextureCache::get().addImage(name);
    return texture_.get();
}

SpriteFrame* BulletImageInfo::getFrame() {
    if (!frame_) frame_ = SpriteFrameCache::get().getSpriteFrameByName(name);
    return frame_.get();
}

}  // namespace zok
