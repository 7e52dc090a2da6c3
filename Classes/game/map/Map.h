#pragma once

#include "core/EngineNames.h"
#include "engine/scene/Node.h"

namespace zok {

// The scrolling picture behind a battle; its children are its layers. It runs on the engine's own
// clock, so it goes on while the battle is paused.
class Map : public Node {
public:
    // An id that the map file lacks gives a map without layers.
    static Map* create(int id);
    bool initWithId(int id);
    // Makes the layer active.
    void start(Node* layer);

    // Every layer moves at so many times its own speed. Nothing moves before the first call.
    void setSpeed(float factor);
    void resetSpeed() { setSpeed(1); }
    void pauseSpeed();
    void resumeSpeed();

    // For a layer that comes in during the flight, when no frame has the time for it.
    void readMapItem(int tag);
    // A hidden layer scrolls away and does not come back until it is shown. One that was built
    // invisible can be seen only from the one call to the other.
    void showMapItem(int tag);
    void fadeInMapItem(int tag);
    void hideMapItem(int tag);
};

}  // namespace zok
