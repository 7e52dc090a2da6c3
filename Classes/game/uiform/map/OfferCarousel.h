#pragma once

#include "zokCore/component/ui/UIBase.h"

namespace zok {

// The packs that the level map offers, one after the other in the same place. It shows those that
// are on offer when it is made, and calls "tPackG" when the time of the legendary one is over.
class OfferCarousel : public cc::CreateT<OfferCarousel, Node> {
public:
    explicit OfferCarousel(Size size);

    void update(float) override;

private:
    struct Offer;

    void addPage(const Offer& offer);
    void refrshDynamicListView();
    void letFirstPageTakeTaps();
    void countDown();

    PageView* view_;
    cc::UIBase* legendPack_ = nullptr;
    int legendSecondsLeft_ = 0;
    int frames_ = 0;
};

}  // namespace zok
