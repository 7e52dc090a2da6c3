#include "zokCore/component/ui/TabPages.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/Director.h"
#include "zokCore/component/ui/UIBase.h"

namespace cc {

namespace {

constexpr Vec2 kMiddle(0.5f, 0.5f);
constexpr float kTurnTime = 0.2f;
// Wider than the screen, so that a page that moves away leaves it before the next one comes.
constexpr float designItemWidth = 960;

}  // namespace

TabPages* TabPages::create() {
    TabPages* pages = engine::create<TabPages>();
    pages->setCascadeColorEnabled(true);
    pages->setCascadeOpacityEnabled(true);
    pages->setContentSize(Director::get().getWinSize());
    pages->setDirection(Direction::Horizontal);
    pages->setClippingEnabled(false);
    // The pages' own controls lie above, and what lies below must be reached too.
    pages->setSwallowTouches(false);
    pages->hideUnseenItems();
    pages->setMagneticType(Magnetic::Center);
    pages->setMagneticAllowedOutOfBoundary(true);
    pages->setFlingItemLimit(1);
    pages->setBoundaryAllowance(120);
    pages->setAttenuatingAutoScrollTimeFunc(
        [](float speed) { return std::pow(speed, 1 / 8.0f) / 7; });
    return pages;
}

void TabPages::addPage(UIBase* page, int tab) {
    const Size screen = getContentSize();
    Node* item = Node::create();
    item->setCascadeColorEnabled(true);
    item->setCascadeOpacityEnabled(true);
    item->setContentSize({std::max(designItemWidth, screen.width), screen.height});
    item->addChild(page);
    page->setContentSize(screen);
    page->setDesignPosition({(item->getContentSize().width - screen.width) / 2, 0});

    const auto place = std::lower_bound(tabs_.begin(), tabs_.end(), tab);
    insertItem(item, static_cast<int>(place - tabs_.begin()));
    goal_ = -1;
    tabs_.insert(place, tab);
}

void TabPages::removePage(int tab) {
    const int item = getItemOf(tab);
    if (item < 0) return;
    // First, as the list ends everything that goes on in an item.
    getItem(item)->getChildren().front()->removeFromParentAndCleanup(false);
    removeItem(item);
    tabs_.erase(tabs_.begin() + item);
    goal_ = -1;
}

int TabPages::getItemOf(int tab) const {
    const auto found = std::find(tabs_.begin(), tabs_.end(), tab);
    return found == tabs_.end() ? -1 : static_cast<int>(found - tabs_.begin());
}

void TabPages::jumpToTab(int tab) {
    if (!hasPage(tab)) return;
    goal_ = getItemOf(tab);
    jumpToItem(goal_, kMiddle, kMiddle);
}

void TabPages::scrollToPage(int item) {
    goal_ = item;
    if (!isAutoScrolling() && getClosestItem(kMiddle, kMiddle) == item) return;
    scrollToItem(item, kTurnTime, kMiddle, kMiddle);
}

void TabPages::endDrag(Touch* touch) {
    if (isScrolling()) goal_ = -1;
    CustomListView::endDrag(touch);
}

// A second tap on a tab, or on the button that turns the pages, stops them. Then they go on.
int TabPages::getRestingItem(Vec2 anchor, Vec2 movement) {
    return goal_ < 0 ? CustomListView::getRestingItem(anchor, movement) : goal_;
}

int TabPages::getTab() {
    const int item = getClosestItem(kMiddle, kMiddle);
    return item < 0 ? -1 : tabs_[static_cast<size_t>(item)];
}

float TabPages::getPlaceAmongTabs() {
    if (tabs_.empty()) return -1;
    const float middle = getContentSize().width / 2 - getInnerContainerPosition().x;
    const float last = static_cast<float>(tabs_.size() - 1);
    const float place = std::clamp(middle / getItem(0)->getContentSize().width - 0.5f, 0.0f, last);
    const float from = static_cast<float>(tabs_[static_cast<size_t>(place)]);
    const float to = static_cast<float>(tabs_[static_cast<size_t>(std::ceil(place))]);
    return from + (to - from) * (place - std::floor(place));
}

}  // namespace cc
