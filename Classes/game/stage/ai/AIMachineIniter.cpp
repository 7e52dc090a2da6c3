/*
 * Builds a machine's groups from the AI data. Each state becomes a named group, and each of its
 * blocks becomes one condition with two lists of actions, for when it holds and for when it does
 * not. AICondActionCreater makes the single parts; the functions here join them.
 */
#include "game/stage/ai/AIMachineIniter.h"

#include "game/stage/ai/AICondActionCreater.h"
#include "zokCore/component/ai/AICommonActions.h"
#include "zokCore/component/ai/AICommonConditions.h"
#include "zokCore/component/ai/AIDataManager.h"

namespace zok {

template <class Context>
void AIMachineIniter<Context>::initByEditorAIID(Machine& machine, int aiId) {
    const cc::AIType* ai = the<cc::AIDataManager>().getAI(aiId);
    if (!ai) return;
    // States and blocks are pushed in the order of the data. A group's name goes in before its
    // blocks, which refer to it by that name.
    for (const cc::AIState& state : ai->states) {
        machine.namePush(state.name);
        for (const cc::AICondActionBlock& block : state.blocks) {
            machine.blockPush(state.name, getCondCallsBy(state.name, block.conditions),
                              getActionCallBy(state.name, block.actions),
                              getActionCallBy(state.name, block.elseActions));
        }
    }
    // Comes last, so that a machine is marked only when all its groups are in.
    machine.setInitialised(aiId);
}

template <class Context>
auto AIMachineIniter<Context>::getCondCallsBy(const std::string&,
                                              const std::vector<cc::AICond>& conds) ->
    typename Machine::Condition {
    using Condition = typename Machine::Condition;
    using And = cc::aiCond::OptAndT<Condition, Condition>;
    using Or = cc::aiCond::OptOrT<Condition, Condition>;

    // Remains only when the list is empty. The first condition replaces it, as joining it with an
    // "or" would make the whole always hold.
    Condition all = cc::aiCond::CondAlways{};
    for (size_t i = 0; i < conds.size(); ++i) {
        Condition next = AICondActionCreater<Context>::createCond(conds[i].type, conds[i]);
        if (i == 0) {
            all = std::move(next);
        } else if (conds[i - 1].connective == 0) {
            all = And{std::move(all), std::move(next)};
        } else {
            all = Or{std::move(all), std::move(next)};
        }
    }
    return all;
}

template <class Context>
auto AIMachineIniter<Context>::getActionCallBy(const std::string&,
                                               const std::vector<cc::AIAction>& actions) ->
    typename Machine::Actions {
    // An empty list of actions still gives an object, not null.
    auto list = std::make_shared<cc::aiAction::ActionMulitT<Context>>();
    for (const cc::AIAction& action : actions) {
        // The actions keep the order of the data.
        list->push(std::make_shared<cc::ActionBase<Context>>(
            AICondActionCreater<Context>::createAction(action.type, action)));
    }
    return list;
}

template class AIMachineIniter<cc::AINameContext>;

}  // namespace zok
