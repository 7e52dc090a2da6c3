#include "engine/widget/PageView.h"

namespace engine {

namespace {

constexpr Vec2 kCenter(0.5f, 0.5f);
constexpr float kTurnTime = 0.4f;

}  // namespace

PageView* PageView::create(Size size) {
    PageView* view = engine::create<PageView>();
    view->setContentSize(size);
    return view;
}

PageView::PageView() {
    setDirection(Direction::Horizontal);
    setMagneticType(Magnetic::Center);
}

void PageView::setCurrentPage(int index) {
    jumpToItem(index, kCenter, kCenter);
    current_ = std::max(getClosestItem(kCenter, kCenter), 0);
}

void PageView::scrollToPage(int index) {
    scrollToItem(index, kTurnTime, kCenter, kCenter);
}

void PageView::startAttenuatingAutoScroll(Vec2, Vec2 velocity) {
    scrollToPage(getCurrentPage() + (velocity.x < 0 ? 1 : -1));
}

void PageView::forceDoLayout() {
    for (int i = 0; i < getItemCount(); ++i) getItem(i)->setContentSize(getContentSize());
    ListView::forceDoLayout();
}

void PageView::tell(ScrollEvent event) {
    if (event == ScrollEvent::AutoScrollEnded)
        current_ = std::max(getClosestItem(kCenter, kCenter), 0);
    ListView::tell(event);
}

}  // namespace engine
