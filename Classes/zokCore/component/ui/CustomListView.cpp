/*
 * Extends the engine's list with a claim shared by all lists, limits on flings, and a follower
 * that is told about movement. The list that begins to scroll takes the claim in drag() and gives
 * it up in endDrag(); meanwhile the others neither drag nor report taps. Layout and container
 * movement both lead to followContent().
 */
#include "zokCore/component/ui/CustomListView.h"

#include <algorithm>
#include <cmath>

#include "zokCore/component/ui/UIBase.h"

namespace cc {

namespace {

// Shortens a distance by the allowance and keeps its sign: with an allowance of 20, -30 becomes
// -10 and 15 becomes 0.
float beyondAllowance(float distance, float allowance) {
    return std::copysign(std::max(std::abs(distance) - allowance, 0.0f), distance);
}

}  // namespace

CustomListView* CustomListView::scrollingListView_ = nullptr;

// --- one list at a time

bool CustomListView::followTouch(engine::TouchKind kind, Touch* touch) {
    ListView::followTouch(kind, touch);
    return isScrolling();
}

void CustomListView::drag(Touch* touch) {
    if (scrollingListView_ && scrollingListView_ != this) return;
    ListView::drag(touch);
    if (isScrolling()) scrollingListView_ = this;
}

void CustomListView::endDrag(Touch* touch) {
    // Given up before the base class ends the drag, so that whatever it calls finds this list's
    // claim gone.
    if (scrollingListView_ == this) scrollingListView_ = nullptr;
    ListView::endDrag(touch);
}

void CustomListView::onTapped(Vec2 worldPoint) {
    if (!scrollingListView_) ListView::onTapped(worldPoint);
}

void CustomListView::onContentRemoved(Node* cell) {
    ListView::onContentRemoved(cell);
    for (const RefPtr<Node>& item : cell->getChildren()) UIBase::dropIfElement(item.get());
}

// --- flings

Vec2 CustomListView::getHowMuchOutOfBoundary(Vec2 movement) {
    const Vec2 back = ListView::getHowMuchOutOfBoundary(movement);
    return {beyondAllowance(back.x, boundaryAllowance_),
            beyondAllowance(back.y, boundaryAllowance_)};
}

float CustomListView::getFlingTime(float speed) const {
    return flingTime_ ? flingTime_(speed) : ListView::getFlingTime(speed);
}

int CustomListView::getRestingItem(Vec2 anchor, Vec2 movement) {
    const int item = ListView::getRestingItem(anchor, movement);
    if (flingItemLimit_ <= 0) return item;
    const int now = getClosestItem(anchor, anchor);
    // With item 4 nearest now and a limit of 1, a magnet that picks 7 is held to 5.
    return std::clamp(item, now - flingItemLimit_, now + flingItemLimit_);
}

// --- what is seen

void CustomListView::forceDoLayout() {
    ListView::forceDoLayout();
    followContent();
}

void CustomListView::tell(ScrollEvent event) {
    if (event == ScrollEvent::ContainerMoved) followContent();
    ListView::tell(event);
}

void CustomListView::hideUnseenItems() {
    hidesUnseenItems_ = true;
    followContent();
}

void CustomListView::followContent() {
    // The flag stands in the loop's condition, so without hiding no item is touched, yet the
    // follower is still called.
    for (int i = 0; hidesUnseenItems_ && i < getItemCount(); ++i) {
        Node* item = getItem(i);
        item->setVisible(getSeenPart(item).intersects({{}, item->getContentSize()}));
    }
    if (follower_) follower_();
}

Rect CustomListView::getSeenPart(const Node* item) {
    // With the container at y -300 and an item at 350, the view begins at 300 - 350 = -50 in the
    // item's space.
    return {-getInnerContainerPosition() - item->getBoundingBox().origin, getContentSize()};
}

}  // namespace cc
