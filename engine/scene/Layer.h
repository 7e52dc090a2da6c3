#pragma once

#include "engine/scene/Node.h"

namespace engine {

class Event;
class Touch;

// A node of the window's size that is placed by its lower left corner.
class Layer : public Node {
public:
    static Layer* create();
    Layer();

    virtual bool onTouchBegan(Touch*, Event*) { return false; }
    virtual void onTouchMoved(Touch*, Event*) {}
    virtual void onTouchEnded(Touch*, Event*) {}
    virtual void onTouchCancelled(Touch*, Event*) {}
};

}  // namespace engine
