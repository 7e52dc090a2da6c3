#pragma once

#include <string>

#include "zokCore/component/ai/AIMachine.h"

// What the AI of an enemy can do. What is meant for the enemy does nothing without one.
namespace zok::aiAction {

using Result = cc::AIMachine::ActionRet_t;

// Keeps the blocks and groups behind it from running in this frame.
struct ActionBreak {
    Result operator()(cc::AIMachine&, cc::AIContext&) const { return cc::AIMachine::kEndRun; }
};

// Sets a named integer, or adds to it; a new one begins as 0.
struct ActionSetGameDataInContextEx {
    std::string key;
    int add;
    int value;
    Result operator()(cc::AIMachine&, cc::AINameContext& context) const;
};

// The editor offers these two, but enemies have nothing that they could change.
struct ActionSetGameObjectGroupID {
    int group;
    Result operator()(cc::AIMachine&, cc::AIContext&) const { return cc::AIMachine::kGoOn; }
};
struct ActionChangeHAtkTest {
    int attack;
    Result operator()(cc::AIMachine&, cc::AIContext&) const { return cc::AIMachine::kGoOn; }
};

struct ActionPlayAniAction {
    int animation;
    Result operator()(cc::AIMachine&, cc::AIContext& context) const;
};

// A particle group, or else a particle list, where the enemy is when the delay is over.
struct ACtionCreateParticle {
    std::string name;
    int delay;  // frames
    Result operator()(cc::AIMachine&, cc::AIContext& context) const;
};

struct ACtionActiveEmitter {
    int emitter;
    Result operator()(cc::AIMachine&, cc::AIContext& context) const;
};

struct ACtionInActiveEmitter {
    int emitter;
    Result operator()(cc::AIMachine&, cc::AIContext& context) const;
};

// The variable that the scripts of the enemy's emitter group read.
struct ACtionChangeScriptVariable {
    int value;
    Result operator()(cc::AIMachine&, cc::AIContext& context) const;
};

}  // namespace zok::aiAction
