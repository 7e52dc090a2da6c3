#pragma once

#include <array>
#include <memory>

#include "engine/widget/Box.h"
#include "engine/widget/ScrollMotion.h"

namespace engine {

class ScrollBar;

// A window onto something larger, which the player drags, flings and lets spring back.
//
// Children go into the inner container, which is at least as large as the view. Its position is
// that of its lower left corner: in a vertical view the y is 0 at the bottom and the view's height
// less the container's at the top.
class ScrollView : public Box {
public:
    enum class Direction { None = 0, Vertical = 1, Horizontal = 2, Both = 3 };
    enum class ScrollEvent {
        ReachedTop = 0,
        ReachedBottom = 1,
        ReachedLeft = 2,
        ReachedRight = 3,
        Scrolling = 4,  // by a finger or by itself
        BouncedTop = 5,
        BouncedBottom = 6,
        BouncedLeft = 7,
        BouncedRight = 8,
        ContainerMoved = 9,   // whoever did it
        ScrollingBegan = 10,  // a finger drags
        ScrollingEnded = 11,  // it was lifted
        AutoScrollEnded = 12,
    };
    using ScrollHandler = std::function<void(ScrollView*, ScrollEvent)>;

    static ScrollView* create(Size size = {}, Direction direction = Direction::Vertical);
    ScrollView();
    ~ScrollView() override;

    virtual void setDirection(Direction direction) { direction_ = direction; }
    Direction getDirection() const { return direction_; }
    // Whether the content can be pulled beyond its edges; off by default.
    void setBounceEnabled(bool enabled) { bounce_ = enabled; }
    bool isBounceEnabled() const { return bounce_; }
    // Whether it goes on when the finger is lifted; on by default.
    void setInertiaScrollEnabled(bool enabled) { inertia_ = enabled; }
    bool isInertiaScrollEnabled() const { return inertia_; }
    void setScrollBarEnabled(bool enabled);
    bool isScrollBarEnabled() const { return bool(scrollBar_); }
    // How far the bar keeps away from the view's edges.
    void setScrollBarPositionFromCorner(Vec2 distance);

    // Called at once. The handler may do anything to the view.
    void setScrollHandler(ScrollHandler handler) { scrollHandler_ = std::move(handler); }

    // --- content. The part that is seen keeps its distance from the top when sizes change.

    void setContentSize(Size size) override;
    Node* getInnerContainer();
    void setInnerContainerSize(Size size);
    Size getInnerContainerSize() { return getInnerContainer()->getContentSize(); }
    // Taken as it is, also beyond the edges.
    void setInnerContainerPosition(Vec2 position) { getInnerContainer()->setPosition(position); }
    Vec2 getInnerContainerPosition() { return getInnerContainer()->getPosition(); }

    void addChild(Node* child) override { container_->addChild(child); }
    void addChild(Node* child, int localZ) override { container_->addChild(child, localZ); }
    void addChild(Node* child, int localZ, int tag) override;
    void addChild(Node* child, int localZ, const std::string& name) override;
    void removeChild(Node* child, bool cleanup = true) override;
    void removeAllChildren(bool cleanup = true) override;
    Node* getChildByTag(int tag) const override { return container_->getChildByTag(tag); }
    Node* getChildByName(const std::string& name) const override;

    // --- places. A percentage is 0 at the top or left and 100 at the bottom or right. What is
    // attenuated becomes slower towards its end.

    void jumpToTop() { jumpToPercentVertical(0); }
    void jumpToBottom() { jumpToPercentVertical(100); }
    void jumpToLeft() { jumpToPercentHorizontal(0); }
    void jumpToRight() { jumpToPercentHorizontal(100); }
    void jumpToPercentVertical(float percent) { jumpTo(getPlaceVertical(percent)); }
    void jumpToPercentHorizontal(float percent) { jumpTo(getPlaceHorizontal(percent)); }

    void scrollToPercentVertical(float percent, float seconds, bool attenuated);
    void scrollToPercentHorizontal(float percent, float seconds, bool attenuated);

    // Moves the container to a position, wherever that is. All movement that goes on by itself
    // begins here.
    virtual void startAutoScrollToDestination(Vec2 destination, float seconds, bool attenuated);
    bool isScrolling() const { return scrolling_; }
    bool isAutoScrolling() const { return bool(autoScroll_); }

    void onEnter() override;
    void visit(Renderer* renderer, const Transform& parentTransform, uint32_t parentFlags) override;

protected:
    // --- the steps of a drag. Each runs once for what a finger does, whether it is on the view
    // or on something in it.

    virtual void beginDrag(Touch* touch);
    virtual void drag(Touch* touch);
    // Also when the finger is taken away from the view.
    virtual void endDrag(Touch* touch);
    // How the container would have to move to be inside its bounds again if it made this movement
    // first; (0, 0) when it would be inside. Drags, flings and bounces all go by it.
    virtual Vec2 getHowMuchOutOfBoundary(Vec2 movement);
    // The view was flung: the movement that is to follow, and the speed of the finger in units
    // a second.
    virtual void startAttenuatingAutoScroll(Vec2 movement, Vec2 velocity);
    // The seconds that a fling takes.
    virtual float getFlingTime(float speed) const;

    // --- for kinds of views

    // Brings the content up to date, before anything of its size or place is told or changed.
    virtual void updateContent() {}
    virtual void onContentRemoved(Node*) {}
    // A finger came down, or was lifted without having moved the view.
    virtual void onPressed(Vec2) {}
    virtual void onTapped(Vec2) {}
    virtual void tell(ScrollEvent event);

    void jumpTo(Vec2 position);
    void resizeContainer(Size size);
    // What of a movement the view can follow.
    Vec2 alongDirection(Vec2 movement) const;
    // Whether an auto-scroll may end beyond the edge.
    void setRestsOutside(bool allowed) { restsOutside_ = allowed; }
    bool restsOutside() const { return restsOutside_; }

    bool followTouch(TouchKind kind, Touch* touch) override;
    bool isPressable() const override { return false; }
    bool isOnTheMove() override;
    void letGo() override;

private:
    class Container;
    // By edge, in the order of the events.
    using Edges = std::array<bool, 4>;

    Vec2 getPlaceVertical(float percent);
    Vec2 getPlaceHorizontal(float percent);
    float getDistanceFromTop() const;
    void fitContainer(Size size, float distanceFromTop);
    void placeContainer(Vec2 position);
    void showScrollBar();

    bool isDrag(Vec2 way) const;
    void lift(bool cancelled);
    void scrollBy(Vec2 movement);
    Vec2 resist(Vec2 movement);

    void runClock();
    void tick(float dt);
    void stepAutoScroll(float dt);
    void runIntoEdge(Vec2 velocity);
    void finishAutoScroll();
    bool isOutside();
    void springBack();

    Edges getReachedEdges() const;
    void tellEdges(ScrollEvent first, Edges edges);

    RefPtr<Node> container_;
    RefPtr<ScrollBar> scrollBar_;
    Vec2 scrollBarDistance_{4, 4};
    ScrollHandler scrollHandler_;
    Direction direction_ = Direction::Vertical;
    bool bounce_ = false;
    bool inertia_ = true;
    bool restsOutside_ = false;

    RefPtr<Touch> finger_;
    bool pressesNothing_ = false;  // the finger came down to stop a movement
    Vec2 fingerPlace_;
    Vec2 pulled_;  // by the finger, and not yet followed
    bool scrolling_ = false;
    DragSpeed speed_;
    std::shared_ptr<AutoScroll> autoScroll_;
    bool flung_ = false;  // the auto-scroll ends at the edge
};

}  // namespace engine
