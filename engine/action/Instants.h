#pragma once

#include <functional>

#include "engine/action/Action.h"

namespace engine {

// Calls a function.
class CallFunc : public ActionInstant {
public:
    static CallFunc* create(std::function<void()> function);
    void execute() {
        if (function_) function_();
    }
    void update(float) override { execute(); }
    CallFunc* clone() const override { return create(function_); }
    CallFunc* reverse() const override { return clone(); }

private:
    std::function<void()> function_;
};

// Calls a function with the node that the action runs on.
class CallFuncN : public ActionInstant {
public:
    static CallFuncN* create(std::function<void(Node*)> function);
    void update(float) override {
        if (function_) function_(getTarget());
    }
    CallFuncN* clone() const override { return create(function_); }
    CallFuncN* reverse() const override { return clone(); }

private:
    std::function<void(Node*)> function_;
};

class Show : public ActionInstant {
public:
    static Show* create() { return autoreleased(new Show); }
    void update(float) override;
    Show* clone() const override { return create(); }
    ActionInstant* reverse() const override;
};

class Hide : public ActionInstant {
public:
    static Hide* create() { return autoreleased(new Hide); }
    void update(float) override;
    Hide* clone() const override { return create(); }
    ActionInstant* reverse() const override { return Show::create(); }
};

// Takes the node out of its parent. That ends all its actions, this one's sequence included, so
// nothing after it runs.
class RemoveSelf : public ActionInstant {
public:
    static RemoveSelf* create() { return autoreleased(new RemoveSelf); }
    void update(float) override;
    RemoveSelf* clone() const override { return create(); }
};

}  // namespace engine
