#pragma once

#include <deque>
#include <unordered_map>
#include <vector>

#include "engine/action/Action.h"

namespace engine {

class Node;

// Steps the actions of nodes, in the order in which they were started. The engine has one, the
// game makes more. Everything may be started, stopped or removed inside a step.
class ActionManager : public Ref {
public:
    // Starts the action at once and gives it its first step in the next pass; when it is started
    // inside another action's step, in this pass, unless that one is in its own first step. (A
    // looping chain of length 0 would never return otherwise.) A node whose own manager is another
    // one is held until the action ends, which its leaving and its clean-up do not touch.
    void addAction(Action* action, Node* target, bool paused = false);

    // All of these stop what they end.
    void removeAction(Action* action);
    void removeAllActionsFromTarget(const Node* target);
    void removeActionsByTag(int tag, const Node* target);
    void removeEverything();

    Action* getActionByTag(int tag, const Node* target) const;  // the first one
    size_t countActions(const Node* target) const;

    // Pausing holds for what the target runs at this moment; what is added later runs.
    void pauseTarget(const Node* target) { setFlag(target, &Run::paused, true); }
    void resumeTarget(const Node* target) { setFlag(target, &Run::paused, false); }
    // Waiting is the state of nodes outside the running tree; it is independent of pausing.
    void setTargetWaiting(const Node* target, bool waiting) {
        setFlag(target, &Run::waiting, waiting);
    }

    // Hands the running actions of `target` over as they are.
    void moveTarget(const Node* target, ActionManager& to);
    // Drops the actions of a node that is being destroyed, without a stop.
    void forgetTarget(const Node* target);

    void tick(float dt);

private:
    struct Run {
        RefPtr<Action> action;  // null: ended, to be swept away
        Node* target = nullptr;
        RefPtr<Ref> guest;  // the target, when its own manager is another one
        bool paused = false;
        bool waiting = false;
        bool stepped = false;
        unsigned notInTick = 0;
    };

    void stepOnce(Run& run, float dt);
    void setFlag(const Node* target, bool Run::*flag, bool value);
    // Takes the run out of the index; gives its action, which the caller stops.
    RefPtr<Action> take(Run& run);
    template <class Condition>
    void removeWhere(const Node* target, Condition condition);
    // Removes what has ended, unless a pass is under way.
    void sweep();

    // A deque keeps its elements in place when it grows, even while one of them is being stepped.
    std::deque<Run> runs_;
    std::unordered_map<const Node*, std::vector<Run*>> index_;
    size_t dead_ = 0;
    bool ticking_ = false;
    unsigned tickNumber_ = 0;
    bool insideFirstStep_ = false;
};

}  // namespace engine
