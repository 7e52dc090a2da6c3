/*
 * Translates the numbered conditions and actions of AI records into callable objects. createCond
 * and createAction look the type up in a dictionary and call its creator, which reads the
 * parameters through AIDataManager and fills in a struct. A record holds ids of values and not the
 * values themselves, so each read takes two steps: from the place to the id, and from the id to
 * the value. The structs of zok::aiCond and zok::aiAction hold copies, so what is made here no
 * longer depends on the record.
 */
#include "game/stage/ai/AICondActionCreater.h"

#include "game/stage/ai/AIActions.h"
#include "game/stage/ai/AIConditions.h"
#include "zokCore/component/ai/AICommonActions.h"
#include "zokCore/component/ai/AICommonConditions.h"
#include "zokCore/component/ai/AIDataManager.h"

namespace zok {

namespace {

// The id under which the data manager keeps the value. -1 stands for a parameter that the record
// lacks, so a short record is not read beyond its end.
int valueId(const cc::AIBase& record, size_t parameter) {
    return parameter < record.parameters.size() ? record.parameters[parameter] : -1;
}

// Numbers, comparison codes and switches all come through here.
int integer(const cc::AIBase& record, size_t parameter) {
    return the<cc::AIDataManager>().getInteger(valueId(record, parameter));
}

// Hands on a reference to the manager's own text. The creators copy it into the std::string of
// their struct.
const std::string& text(const cc::AIBase& record, size_t parameter) {
    return the<cc::AIDataManager>().getText(valueId(record, parameter));
}

// For a parameter that is a list of which only the first number counts. {4, 7} gives 4 and an
// empty list gives 0.
int firstOfList(const cc::AIBase& record, size_t parameter) {
    const std::vector<int>& list = the<cc::AIDataManager>().getList(valueId(record, parameter));
    return list.empty() ? 0 : list.front();
}

// Serves both dictionaries, as their units each have a `type`. The search compares types, so only
// the first entry has a fixed place: it is the one that unknown types fall back to. The dictionary
// must not be empty.
template <class Unit>
const Unit& entryFor(int type, const std::vector<Unit>& dictionary) {
    for (const Unit& unit : dictionary) {
        if (unit.type == type) return unit;
    }
    return dictionary.front();
}

}  // namespace

// --- conditions

template <class Context>
auto AICondActionCreater<Context>::createCond(int type, const cc::AICond& record) -> Condition {
    // The creator gets the whole record, since each type has its own number and order of
    // parameters.
    return entryFor(type, getCondDict()).creator(record);
}

// The numbers are the types stored in the records, so changing one gives existing data another
// meaning. A new condition needs an unused number and a creator. Type 0 has to stay in front: an
// unknown type, such as 42, then becomes a condition that always holds.
template <class Context>
auto AICondActionCreater<Context>::getCondDict() -> const std::vector<AICondUnit>& {
    static const std::vector<AICondUnit> dictionary = {
        {0, condAlwaysCreater},
        {1, condOnEnterGroupCreater},
        {2, condGroupTimerTestCreater},
        {3, condPreGroupNameTestCreater},
        {4, condRandomValueTestCreater},
        {5, condContextDataInGameTestCreater},
        {6, condAniActionStateTestCreater},
        {7, condObjAnimationActionTestCreater},
        {8, condObjectHPTestCreater},
        {9, CondObjFindTestCreater},
    };
    return dictionary;
}

template <class Context>
auto AICondActionCreater<Context>::condAlwaysCreater(const cc::AICond&) -> Condition {
    // This one and the next come from cc::aiCond. A plain `aiCond` in this namespace means
    // zok::aiCond.
    return cc::aiCond::CondAlways{};
}

template <class Context>
auto AICondActionCreater<Context>::condOnEnterGroupCreater(const cc::AICond&) -> Condition {
    return cc::aiCond::CondOnEnterGroup{};
}

template <class Context>
auto AICondActionCreater<Context>::condGroupTimerTestCreater(const cc::AICond& record)
    -> Condition {
    // The comparison code comes before the value, as in the struct. The fields are filled by
    // position, so the order of the arguments matters here and in the other creators.
    return aiCond::CondGroupTimerTest{integer(record, 0), integer(record, 1)};
}

template <class Context>
auto AICondActionCreater<Context>::condPreGroupNameTestCreater(const cc::AICond& record)
    -> Condition {
    // Parameter 1 is the mode, of which only 1 asks for a match.
    return aiCond::CondPreGroupNameTest{text(record, 0), integer(record, 1)};
}

template <class Context>
auto AICondActionCreater<Context>::condRandomValueTestCreater(const cc::AICond& record)
    -> Condition {
    return aiCond::CondRandomValueTest{integer(record, 0), integer(record, 1)};
}

template <class Context>
auto AICondActionCreater<Context>::condContextDataInGameTestCreater(const cc::AICond& record)
    -> Condition {
    // The struct's operator takes a cc::AINameContext, the context with named integers, so this
    // creator ties the class to contexts that can be passed as one.
    return aiCond::CondContextDataInGameTest{text(record, 0), integer(record, 1),
                                             integer(record, 2)};
}

template <class Context>
auto AICondActionCreater<Context>::condAniActionStateTestCreater(const cc::AICond& record)
    -> Condition {
    return aiCond::CondAniActionStateTest{integer(record, 0)};
}

template <class Context>
auto AICondActionCreater<Context>::condObjAnimationActionTestCreater(const cc::AICond& record)
    -> Condition {
    // The second parameter is a list and not a number, hence firstOfList.
    return aiCond::CondObjAnimationActionTest{integer(record, 0), firstOfList(record, 1)};
}

template <class Context>
auto AICondActionCreater<Context>::condObjectHPTestCreater(const cc::AICond& record) -> Condition {
    return aiCond::CondObjectHPTest{integer(record, 0)};
}

template <class Context>
auto AICondActionCreater<Context>::CondObjFindTestCreater(const cc::AICond& record) -> Condition {
    // Axis, comparison, value and flag. A missing fourth parameter reads as 0 and so gives false.
    return aiCond::CondObjFindTest{integer(record, 0), integer(record, 1), integer(record, 2),
                                   integer(record, 3) != 0};
}

// --- actions

template <class Context>
auto AICondActionCreater<Context>::createAction(int type, const cc::AIAction& record) -> Action {
    // The same way as for conditions, with the dictionary of actions.
    return entryFor(type, getActionDict()).creator(record);
}

// Numbered apart from the conditions: type 1 is a break here and the test for entering a group
// there. An unknown type falls back to the change of group at the front, with whatever its first
// parameter names.
template <class Context>
auto AICondActionCreater<Context>::getActionDict() -> const std::vector<AIActionUnit>& {
    static const std::vector<AIActionUnit> dictionary = {
        {0, actionChangeGroupTCreater},
        {1, actionBreakCreater},
        {2, actionSetGameDataExInContextCreater},
        {3, actionSetGameObjectGroupID},
        {4, actionPlayAniActionCreater},
        {5, actionChangeHAtkCreater},
        {6, actionCreateParticle},
        {7, actionActiveEmitter},
        {8, actionInActiveEmitter},
        {9, actionChangeScriptVariable},
    };
    return dictionary;
}

template <class Context>
auto AICondActionCreater<Context>::actionChangeGroupTCreater(const cc::AIAction& record) -> Action {
    // Takes the context as a template argument, since changing the group concerns the machine and
    // its context and not the enemy.
    return cc::aiAction::ActionChangeGroupT<Context>{text(record, 0)};
}

template <class Context>
auto AICondActionCreater<Context>::actionBreakCreater(const cc::AIAction&) -> Action {
    return aiAction::ActionBreak{};
}

template <class Context>
auto AICondActionCreater<Context>::actionSetGameDataExInContextCreater(const cc::AIAction& record)
    -> Action {
    // The key, then whether to add, then the value. With 0 or nothing as the second parameter the
    // value replaces the old one.
    return aiAction::ActionSetGameDataInContextEx{text(record, 0), integer(record, 1),
                                                  integer(record, 2)};
}

template <class Context>
auto AICondActionCreater<Context>::actionSetGameObjectGroupID(const cc::AIAction& record)
    -> Action {
    return aiAction::ActionSetGameObjectGroupID{integer(record, 0)};
}

template <class Context>
auto AICondActionCreater<Context>::actionPlayAniActionCreater(const cc::AIAction& record)
    -> Action {
    return aiAction::ActionPlayAniAction{integer(record, 0)};
}

template <class Context>
auto AICondActionCreater<Context>::actionChangeHAtkCreater(const cc::AIAction& record) -> Action {
    return aiAction::ActionChangeHAtkTest{integer(record, 0)};
}

template <class Context>
auto AICondActionCreater<Context>::actionCreateParticle(const cc::AIAction& record) -> Action {
    // Parameter 1 is passed over; the delay in frames is parameter 2.
    return aiAction::ACtionCreateParticle{text(record, 0), integer(record, 2)};
}

template <class Context>
auto AICondActionCreater<Context>::actionActiveEmitter(const cc::AIAction& record) -> Action {
    return aiAction::ACtionActiveEmitter{integer(record, 0)};
}

template <class Context>
auto AICondActionCreater<Context>::actionInActiveEmitter(const cc::AIAction& record) -> Action {
    return aiAction::ACtionInActiveEmitter{integer(record, 0)};
}

template <class Context>
auto AICondActionCreater<Context>::actionChangeScriptVariable(const cc::AIAction& record)
    -> Action {
    return aiAction::ACtionChangeScriptVariable{integer(record, 0)};
}

// The bodies of the templates are in this .cpp, so another context would need a line like this
// one, or its users would fail to link.
template class AICondActionCreater<cc::AINameContext>;

}  // namespace zok
