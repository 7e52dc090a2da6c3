/*
 * Checks how nodes join, leave and outlive a tree, in which order children stand, and what happens
 * when the tree changes in the middle of such work. Recorders write to one shared log: + for
 * entering, ! for the end of the transition, - for leaving, x for clean-up and ~ for destruction,
 * each followed by the node's letter. A test changes the tree, then compares and empties the log
 * with take(). Entering and leaving are written at once, while a node that nobody holds is
 * destroyed at the end of the frame.
 */
#include <gmock/gmock.h>

#include "engine/draw/View.h"
#include "tests/support/LiveScene.h"

using namespace engine;

namespace {

// Writes its letter and what happens to it.
class Recorder : public Node {
public:
    // The pool takes the first reference, so a recorder that is neither added nor held goes at the
    // end of a frame.
    Recorder(std::string& log, char letter) : log_(log), letter_(letter) { autorelease(); }
    ~Recorder() override { write('~'); }

    void onEnter() override {
        // Written before the base call, which passes the event on to the children; that puts a
        // parent's sign before its children's.
        write('+');
        Node::onEnter();
        if (entering) entering();
    }
    void onEnterTransitionDidFinish() override {
        write('!');
        Node::onEnterTransitionDidFinish();
    }
    void onExit() override {
        write('-');
        // Runs before the base call, so the hook finds the removal half done: the children have
        // not been told yet.
        if (leaving) leaving();
        Node::onExit();
    }
    void cleanup() override {
        write('x');
        Node::cleanup();
    }
    // A child without a name leaves two spaces after "removed".
    void onChildRemoved(Node* child) override { log_ += "removed " + child->getName() + " "; }

    std::function<void()> entering, leaving;

private:
    void write(char what) {
        log_ += what;
        log_ += letter_;
        log_ += ' ';
    }
    std::string& log_;
    char letter_;
};

class NodeTreeTest : public LiveScene {
protected:
    Recorder* recorder(char letter) { return new Recorder(log, letter); }
    std::string take() { return std::exchange(log, {}); }
    std::string log;
};

TEST_F(NodeTreeTest, ATreeEntersAndLeavesFromTheTopDown) {
    Recorder* parent = recorder('p');
    parent->addChild(recorder('c'));
    parent->setOnExitCallback([this] { log += "callback "; });
    // Building a tree outside the running scene calls nothing.
    EXPECT_EQ(take(), "");
    scene->addChild(parent);
    // Two passes: the whole subtree enters before its first node is told that the transition is
    // over.
    EXPECT_EQ(take(), "+p +c !p !c ");
    parent->addChild(recorder('d'));
    // The scene has already arrived, so a late child gets both calls at once.
    EXPECT_EQ(take(), "+d !d ");

    parent->removeFromParent();
    // The exit callback comes after the children have left and before clean-up, which is a pass of
    // its own.
    EXPECT_EQ(take(), "-p -c -d callback xp xc xd ");
    frames();
    // The order in which the children are destroyed is left open.
    EXPECT_THAT(take(), testing::AnyOf("~p ~c ~d ", "~p ~d ~c "));
}

TEST_F(NodeTreeTest, ARemovedNodeLivesToTheEndOfTheFrame) {
    Recorder* node = recorder('n');
    scene->addChild(node);
    frames();
    take();
    scene->schedule("remove", [=](float) {
        node->removeFromParent();
        node->removeFromParent();  // without a parent: nothing
        // Removed and held by nobody, the node must still be usable until this timer has returned;
        // its '~' follows later in the same frame.
        EXPECT_EQ(log.find('~'), std::string::npos);
        EXPECT_EQ(node->getParent(), nullptr);
    });
    frames();
    EXPECT_EQ(take(), "-n xn ~n ");
}

TEST_F(NodeTreeTest, EveryWayOfRemovingIsReportedToTheParent) {
    Recorder* parent = recorder('p');
    scene->addChild(parent);
    const std::function<void(Node*)> kWays[] = {
        [](Node* child) { child->removeFromParent(); },
        [](Node* child) { child->removeFromParentAndCleanup(false); },
        [=](Node* child) { parent->removeChild(child); },
        [=](Node*) { parent->removeChildByTag(5); },
        [=](Node*) { parent->removeAllChildren(); },
    };
    for (const auto& remove : kWays) {
        Node* child = Node::create();
        child->setName("child");
        // The tag 5 is what removeChildByTag looks for.
        parent->addChild(child, 0, 5);
        take();
        remove(child);
        // The child is a plain node and writes nothing itself, so this is the parent's one report,
        // with or without clean-up.
        EXPECT_EQ(take(), "removed child ");
        EXPECT_EQ(parent->getChildrenCount(), 0u);
    }
}

TEST_F(NodeTreeTest, NodesMayGoInTheMiddleOfEnteringAndLeaving) {
    Recorder* shy = recorder('s');
    shy->entering = [=] { shy->removeFromParent(); };
    scene->addChild(shy);
    EXPECT_EQ(shy->getParent(), nullptr);
    // The node left during its own onEnter, so the '!' that would have followed is not sent.
    EXPECT_EQ(take(), "+s -s xs ");

    // A child that goes takes its parent along, and tries to go once more itself.
    Recorder *parent = recorder('p'), *child = recorder('c');
    scene->addChild(parent);
    parent->addChild(child);
    take();
    child->leaving = [=] {
        // This removal is already under way, so the second request does nothing.
        child->removeFromParent();
        parent->removeFromParent();
    };
    child->removeFromParent();
    // The child is still in the parent's list while the parent goes, so the parent's clean-up
    // reaches it and gives the first xc. The second one belongs to the child's own removal, which
    // then carries on and reports to the parent once.
    EXPECT_EQ(take(), "-c -p xp xc xc removed  ");
    EXPECT_EQ(child->getParent(), nullptr);
    EXPECT_EQ(parent->getParent(), nullptr);
}

TEST_F(NodeTreeTest, ADeadParentIsForgotten) {
    const auto child = RefPtr<Node>(Node::create());
    child->setPosition(3, 4);
    auto parent = RefPtr<Node>::adopt(new Node);
    parent->setPosition(10, 10);
    parent->addChild(child.get());
    EXPECT_EQ(child->convertToWorldSpace({}), Vec2(13, 14));
    // Frees the parent while the test still holds the child, which must not be left with a pointer
    // to it.
    parent = nullptr;
    EXPECT_EQ(child->getParent(), nullptr);
    // The place had been worked out as (10 + 3, 10 + 4). Losing the parent has to discard that
    // result as well.
    EXPECT_EQ(child->convertToWorldSpace({}), Vec2(3, 4));
}

TEST_F(NodeTreeTest, ANodeThatIsBeingDestroyedMayBeHeldForAWhile) {
    struct Tidy : Node {
        // The count has already fallen to zero here. Raising it to one and dropping it again must
        // not delete the node a second time.
        ~Tidy() override { const RefPtr<Node> held(this); }
    };
    // The temporary holds the one reference, so the assignment destroys the node on the spot.
    RefPtr<Node>::adopt(new Tidy) = nullptr;
}

TEST_F(NodeTreeTest, ChildrenStandInDrawOrder) {
    const auto order = [this] {
        std::string names;
        for (const RefPtr<Node>& child : scene->getChildren()) names += child->getName();
        return names;
    };
    const auto add = [this](const char* name, int z) {
        Node* node = Node::create();
        scene->addChild(node, z, name);
        return node;
    };
    Node* a = add("a", 0);
    add("b", 2);
    Node* c = add("c", -1);
    add("d", 0);
    // Lowest z first: c at -1, then a and d at 0 in the order of adding, then b at 2.
    EXPECT_EQ(order(), "cadb");
    c->setLocalZOrder(2);
    a->setLocalZOrder(1);
    // b and c now share z 2, and b comes first because it was added earlier, not because c was
    // changed later.
    EXPECT_EQ(order(), "dabc");
    a->setLocalZOrder(0);  // equal ones stand in the order of adding
    EXPECT_EQ(order(), "adbc");
}

// Clips step while they are drawn, and a step may change the tree around them.
TEST_F(NodeTreeTest, TheTreeMayChangeWhileItIsDrawn) {
    struct Changing : Node {
        void draw(Renderer*, const Transform&, uint32_t) override {
            // New children go both before and behind the place that the drawing has reached.
            getParent()->addChild(Node::create(), -1);
            getParent()->addChild(Node::create());
            // Takes away the recorder n, a sibling that stands behind this node and has not been
            // drawn yet.
            getParent()->removeChildByTag(7);
            removeFromParent();
        }
    };
    View view("", {480, 854});
    Director::get().setView(&view);
    // This type does not put itself in the pool, so it is done here.
    scene->addChild(autoreleased(new Changing));
    scene->addChild(recorder('n'), 0, 7);
    scene->addChild(recorder('z'));
    frames();
    // Three at first, two added and two removed: the two new nodes and z remain.
    EXPECT_EQ(scene->getChildrenCount(), 3u);
    EXPECT_EQ(take(), "+n !n +z !z -n xn ~n ");
    // The view is a local variable, so the director must let go of it before the test returns.
    Director::get().setView(nullptr);
}

TEST_F(NodeTreeTest, TagsAndNamesFindTheFirstDirectChild) {
    Node *untagged = Node::create(), *back = Node::create(), *front = Node::create();
    scene->addChild(untagged);
    scene->addChild(front, 1, 0);
    scene->addChild(back, 0, 0);
    Node* grandchild = Node::create();
    untagged->addChild(grandchild, 0, "deep");

    // Without a tag a node answers -1 and so cannot be taken for one with tag 0.
    EXPECT_EQ(untagged->getTag(), -1);
    // Both carry tag 0. front was added first, but back has the lower z and so stands first among
    // the children.
    EXPECT_EQ(scene->getChildByTag(0), back);
    EXPECT_EQ(scene->getChildByName("deep"), nullptr);
    EXPECT_EQ(untagged->getChildByName("deep"), grandchild);
    // Adding null and removing an unknown tag change nothing, as the count below shows.
    scene->addChild(nullptr);
    scene->removeChildByTag(77);
    EXPECT_EQ(scene->getChildrenCount(), 3u);
}

}  // namespace
