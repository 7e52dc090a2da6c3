#pragma once

#include <functional>
#include <vector>

#include "core/EngineNames.h"
#include "engine/widget/Widget.h"

namespace zok {

// The dial below a won level: a cursor swings over fields that multiply the coins, and the player
// stops it for a video. It is a member of the form to which it adds its nodes.
class CoinWheel {
public:
    struct Field {
        int segment;  // its light, from 0
        int multiplier;
    };
    // Exactly between two fields there is nothing to win.
    static Field getFieldAt(float degrees);

    // Without its layout there is no wheel.
    void addTo(Node* form, int coins, std::function<void(int multiplier)> whenStopped);
    bool isStopped() const { return wheelStopped_; }
    // It goes, and takes no more touches.
    void withdraw();

private:
    void swingCursor();
    void menuItemsCallback(Widget* button, Widget::TouchEvent phase);
    void stop();
    void showCoins(int coins);

    Node* wheel_ = nullptr;
    Node* wheelCursor_ = nullptr;
    Node* wheelNumber_ = nullptr;
    std::vector<Node*> wheelLights_;  // a missing one is null
    int coins_ = 0;
    bool wheelStopped_ = false;
    std::function<void(int)> whenStopped_;
};

}  // namespace zok
