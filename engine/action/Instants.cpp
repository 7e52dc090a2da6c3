/*
 * Actions that do all their work in update(): they call a function, show or hide their target, or
 * take it out of its parent.
 */
#include "engine/action/Instants.h"

#include "engine/scene/Node.h"

namespace engine {

CallFunc* CallFunc::create(std::function<void()> function) {
    auto* call = new CallFunc;
    call->function_ = std::move(function);
    return autoreleased(call);
}

CallFuncN* CallFuncN::create(std::function<void(Node*)> function) {
    auto* call = new CallFuncN;
    call->function_ = std::move(function);
    return autoreleased(call);
}

void Show::update(float) {
    getTarget()->setVisible(true);
}

// Defined here because Hide is declared after Show in the header.
ActionInstant* Show::reverse() const {
    return Hide::create();
}

void Hide::update(float) {
    getTarget()->setVisible(false);
}

void RemoveSelf::update(float) {
    getTarget()->removeFromParent();
}

}  // namespace engine
