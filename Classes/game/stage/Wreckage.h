#pragma once

#include "core/EngineNames.h"

namespace cc {
class AniPlayer;
}

// What is seen when an enemy is destroyed.
namespace zok {

// How far and for how long the pieces of a wreck fly.
struct DebrisFlight {
    int nearest, farthest;  // points, along each axis
    float leastSeconds;     // they take up to a second more
    float leastEndScale, endScaleRange;
};

// Throws copies of the animation's parts outwards, behind the enemy and into its parent. An
// animation of a single part has none to throw.
void scatterDebris(const Node& enemy, cc::AniPlayer& animation, float scale,
                   const DebrisFlight& flight);

// Both in the battle layer.
void showSmallExplosion(Vec2 position);
void showLargeExplosion(Vec2 position);

}  // namespace zok
