#pragma once

#include <vector>

#include "engine/action/Action.h"

namespace engine {

// Waits.
class DelayTime : public ActionInterval {
public:
    static DelayTime* create(float seconds);

    DelayTime* clone() const override { return create(getDuration()); }
    DelayTime* reverse() const override { return clone(); }

private:
    using ActionInterval::ActionInterval;
};

// An action that drives others by the seconds since its own start.
class Composite : public ActionInterval {
public:
    void update(float t) final;
    void advanceTo(double seconds) override = 0;
};

// Runs members one after the other. Each one has reached its end before the next one starts, and
// what is left of the frame goes to that one. A member that is over stays so: an easing that
// swings back holds the next one at its start.
class Chain : public Composite {
public:
    void startWithTarget(Node* target) override;
    void stop() override;
    void advanceTo(double seconds) override;

protected:
    virtual FiniteTimeAction* getMember(size_t index) const = 0;  // null past the last one

    FiniteTimeAction* current_ = nullptr;  // started and not yet stopped

private:
    size_t index_ = 0;
    double begin_ = 0;  // of the current member, in seconds since our start
};

class Sequence : public Chain {
public:
    // Leaves out null members.
    static Sequence* create(const std::vector<FiniteTimeAction*>& members);

    Sequence* clone() const override;
    Sequence* reverse() const override;

protected:
    FiniteTimeAction* getMember(size_t index) const override;

private:
    std::vector<RefPtr<FiniteTimeAction>> members_;
};

// Rounds without length all run in the same frame.
class Repeat : public Chain {
public:
    // Of those. A damaged file may ask for so many that the frame would never end.
    static constexpr int kMostAtOnce = 10000;

    // Null without an action to repeat.
    static Repeat* create(FiniteTimeAction* round, int times);

    Repeat* clone() const override { return create(round_->clone(), times_); }
    Repeat* reverse() const override { return create(round_->reverse(), times_); }

protected:
    FiniteTimeAction* getMember(size_t index) const override;

private:
    RefPtr<FiniteTimeAction> round_;
    int times_ = 0;
};

// A round without length runs once a frame.
class RepeatForever : public Chain {
public:
    // Null without an action to repeat.
    static RepeatForever* create(FiniteTimeAction* round);

    void advanceTo(double seconds) override;
    RepeatForever* clone() const override { return create(round_->clone()); }
    RepeatForever* reverse() const override { return create(round_->reverse()); }

protected:
    FiniteTimeAction* getMember(size_t) const override { return round_.get(); }

private:
    RefPtr<FiniteTimeAction> round_;
};

// Runs its members side by side and ends with the longest.
class Spawn : public Composite {
public:
    // Leaves out null members.
    static Spawn* create(const std::vector<FiniteTimeAction*>& members);

    void startWithTarget(Node* target) override;
    void stop() override;
    void advanceTo(double seconds) override;
    Spawn* clone() const override;
    Spawn* reverse() const override;

private:
    void stopMember(size_t index);

    std::vector<RefPtr<FiniteTimeAction>> members_;
    std::vector<bool> running_;  // by member
};

// Lets an action run faster or slower; the factor may change while it runs.
class Speed : public Action {
public:
    // Null without an action.
    static Speed* create(Action* inner, float factor);

    float getSpeed() const { return factor_; }
    void setSpeed(float factor) { factor_ = factor; }

    void startWithTarget(Node* target) override;
    void stop() override;
    void step(float dt) override { inner_->step(dt * factor_); }
    bool isDone() const override { return inner_->isDone(); }
    Speed* clone() const override { return create(inner_->clone(), factor_); }
    Speed* reverse() const override { return create(inner_->reverse(), factor_); }

private:
    RefPtr<Action> inner_;
    float factor_ = 1;
};

}  // namespace engine
