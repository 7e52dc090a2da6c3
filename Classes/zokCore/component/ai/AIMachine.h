#pragma once

#include <algorithm>
#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "zokCore/component/ai/AIContext.h"

namespace cc {

class AIMachine {
public:
    enum ActionRet_t : int {
        kGoOn,
        kEndRun,   // once the list of actions is done
        kEndList,  // and the run with it
    };
};

// An action is known by the address of its own one.
struct ActionID {};

template <class Context>
class AIMachineT;

// One thing that a machine does.
template <class Context>
class ActionBase {
public:
    using Machine = AIMachineT<Context>;
    using Function = std::function<AIMachine::ActionRet_t(Machine&, Context&)>;

    explicit ActionBase(Function function = nullptr) : function_(std::move(function)) {}
    virtual ~ActionBase() = default;

    virtual AIMachine::ActionRet_t call(Machine& machine, Context& context) {
        machine.setCurrentAction(&id_);
        return function_(machine, context);
    }
    // Goes on behind the action at which the machine had stopped.
    virtual AIMachine::ActionRet_t resumeAction(ActionID* id, Machine& machine, Context&) {
        if (id == &id_) machine.clearPendingAction();
        return AIMachine::kGoOn;
    }
    virtual bool checkIsAction(ActionID* id) { return id == &id_; }

    ActionID* getID() { return &id_; }

private:
    ActionID id_;
    Function function_;
};

// The mind of one enemy: named groups of blocks "if this holds do that, else that". A run goes
// through the blocks of the current group and of all groups behind it, until a list of actions
// ends it. Its owner makes it, has it built, enters the first group and runs it once a frame.
template <class Context>
class AIMachineT final : public AIMachine {
public:
    using Condition = std::function<bool(AIMachineT&, Context&)>;
    using Actions = std::shared_ptr<ActionBase<Context>>;

    struct CondActionBlock {
        Condition condition;
        Actions actions;
        Actions elseActions;
    };
    struct ListUnit {
        std::string name;
        std::vector<CondActionBlock> blocks;
    };

    explicit AIMachineT(zok::GameObject* owner = nullptr) { context_.owner = owner; }

    // --- building

    void namePush(const std::string& name) { groups_.push_back({name, {}}); }
    // To the first group of that name.
    void blockPush(const std::string& name, Condition&& condition, Actions&& actions,
                   Actions&& elseActions) {
        const int group = findGroup(name);
        if (group == kNone) return;
        groups_[group].blocks.push_back(
            {std::move(condition), std::move(actions), std::move(elseActions)});
    }
    void setInitialised(int aiId) {
        initialised_ = true;
        aiId_ = aiId;
    }
    bool isInitialised() const { return initialised_; }
    int getAIID() const { return aiId_; }

    // --- groups

    // No change of groups: nobody hears of it.
    void enterFirstGroup() { currentGroup_ = groups_.empty() ? kNone : 0; }
    // Holds from the next run on. After a name that no group has, runs only count.
    void changeGroup(const std::string& name);
    void addGroupChangeListener(std::function<void(const std::string&)> listener) {
        listeners_.push_back(std::move(listener));
    }

    // --- running

    void run();
    Context& getContext() { return context_; }

    // --- for actions that take time

    // Sits out one run more than that.
    void setWaitCounter(int runs) { waitCounter_ = runs; }
    void setCurrentAction(ActionID* id) { currentAction_ = id; }
    // The next run goes on behind the action that is being called, or at the condition of its
    // block.
    void resumeBehindAction() { setPendingAction(false); }
    void resumeAtBlock() { setPendingAction(true); }
    void clearPendingAction() {
        pendingAction_ = nullptr;
        resumesAtBlock_ = false;
    }

private:
    static constexpr int kNone = -1;

    int findGroup(const std::string& name) const {
        const auto found = std::find_if(groups_.begin(), groups_.end(),
                                        [&](const ListUnit& group) { return group.name == name; });
        return found == groups_.end() ? kNone : static_cast<int>(found - groups_.begin());
    }
    void setPendingAction(bool atBlock) {
        pendingGroup_ = runningGroup_;
        pendingAction_ = currentAction_;
        resumesAtBlock_ = atBlock;
    }
    ActionRet_t runBlock(CondActionBlock& block);

    std::vector<std::function<void(const std::string&)>> listeners_;
    Context context_;
    std::vector<ListUnit> groups_;
    int currentGroup_ = kNone;
    int runningGroup_ = kNone;
    int pendingGroup_ = kNone;
    ActionID* currentAction_ = nullptr;
    ActionID* pendingAction_ = nullptr;
    bool resumesAtBlock_ = false;
    int waitCounter_ = -1;
    bool initialised_ = false;
    int aiId_ = -1;
};

template <class Context>
void AIMachineT<Context>::changeGroup(const std::string& name) {
    if (groups_.empty()) return;
    for (const auto& listener : listeners_) listener(name);
    if (currentGroup_ != kNone) context_.previousGroupName = groups_[currentGroup_].name;
    currentGroup_ = findGroup(name);
    context_.groupFrames = 0;
    clearPendingAction();
}

template <class Context>
void AIMachineT<Context>::run() {
    ++context_.frames;
    ++context_.groupFrames;
    if (waitCounter_ >= 0) {
        --waitCounter_;
        return;
    }
    if (currentGroup_ == kNone) return;

    for (int group = currentGroup_; group < static_cast<int>(groups_.size()); ++group) {
        runningGroup_ = group;
        if (pendingAction_ && group != pendingGroup_) continue;
        for (CondActionBlock& block : groups_[group].blocks) {
            if (runBlock(block) == kEndRun) return;
        }
    }
}

template <class Context>
AIMachine::ActionRet_t AIMachineT<Context>::runBlock(CondActionBlock& block) {
    if (pendingAction_ && !resumesAtBlock_) {
        const ActionRet_t result = block.elseActions->resumeAction(pendingAction_, *this, context_);
        return pendingAction_ ? block.actions->resumeAction(pendingAction_, *this, context_)
                              : result;
    }
    if (pendingAction_) {
        if (!block.actions->checkIsAction(pendingAction_) &&
            !block.elseActions->checkIsAction(pendingAction_)) {
            return kGoOn;
        }
        clearPendingAction();
    }
    const Actions& chosen = block.condition(*this, context_) ? block.actions : block.elseActions;
    return chosen->call(*this, context_);
}

}  // namespace cc
