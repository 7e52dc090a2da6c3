/*
 * Shows hit points as the fill of a bar that starts again with each segment.
 */
#include "game/stage/BossHpBar.h"

#include <algorithm>

#include "engine/draw/Sprite.h"

namespace zok {

BossHpBar* BossHpBar::create(int, int segments) {
    auto* timer = HLProgressTimer::create(Sprite::createWithSpriteFrameName("img/bsxt.png"));
    if (!timer) return nullptr;
    timer->setPercentage(100);

    BossHpBar* bar = engine::autoreleased(new BossHpBar);
    bar->addChild(timer);
    bar->timer_ = timer;
    bar->segments_ = std::max(segments, 1);
    return bar;
}

void BossHpBar::show(int hp, int maxHp) {
    // 1000 points in 4 segments make 250 each: 749 left gives 250 / 250, 600 gives 101 / 250. At
    // least 1, or the remainder would divide by zero.
    const int segment = std::max(maxHp / segments_, 1);
    timer_->setPercentage(float(hp % segment + 1) / float(segment) * 100);
}

}  // namespace zok
