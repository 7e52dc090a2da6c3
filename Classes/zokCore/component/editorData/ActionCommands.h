#pragma once

#include "core/EngineNames.h"

namespace cc {

class ActionValues;

// What an action record tells the game to do when it gets there, on the node that runs it.
using ActionCommand = void (*)(Node* node, const ActionValues& values);

// Null when the type is no command.
ActionCommand findActionCommand(int type);

}  // namespace cc
