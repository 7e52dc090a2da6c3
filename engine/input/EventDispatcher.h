#pragma once

#include <string>

#include "engine/input/Event.h"

namespace engine {

// Brings touches, keys and named events to their listeners. There is one, for the director and
// all nodes.
//
// Listeners of nodes are asked in reverse draw order, whatever their visibility, size or opacity;
// those with a fixed priority come first, lowest priority first. Listeners may be added and
// removed, and nodes may go, inside every call.
class EventDispatcher {
public:
    EventDispatcher();
    ~EventDispatcher();
    EventDispatcher(const EventDispatcher&) = delete;
    EventDispatcher& operator=(const EventDispatcher&) = delete;

    void addListener(EventListener* listener, Node* node);
    void addListener(EventListener* listener, int fixedPriority);
    CustomListener* addCustomListener(const std::string& name, CustomListener::Callback callback,
                                      int fixedPriority = 1);

    void removeListener(EventListener* listener);
    void removeListenersOf(const Node* node);
    void removeCustomListeners(const std::string& name);

    // What the node has at this moment; a listener that is added later works.
    void pauseListenersOf(const Node* node);
    void resumeListenersOf(const Node* node);

    // All listeners have run when it returns.
    void sendCustomEvent(const std::string& name, void* data = nullptr);

    // Entry points of the view. Touches are in world coordinates, kinds as in `TouchListener`.
    enum class TouchKind { Began, Moved, Ended, Cancelled };
    void dispatchTouches(TouchKind kind, const std::vector<Touch*>& touches);
    void dispatchKey(int key, bool pressed);

private:
    struct Listeners;
    Listeners* listeners_;
};

}  // namespace engine
