#pragma once

#include "engine/base/Counted.h"
#include "engine/base/Ref.h"

namespace engine {

class Node;

// Something that goes on with a node over time. An action manager starts it once, steps it in
// every frame until it is done, and stops it then or when somebody ends it early.
//
// A plain action has no duration and says itself when it is done.
class Action : public Ref, public Counted<Action> {
public:
    static constexpr int kNoTag = -1;  // an ordinary value like every other

    virtual void startWithTarget(Node* target) { target_ = target; }
    virtual void stop() { target_ = nullptr; }
    virtual bool isDone() const { return true; }
    virtual void step(float) {}
    // `t` runs from 0 to 1 over the action's duration.
    virtual void update(float) {}

    // A deep copy that has not run yet, marked for deferred release. Kinds that cannot be copied
    // or turned round log an assertion and give null.
    virtual Action* clone() const;
    virtual Action* reverse() const;

    // The node that the action works on; null before its start and after its stop.
    Node* getTarget() const { return target_; }

    int getTag() const { return tag_; }
    void setTag(int tag) { tag_ = tag; }

protected:
    Node* target_ = nullptr;

private:
    int tag_ = kNoTag;
};

// An action that ends after a known time, so that it fits into sequences.
class FiniteTimeAction : public Action {
public:
    // Seconds; infinite for what never ends.
    float getDuration() const { return duration_; }

    // Brings a started action to where it is `seconds` after its start. This is how the actions
    // that hold others drive them; an easing may swing a little before the start and past the end.
    virtual void advanceTo(double seconds);

    FiniteTimeAction* clone() const override;
    FiniteTimeAction* reverse() const override;

protected:
    void setDuration(float seconds) { duration_ = seconds; }

private:
    float duration_ = 0;
};

// Drives `update` with t from 0 to 1 over its duration. The first step applies time 0; a duration
// of 0 takes its whole effect there.
class ActionInterval : public FiniteTimeAction {
public:
    virtual bool initWithDuration(float seconds);

    void startWithTarget(Node* target) override;
    void step(float dt) override;
    bool isDone() const override;

    ActionInterval* clone() const override;
    ActionInterval* reverse() const override;

protected:
    ActionInterval() = default;
    explicit ActionInterval(float seconds) { setDuration(seconds); }

private:
    double elapsed_ = 0;  // seconds since the first step
    bool firstStep_ = true;
    bool done_ = false;
};

// Has its whole effect in one `update`, which comes once for every start.
class ActionInstant : public FiniteTimeAction {
public:
    void startWithTarget(Node* target) override;
    void step(float dt) override;
    void advanceTo(double) override { step(0); }
    bool isDone() const override { return done_; }

    ActionInstant* clone() const override;
    ActionInstant* reverse() const override;

private:
    bool done_ = false;
};

}  // namespace engine
