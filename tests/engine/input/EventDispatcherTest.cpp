/*
 * Drives the dispatcher through a real View and Director and checks who hears touches, keys and
 * named events, and in which order. Pixels go into the view, the dispatcher calls the listeners,
 * and these append letters to one shared log that a test takes and compares as a string. One
 * expected string thus covers the order, the number and the kind of the calls. Many cases change
 * listeners, nodes or scenes from inside a callback, or between the begin and the end of a touch,
 * where stale claims would show as extra letters.
 */
#include "engine/draw/View.h"
#include "engine/input/EventDispatcher.h"
#include "engine/scene/Transition.h"
#include "tests/support/LiveScene.h"

using namespace engine;

namespace {

// The view has 960 pixels for 480 design units, a scale of 2, so touch positions in pixels are
// halved on their way to the listeners.
class EventDispatcherTest : public LiveScene {
protected:
    EventDispatcherTest() {
        view.setDesignResolution({480, 854}, ResolutionPolicy::FixedWidth);
        Director::get().setView(&view);
    }
    // The view is a member and dies right after this body, while the Director lives on, so the
    // Director has to let go of it here.
    ~EventDispatcherTest() override { Director::get().setView(nullptr); }

    Node* addNode(Node* parent, int z = 0) {
        Node* node = Node::create();
        parent->addChild(node, z);
        return node;
    }
    // Writes its letter with what it hears: a touch's begin (+), moves (.), end (-) or loss (x).
    TouchListener* listen(Node* node, char letter, bool claims, bool swallows = false) {
        // Replacing one of these callbacks in a test also silences its letter, which is why some
        // expected strings lack a begin, a move or an end.
        TouchListener* listener = TouchListener::create();
        const auto write = [=](char what) { (log += letter) += what; };
        // The comma writes the letter first and then returns the claim.
        listener->onTouchBegan = [=](Touch*, Event*) { return write('+'), claims; };
        listener->onTouchMoved = [=](Touch*, Event*) { write('.'); };
        listener->onTouchEnded = [=](Touch*, Event*) { write('-'); };
        listener->onTouchCancelled = [=](Touch*, Event*) { write('x'); };
        listener->setSwallowTouches(swallows);
        dispatcher.addListener(listener, node);
        return listener;
    }
    // Empties the log as it reads it, so that the next expectation sees new letters alone.
    std::string take() { return std::exchange(log, {}); }
    // The move lies between begin and end so that a claimer shows all three letters, while a
    // listener that refuses shows just its begin.
    std::string tap(int id = 0) {
        view.touchBegin(id, {10, 10});
        view.touchMove(id, {12, 10});
        view.touchEnd(id, {12, 10});
        return take();
    }

    EventDispatcher& dispatcher = *Director::get().getEventDispatcher();
    View view{"", {960, 1708}};
    std::string log;
};

// --- touches

TEST_F(EventDispatcherTest, WhatIsDrawnOnTopIsAskedFirst) {
    Node *low = addNode(scene.get()), *high = addNode(scene.get(), 1);
    listen(low, 'b', false);
    // A child with a negative z is drawn before its parent, so it is asked after it: c, then b,
    // then a.
    listen(addNode(low, -1), 'a', false);
    listen(addNode(low), 'c', false);
    listen(high, 'e', false);
    listen(addNode(high, -1), 'd', false);
    listen(scene.get(), '0', false);
    Node* special = addNode(low, -5);
    // The global order beats the tree, and it counts for the child f too, although f itself sets
    // none and its parent lies at -5 below low.
    special->setGlobalZOrder(1000);
    listen(addNode(special), 'f', false);
    EXPECT_EQ(tap(), "f+e+d+c+b+a+0+");

    // The order has to follow a change of z between two touches; the whole branch of low now comes
    // before that of high.
    low->setLocalZOrder(2);
    EXPECT_EQ(tap(), "f+c+b+a+e+d+0+");
}

TEST_F(EventDispatcherTest, AClaimerGetsTheRestOfTheTouch) {
    Node *below = addNode(scene.get()), *above = addNode(scene.get());
    listen(below, 'b', true);
    TouchListener* top = listen(above, 'a', true);
    EXPECT_EQ(tap(), "a+b+a.b.a-b-");
    // Swallowing needs a claim as well: a claims the touch, so b is not even asked.
    top->setSwallowTouches(true);
    EXPECT_EQ(tap(), "a+a.a-");
    top->setEnabled(false);
    EXPECT_EQ(tap(), "b+b.b-");
}

TEST_F(EventDispatcherTest, InvisibleNodesTakeTouchesButPausedAndAbsentOnesDoNot) {
    Node* node = addNode(scene.get());
    listen(node, 'a', true);
    node->setVisible(false);
    node->setOpacity(0);
    EXPECT_EQ(tap(), "a+a.a-");
    node->pause();
    EXPECT_EQ(tap(), "");
    node->resume();
    // Removing the node may drop its last reference, and it is needed again below. Its listener
    // works again after the return without being added a second time.
    const RefPtr<Node> held(node);
    node->removeFromParent();
    EXPECT_EQ(tap(), "");
    scene->addChild(node);
    EXPECT_EQ(tap(), "a+a.a-");
}

// A step of the tutorial lets the touch through to the button that it explains.
TEST_F(EventDispatcherTest, SwallowingIsReadAfterEachCall) {
    Node *below = addNode(scene.get()), *above = addNode(scene.get());
    listen(below, 'b', true);
    TouchListener* top = listen(above, 'a', true, true);
    // The listener was created as a swallowing one, but the flag is looked at after the callback
    // returns, so b is still asked.
    top->onTouchBegan = [=](Touch*, Event*) { return top->setSwallowTouches(false), true; };
    // Here the flag goes up during the move, and b misses that move without losing its claim: it
    // still hears the end below.
    top->onTouchMoved = [=](Touch*, Event*) { top->setSwallowTouches(true); };
    view.touchBegin(0, {10, 10});
    EXPECT_EQ(take(), "b+");
    view.touchMove(0, {11, 10});
    EXPECT_EQ(take(), "");
    top->setSwallowTouches(false);
    view.touchEnd(0, {11, 10});
    EXPECT_EQ(take(), "a-b-");

    // The finger has left the button, and the step keeps the end from it.
    top->onTouchEnded = [=](Touch*, Event*) { top->setSwallowTouches(true); };
    view.touchBegin(0, {10, 10});
    view.touchEnd(0, {11, 10});
    // A claimer that is kept from the end gets a cancel instead, so that it does not wait for ever
    // with a finger on it.
    EXPECT_EQ(take(), "b+bx");
}

TEST_F(EventDispatcherTest, AStoppedTouchReachesNobodyElse) {
    Node *below = addNode(scene.get()), *above = addNode(scene.get());
    listen(below, 'b', true);
    TouchListener* top = listen(above, 'a', true);
    bool claims = false;
    // The flag is captured by reference, so the same callback refuses the first tap and claims the
    // second.
    top->onTouchBegan = [&](Touch*, Event* event) { return event->stopPropagation(), claims; };
    const auto all = RefPtr<MultiTouchListener>(MultiTouchListener::create());
    all->onTouchesBegan = [this](const std::vector<Touch*>&, Event*) { log += "all"; };
    dispatcher.addListener(all.get(), addNode(scene.get()));

    // Stopping works without a claim and without swallowing. Since b was never asked, it has no
    // claim and hears no move or end either.
    EXPECT_EQ(tap(), "");
    claims = true;
    EXPECT_EQ(tap(), "a.a-");
}

TEST_F(EventDispatcherTest, AllAtOnceListenersGetWhatWasNotSwallowed) {
    Node* node = addNode(scene.get());
    // It swallows but refuses the touch, so at first the swallowing has no effect.
    TouchListener* single = listen(node, 'a', false, true);
    MultiTouchListener* all = MultiTouchListener::create();
    // Returns a callback that writes its sign and the id of the first touch, so "+3" is the begin
    // of finger 3.
    const auto write = [this](char what) {
        return [=](const std::vector<Touch*>& touches, Event*) {
            log += what + std::to_string(touches[0]->getID());
        };
    };
    all->onTouchesBegan = write('+');
    all->onTouchesMoved = write('.');
    all->onTouchesEnded = write('-');
    dispatcher.addListener(all, node);
    EXPECT_EQ(tap(3), "a++3.3-3");
    single->onTouchBegan = [](Touch*, Event*) { return true; };
    // With a claim the swallowing counts, and the other listener gets none of the three calls.
    EXPECT_EQ(tap(3), "a.a-");
}

TEST_F(EventDispatcherTest, ATouchTellsWhereItIsAndWas) {
    TouchListener* listener = listen(scene.get(), 'a', true);
    listener->onTouchMoved = [](Touch* touch, Event*) {
        EXPECT_EQ(touch->getID(), 2);
        // Pixels (220, 20) are (110, 10) in design units from the top, and 854 - 10 = 844 from the
        // bottom. The place before was (200, 0), hence (100, 854).
        EXPECT_EQ(touch->getLocation(), Vec2(110, 844));
        EXPECT_EQ(touch->getPreviousLocation(), Vec2(100, 854));
    };
    view.touchBegin(2, {200, 0});
    view.touchMove(2, {220, 20});
    EXPECT_EQ(take(), "a+");
}

TEST_F(EventDispatcherTest, LosingTheFocusCancelsTouches) {
    listen(scene.get(), 'a', true);
    view.touchBegin(0, {10, 10});
    view.touchBegin(1, {10, 10});
    // Each finger is cancelled for its claimer once. The move and the end that still arrive
    // afterwards belong to no touch and are dropped.
    view.loseFocus();
    view.touchMove(0, {20, 10});
    view.touchEnd(1, {20, 10});
    EXPECT_EQ(take(), "a+a+axax");
}

// The tutorial taps by itself, whatever the player's finger does.
TEST_F(EventDispatcherTest, ATapMayBeSentFromInsideACall) {
    TouchListener* listener = listen(scene.get(), 'a', true);
    // The new touch uses the id whose end is still being delivered. It has to count as a touch of
    // its own and not be wiped out when the outer call returns.
    listener->onTouchEnded = [this](Touch*, Event*) { view.touchBegin(0, {10, 10}); };
    view.touchBegin(0, {10, 10});
    view.touchEnd(0, {10, 10});
    EXPECT_EQ(take(), "a+a+");
    view.touchBegin(0, {10, 10});  // the same finger once more: the touch before is lost
    EXPECT_EQ(take(), "axa+");

    // A touch that is begun by the cancelling is not cancelled in the same round; otherwise this
    // callback would start one after another without end.
    listener->onTouchCancelled = [this](Touch*, Event*) { view.touchBegin(0, {10, 10}); };
    view.loseFocus();
    EXPECT_EQ(take(), "a+");
}

TEST_F(EventDispatcherTest, ListenersMayGoDuringATouch) {
    Node *below = addNode(scene.get()), *above = addNode(scene.get());
    // Held here because the callback removes it twice, and the second call still needs a living
    // object.
    const auto bottom = RefPtr<TouchListener>(listen(below, 'b', true));
    TouchListener* top = listen(above, 'a', true);
    // The running callback takes away its own node and the listener that would come next. Neither
    // hears the move of b or an end afterwards.
    top->onTouchMoved = [&](Touch*, Event*) {
        above->removeFromParent();
        dispatcher.removeListener(bottom.get());
        // Removing a listener that is no longer there has to change nothing.
        dispatcher.removeListener(bottom.get());
    };
    EXPECT_EQ(tap(), "a+b+");
    listen(addNode(scene.get()), 'c', false);
    EXPECT_EQ(tap(), "c+");
}

TEST_F(EventDispatcherTest, AListenerThatComesBackHasClaimedNothing) {
    const auto listener = RefPtr<TouchListener>(listen(scene.get(), 'a', true));
    view.touchBegin(0, {10, 10});
    // The end comes while the listener is away, so its claim on finger 0 has to go with the
    // removal.
    dispatcher.removeListener(listener.get());
    view.touchEnd(0, {10, 10});
    dispatcher.addListener(listener.get(), scene.get());
    listen(addNode(scene.get()), 'b', true, true);
    // Drops the begin of the first touch. From here on a letter a would betray a claim left over
    // for the same id.
    take();
    EXPECT_EQ(tap(), "b+b.b-");
}

TEST_F(EventDispatcherTest, AListenerMayTakeAnotherOfItsNodeAlong) {
    Node* node = addNode(scene.get());
    TouchListener* first = listen(node, 'a', true);
    // A shared_ptr made with a deleter calls it even for a null pointer. The second listener is
    // therefore removed at the moment the first one and its callbacks are destroyed, which calls
    // back into the dispatcher while the node goes.
    const auto removeSecond = [this, second = RefPtr<TouchListener>(listen(node, 'b', true))](
                                  void*) { dispatcher.removeListener(second.get()); };
    first->onTouchCancelled = [owned = std::shared_ptr<void>(nullptr, removeSecond)](Touch*,
                                                                                     Event*) {};
    node->removeFromParent();
    frames();
    EXPECT_EQ(tap(), "");
}

TEST_F(EventDispatcherTest, NoTouchesAndKeysDuringATransition) {
    const auto next = RefPtr<Scene>(Scene::create());
    listen(scene.get(), 'a', true);
    listen(next.get(), 'b', true);
    KeyListener* keys = KeyListener::create();
    keys->onKeyReleased = [this](int key, Event*) { log += std::to_string(key); };
    dispatcher.addListener(keys, next.get());

    view.touchBegin(0, {10, 10});
    Director::get().replaceScene(Transition::create(17, 0.5f, next.get()));
    frames();
    // The touch of the old scene is cancelled when the transition starts, not when it is over.
    EXPECT_EQ(take(), "a+ax");
    dispatcher.dispatchKey(key::kBack, false);
    view.touchBegin(0, {10, 10});
    // Half a second is 30 frames, so the transition is over after this.
    frames(30);
    view.touchMove(0, {20, 10});
    // A touch that began during the transition was offered to nobody, and its later moves do not
    // wake the new scene.
    EXPECT_EQ(take(), "");
    dispatcher.dispatchKey(key::kBack, false);
    EXPECT_EQ(tap(), "6b+b.b-");
}

// As a thumb that steers: it may have been down before anybody listened.
TEST_F(EventDispatcherTest, AFingerFromBeforeASceneBeginsALateTouchWithItsNextMove) {
    const auto next = RefPtr<Scene>(Scene::create());
    // This one claims and swallows ordinary touches but does not ask for late ones, so it has to
    // stay silent and must not keep them from the next listener.
    listen(next.get(), 'b', true, true);
    TouchListener* steering = listen(next.get(), 's', true);
    steering->setTakesLateTouches(true);
    Vec2 way;
    steering->onTouchMoved = [&](Touch* touch, Event*) { way = touch->getDelta(); };
    MultiTouchListener* all = MultiTouchListener::create();
    all->onTouchesBegan = [this](const std::vector<Touch*>&, Event*) { log += "all"; };
    dispatcher.addListener(all, next.get());

    view.touchBegin(0, {10, 10});  // in the scene before
    Director::get().replaceScene(Transition::create(17, 0.5f, next.get()));
    frames();
    view.touchBegin(1, {10, 10});  // during the transition
    view.touchMove(1, {30, 10});
    view.touchBegin(2, {10, 10});
    view.touchEnd(2, {10, 10});
    frames(40);
    EXPECT_EQ(take(), "");
    for (const int finger : {0, 1}) {
        view.touchMove(finger, {50, 10});
        EXPECT_EQ(take(), "s+");
        // The delta counts from the last known place, even if nobody was told of it. Finger 0
        // comes from 10, finger 1 was already moved to 30, so 40 and 20 pixels give 20 and 10
        // units.
        EXPECT_EQ(way, Vec2(finger == 0 ? 20 : 10, 0));
    }
    // Finger 2 was lifted during the transition, so its move begins nothing.
    view.touchMove(2, {50, 10});
    view.touchEnd(0, {50, 10});
    EXPECT_EQ(take(), "s-");
    view.loseFocus();
    EXPECT_EQ(take(), "sx");
    // Finger 1 may not begin another late touch: losing the focus also clears the memory of
    // fingers that are down.
    view.touchMove(1, {70, 10});
    EXPECT_EQ(take(), "") << "forgotten with the focus";
}

// --- keys and named events

TEST_F(EventDispatcherTest, KeysGoToTheTopmostNodeFirst) {
    const auto add = [this](Node* node, char letter) {
        KeyListener* listener = KeyListener::create();
        listener->onKeyPressed = [=](int key, Event*) {
            log += letter + std::to_string(key) + "+";
        };
        listener->onKeyReleased = [=](int key, Event* event) {
            log += letter + std::to_string(key) + "-";
            // Stopping the release of the back key on the upper node is what keeps a6- out of the
            // log.
            if (key == key::kBack) event->stopPropagation();
        };
        dispatcher.addListener(listener, node);
    };
    add(scene.get(), 'a');
    add(addNode(scene.get()), 'b');
    dispatcher.dispatchKey(key::kBomb, true);
    dispatcher.dispatchKey(key::kBomb, false);
    dispatcher.dispatchKey(key::kBack, false);
    EXPECT_EQ(take(), "b77+a77+b77-a77-b6-");
}

TEST_F(EventDispatcherTest, NamedEventsReachTheirListenersAtOnce) {
    const auto write = [this](char letter) {
        return [=](CustomEvent* event) {
            log += letter;
            // The pointer is read during the call, so a local variable of the sender is enough as
            // user data. Without data the letter stands alone.
            if (event->getUserData()) log += *static_cast<const char*>(event->getUserData());
        };
    };
    const RefPtr<CustomListener> third = dispatcher.addCustomListener("name", write('3'), 3);
    const RefPtr<CustomListener> first = dispatcher.addCustomListener("name", write('1'), 1);
    // Bound to a node instead of a number, it is heard after the priorities 1 and 3.
    dispatcher.addListener(CustomListener::create("name", write('n')), scene.get());
    dispatcher.addCustomListener("Name", write('N'));

    char data = 'd';
    // Sent through the scene, received by listeners added at the Director's dispatcher: both are
    // the same one.
    scene->getEventDispatcher()->sendCustomEvent("name", &data);
    EXPECT_EQ(take(), "1d3dnd");
    dispatcher.sendCustomEvent("nobody");

    dispatcher.removeListenersOf(scene.get());
    dispatcher.sendCustomEvent("name");
    EXPECT_EQ(take(), "13");
    for (const auto& listener : {first, third}) dispatcher.removeListener(listener.get());
    dispatcher.sendCustomEvent("name");
    dispatcher.sendCustomEvent("Name");
    EXPECT_EQ(take(), "N");
}

TEST_F(EventDispatcherTest, ListenersMayComeAndGoWhileAnEventIsSent) {
    RefPtr<CustomListener> first, second;
    // Both variables are captured by reference since they are filled later. They also keep the
    // running callback alive after its removal, and with it the captured pointer that the next
    // statement uses.
    first = dispatcher.addCustomListener("name", [&](CustomEvent*) {
        log += 'a';
        for (const auto& listener : {first, second}) dispatcher.removeListener(listener.get());
        dispatcher.addCustomListener("name", [this](CustomEvent*) { log += 'c'; });
    });
    second = dispatcher.addCustomListener("name", [this](CustomEvent*) { log += 'b'; });
    dispatcher.sendCustomEvent("name");
    // The second listener is gone before its turn, and the new one has to wait for the next event.
    EXPECT_EQ(take(), "a");
    dispatcher.sendCustomEvent("name");
    EXPECT_EQ(take(), "c");
}

}  // namespace
