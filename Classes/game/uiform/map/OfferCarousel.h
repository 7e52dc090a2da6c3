#pragma once

#include "zokCore/component/ui/UIBase.h"

namespace zok {

// The packs that the level map offers, one after the other in the same place: those that are on
// offer when it is made. "tPackG" asks for a new one.
class OfferCarousel : public cc::CreateT<OfferCarousel, Node> {
public:
    explicit OfferCarousel(Size size);

    void update(float) override;

private:
    struct Offer;

    void addPage(const Offer& offer);
    void refrshDynamicListView();
    void letFirstPageTakeTaps();
    void showLegendTime();

    PageView* view_;
    cc::UIBase* legendPack_ = nullptr;
    int frames_ = 0;
};

}  // namespace zok
