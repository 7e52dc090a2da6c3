#pragma once

#include <string>
#include <vector>

namespace cc {

// What the AI editor wrote. Nothing of it runs; `AIDataManager` holds it all.

// A condition or an action: its type, and where the values of its parameters are in the pools.
struct AIBase {
    int type = 0;
    std::vector<int> parameters;
};
struct AICond : AIBase {
    int connective = 0;  // with the next one: 0 is "and", all else "or"
};
struct AIAction : AIBase {};

struct AICondActionBlock {
    std::vector<AICond> conditions;
    std::vector<AIAction> actions;
    std::vector<AIAction> elseActions;
};
struct AIState {
    std::string name;
    std::vector<AICondActionBlock> blocks;
};
struct AIType {
    std::string name;
    std::vector<AIState> states;
};

// How one parameter is written in the file.
struct AIElementType {
    enum Kind { kInteger, kText, kShort, kOtherText, kOtherShort, kPair, kList };
    int kind = kInteger;
};
// The parameters of a type of condition or action.
struct AITypeDeclaration {
    int id = -1;  // stays so for a type that the file uses and does not declare
    std::vector<AIElementType> elements;
};
using AICondType = AITypeDeclaration;
using AIActionType = AITypeDeclaration;

}  // namespace cc
