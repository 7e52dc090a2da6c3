/*
 * Stacks items along the scroll direction and finds the container position at which a point of an
 * item meets a point of the view. Changes to the list only set a flag; updateContent() compares
 * the flag, the view's size and the items' sizes with the last layout and runs forceDoLayout()
 * when something differs. Jumps, scrolls and the magnet all go through getDestPositionByIndex(),
 * which needs the items to be in place. When the list is let go, the magnet picks a resting item
 * and the movement is altered to end there.
 */
#include "engine/widget/ListView.h"

#include <algorithm>
#include <limits>

#include "engine/base/Log.h"

namespace engine {

namespace {

constexpr float kAlignTime = 0.3f;

Vec2 pointOf(Size size, Vec2 anchor) {
    return {size.width * anchor.x, size.height * anchor.y};
}

// In the container.
Vec2 pointOf(const Node& item, Vec2 anchor) {
    // A node's position is that of its anchor point, so this is taken off first to get the lower
    // left corner. An item of 100 x 50 at (50, 25), anchored in its middle, has its corner at (0,
    // 0), and the anchor (1, 0.5) gives (100, 25).
    return item.getPosition() - item.getAnchorPointInPoints() +
           pointOf(item.getContentSize(), anchor);
}

}  // namespace

ListView* ListView::create(Size size, Direction direction) {
    ListView* list = engine::create<ListView>();
    list->setContentSize(size);
    list->setDirection(direction);
    return list;
}

void ListView::setDirection(Direction direction) {
    ScrollView::setDirection(direction);
    changed_ = true;
}

void ListView::setGravity(Gravity gravity) {
    gravity_ = gravity;
    changed_ = true;
}

void ListView::setItemsMargin(float margin) {
    margin_ = margin;
    changed_ = true;
}

// --- items

void ListView::insertItem(Node* item, int index) {
    if (!item || item->getParent()) {
        ENGINE_ASSERT(item && !item->getParent(), "an item must be free");
        return;
    }
    // With 3 items, index 10 appends and -1 puts the item first.
    const int place = std::clamp(index, 0, getItemCount());
    items_.insert(items_.begin() + place, {item, {}});
    changed_ = true;
    addChild(item);
}

void ListView::removeItem(int index) {
    removeChild(getItem(index));
}

void ListView::removeAllItems() {
    // A copy, because each removal comes back through onContentRemoved() and erases from items_,
    // which would upset a loop over it.
    const std::vector<Item> items = items_;
    for (const Item& item : items) removeChild(item.node.get());
}

void ListView::onContentRemoved(Node* child) {
    const int index = getIndex(child);
    // A child that did not come through insertItem() has no entry here and leaves the layout
    // alone.
    if (index < 0) return;
    items_.erase(items_.begin() + index);
    changed_ = true;
}

Node* ListView::getItem(int index) const {
    return index >= 0 && index < getItemCount() ? items_[size_t(index)].node.get() : nullptr;
}

int ListView::getIndex(const Node* item) const {
    const auto found = std::find_if(items_.begin(), items_.end(),
                                    [item](const Item& one) { return one.node == item; });
    return found == items_.end() ? -1 : int(found - items_.begin());
}

// --- layout

void ListView::updateContent() {
    if (!isLaidOut()) forceDoLayout();
}

bool ListView::isLaidOut() const {
    // An item that is resized sets no flag, so its size is compared with the one kept at the last
    // layout. Positions are not compared, so moving an item does not bring it back into the row.
    return !changed_ && laidOutSize_ == getContentSize() &&
           std::all_of(items_.begin(), items_.end(),
                       [](const Item& item) { return item.size == item.node->getContentSize(); });
}

void ListView::forceDoLayout() {
    // The flag and all sizes are stored before the first item moves. Should the content be asked
    // for during the placing, isLaidOut() already holds and the layout does not start again.
    changed_ = false;
    laidOutSize_ = getContentSize();

    // Starts one margin short, since the loop adds one per item: three items of 50 with a margin
    // of 10 give -10 + 3 * 60 = 170.
    float length = items_.empty() ? 0 : -margin_;
    for (Item& item : items_) {
        item.size = item.node->getContentSize();
        length += margin_ + (isHorizontal() ? item.size.width : item.size.height);
    }

    const Size view = getContentSize();
    // Heights count upwards, so a vertical list is filled downwards from its top. If the items are
    // shorter than the view, they start at the view's upper edge: with 170 in a view of 200 the
    // lower edges lie at 150, 90 and 30.
    float left = 0, top = std::max(length, view.height);
    for (const Item& item : items_) {
        const Size size = item.size;
        const Vec2 corner =
            isHorizontal() ? Vec2(left, (view.height - size.height) * getShareBefore())
                           : Vec2((view.width - size.width) * getShareBefore(), top - size.height);
        item.node->setPosition(corner + item.node->getAnchorPointInPoints());
        left += size.width + margin_;
        top -= size.height + margin_;
    }
    resizeContainer(isHorizontal() ? Size(length, view.height) : Size(view.width, length));
}

// Of the free room beside an item, the part that lies to its left or below it.
float ListView::getShareBefore() const {
    // Both directions share these cases, so Top in a vertical list acts like Right, and the
    // default Left puts the items of a horizontal list at the bottom.
    switch (gravity_) {
        case Gravity::CenterHorizontal:
        case Gravity::CenterVertical:
            return 0.5f;
        case Gravity::Right:
        case Gravity::Top:
            return 1;
        case Gravity::Left:
        case Gravity::Bottom:
            break;
    }
    return 0;
}

// --- places

void ListView::jumpToItem(int index, Vec2 anchor, Vec2 itemAnchor) {
    jumpTo(getDestPositionByIndex(index, anchor, itemAnchor));
}

void ListView::scrollToItem(int index, float seconds, Vec2 anchor, Vec2 itemAnchor) {
    startAutoScrollToDestination(getDestPositionByIndex(index, anchor, itemAnchor), seconds, true);
}

Vec2 ListView::getDestPositionByIndex(int index, Vec2 anchor, Vec2 itemAnchor) {
    // Read before the items, because asking for the content brings the layout up to date and the
    // item's position below depends on it.
    const Vec2 place = getInnerContainerPosition();
    if (items_.empty()) return {};
    const Node& item = *getItem(std::clamp(index, 0, getItemCount() - 1));
    // In a view 200 high with the container at -300, an item centred at 350 needs 100 + 300 - 350
    // = 50 to reach the middle, so the container goes to -250.
    const Vec2 movement =
        alongDirection(pointOf(getContentSize(), anchor) - place - pointOf(item, itemAnchor));
    return place + movement + (restsOutside() ? Vec2() : getHowMuchOutOfBoundary(movement));
}

int ListView::getClosestItem(Vec2 anchor, Vec2 itemAnchor, Vec2 movement) {
    // Moving the container by some amount is the same as moving the view's anchor the other way
    // within it, hence the minus.
    const Vec2 target = pointOf(getContentSize(), anchor) - getInnerContainerPosition() - movement;
    int closest = -1;
    float shortest = std::numeric_limits<float>::max();
    for (int i = 0; i < getItemCount(); ++i) {
        const float distance = target.distance(pointOf(*getItem(i), itemAnchor));
        // Of two items equally near, the one with the lower index stays.
        if (distance >= shortest) continue;
        shortest = distance;
        closest = i;
    }
    return closest;
}

// --- alignment

void ListView::endDrag(Touch* touch) {
    ScrollView::endDrag(touch);
    // A run-out started by the base class has already been aimed by startAttenuatingAutoScroll();
    // only a list let go without one is aligned here.
    if (isAutoScrolling() || !isMagnetic()) return;
    startAutoScrollToDestination(getRestingPlace({}), kAlignTime, true);
}

void ListView::startAttenuatingAutoScroll(Vec2 movement, Vec2 velocity) {
    movement = alongDirection(movement);
    // A movement that would cross the edge is passed on unchanged, unless items may rest outside.
    const bool reachesEdge = !restsOutside() && getHowMuchOutOfBoundary(movement) != Vec2();
    if (isMagnetic() && !reachesEdge) {
        movement = getRestingPlace(movement) - getInnerContainerPosition();
    }
    ScrollView::startAttenuatingAutoScroll(movement, velocity);
}

Vec2 ListView::getRestingPlace(Vec2 movement) {
    const Vec2 anchor = getMagneticAnchor(movement);
    return getDestPositionByIndex(getRestingItem(anchor, movement), anchor, anchor);
}

Vec2 ListView::getMagneticAnchor(Vec2 movement) const {
    constexpr Vec2 kCenter(0.5f, 0.5f), kLeft(0, 0.5f), kRight(1, 0.5f), kTop(0.5f, 1),
        kBottom(0.5f, 0);
    switch (magnetic_) {
        case Magnetic::Left:
            return kLeft;
        case Magnetic::Right:
            return kRight;
        case Magnetic::Top:
            return kTop;
        case Magnetic::Bottom:
            return kBottom;
        case Magnetic::BothEnds:
            // A container moving left brings in items on the right, and one moving up brings them
            // in at the bottom. Without movement the left or the top end counts.
            if (isHorizontal()) return movement.x < 0 ? kRight : kLeft;
            return movement.y > 0 ? kBottom : kTop;
        case Magnetic::None:
        case Magnetic::Center:
            break;
    }
    return kCenter;
}

// --- selection

void ListView::onPressed(Vec2 worldPoint) {
    selected_ = getItemAt(worldPoint);
    if (selected_ >= 0) callHandler(selectionHandler_, this, Selection::Started);
}

void ListView::onTapped(Vec2 worldPoint) {
    // The first test is needed because a press and a lift that both miss the items give -1 twice,
    // which would pass for a match.
    if (selected_ >= 0 && getItemAt(worldPoint) == selected_)
        callHandler(selectionHandler_, this, Selection::Ended);
}

int ListView::getItemAt(Vec2 worldPoint) {
    const Vec2 point = getInnerContainer()->convertToNodeSpace(worldPoint);
    for (int i = 0; i < getItemCount(); ++i) {
        // Hidden items keep their room but cannot be hit. Where items overlap, the one with the
        // lower index is found.
        if (getItem(i)->isVisible() && getItem(i)->getBoundingBox().contains(point)) return i;
    }
    return -1;
}

}  // namespace engine
