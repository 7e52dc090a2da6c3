#include "engine/widget/ScrollBar.h"

#include <algorithm>

#include "engine/action/Appearance.h"
#include "engine/action/Composites.h"

namespace engine {

namespace {

constexpr float kWidth = 5;
constexpr float kShortest = 24;
constexpr float kRestTime = 0.7f, kFadeTime = 0.3f;
constexpr Color4F kColor(1, 1, 1, 0.45f);

// Where the thumb begins and ends on a bar of this length.
struct Thumb {
    float begin, end;
};
Thumb findThumb(float bar, float view, float contentBegin, float contentLength) {
    const float length = std::max(bar * view / contentLength, std::min(kShortest, bar));
    const float hidden = contentLength - view;
    const float begin = (bar - length) * std::clamp(-contentBegin / hidden, 0.0f, 1.0f);
    return {begin, begin + length};
}

}  // namespace

ScrollBar* ScrollBar::create() {
    return engine::create<ScrollBar>();
}

void ScrollBar::show(Size view, const Rect& content, Vec2 distance) {
    clear();
    if (content.size.height > view.height) {
        const float bar = view.height - 2 * distance.y, x = view.width - distance.x - kWidth / 2;
        const Thumb thumb = findThumb(bar, view.height, content.minY(), content.size.height);
        drawThumb({x, distance.y + thumb.begin}, {x, distance.y + thumb.end});
    }
    if (content.size.width > view.width) {
        const float bar = view.width - 2 * distance.x, y = distance.y + kWidth / 2;
        const Thumb thumb = findThumb(bar, view.width, content.minX(), content.size.width);
        drawThumb({distance.x + thumb.begin, y}, {distance.x + thumb.end, y});
    }
    stopAllActions();
    setOpacity(255);
    runAction(Sequence::create({DelayTime::create(kRestTime), FadeTo::create(kFadeTime, 0)}));
}

void ScrollBar::drawThumb(Vec2 begin, Vec2 end) {
    constexpr int kSteps = 8;
    const Vec2 along = (end - begin).normalized() * (kWidth / 2);
    std::vector<Vec2> outline;
    for (int i = 0; i <= kSteps; ++i) {
        outline.push_back(end - along + along.rotated(kPi * (float(i) / kSteps - 0.5f)));
    }
    for (int i = 0; i <= kSteps; ++i) {
        outline.push_back(begin + along + along.rotated(kPi * (float(i) / kSteps + 0.5f)));
    }
    drawSolidPolygon(outline, kColor);
}

}  // namespace engine
