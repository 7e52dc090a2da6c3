#pragma once

#include <functional>

#include "core/EngineNames.h"

namespace zok {

// Five coins or jewels appear in the middle of the screen, and one after the other fly to where a
// form shows their balance. The last one arrives after 1.8 seconds.
struct CurrencyFlight {
    enum Currency { kCoins, kJewels };

    Currency currency;
    Node* layer;  // they become its children, and go with it
    int depth;
    Vec2 target;  // in the layer
    std::function<void()> onArrival;
    float shift = 0;  // of their start, to the right
    bool silent = false;

    void start() const;
};

}  // namespace zok
