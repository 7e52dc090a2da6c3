#pragma once

#include "zokCore/component/ai/AIMachine.h"

// The conditions that any machine can use, whatever game it plays.
namespace cc::aiCond {

struct CondAlways {
    bool value = true;
    bool operator()(AIMachine&, AIContext&) const { return value; }
};

// In the first run of a group.
struct CondOnEnterGroup {
    bool operator()(AIMachine&, AIContext& context) const { return context.groupFrames == 1; }
};

// Both ask their second condition only when the first has not decided.
template <class First, class Second>
struct OptAndT {
    First first;
    Second second;

    template <class Machine, class Context>
    bool operator()(Machine& machine, Context& context) const {
        return first(machine, context) && second(machine, context);
    }
};

template <class First, class Second>
struct OptOrT {
    First first;
    Second second;

    template <class Machine, class Context>
    bool operator()(Machine& machine, Context& context) const {
        return first(machine, context) || second(machine, context);
    }
};

}  // namespace cc::aiCond
