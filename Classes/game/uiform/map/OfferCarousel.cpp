/*
 * Turns through the pack offers on a timer, in one place of the map. The constructor makes a page
 * for each pack on offer, in table order; update then counts frames, turns the pages and refreshes
 * the legend pack's time. The page in view is kept at index 0, the only one that takes taps.
 */
#include "game/uiform/map/OfferCarousel.h"

#include "core/Constants.h"
#include "core/Tools.h"
#include "engine/widget/PageView.h"
#include "platform/ADs.h"
#include "player/GameData.h"
#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

namespace {

constexpr int kFramesPerTurn = 90;

enum OfferIndex { kTravelPack = 0, kValuePack = 2, kLegendPack = 3, kStarterPack = 4 };

}  // namespace

struct OfferCarousel::Offer {
    OfferIndex index;
    const char* page;
    const char* form;
    bool isOffered;
};

OfferCarousel::OfferCarousel(Size size) : view_(PageView::create(size)) {
    view_->setAnchorPoint({0.5f, 0.5f});
    // The timer alone turns the pages; a swipe could bring a page into view that is not at index
    // 0.
    view_->setTouchEnabled(false);
    addChild(view_);

    const Offer offers[] = {
        {kTravelPack, "or33", "tpack", player().highestLevel() >= 11 && player().gift099One()},
        {kValuePack, "or35", "valuepack", player().highestLevel() > 20},
        {kLegendPack, "or32", "2999bao", player().legendaryPack.isOn()},
        {kStarterPack, "or41", "999bao", true},
    };
    for (const Offer& offer : offers) {
        if (offer.isOffered) addPage(offer);
    }
    view_->setCurrentPage(0);
    letFirstPageTakeTaps();
    scheduleUpdate();
}

void OfferCarousel::addPage(const Offer& offer) {
    auto* button = forms().createUIControlByName<cc::UIBase*>("battle", offer.page, true);
    if (!button) return;
    const Size size = view_->getContentSize();
    button->setContentSize(size);
    button->setDesignPosition(size.middle());
    // Captures the offer by value, because the table is local to the constructor and gone when the
    // tap comes.
    button->onTap(offer.page, [button, offer] {
        ADs::shieldVideoButton(button);
        if (offer.index == kValuePack) player().valuePackFromMap = true;
        popUp(offer.form);
    });
    if (offer.index == kLegendPack) {
        legendPack_ = button;
        showLegendTime();
    }

    Node* page = Node::create();
    page->setContentSize(size);
    // Page and button share the tag, by which letFirstPageTakeTaps gets from one to the other.
    page->setTag(offer.index);
    page->addChild(button, 0, offer.index);
    view_->addItem(page);
}

void OfferCarousel::update(float) {
    ++frames_;
    if (frames_ % kFramesPerTurn == 0) refrshDynamicListView();
    if (legendPack_ && frames_ % kFramesPerSecond == 0) showLegendTime();
}

// The last page comes in from the left.
void OfferCarousel::refrshDynamicListView() {
    if (view_->getItemCount() < 2) return;
    // The reference keeps the page alive between removal and insertion.
    const RefPtr<Node> last(view_->getItem(view_->getItemCount() - 1));
    view_->removePage(last.get());
    view_->insertItem(last.get(), 0);
    // With A, B, C and A in view, the order is now C, A, B. The view is first set to A at its new
    // index 1, so that the scroll to 0 brings in C.
    view_->setCurrentPage(1);
    view_->scrollToPage(0);
    letFirstPageTakeTaps();
}

void OfferCarousel::letFirstPageTakeTaps() {
    for (int i = 0; i < view_->getItemCount(); ++i) {
        Node* page = view_->getItem(i);
        static_cast<cc::UIBase*>(page->getChildByTag(page->getTag()))->setEnableUserTouch(i == 0);
    }
}

void OfferCarousel::showLegendTime() {
    legendPack_->setText("tb20",
                         Tools::toTimeHMS(player().legendaryPack.secondsLeft(), kWithHours));
}

}  // namespace zok
