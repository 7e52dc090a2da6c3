/*
 * Declares the factory that stands between the records of the AI data and the functions that a
 * machine calls. Everything is static and the class has no data of its own, so no object of it is
 * needed. The two public create functions choose a private creator by type from the matching
 * dictionary.
 */
#pragma once

#include <functional>
#include <vector>

#include "zokCore/component/ai/AIMachine.h"
#include "zokCore/component/ai/AIType.h"

namespace zok {

// Makes what a machine calls from the records of the AI file, with the values of their parameters.
// A parameter that a record lacks is 0 or empty. Exists for `cc::AINameContext`.
template <class Context>
class AICondActionCreater {
public:
    using Condition = typename cc::AIMachineT<Context>::Condition;
    using Action = typename cc::ActionBase<Context>::Function;

    // Pairs a type number with the function that makes its condition. `creator` runs while the
    // machine is being built; the Condition it returns is what gets called later, as often as the
    // machine asks.
    struct AICondUnit {
        int type;
        std::function<Condition(const cc::AICond&)> creator;
    };
    // The same pair for actions.
    struct AIActionUnit {
        int type;
        std::function<Action(const cc::AIAction&)> creator;
    };

    // An unknown type is made as type 0.
    static Condition createCond(int type, const cc::AICond& record);
    // The type is passed separately and decides alone which creator is used.
    static Action createAction(int type, const cc::AIAction& record);

    // Both return a table that is built on the first call and then shared, so the references stay
    // valid until the program ends.
    static const std::vector<AICondUnit>& getCondDict();
    static const std::vector<AIActionUnit>& getActionDict();

private:
    // The signatures of the creators must fit the `creator` of their unit, as the dictionaries
    // store them directly.
    static Condition condAlwaysCreater(const cc::AICond&);
    static Condition condOnEnterGroupCreater(const cc::AICond&);
    static Condition condGroupTimerTestCreater(const cc::AICond& record);
    static Condition condPreGroupNameTestCreater(const cc::AICond& record);
    static Condition condRandomValueTestCreater(const cc::AICond& record);
    static Condition condContextDataInGameTestCreater(const cc::AICond& record);
    static Condition condAniActionStateTestCreater(const cc::AICond& record);
    static Condition condObjAnimationActionTestCreater(const cc::AICond& record);
    static Condition condObjectHPTestCreater(const cc::AICond& record);
    static Condition CondObjFindTestCreater(const cc::AICond& record);

    static Action actionChangeGroupTCreater(const cc::AIAction& record);
    static Action actionBreakCreater(const cc::AIAction&);
    static Action actionSetGameDataExInContextCreater(const cc::AIAction& record);
    static Action actionSetGameObjectGroupID(const cc::AIAction& record);
    static Action actionPlayAniActionCreater(const cc::AIAction& record);
    static Action actionChangeHAtkCreater(const cc::AIAction& record);
    static Action actionCreateParticle(const cc::AIAction& record);
    static Action actionActiveEmitter(const cc::AIAction& record);
    static Action actionInActiveEmitter(const cc::AIAction& record);
    static Action actionChangeScriptVariable(const cc::AIAction& record);
};

// Keeps other sources from instantiating the template themselves; they link to the one instance in
// the .cpp.
extern template class AICondActionCreater<cc::AINameContext>;

}  // namespace zok
