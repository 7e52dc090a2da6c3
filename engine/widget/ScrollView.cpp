#include "engine/widget/ScrollView.h"

#include <algorithm>
#include <cmath>

#include "engine/widget/ScrollBar.h"

namespace engine {

namespace {

// A finger that moves less than this has not decided yet whether it drags.
constexpr float kDragBegins = 5;
constexpr float kSlowestFling = 50;  // units a second
// With less than this to go the content stands where the player sees it.
constexpr float kNearlyThere = 20;
// How far a fling would go on at the speed of the finger.
constexpr float kFlingReach = 0.75f;
constexpr float kSpringTime = 0.3f;
constexpr float kRunOutTime = 0.2f;
// What is less than this beyond an edge comes from rounding.
constexpr float kRounding = 0.01f;

const char* const kClock = "scroll";

float beyond(float place, float lowest, float highest) {
    const float back = std::clamp(place, lowest, highest) - place;
    return std::abs(back) < kRounding ? 0 : back;
}

}  // namespace

class ScrollView::Container : public Node {
public:
    Container() {
        setCascadeColorEnabled(true);
        setCascadeOpacityEnabled(true);
    }

    void setPosition(Vec2 position) override {
        ScrollView* view = getView();
        if (!view) return Node::setPosition(position);
        view->updateContent();
        view->placeContainer(position);
    }

private:
    // None any more while somebody else holds the container.
    ScrollView* getView() const { return static_cast<ScrollView*>(getParent()); }
    void onChildRemoved(Node* child) override {
        if (ScrollView* view = getView()) view->onContentRemoved(child);
    }
};

ScrollView* ScrollView::create(Size size, Direction direction) {
    ScrollView* view = engine::create<ScrollView>();
    view->setContentSize(size);
    view->setDirection(direction);
    return view;
}

ScrollView::ScrollView() : container_(engine::create<Container>()) {
    Box::addChild(container_.get());
    setClippingEnabled(true);
    setTouchEnabled(true);
}

ScrollView::~ScrollView() = default;

void ScrollView::setScrollBarEnabled(bool enabled) {
    if (enabled == isScrollBarEnabled()) return;
    if (!enabled) Box::removeChild(scrollBar_.get());
    scrollBar_ = enabled ? ScrollBar::create() : nullptr;
    if (!enabled) return;
    Box::addChild(scrollBar_.get(), 1);
    showScrollBar();
}

void ScrollView::setScrollBarPositionFromCorner(Vec2 distance) {
    scrollBarDistance_ = distance;
    showScrollBar();
}

void ScrollView::showScrollBar() {
    if (!scrollBar_) return;
    scrollBar_->show(getContentSize(), container_->getBoundingBox(), scrollBarDistance_);
}

// --- content

void ScrollView::addChild(Node* child, int localZ, int tag) {
    container_->addChild(child, localZ, tag);
}

void ScrollView::addChild(Node* child, int localZ, const std::string& name) {
    container_->addChild(child, localZ, name);
}

void ScrollView::removeChild(Node* child, bool cleanup) {
    container_->removeChild(child, cleanup);
}

void ScrollView::removeAllChildren(bool cleanup) {
    container_->removeAllChildren(cleanup);
}

Node* ScrollView::getChildByName(const std::string& name) const {
    return container_->getChildByName(name);
}

Node* ScrollView::getInnerContainer() {
    updateContent();
    return container_.get();
}

void ScrollView::setInnerContainerSize(Size size) {
    updateContent();
    resizeContainer(size);
}

void ScrollView::resizeContainer(Size size) {
    fitContainer(size, getDistanceFromTop());
}

void ScrollView::setContentSize(Size size) {
    const float distance = getDistanceFromTop();
    Box::setContentSize(size);
    fitContainer(container_->getContentSize(), distance);
}

float ScrollView::getDistanceFromTop() const {
    return container_->getBoundingBox().maxY() - getContentSize().height;
}

void ScrollView::fitContainer(Size size, float distanceFromTop) {
    const Size view = getContentSize();
    size = {std::max(size.width, view.width), std::max(size.height, view.height)};
    container_->setContentSize(size);
    const Vec2 now = container_->getPosition();
    const Vec2 movement(0, view.height + distanceFromTop - size.height - now.y);
    placeContainer(now + movement + getHowMuchOutOfBoundary(movement));
    showScrollBar();
}

void ScrollView::placeContainer(Vec2 position) {
    if (position == container_->getPosition()) return;
    container_->Node::setPosition(position);
    showScrollBar();
    tell(ScrollEvent::ContainerMoved);
}

void ScrollView::visit(Renderer* renderer, const Transform& parentTransform, uint32_t parentFlags) {
    updateContent();
    Box::visit(renderer, parentTransform, parentFlags);
}

// --- places

Vec2 ScrollView::getPlaceVertical(float percent) {
    const float hidden = getInnerContainerSize().height - getContentSize().height;
    return {getInnerContainerPosition().x, hidden * (std::clamp(percent, 0.0f, 100.0f) / 100 - 1)};
}

Vec2 ScrollView::getPlaceHorizontal(float percent) {
    const float hidden = getInnerContainerSize().width - getContentSize().width;
    return {hidden * -std::clamp(percent, 0.0f, 100.0f) / 100, getInnerContainerPosition().y};
}

void ScrollView::jumpTo(Vec2 position) {
    autoScroll_ = nullptr;
    setInnerContainerPosition(position);
}

void ScrollView::scrollToPercentVertical(float percent, float seconds, bool attenuated) {
    startAutoScrollToDestination(getPlaceVertical(percent), seconds, attenuated);
}

void ScrollView::scrollToPercentHorizontal(float percent, float seconds, bool attenuated) {
    startAutoScrollToDestination(getPlaceHorizontal(percent), seconds, attenuated);
}

Vec2 ScrollView::getHowMuchOutOfBoundary(Vec2 movement) {
    const Vec2 place = container_->getPosition() + movement;
    const Size view = getContentSize(), content = container_->getContentSize();
    return {beyond(place.x, view.width - content.width, 0),
            beyond(place.y, view.height - content.height, 0)};
}

Vec2 ScrollView::alongDirection(Vec2 movement) const {
    const int directions = int(direction_);
    return {directions & int(Direction::Horizontal) ? movement.x : 0,
            directions & int(Direction::Vertical) ? movement.y : 0};
}

// --- a finger

bool ScrollView::followTouch(TouchKind kind, Touch* touch) {
    if (kind == TouchKind::Began) {
        if (!isTouchEnabled() || !isEnabled()) return false;
        // The same touch comes again when it passed through an item; of several fingers the first
        // one counts.
        if (finger_) return true;
        finger_ = touch;
        fingerPlace_ = touch->getLocation();
        pressesNothing_ = isCarriedAlong(this);
        beginDrag(touch);
        if (finger_ && !pressesNothing_) onPressed(fingerPlace_);
        return true;
    }
    if (!finger_ || finger_ != touch) return false;
    if (kind != TouchKind::Moved) {
        lift(kind == TouchKind::Cancelled);
    } else if (fingerPlace_ != touch->getLocation()) {
        fingerPlace_ = touch->getLocation();
        drag(touch);
    }
    return true;
}

void ScrollView::letGo() {
    Box::letGo();
    lift(true);
}

void ScrollView::lift(bool cancelled) {
    if (!finger_) return;
    const RefPtr<Touch> touch = std::exchange(finger_, nullptr);
    const bool dragged = scrolling_;
    if (cancelled) speed_.clear();
    endDrag(touch.get());
    if (dragged) tell(ScrollEvent::ScrollingEnded);
    if (!dragged && !cancelled && !pressesNothing_) onTapped(touch->getLocation());
}

void ScrollView::beginDrag(Touch*) {
    autoScroll_ = nullptr;
    pulled_ = {};
    speed_.clear();
    runClock();
}

void ScrollView::drag(Touch* touch) {
    pulled_ +=
        convertToNodeSpace(touch->getLocation()) - convertToNodeSpace(touch->getPreviousLocation());
    if (!scrolling_) {
        if (!isDrag(pulled_)) return;
        scrolling_ = true;
        tell(ScrollEvent::ScrollingBegan);
        // The handler may have taken the finger away.
        if (!finger_) return;
    }
    const Vec2 movement = alongDirection(std::exchange(pulled_, {}));
    speed_.add(movement);
    scrollBy(bounce_ ? resist(movement) : movement + getHowMuchOutOfBoundary(movement));
}

bool ScrollView::isDrag(Vec2 way) const {
    const Vec2 along = alongDirection(way), across = way - along;
    return along.length() >= std::max(kDragBegins, across.length());
}

// Beyond an edge the content follows at half the speed of the finger, forth and back.
Vec2 ScrollView::resist(Vec2 movement) {
    const Vec2 free = movement - getHowMuchOutOfBoundary({});
    return free + getHowMuchOutOfBoundary(free) / 2;
}

void ScrollView::endDrag(Touch*) {
    const bool dragged = std::exchange(scrolling_, false);
    if (isOutside()) return springBack();
    const Vec2 velocity = speed_.get();
    if (dragged && inertia_ && velocity.length() >= kSlowestFling) {
        startAttenuatingAutoScroll(velocity * kFlingReach, velocity);
    }
}

void ScrollView::scrollBy(Vec2 movement) {
    if (movement == Vec2()) return;
    const Edges before = getReachedEdges();
    setInnerContainerPosition(container_->getPosition() + movement);
    tell(ScrollEvent::Scrolling);
    Edges reached = getReachedEdges();
    for (size_t i = 0; i < reached.size(); ++i) reached[i] = reached[i] && !before[i];
    tellEdges(ScrollEvent::ReachedTop, reached);
}

// --- movement that goes on by itself

void ScrollView::startAttenuatingAutoScroll(Vec2 movement, Vec2 velocity) {
    startAutoScrollToDestination(getInnerContainerPosition() + alongDirection(movement),
                                 getFlingTime(velocity.length()), true);
    flung_ = !restsOutside_;
}

// With a time of twice its reach a fling starts at the speed of the finger; slow ones end sooner.
float ScrollView::getFlingTime(float speed) const {
    constexpr float kLongest = 2 * kFlingReach, kShortest = 0.3f, kFast = 1500;
    return std::clamp(kLongest * std::pow(speed / kFast, 0.25f), kShortest, kLongest);
}

void ScrollView::startAutoScrollToDestination(Vec2 destination, float seconds, bool attenuated) {
    lift(true);
    const Vec2 place = getInnerContainerPosition();
    if (destination == place) seconds = 0;
    autoScroll_ = std::make_shared<AutoScroll>(place, destination, seconds, attenuated);
    flung_ = false;
    runClock();
}

void ScrollView::onEnter() {
    Box::onEnter();
    // Whoever took the view out may have ended its timers.
    if (autoScroll_) runClock();
}

void ScrollView::runClock() {
    schedule(kClock, [this](float dt) { tick(dt); });
}

void ScrollView::tick(float dt) {
    if (finger_) speed_.endFrame(dt);
    if (autoScroll_) stepAutoScroll(dt);
    if (!finger_ && !autoScroll_) unschedule(kClock);
}

void ScrollView::stepAutoScroll(float dt) {
    const std::shared_ptr<AutoScroll> current = autoScroll_;
    const Vec2 place = getInnerContainerPosition();
    const Vec2 movement = current->advance(place, dt) - place;
    const Vec2 back = flung_ ? getHowMuchOutOfBoundary(movement) : Vec2();
    scrollBy(movement + back);
    // Handlers may have jumped elsewhere or begun something new.
    if (autoScroll_ != current) return;
    if (back != Vec2()) {
        runIntoEdge(movement / dt);
    } else if (current->isOver()) {
        finishAutoScroll();
    }
}

void ScrollView::runIntoEdge(Vec2 velocity) {
    if (!bounce_) return finishAutoScroll();
    // Half the speed is left, and it is used up evenly.
    startAutoScrollToDestination(getInnerContainerPosition() + velocity / 2 * (kRunOutTime / 2),
                                 kRunOutTime, true);
}

void ScrollView::finishAutoScroll() {
    autoScroll_ = nullptr;
    if (isOutside()) return springBack();
    tell(ScrollEvent::AutoScrollEnded);
}

bool ScrollView::isOnTheMove() {
    if (!autoScroll_) return false;
    const Vec2 rest = autoScroll_->getRest();
    // A fling ends at the edge.
    return (flung_ ? rest + getHowMuchOutOfBoundary(rest) : rest).length() >= kNearlyThere;
}

bool ScrollView::isOutside() {
    return !restsOutside_ && getHowMuchOutOfBoundary({}) != Vec2();
}

void ScrollView::springBack() {
    const Vec2 back = getHowMuchOutOfBoundary({});
    startAutoScrollToDestination(getInnerContainerPosition() + back, kSpringTime, true);
    tellEdges(ScrollEvent::BouncedTop, {back.y > 0, back.y < 0, back.x < 0, 0 < back.x});
}

// --- events

ScrollView::Edges ScrollView::getReachedEdges() const {
    const Rect content = container_->getBoundingBox();
    const Size view = getContentSize();
    return {content.maxY() <= view.height + kRounding, content.minY() >= -kRounding,
            content.minX() >= -kRounding, content.maxX() <= view.width + kRounding};
}

void ScrollView::tellEdges(ScrollEvent first, Edges edges) {
    for (size_t i = 0; i < edges.size(); ++i) {
        if (edges[i]) tell(ScrollEvent(size_t(first) + i));
    }
}

void ScrollView::tell(ScrollEvent event) {
    callHandler(scrollHandler_, this, event);
}

}  // namespace engine
