#pragma once

#include <functional>

#include "core/EngineNames.h"
#include "engine/scene/Node.h"

namespace zok {

// The way of five coins or jewels from the middle of the screen to a balance.
struct CurrencyFlight {
    Node* layer;  // carries them
    int depth;
    Vec2 target;      // in the layer
    float shift = 0;  // of their start, to the right
    bool sounds = true;
};

// The task runs when the last one has arrived, and not at all when the layer goes before.
void flyCoins(const CurrencyFlight& flight, const std::function<void()>& whenArrived);
void flyJewels(const CurrencyFlight& flight, const std::function<void()>& whenArrived);

}  // namespace zok
