#pragma once

#include <string>

#include "zokCore/component/ai/AIMachine.h"

// What the AI of an enemy can ask. A question about the enemy or the plane does not hold without
// them.
namespace zok::aiCond {

enum Comparison {
    kEqual = 1,
    kNotEqual,
    kGreater,
    kGreaterOrEqual,
    kLess,
    kLessOrEqual,
    kMultiple,
    kBitAnd,  // these two hold when their result is above 0
    kBitOr,
};
// False for an unknown comparison.
bool compare(int measured, int comparison, int value);

// The runs in the current group.
struct CondGroupTimerTest {
    int comparison;
    int value;
    bool operator()(cc::AIMachine&, cc::AIContext& context) const {
        return compare(context.groupFrames, comparison, value);
    }
};

// With mode 1 the machine has come from that group, with any other it has not.
struct CondPreGroupNameTest {
    std::string name;
    int mode;
    bool operator()(cc::AIMachine&, cc::AIContext& context) const {
        return (context.previousGroupName == name) == (mode == 1);
    }
};

// Holds `chance` times in `range` + 1.
struct CondRandomValueTest {
    int chance;
    int range;
    bool operator()(cc::AIMachine&, cc::AIContext&) const;
};

// A named integer; one that is asked for before it was set is -1 from then on.
struct CondContextDataInGameTest {
    std::string key;
    int comparison;
    int value;
    bool operator()(cc::AIMachine&, cc::AINameContext& context) const {
        return compare(context.integer(key, -1), comparison, value);
    }
};

// The editor offers these two, but enemies have nothing that they could ask about.
struct CondAniActionStateTest {
    int state;
    bool operator()(cc::AIMachine&, cc::AIContext&) const { return false; }
};
struct CondObjAnimationActionTest {
    int animation;
    int action;
    bool operator()(cc::AIMachine&, cc::AIContext&) const { return false; }
};

// The enemy has at most that share of its hit points left.
struct CondObjectHPTest {
    int percent;
    bool operator()(cc::AIMachine&, cc::AIContext& context) const;
};

// How far the plane is from the enemy.
struct CondObjFindTest {
    enum Axis { kAcross, kAlong, kFourthPowerOfDistance };

    int axis;
    int comparison;
    int value;
    bool flag;  // means nothing
    bool operator()(cc::AIMachine&, cc::AIContext& context) const;
};

}  // namespace zok::aiCond
