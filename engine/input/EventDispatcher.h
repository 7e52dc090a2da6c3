#pragma once

#include <string>
#include <unordered_map>
#include <vector>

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
    EventDispatcher() = default;
    EventDispatcher(const EventDispatcher&) = delete;
    EventDispatcher& operator=(const EventDispatcher&) = delete;

    void addListener(EventListener* listener, Node* node);
    void addListener(EventListener* listener, int fixedPriority);
    CustomListener* addCustomListener(const std::string& name, CustomListener::Callback callback,
                                      int fixedPriority = 1);

    // Nothing when it has gone already. Whoever removes a listener later holds it, too.
    void removeListener(EventListener* listener);
    void removeListenersOf(const Node* node);

    // What the node has at this moment; a listener that is added later works.
    void pauseListenersOf(const Node* node);
    void resumeListenersOf(const Node* node);

    // All listeners have run when it returns.
    void sendCustomEvent(const std::string& name, void* data = nullptr);

    // Entry points of the view and of the application.
    void dispatchTouch(TouchKind kind, Touch* touch);
    void dispatchKey(int key, bool pressed);

private:
    using List = std::vector<RefPtr<EventListener>>;

    void add(EventListener* listener, Node* node, int fixedPriority);
    List& listOf(const EventListener& listener);
    // Those that are to be asked, in their order.
    static List inOrder(const List& listeners);
    static bool isAwake(const EventListener& listener);
    // Calls them one after the other, until the event is stopped or `call` answers false.
    template <class Listener, class Call>
    static void askAll(const List& listeners, Event& event, Call call);
    // Whether the touch was swallowed.
    bool offerTouch(Touch* touch);
    bool passToClaimers(TouchKind kind, Touch* touch);

    List touchListeners_;
    List multiTouchListeners_;
    List keyListeners_;
    std::unordered_map<std::string, List> customListeners_;
    std::unordered_map<const Node*, std::vector<EventListener*>> ofNode_;
};

}  // namespace engine
