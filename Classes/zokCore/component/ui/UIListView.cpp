/*
 * Wraps a scrolling list whose items are either nodes in cells of their own or one ListRows that
 * stands for all rows of a pool. Without a pool, items are inserted one by one, if need be by
 * tasks spread over frames. With a pool, the part in view is passed to the rows, which show the
 * items that belong there. usesPool tells the two cases apart, and places and scrolling are worked
 * out differently for each.
 */
#include "zokCore/component/ui/UIListView.h"

#include <algorithm>
#include <cmath>

#include "core/Constants.h"
#include "engine/scene/Director.h"
#include "zokCore/component/UIManager.h"
#include "zokCore/component/ui/ListRows.h"
#include "zokCore/component/ui/UIControlTypes.h"

namespace cc {

UIListView::UIListView(const std::string& formName, const std::string& elementName,
                       const UISourceControlData& record)
    : list_(engine::create<CustomListView>()) {
    list_->setCascadeColorEnabled(true);
    list_->setCascadeOpacityEnabled(true);
    list_->setContentFollower([this] {
        if (usesPool()) rows_->show(list_->getSeenPart(rows_.get()));
    });
    addChild(list_);

    initWithRecord(formName, elementName, record);
    const UIControlValues values(record);
    const int adapt = values.has("adaptScreen") ? values.getInt("adaptScreen") : 0;
    // 1 grows the list, 2 does not, and other values, also a missing one, leave it to the shared
    // switch.
    if (adapt == 1 || (adapt != 2 && bListViewContentSizeIsAdapterScreen)) growWithScreen();

    list_->setDirection(ScrollView::Direction(values.getInt("direction")));
    list_->setBounceEnabled(values.getInt("bounce") == 1);
    list_->setGravity(ListView::Gravity(values.getInt("gravity")));
    list_->setItemsMargin(values.getFloat("margin"));
    list_->setInertiaScrollEnabled(values.getInt("inertia") == 1);
    list_->setMagneticType(ListView::Magnetic(values.getInt("magnet")));
    list_->setScrollBarEnabled(values.getInt("scrollBar") == 1);
    list_->setScrollBarPositionFromCorner({static_cast<float>(values.getInt("scrollBarX")),
                                           static_cast<float>(values.getInt("scrollBarY"))});
    if (bListViewDefaultNotSwallowTouch) list_->setSwallowTouches(false);
    setAnchorType(values.getInt("anchor"));
    scheduleUpdate();
}

// The upper and the right edge stay where they are.
void UIListView::growWithScreen() {
    const Size screen = Director::get().getWinSize();
    const Size growth(screen.width - zok::kDesignSize.width,
                      screen.height - zok::kDesignSize.height);
    Rect rect = designRect_;
    rect.origin.x -= growth.width;
    rect.size = {rect.size.width + growth.width, rect.size.height + growth.height};
    placeAtCenterOf(rect);
    setContentSize(rect.size);
}

void UIListView::adaptScreenSize() {
    const Vec2 screen = forms().getScreenScale();
    // Only the direction of scrolling is stretched: at a scale of 1.5 a horizontal list of 400 by
    // 100 becomes 600 by 100.
    const Vec2 scale = isHorizontal() ? Vec2(screen.x, 1) : Vec2(1, screen.y);
    const Rect block = getBlockRect();
    const Size size(getContentSize().width * scale.x, getContentSize().height * scale.y);

    const int anchor = getAnchorType();
    setAnchorType(kCenter);
    placeAtCenterOf(
        {{block.midX() * scale.x - size.width / 2, block.midY() * scale.y - size.height / 2},
         size});
    setContentSize(size);
    setAnchorType(anchor);
}

void UIListView::setContentSize(Size size) {
    CreateT::setContentSize(size);
    list_->setContentSize(size);
    list_->setPosition(getTouchRect().origin);
}

void UIListView::setAnchorType(int type) {
    moveAnchorTo(type);
}

void UIListView::onEnter() {
    CreateT::onEnter();
    // A list that enters during a freeze has missed the refresh, so it asks for the state first.
    freeze(forms().areListsFrozen());
    onRefresh(UIListViewPauseScrollEventSTR, [this] { freeze(true); });
    onRefresh(UIListViewResumeScrollEventSTR, [this] { freeze(false); });
}

void UIListView::onExit() {
    // Work left over is dropped; a list that enters again has to be given it anew.
    tasks_.clear();
    CreateT::onExit();
}

// A list that its form has disabled stays so as long as nothing else changes.
void UIListView::freeze(bool frozen) {
    if (std::exchange(frozen_, frozen) != frozen) list_->setEnabled(!frozen);
}

void UIListView::update(float) {
    constexpr int kTasksInAFrame = 4;
    if (usesPool()) return;
    for (int done = 0; done < kTasksInAFrame && !tasks_.empty(); ++done) {
        // Taken off the queue before it runs, so a task may add others or clear the queue. Ten
        // tasks take three frames, with 4, 4 and 2, and the callback first comes in the third.
        const Task task = std::move(tasks_.front());
        tasks_.pop_front();
        task();
    }
    if (tasks_.empty()) engine::callHandler(loadComplete_);
}

// --- items

void UIListView::addEventListener(ListView::SelectionHandler listener) {
    list_->setSelectionHandler(std::move(listener));
}

void UIListView::onChildCreateComplete() {
    CreateT::onChildCreateComplete();
    std::vector<UIBase*> items = getElements();
    // Stable, so that items of equal depth keep the order in which getElements gave them.
    std::stable_sort(items.begin(), items.end(), [](const UIBase* a, const UIBase* b) {
        return a->getElementZOrder() < b->getElementZOrder();
    });
    for (UIBase* item : items) {
        // Keeps the item alive between leaving its old parent and entering its cell.
        const RefPtr<UIBase> moving(item);
        item->removeFromParentAndCleanup(false);
        recordElement(item);
        pushBackCustomItem(item);
    }
    list_->forceDoLayout();
}

void UIListView::insertCustomItem(Node* item, int index) {
    if (item) list_->insertItem(ListCell::createFor(item), index);
}

float UIListView::getLengthOfListview() const {
    float length = 0;
    for (int i = 0; i < list_->getItemCount(); ++i) {
        const Size size = list_->getItem(i)->getContentSize();
        // Three items of 100 with a margin of 10 give 320, as the first one adds no margin.
        length += along({size.width, size.height}) + (i > 0 ? list_->getItemsMargin() : 0);
    }
    return length;
}

// --- the pool

bool UIListView::usesPool() const {
    // rows_ is still held after the list has been emptied, so its parent tells whether the pool is
    // in use.
    return rows_ && rows_->getParent();
}

void UIListView::setUseItemPoolMode(bool usePool, bool grow, int rowCount, int itemCount,
                                    CreateRow create, FillRow fill, int preAddCount) {
    // Happens even if no pool follows; the list is then an ordinary, empty one.
    list_->removeAllItems();
    tasks_.clear();
    if (!usePool || !create || (rowCount < 1 && !grow)) return;
    // To the list all rows are one item, which it would pull to its middle.
    list_->setMagneticType(ListView::Magnetic::None);
    rows_ = ListRows::create(isHorizontal(), list_->getItemsMargin(), std::move(create),
                             std::move(fill));
    // The rows are made ready before they join the list; until then usesPool is false and the
    // content follower leaves them alone.
    rows_->prepare(rowCount);
    rows_->prepareCells(preAddCount);
    rows_->setItemCount(itemCount);
    list_->addItem(rows_.get());
    jumpToPercent(0);
}

void UIListView::setItemPoolAllShowCount(int count) {
    if (!usesPool()) return;
    // Read before the count changes, since the percentage depends on the length of the content.
    // The rows are shown explicitly at the end, even if the jump does not move the list.
    const float percent = getCurrentScrollPercent();
    rows_->setItemCount(count);
    jumpToPercent(percent);
    rows_->show(list_->getSeenPart(rows_.get()));
}

void UIListView::forceRefreshInPoolMode() {
    if (usesPool()) rows_->refill(list_->getSeenPart(rows_.get()));
}

void UIListView::clearDataInPoolMode() {
    if (!usesPool()) return;
    rows_->removeRows();
    // Runs later, when the list may have been emptied; forceRefreshInPoolMode checks that again.
    postTask([this] { forceRefreshInPoolMode(); });
}

void UIListView::preAddLayoutItemsCount(int cells) {
    if (usesPool()) rows_->prepareCells(cells);
}

void UIListView::itemPoolModeCreatePrototypeItem(int type) {
    if (usesPool() && type == kDefaultItemType) rows_->addRow();
}

float UIListView::getItemContainerPosXorYByIndex(int index) const {
    if (!usesPool()) return 0;
    list_->forceDoLayout();
    return along(rows_->getBoundingBox().origin + rows_->getPlace(index).origin);
}

int UIListView::getItemIndexByContainerPos(Vec2 place) const {
    for (int i = 0; usesPool() && i < rows_->getItemCount(); ++i) {
        if (std::abs(getItemContainerPosXorYByIndex(i) - along(place)) < 0.1f) return i;
    }
    return 0;
}

std::pair<int, int> UIListView::getCurMinAndMaxIndex() const {
    if (!usesPool()) return {};
    const auto [first, end] = rows_->getItemsIn(list_->getSeenPart(rows_.get()));
    // The range ends one past the last item: 3 and 8 give 3 to 7. An empty range at 5 gives 4 to
    // 4, and one at 0 gives 0 to 0.
    const int last = std::max(end - 1, 0);
    return {std::min(first, last), last};
}

// --- places

void UIListView::jumpToItem(int index, Vec2 anchor, Vec2 itemAnchor) {
    if (!usesPool()) return list_->jumpToItem(index, anchor, itemAnchor);
    const int count = std::max(rows_->getItemCount(), 1);
    // In a pool the anchors play no part. With 10 items, index 4 goes to 50 percent and the last
    // one to 100.
    jumpToPercent(static_cast<float>(index + 1) * 100 / static_cast<float>(count));
}

void UIListView::scrollToItem(int index, float seconds, Vec2 anchor, Vec2 itemAnchor) {
    if (!usesPool()) return list_->scrollToItem(index, seconds, anchor, itemAnchor);
    // The rows are one item of the list, so the row's place becomes a point of that.
    const Rect row = rows_->getPlace(index);
    const Size all = rows_->getContentSize();
    const Vec2 point =
        row.origin + Vec2(row.size.width * itemAnchor.x, row.size.height * itemAnchor.y);
    // In rows 1000 high, a row of 100 at 600 with an item anchor of 0.5 gives 650 / 1000 = 0.65.
    list_->scrollToItem(0, seconds, anchor, {point.x / all.width, point.y / all.height});
}

void UIListView::jumpToPercent(float percent) {
    isHorizontal() ? list_->jumpToPercentHorizontal(percent)
                   : list_->jumpToPercentVertical(percent);
}

void UIListView::scrollToPercent(float percent, float seconds, bool attenuated) {
    isHorizontal() ? list_->scrollToPercentHorizontal(percent, seconds, attenuated)
                   : list_->scrollToPercentVertical(percent, seconds, attenuated);
}

float UIListView::getCurrentScrollPercent() const {
    const Size view = list_->getContentSize(), content = list_->getInnerContainerSize();
    const Vec2 place = list_->getInnerContainerPosition();
    const float hidden = isHorizontal() ? content.width - view.width : content.height - view.height;
    // With a view of 400 and a content of 1000, 600 are hidden. Vertically, y = -600 is the top
    // with 0 percent, and y = -150 gives 450 / 600, which is 75. Horizontally, x = 0 is the start
    // and x = -150 gives 25.
    const float passed = isHorizontal() ? -place.x : hidden + place.y;
    // A bounce can pull the content past its ends, hence the clamp. Content that fits into the
    // view gives 0.
    return hidden > 0 ? std::clamp(passed * 100 / hidden, 0.0f, 100.0f) : 0;
}

}  // namespace cc
