#pragma once

#include <functional>
#include <string>

#include "core/EngineNames.h"

namespace zok {

// The engine's named events, through which a few forms tell each other of a change. A new message
// uses `broadcast` instead, as those of most forms do.

// All who listen have heard it when this returns.
void sendEvent(const std::string& name);
// While the form is in the scene. Another form that hears the same name is not touched by its end.
void onEvent(Node* form, const std::string& name, std::function<void()> task);

}  // namespace zok
