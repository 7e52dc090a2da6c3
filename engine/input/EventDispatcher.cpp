/*
 * Keeps the registered listeners in one list for each kind, with a list for each name of custom
 * ones, and calls them when something is dispatched. Those lists hold the references; ofNode_ only
 * points at the listeners bound to nodes and has to change together with them. A dispatch goes
 * through askAll, which walks a sorted copy and checks before each call whether the listener is
 * still awake. A touch that begins is offered to the touch listeners, its later events go to those
 * that claimed it, and what nobody swallows may go on to the multi-touch listeners.
 */
#include "engine/input/EventDispatcher.h"

#include <algorithm>
#include <utility>

#include "engine/base/Log.h"
#include "engine/scene/Director.h"
#include "engine/scene/Node.h"

namespace engine {

namespace {

// A root has depth 0. The node itself must not be null.
int depthOf(const Node* node) {
    int depth = 0;
    while ((node = node->getParent())) ++depth;
    return depth;
}

// Whether `a` is drawn before its sibling `b`. Nodes that stand in no child list are drawn by
// hand, after the others.
bool isDrawnBeforeSibling(const Node* a, const Node* b) {
    if (const Node* parent = a->getParent()) {
        for (const RefPtr<Node>& child : parent->getChildren()) {
            if (child == a) return true;
            if (child == b) return false;
        }
    }
    // Arbitrary, but consistent, which the sort needs. Two separate roots end here as well.
    // std::less orders unrelated pointers, where a plain < need not.
    return std::less<>()(a, b);
}

// Whether `a` is drawn before `b` when only the tree decides.
bool isDrawnBefore(const Node* a, const Node* b) {
    // Both climb to where they meet; the branches by which they came there decide.
    const Node *branchA = nullptr, *branchB = nullptr;
    const auto climb = [](const Node*& node, const Node*& branch) {
        branch = node;
        node = node->getParent();
    };
    int depthA = depthOf(a), depthB = depthOf(b);
    // The deeper one climbs first: with depths 3 and 1, `a` goes up twice. Then both go in step
    // until they meet, or are both null when the trees are separate.
    for (; depthA > depthB; --depthA) climb(a, branchA);
    for (; depthB > depthA; --depthB) climb(b, branchB);
    while (a != b) {
        climb(a, branchA);
        climb(b, branchB);
    }
    if (branchA && branchB) return isDrawnBeforeSibling(branchA, branchB);
    // Here `b` is an ancestor of `a`. A branch with a negative local z is drawn before its parent,
    // others after it.
    if (branchA) return branchA->getLocalZOrder() < 0;
    // Here `a` is the ancestor, or both are the same node. The same node gives false, so the
    // comparison stays strict and listeners of one node keep their order of registration.
    return branchB && branchB->getLocalZOrder() >= 0;
}

}  // namespace

// --- listeners

void EventDispatcher::addListener(EventListener* listener, Node* node) {
    // A null node registers nothing; passed on, it would make a listener with fixed priority 0.
    if (node) add(listener, node, 0);
}

void EventDispatcher::addListener(EventListener* listener, int fixedPriority) {
    add(listener, nullptr, fixedPriority);
}

CustomListener* EventDispatcher::addCustomListener(const std::string& name,
                                                   CustomListener::Callback callback,
                                                   int fixedPriority) {
    CustomListener* listener = CustomListener::create(name, std::move(callback));
    add(listener, nullptr, fixedPriority);
    return listener;
}

void EventDispatcher::add(EventListener* listener, Node* node, int fixedPriority) {
    if (!listener) return;
    // The return matters where the assertion lets the program go on: a second entry would outlast
    // removeListener, which takes out one.
    if (listener->registered_) {
        ENGINE_ASSERT(!listener->registered_, "the listener is already registered");
        return;
    }
    if (listener->kind_ == EventListener::Kind::Touch) {
        // Touches that it claimed before it was removed; new ones may lie at the same address.
        static_cast<TouchListener*>(listener)->claimed_.clear();
    }
    listener->registered_ = true;
    listener->paused_ = false;
    listener->node_ = node;
    listener->fixedPriority_ = fixedPriority;
    listOf(*listener).emplace_back(listener);
    // A plain pointer is enough, because the list above holds the reference for as long as this
    // entry stands.
    if (node) ofNode_[node].push_back(listener);
}

// For a custom listener this makes an empty list when the name is new. The name has to be the same
// at adding and removing, or the removal would search the wrong list.
EventDispatcher::List& EventDispatcher::listOf(const EventListener& listener) {
    switch (listener.kind_) {
        case EventListener::Kind::Touch:
            return touchListeners_;
        case EventListener::Kind::MultiTouch:
            return multiTouchListeners_;
        case EventListener::Kind::Key:
            return keyListeners_;
        case EventListener::Kind::Custom:
            break;
    }
    return customListeners_[static_cast<const CustomListener&>(listener).name_];
}

void EventDispatcher::removeListener(EventListener* listener) {
    if (!listener || !listener->registered_) return;
    if (const Node* node = listener->node_) {
        const auto found = ofNode_.find(node);
        std::vector<EventListener*>& listeners = found->second;
        listeners.erase(std::find(listeners.begin(), listeners.end(), listener));
        // No empty entry stays behind for a node that may soon be gone.
        if (listeners.empty()) ofNode_.erase(found);
    }
    // A dispatch that is under way may still hold the listener in its copy; this flag makes it
    // pass the listener over.
    listener->registered_ = false;
    listener->node_ = nullptr;
    List& list = listOf(*listener);
    const auto found = std::find(list.begin(), list.end(), listener);
    // Taken out first: with the listener may go what calls back into here.
    const RefPtr<EventListener> last = std::move(*found);
    list.erase(found);
}

void EventDispatcher::removeListenersOf(const Node* node) {
    const auto found = ofNode_.find(node);
    if (found == ofNode_.end()) return;
    // Held, because with one of them may go what removes another.
    const List listeners(found->second.begin(), found->second.end());
    // removeListener shrinks the vector in ofNode_ and at last erases it, so the loop needs its
    // own copy. One that has gone meanwhile is skipped there by its flag.
    for (const RefPtr<EventListener>& listener : listeners) removeListener(listener.get());
}

// The flag is separate from enabled_, so resuming does not wake a listener that was switched off
// by itself.
void EventDispatcher::pauseListenersOf(const Node* node) {
    const auto found = ofNode_.find(node);
    if (found == ofNode_.end()) return;
    for (EventListener* listener : found->second) listener->paused_ = true;
}

void EventDispatcher::resumeListenersOf(const Node* node) {
    const auto found = ofNode_.find(node);
    if (found == ofNode_.end()) return;
    for (EventListener* listener : found->second) listener->paused_ = false;
}

// --- calls

EventDispatcher::List EventDispatcher::inOrder(const List& listeners) {
    // The global z is fetched once for each listener, not at every comparison.
    struct Asked {
        RefPtr<EventListener> listener;
        float globalZ;
    };
    std::vector<Asked> asked;
    for (const RefPtr<EventListener>& listener : listeners) {
        if (!isAwake(*listener)) continue;
        const Node* node = listener->node_;
        asked.push_back({listener, node ? node->getEffectiveGlobalZOrder() : 0});
    }
    // Fixed priorities -1 and 1 come first, in that order, then nodes with global z 2, then those
    // with 0. Equal ones stay as they were registered.
    std::stable_sort(asked.begin(), asked.end(), [](const Asked& a, const Asked& b) {
        const Node *nodeA = a.listener->node_, *nodeB = b.listener->node_;
        if (!nodeA && !nodeB) return a.listener->fixedPriority_ < b.listener->fixedPriority_;
        if (!nodeA || !nodeB) return !nodeA;
        if (a.globalZ != b.globalZ) return a.globalZ > b.globalZ;
        // The arguments are swapped: what is drawn later lies on top and is asked first.
        return isDrawnBefore(nodeB, nodeA);
    });
    List result;
    for (Asked& one : asked) result.push_back(std::move(one.listener));
    return result;
}

bool EventDispatcher::isAwake(const EventListener& listener) {
    return listener.registered_ && listener.enabled_ && !listener.paused_ &&
           (!listener.node_ || listener.node_->isInRunningTree());
}

// The copy from inOrder is complete before the first call, so callbacks may change the original
// lists. A listener added meanwhile waits for the next event; one removed or paused meanwhile
// fails the second check.
template <class Listener, class Call>
void EventDispatcher::askAll(const List& listeners, Event& event, Call call) {
    for (const RefPtr<EventListener>& listener : inOrder(listeners)) {
        if (!isAwake(*listener)) continue;
        // The callback may take its own node out of the tree; this keeps the node alive until the
        // call is over.
        const RefPtr<Node> guard(listener->node_);
        const bool goOn = call(static_cast<Listener&>(*listener));
        if (!goOn || event.stopped_) return;
    }
}

void EventDispatcher::sendCustomEvent(const std::string& name, void* data) {
    const auto found = customListeners_.find(name);
    // Looked up with find, so that sending a name nobody listens to leaves no empty list behind.
    if (found == customListeners_.end()) return;
    CustomEvent event(data);
    askAll<CustomListener>(found->second, event, [&](CustomListener& listener) {
        if (listener.callback_) listener.callback_(&event);
        return true;
    });
}

void EventDispatcher::dispatchKey(int key, bool pressed) {
    // Presses and releases are both dropped while scenes change.
    if (Director::get().isInTransition()) return;
    Event event;
    askAll<KeyListener>(keyListeners_, event, [&](KeyListener& listener) {
        const auto& callback = pressed ? listener.onKeyPressed : listener.onKeyReleased;
        if (callback) callback(key, &event);
        return true;
    });
}

void EventDispatcher::dispatchTouch(TouchKind kind, Touch* touch) {
    const bool swallowed =
        kind == TouchKind::Began ? offerTouch(touch) : passToClaimers(kind, touch);
    // A late touch goes no further than the touch listeners.
    if (swallowed || touch->isLate()) return;

    // Indexed with the value of the TouchKind, so the order here has to follow that enumeration.
    static constexpr MultiTouchListener::Callback MultiTouchListener::*kCallbacks[] = {
        &MultiTouchListener::onTouchesBegan, &MultiTouchListener::onTouchesMoved,
        &MultiTouchListener::onTouchesEnded, &MultiTouchListener::onTouchesCancelled};
    const auto callback = kCallbacks[static_cast<int>(kind)];
    Event event;
    askAll<MultiTouchListener>(multiTouchListeners_, event, [&](MultiTouchListener& listener) {
        if (listener.*callback) (listener.*callback)({touch}, &event);
        return true;
    });
}

bool EventDispatcher::offerTouch(Touch* touch) {
    Event event;
    bool swallowed = false;
    askAll<TouchListener>(touchListeners_, event, [&](TouchListener& listener) {
        if (touch->isLate() && !listener.takesLate_) return true;
        // Without onTouchBegan a listener can claim nothing, and so hears nothing of the later
        // events either.
        if (!listener.onTouchBegan || !listener.onTouchBegan(touch, &event)) return true;
        // Claims are kept by address, so the same Touch object has to come with the later events.
        listener.claimed_.push_back(touch);
        // Several may claim one touch: if A claims without swallowing and B claims and swallows,
        // both hold it, and nobody after B is asked.
        swallowed = listener.swallow_;
        return !swallowed;
    });
    // Stopping the event keeps the touch from the multi-touch listeners even if nobody claimed it.
    return swallowed || event.stopped_;
}

bool EventDispatcher::passToClaimers(TouchKind kind, Touch* touch) {
    List claimers;
    // The order does not matter here, since askAll sorts the claimers.
    for (const RefPtr<EventListener>& listener : touchListeners_) {
        auto& claimed = static_cast<TouchListener&>(*listener).claimed_;
        const auto claim = std::find(claimed.begin(), claimed.end(), touch);
        if (claim == claimed.end()) continue;
        claimers.push_back(listener);
        // Ends for all of them, also for those that do not hear of it.
        if (kind != TouchKind::Moved) claimed.erase(claim);
    }

    Event event;
    bool swallowed = false;
    askAll<TouchListener>(claimers, event, [&](TouchListener& listener) {
        // When A and B hold a touch and A swallows its end, A hears onTouchEnded and B
        // onTouchCancelled.
        const bool ends = kind == TouchKind::Ended && !swallowed;
        const auto& callback = kind == TouchKind::Moved ? listener.onTouchMoved
                               : ends                   ? listener.onTouchEnded
                                                        : listener.onTouchCancelled;
        if (callback) callback(touch, &event);
        // The stop flag is taken back at once, or askAll would break off before the others hear
        // that the touch is cancelled. The exchange stands first so that no short circuit skips
        // it.
        swallowed = std::exchange(event.stopped_, false) || listener.swallow_ || swallowed;
        // Who is kept from the end has lost the touch; a button would wait for it for ever.
        return kind != TouchKind::Moved || !swallowed;
    });
    return swallowed;
}

}  // namespace engine
