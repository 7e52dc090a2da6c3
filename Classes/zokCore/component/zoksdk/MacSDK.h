#pragma once

#include <string>

#include "engine/base/Value.h"

// Answers for the remote configuration where there is no host application: from the values that
// ship with the game.
class MacSDK {
public:
    // Dots in the key go down into objects. Null when there is no such value.
    static const engine::Value& getRemoteConfig(const std::string& key);
};
