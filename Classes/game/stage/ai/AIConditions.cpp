/*
 * Answers the questions that an AI asks about chance, the enemy's hit points and the way to the
 * plane. Measures become whole numbers before they go to `compare`, which the conditions defined
 * in the header use too. The helpers keep the division and the conversion from float within what
 * int allows.
 */
#include "game/stage/ai/AIConditions.h"

#include <algorithm>
#include <climits>
#include <cmath>

#include "engine/base/Random.h"
#include "game/layer/GameLayer.h"
#include "game/stage/GameObject.h"
#include "nodes/models/Player.h"

namespace zok::aiCond {

namespace {

// 0 is a multiple of everything, and only 0 is a multiple of 0, which also avoids a division by
// zero. -1 is answered without dividing, since INT_MIN % -1 overflows.
bool isMultiple(int number, int of) {
    if (of == 0) return number == 0;
    return of == -1 || number % of == 0;
}

// Cuts off the fraction, so 12.9 becomes 12. Converting a float beyond the range of int is
// undefined, so large measures stop at INT_MAX.
int truncated(float measure) {
    return measure < static_cast<float>(INT_MAX) ? static_cast<int>(measure) : INT_MAX;
}

}  // namespace

bool compare(int measured, int comparison, int value) {
    switch (comparison) {
        case kEqual:
            return measured == value;
        case kNotEqual:
            return measured != value;
        case kGreater:
            return measured > value;
        case kGreaterOrEqual:
            return measured >= value;
        case kLess:
            return measured < value;
        case kLessOrEqual:
            return measured <= value;
        case kMultiple:
            return isMultiple(measured, value);
        // 6 and 2 share a bit and hold. When only the sign bit is shared, the result is negative
        // and does not hold.
        case kBitAnd:
            return (measured & value) > 0;
        case kBitOr:
            return (measured | value) > 0;
        default:
            return false;
    }
}

bool CondRandomValueTest::operator()(cc::AIMachine&, cc::AIContext&) const {
    // Chance 30 and range 99 draw from 0 to 99 and hold for 0 to 29. A negative range always draws
    // 0.
    return engine::randomInt(0, std::max(range, 0)) < chance;
}

bool CondObjectHPTest::operator()(cc::AIMachine&, cc::AIContext& context) const {
    if (!context.owner) return false;
    const float hp = static_cast<float>(context.owner->getCurHp());
    const float maxHp = static_cast<float>(context.owner->getMaxHp());
    // Without a maximum there is no share to work out.
    if (maxHp == 0) return hp < 0;
    // 30 of 120 hit points are 25 percent, which holds for 25 and above.
    return hp / maxHp * 100.0f <= static_cast<float>(percent);
}

bool CondObjFindTest::operator()(cc::AIMachine&, cc::AIContext& context) const {
    const Player* plane = GameLayer::currentPlayer();
    // The axis is an index into `measures` below, so it must be in range.
    if (!context.owner || !plane || axis < kAcross || axis > kFourthPowerOfDistance) return false;

    const Vec2 way = plane->getPosition() - context.owner->getObjectPosition();
    const float square = way.x * way.x + way.y * way.y;
    // A way of 3 across and 4 along measures 3, 4 or 625, so a distance of 5 has to be given as
    // 625. From about 216 points on, the fourth power is cut to INT_MAX.
    const float measures[] = {std::abs(way.x), std::abs(way.y), square * square};
    return compare(truncated(measures[axis]), comparison, value);
}

}  // namespace zok::aiCond
