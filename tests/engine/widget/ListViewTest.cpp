/*
 * Fills lists with cells, moves them by calls and by finger, and compares where the inner
 * container ends up. For a vertical list that place is the container's y: the view's height less
 * the content's when the top is seen, and 0 at the bottom. Twenty cells of 100 in a list of 700
 * thus run from -1300 to 0, and dragging upwards raises the number. Changes to items are laid out
 * later or when a call needs the layout, so some tests ask for it before they touch or measure.
 * Two subclasses at the end replace how a list is dragged and how it runs on after a swipe.
 */
#include <gmock/gmock.h>

#include "engine/action/Composites.h"
#include "engine/widget/ListView.h"
#include "tests/support/Finger.h"
#include "tests/support/LiveScene.h"

using namespace engine;
using testing::ElementsAre;
using Scrolled = ScrollView::ScrollEvent;

namespace {

constexpr Vec2 kCenter(0.5f, 0.5f), kTop(0.5f, 1);

// A list of 400 x 700.
class ListViewTest : public LiveScene {
protected:
    ListViewTest() { scene->addChild(list); }

    // Cells take touches themselves, so a press in the list lands on a cell first and reaches the
    // list through it.
    Box* addCell(Size size = {400, 100}) {
        Box* cell = Box::create(size);
        cell->setTouchEnabled(true);
        list->addItem(cell);
        return cell;
    }
    void addCells(int count) {
        for (int i = 0; i < count; ++i) addCell();
    }
    float place() { return list->getInnerContainerPosition().y; }
    // Counts one kind of event from now on.
    void listenFor(Scrolled kind) {
        told = 0;
        list->setScrollHandler([=](ScrollView*, Scrolled event) { told += event == kind; });
    }

    ListView* list = ListView::create({400, 700});
    Finger finger;
    int told = 0;
};

TEST_F(ListViewTest, ItemsStandInARow) {
    using Gravity = ListView::Gravity;
    const struct {
        ScrollView::Direction direction;
        Gravity gravity;
        Vec2 first, second;
    } cases[] = {
        {ScrollView::Direction::Vertical, Gravity::Left, {0, 660}, {0, 590}},
        {ScrollView::Direction::Vertical, Gravity::Right, {300, 660}, {200, 590}},
        {ScrollView::Direction::Vertical, Gravity::CenterHorizontal, {150, 660}, {100, 590}},
        {ScrollView::Direction::Horizontal, Gravity::Top, {0, 660}, {110, 640}},
        {ScrollView::Direction::Horizontal, Gravity::Bottom, {0, 0}, {110, 0}},
        {ScrollView::Direction::Horizontal, Gravity::CenterVertical, {0, 330}, {110, 320}},
    };
    Box* first = addCell({100, 40});
    Box* second = addCell({200, 60});
    // Wherever an item's anchor is.
    second->setAnchorPoint(kCenter);
    list->setItemsMargin(10);
    for (const auto& one : cases) {
        list->setDirection(one.direction);
        list->setGravity(one.gravity);
        // Called for its effect, not its result: it brings the layout up to date before the boxes
        // are measured.
        list->getInnerContainer();
        EXPECT_EQ(first->getBoundingBox().origin, one.first);
        EXPECT_EQ(second->getBoundingBox().origin, one.second);
    }
}

TEST_F(ListViewTest, KnowsItsItems) {
    Box* last = addCell();
    Box* first = Box::create({400, 100});
    list->insertItem(first, 0);
    // Inserting an item again neither doubles nor moves it: the count stays 2 and its index 1.
    list->insertItem(last, 0);  // stands in the list already
    EXPECT_EQ(list->getItemCount(), 2);
    EXPECT_EQ(list->getItem(0), first);
    EXPECT_EQ(list->getIndex(last), 1);
    EXPECT_EQ(list->getItem(2), nullptr);

    // However an item leaves, with its actions.
    last->runAction(DelayTime::create(9));
    // Keeps the item alive after the list lets go of it, so that its actions can still be counted.
    const RefPtr<Node> guard(last);
    list->removeItem(1);
    EXPECT_EQ(last->getNumberOfRunningActions(), 0u);
    // Leaving through the node's own call has to shorten the list's row of items as well, not just
    // the children.
    first->removeFromParent();
    EXPECT_EQ(list->getItemCount(), 0);
    // An empty list answers with -1 and the zero point instead of reaching for an item.
    EXPECT_EQ(list->getClosestItem(kCenter, kCenter), -1);
    EXPECT_EQ(list->getDestPositionByIndex(3, kCenter, kCenter), Vec2());
}

TEST_F(ListViewTest, JumpsToAnItemDirectlyAfterItWasAdded) {
    addCells(20);
    list->jumpToItem(10, kCenter, kCenter);
    // The middle of item 10 lies 1050 below the top, at 2000 - 1050 = 950 in the container. To
    // bring it to 350, the middle of the view, the container goes to 350 - 950 = -600.
    EXPECT_EQ(place(), -600);
    EXPECT_EQ(list->getClosestItem(kCenter, kCenter), 10);
    // The last argument asks as if the list had moved on by 310: the middle of the view then falls
    // 1360 below the top, in item 13.
    EXPECT_EQ(list->getClosestItem(kCenter, kCenter, {0, 310}), 13);
    // The ends of the list hold it.
    list->jumpToItem(0, kCenter, kCenter);
    EXPECT_EQ(place(), -1300);
    // An index past the end leads to the last item. The 31 frames outlast the half second of
    // scrolling.
    list->scrollToItem(99, 0.5f, kCenter, kCenter);
    frames(31);
    EXPECT_NEAR(place(), 0, 0.01f);
    addCells(1);
    list->jumpToBottom();
    EXPECT_EQ(place(), 0);
    EXPECT_EQ(list->getInnerContainerSize().height, 2100);
}

TEST_F(ListViewTest, KeepsItsPlaceWhenSizesChange) {
    addCells(20);
    list->jumpToTop();
    list->setContentSize({400, 500});
    // The upper edge is what stays in place: 500 - 2000 = -1500, and after the last item has grown
    // by 200, 500 - 2200 = -1700.
    EXPECT_EQ(place(), -1500);
    list->getItem(19)->setContentSize({400, 300});
    EXPECT_EQ(place(), -1700);
    EXPECT_EQ(list->getItem(1)->getPositionY(), 2000);
    list->jumpToBottom();
    list->removeItem(0);
    // At the bottom it is the lower edge that stays, although the content above has become
    // shorter.
    EXPECT_EQ(place(), 0);
    EXPECT_EQ(list->getInnerContainerSize().height, 2100);
}

// As a long list does that has only as many rows as are seen.
TEST_F(ListViewTest, LeavesItemsWhereTheyWerePutUntilSomethingChanges) {
    addCells(8);
    // Eight rows stand for a content of 3500, far more than they fill. Neither moving or hiding a
    // row nor dragging may start a new layout, which would shrink the container to its rows.
    list->setInnerContainerSize({400, 3500});
    list->setInnerContainerPosition({0, -1000});
    list->getItem(0)->setPositionY(1200);
    list->getItem(1)->setVisible(false);
    finger.press({200, 300});
    finger.moveEvenly({0, 30}, 3);
    finger.lift();
    frames(100);
    EXPECT_EQ(list->getInnerContainerSize().height, 3500);
    EXPECT_EQ(list->getItem(0)->getPositionY(), 1200);

    // One more row, and everything is put back in the same step.
    Node* container = list->getInnerContainer();
    const Vec2 before = container->getPosition();
    // Adding a row does call for a new layout. Size and place are set again right after it, and
    // the frames that follow must not undo them.
    addCell();
    list->setInnerContainerSize({400, 3500});
    container->setPosition(before);
    frames(2);
    EXPECT_EQ(list->getInnerContainerSize().height, 3500);
    EXPECT_EQ(list->getInnerContainerPosition(), before);
}

TEST_F(ListViewTest, CellsHandTheFingerOnToTheirList) {
    addCells(20);
    // A button of another kind, which takes the touch first and lets it pass.
    TouchListener* button = TouchListener::create();
    button->onTouchBegan = [](Touch*, Event*) { return true; };
    for (const bool swallows : {true, false}) {
        for (int i = 0; i < 20; ++i) {
            static_cast<Widget*>(list->getItem(i))->setSwallowTouches(swallows);
        }
        list->jumpToTop();
        finger.press({200, 300});
        finger.moveBy({0, 10});
        finger.moveBy({0, 20});
        // Both moves count in full, 10 + 20 from -1300, whether the cells swallow touches or not.
        EXPECT_EQ(place(), -1270) << swallows;
        finger.lift();
        EXPECT_FALSE(list->isScrolling());
        // The first pass runs without the button, which is hung on item 4 at the end of it. Taking
        // it off first keeps it from being added twice.
        list->getEventDispatcher()->removeListener(button);
        list->getEventDispatcher()->addListener(button, list->getItem(4));
    }
}

TEST_F(ListViewTest, CellThatLeavesLetsTheListGo) {
    addCells(20);
    // The press has to find the cells in their places, and item 0 at the top under y = 650.
    list->forceDoLayout();
    finger.press({200, 650});
    finger.moveBy({0, 30});
    ASSERT_TRUE(list->isScrolling());
    list->removeItem(0);
    EXPECT_FALSE(list->isScrolling());
    finger.lift();
    // A finger with another number shows that the list is free for a new drag and not still bound
    // to the first touch.
    Finger other(1);
    other.press({200, 300});
    other.moveBy({0, 30});
    EXPECT_TRUE(list->isScrolling());
}

TEST_F(ListViewTest, EveryAlignmentEndsInOneEvent) {
    addCells(20);
    list->setMagneticType(ListView::Magnetic::Top);
    listenFor(Scrolled::AutoScrollEnded);
    finger.press({200, 300});
    finger.moveBy({0, 130});
    finger.lift();
    // Letting go at -1170 starts the pull to -1200, where item 1 stands at the top. The event
    // comes at the end of that movement, not at its start.
    EXPECT_EQ(told, 0);
    frames(60);
    EXPECT_EQ(told, 1);
    EXPECT_EQ(place(), -1200);

    finger.press({200, 300});
    finger.moveEvenly({0, 150}, 15);
    finger.lift();
    frames(120);
    // Running on after the swipe and coming to rest at an item count as one movement, so just one
    // more event is told.
    EXPECT_EQ(told, 2);
    EXPECT_EQ(place(), -600);
}

TEST_F(ListViewTest, MagnetPullsTheNearestItemToItsPlace) {
    using Magnetic = ListView::Magnetic;
    addCells(20);
    // 730 is no multiple of the cells' 100, so upper edges, lower edges and middles ask for
    // different places and the kinds can be told apart.
    list->setContentSize({400, 730});
    const struct {
        Magnetic type;
        float from, to;
    } cases[] = {
        {Magnetic::Center, -620, -585},
        {Magnetic::Top, -610, -570},
        {Magnetic::Bottom, -620, -600},
        {Magnetic::BothEnds, -610, -570},
    };
    for (const auto& one : cases) {
        list->setMagneticType(one.type);
        list->setInnerContainerPosition({0, one.from});
        // The place was set by a call, which leaves the list where it is; the tap's release is
        // what starts the pull.
        finger.tap({200, 300});
        frames(30);
        EXPECT_NEAR(place(), one.to, 0.01f) << int(one.type);
    }
    // The first item comes to rest in the middle only where that is allowed.
    list->setMagneticType(Magnetic::Center);
    for (const bool allowed : {false, true}) {
        list->setMagneticAllowedOutOfBoundary(allowed);
        list->scrollToItem(0, 0.1f, kCenter, kCenter);
        frames(60);
        finger.tap({200, 300});
        frames(60);
        // To bring the middle of item 0 to the middle of the view takes 365 - 1950 = -1585, but
        // the content ends at 730 - 2000 = -1270.
        EXPECT_NEAR(place(), allowed ? -1585 : -1270, 0.01f);
    }
}

TEST_F(ListViewTest, SelectionIsNoScrolling) {
    using Selection = ListView::Selection;
    addCells(20);
    std::vector<std::pair<Selection, int>> selections;
    list->setSelectionHandler([&](ListView* sender, Selection selection) {
        selections.push_back({selection, sender->getSelectedIndex()});
    });
    listenFor(Scrolled::ReachedTop);
    // At -1300 a tap at 450 falls 250 below the top, in item 2.
    finger.tap({200, 450});
    finger.press({200, 450});
    finger.moveBy({0, 30});
    finger.lift();
    // The press that became a drag has started a selection but never ends it.
    EXPECT_THAT(selections,
                ElementsAre(std::pair(Selection::Started, 2), std::pair(Selection::Ended, 2),
                            std::pair(Selection::Started, 2)));
    EXPECT_EQ(told, 0);

    list->jumpToTop();
    // The handler switches touches off in the middle of a press, and the move that follows must no
    // longer drag the list.
    list->setSelectionHandler([](ListView* sender, Selection) { sender->setTouchEnabled(false); });
    finger.press({200, 450});
    finger.moveBy({0, 30});
    EXPECT_EQ(place(), -1300);
}

// A list as the game makes it: of several that are dragged at once only the first moves.
class Exclusive : public ListView {
public:
    static inline Exclusive* dragged = nullptr;

protected:
    void drag(Touch* touch) override {
        if (dragged && dragged != this) return;
        ListView::drag(touch);
        // A list claims the drag once it really scrolls; a press or a move that does not scroll
        // yet leaves the others free.
        if (isScrolling()) dragged = this;
    }
    void endDrag(Touch* touch) override {
        // Another list that ends its drag must not clear the claim of the one that is moving.
        if (dragged == this) dragged = nullptr;
        ListView::endDrag(touch);
    }
};

TEST_F(ListViewTest, KindsOfListsMayRefuseToMove) {
    Exclusive* lists[2];
    for (Exclusive*& one : lists) {
        one = create<Exclusive>();
        one->setContentSize({200, 700});
        one->setPositionX(&one == lists ? 0 : 200);
        for (int i = 0; i < 20; ++i) one->addItem(Box::create({200, 100}));
        scene->addChild(one);
    }
    const auto placeOf = [&](int i) { return lists[i]->getInnerContainerPosition().y; };
    Finger second(1);
    finger.press({100, 300});
    second.press({300, 300});
    finger.moveBy({0, 50});
    second.moveBy({0, 50});
    EXPECT_EQ(placeOf(0), -1250);
    EXPECT_EQ(placeOf(1), -1300);
    finger.lift();
    // The first list has given up its claim by now. The 50 that were refused before are not made
    // up for: only these 20 count.
    second.moveBy({0, 20});
    EXPECT_EQ(placeOf(1), -1280);
    // A list that leaves is dragged no longer.
    lists[1]->removeFromParent();
    // Nothing but endDrag clears the shared pointer, so leaving the scene has to end the drag too,
    // or the pointer would go on naming the removed list.
    EXPECT_EQ(Exclusive::dragged, nullptr);
}

// Pages that lie far apart; a swipe turns one of them.
class PageList : public ListView {
protected:
    // Instead of running down freely, looks where the movement would lead and goes to the page
    // there, but no further than one page from the present one.
    void startAttenuatingAutoScroll(Vec2 movement, Vec2 velocity) override {
        const int now = getClosestItem(kCenter, kCenter);
        const int next = std::clamp(getClosestItem(kCenter, kCenter, movement), now - 1, now + 1);
        // The eighth root keeps fast and slow swipes nearly equally long: a velocity of 256 gives
        // 2 / 7, one of 6561 just 3 / 7.
        startAutoScrollToDestination(getDestPositionByIndex(next, kCenter, kCenter),
                                     std::pow(velocity.length(), 1 / 8.0f) / 7, true);
    }
};

TEST_F(ListViewTest, SwipeTurnsAPage) {
    list->removeFromParent();
    // The fixture's pointer is replaced, so that its helpers, such as listenFor, work on the new
    // list.
    list = create<PageList>();
    list->setDirection(ScrollView::Direction::Horizontal);
    list->setContentSize({480, 854});
    list->setMagneticType(ListView::Magnetic::Center);
    list->setMagneticAllowedOutOfBoundary(true);
    for (int i = 0; i < 5; ++i) list->addItem(Box::create({960, 854}));
    scene->addChild(list);
    list->jumpToItem(2, kCenter, kCenter);
    listenFor(Scrolled::AutoScrollEnded);

    finger.press({400, 300});
    finger.moveEvenly({-150, 0}, 15);
    finger.lift();
    frames(30);
    EXPECT_EQ(told, 1);
    EXPECT_EQ(list->getClosestItem(kCenter, {0.5f, 0.2f}), 3);
    // The middle of page 3 lies at 3.5 pages of 960 and comes to rest at 240, half the view's
    // width.
    EXPECT_NEAR(list->getInnerContainerPosition().x, 240 - 3.5f * 960, 0.01f);
}

}  // namespace
