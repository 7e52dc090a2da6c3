/*
 * Thin wrappers over the engine's custom events: a listener is registered on the form's own node,
 * which ties its life to that form, and the task gets no event data.
 */
#include "game/uiform/common/NamedEvents.h"

#include "engine/input/EventDispatcher.h"
#include "engine/scene/Director.h"
#include "engine/scene/Node.h"

namespace zok {

void sendEvent(const std::string& name) {
    Director::get().getEventDispatcher()->sendCustomEvent(name);
}

void onEvent(Node* form, const std::string& name, std::function<void()> task) {
    form->getEventDispatcher()->addListener(
        CustomListener::create(name, [task = std::move(task)](CustomEvent*) { task(); }), form);
}

}  // namespace zok
