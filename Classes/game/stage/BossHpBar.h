#pragma once

#include "core/HLProgressTimer.h"

namespace zok {

// The hit points of a boss in the HUD: one bar that empties once for each of its segments. Its
// middle is the node's position.
class BossHpBar : public Node {
public:
    // Null without its picture. Fewer segments than one count as one.
    static BossHpBar* create(int maxHp, int segments);

    void show(int hp, int maxHp);
    float getPercentage() const { return timer_->getPercentage(); }

private:
    HLProgressTimer* timer_ = nullptr;
    int segments_ = 1;
};

}  // namespace zok
