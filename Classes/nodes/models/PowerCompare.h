#pragma once

namespace zok {

// How the player's power stands to what a level needs.
enum PowerCompare { kNotCompared, kFarTooWeak, kTooWeak, kStrongEnough, kTwiceAsStrong };

constexpr PowerCompare comparePower(int have, int needed) {
    if (needed == 0) return kNotCompared;
    if (have < needed) return needed - have < 1000 ? kTooWeak : kFarTooWeak;
    return have / needed < 2 ? kStrongEnough : kTwiceAsStrong;
}

// What is left of the attack of the plane or a wingman, or what it grows to.
constexpr int scaleAttack(int attack, int powerCompare) {
    switch (powerCompare) {
        case kFarTooWeak:
            return int(float(attack) * 0.5f);
        case kStrongEnough:
            return int(float(attack) * 1.1f);
        case kTwiceAsStrong:
            return int(float(attack) * 1.3f);
        default:
            return attack;
    }
}

}  // namespace zok
