#include "engine/action/ActionManager.h"

#include <algorithm>

#include "engine/scene/Node.h"

namespace engine {

void ActionManager::addAction(Action* action, Node* target, bool paused) {
    if (!action || !target) return;
    Run run;
    run.action = action;
    run.target = target;
    run.paused = paused;
    if (target->actionManager_ == this) {
        run.waiting = !target->isInRunningTree();
    } else {
        run.guest = target;
    }
    run.notInTick = insideFirstStep_ ? tickNumber_ : 0;
    runs_.push_back(std::move(run));
    index_[target].push_back(&runs_.back());
    action->startWithTarget(target);
}

void ActionManager::removeAction(Action* action) {
    if (!action || !action->getTarget()) return;
    removeWhere(action->getTarget(), [=](const Run& run) { return run.action == action; });
}

void ActionManager::removeAllActionsFromTarget(const Node* target) {
    removeWhere(target, [](const Run&) { return true; });
}

void ActionManager::removeActionsByTag(int tag, const Node* target) {
    removeWhere(target, [=](const Run& run) { return run.action->getTag() == tag; });
}

void ActionManager::removeEverything() {
    std::vector<const Node*> targets;
    for (const auto& [target, runs] : index_) targets.push_back(target);
    for (const Node* target : targets) removeAllActionsFromTarget(target);
}

template <class Condition>
void ActionManager::removeWhere(const Node* target, Condition condition) {
    const auto found = index_.find(target);
    if (found == index_.end()) return;

    // All are taken out before the first is stopped: a stop may start or end others, or let go of
    // the target.
    const RefPtr<Node> guard(found->second.front()->target);
    std::vector<RefPtr<Action>> ended;
    const std::vector<Run*> runs = found->second;
    for (Run* run : runs) {
        if (condition(*run)) ended.push_back(take(*run));
    }
    for (const RefPtr<Action>& action : ended) action->stop();
    sweep();
}

RefPtr<Action> ActionManager::take(Run& run) {
    const auto found = index_.find(run.target);
    std::vector<Run*>& runs = found->second;
    runs.erase(std::find(runs.begin(), runs.end(), &run));
    if (runs.empty()) index_.erase(found);
    ++dead_;
    run.guest = nullptr;
    return std::exchange(run.action, nullptr);
}

Action* ActionManager::getActionByTag(int tag, const Node* target) const {
    const auto found = index_.find(target);
    if (found == index_.end()) return nullptr;
    for (const Run* run : found->second) {
        if (run->action->getTag() == tag) return run->action.get();
    }
    return nullptr;
}

size_t ActionManager::countActions(const Node* target) const {
    const auto found = index_.find(target);
    return found == index_.end() ? 0 : found->second.size();
}

void ActionManager::setFlag(const Node* target, bool Run::*flag, bool value) {
    const auto found = index_.find(target);
    if (found == index_.end()) return;
    for (Run* run : found->second) run->*flag = value;
}

void ActionManager::moveTarget(const Node* target, ActionManager& to) {
    const auto found = index_.find(target);
    if (found == index_.end() || &to == this) return;
    const std::vector<Run*> runs = found->second;
    for (Run* run : runs) {
        Run moved = *run;
        moved.notInTick = 0;
        take(*run);
        to.runs_.push_back(std::move(moved));
        to.index_[target].push_back(&to.runs_.back());
    }
    sweep();
}

void ActionManager::forgetTarget(const Node* target) {
    const auto found = index_.find(target);
    if (found == index_.end()) return;
    std::vector<RefPtr<Action>> dropped;
    const std::vector<Run*> runs = found->second;
    for (Run* run : runs) dropped.push_back(take(*run));
    sweep();
}

void ActionManager::tick(float dt) {
    ticking_ = true;
    ++tickNumber_;
    // By index, because actions may be added meanwhile.
    for (size_t i = 0; i < runs_.size(); ++i) stepOnce(runs_[i], dt);
    ticking_ = false;
    sweep();
}

void ActionManager::stepOnce(Run& run, float dt) {
    if (!run.action || run.paused || run.waiting || run.notInTick == tickNumber_) return;

    const RefPtr<Action> action = run.action;
    const RefPtr<Node> target(run.target);
    insideFirstStep_ = !std::exchange(run.stepped, true);
    action->step(dt);
    insideFirstStep_ = false;

    if (run.action == action) {
        if (action->isDone()) take(run)->stop();
    } else if (target == action->getTarget() && action->isDone()) {
        // The step gave the node another manager, and the action has moved there.
        target->stopAction(action.get());
    }
}

void ActionManager::sweep() {
    if (ticking_ || dead_ < 16 || dead_ < runs_.size() / 4) return;
    dead_ = 0;
    runs_.erase(
        std::remove_if(runs_.begin(), runs_.end(), [](const Run& run) { return !run.action; }),
        runs_.end());
    for (auto& [target, runs] : index_) runs.clear();
    for (Run& run : runs_) index_[run.target].push_back(&run);
}

}  // namespace engine
