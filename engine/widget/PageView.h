#pragma once

#include "engine/widget/ListView.h"

namespace engine {

// A horizontal list whose items are pages as large as the view. One fling turns one page.
class PageView : public ListView {
public:
    static PageView* create(Size size = {});
    PageView();

    // The page keeps its actions, timers and listeners, so that it can be put in again elsewhere.
    void removePage(Node* page) { removeChild(page, false); }

    // The page that was turned to last. While the view is still scrolling that is the page before.
    int getCurrentPage() const { return std::min(current_, getItemCount() - 1); }
    void setCurrentPage(int index);
    void scrollToPage(int index);

    void forceDoLayout() override;

protected:
    void startAttenuatingAutoScroll(Vec2 movement, Vec2 velocity) override;
    void tell(ScrollEvent event) override;

private:
    int current_ = 0;
};

}  // namespace engine
