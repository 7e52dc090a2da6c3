#pragma once

#include <algorithm>
#include <memory>
#include <string>
#include <vector>

#include "zokCore/component/ai/AIMachine.h"

// The actions that any machine can use, whatever game it plays.
namespace cc::aiAction {

// A list of actions. It ends the run when one of them asks for that.
template <class Context>
class ActionMulitT : public ActionBase<Context> {
public:
    using Machine = AIMachineT<Context>;
    using Child = std::shared_ptr<ActionBase<Context>>;

    void push(Child child) { children_.push_back(std::move(child)); }

    AIMachine::ActionRet_t call(Machine& machine, Context& context) override {
        AIMachine::ActionRet_t result = AIMachine::kGoOn;
        for (const Child& child : children_) {
            const AIMachine::ActionRet_t own = child->call(machine, context);
            if (own == AIMachine::kEndList) return AIMachine::kEndRun;
            if (own == AIMachine::kEndRun) result = own;
        }
        return result;
    }

    // Only one of its own children can be gone on behind, and nothing cuts the rest short.
    AIMachine::ActionRet_t resumeAction(ActionID* id, Machine& machine, Context& context) override {
        AIMachine::ActionRet_t result = AIMachine::kGoOn;
        bool behind = false;
        for (const Child& child : children_) {
            if (behind) {
                if (child->call(machine, context) == AIMachine::kEndRun)
                    result = AIMachine::kEndRun;
            } else if (child->getID() == id) {
                behind = true;
                machine.clearPendingAction();
            }
        }
        return result;
    }

    bool checkIsAction(ActionID* id) override {
        return id == this->getID() ||
               std::any_of(children_.begin(), children_.end(),
                           [id](const Child& child) { return child->checkIsAction(id); });
    }

private:
    std::vector<Child> children_;
};

template <class Context>
struct ActionChangeGroupT {
    std::string groupName;
    AIMachine::ActionRet_t result = AIMachine::kEndRun;

    AIMachine::ActionRet_t operator()(AIMachineT<Context>& machine, Context&) const {
        machine.changeGroup(groupName);
        return result;
    }
};

}  // namespace cc::aiAction
