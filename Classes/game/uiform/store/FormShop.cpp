/*
 * Builds the shop's list of sections and sells what costs real money. onEnter finds the list, lets
 * buildList fill it and takes the player's slot for payment results. buildList appends the
 * sections in their visible order and only then fills them, since the filling methods use the
 * stored section pointers. The newcomer pack is put in near the top afterwards and can come or go
 * while the shop is open. Pack forms that borrow the payment slot give it back through
 * "UpdateShopCall".
 */
#include "game/uiform/store/FormShop.h"

#include "data/RDMessageBoxData.h"
#include "engine/base/MainThread.h"
#include "game/uiform/front/FormMainMenuUI.h"
#include "game/uiform/front/MapNews.h"
#include "game/uiform/store/Purchases.h"
#include "player/ECOManager.h"
#include "player/GameData.h"
#include "zokCore/component/ui/UIDynamicCheckBoxGroup.h"
#include "zokCore/component/ui/UIListView.h"

namespace zok {

namespace {

struct Offer {
    const char* button;
    const char* priceLabel;
    int bill;
    // For a store that names no price. Without it the label stays as it is.
    const char* fallbackPrice = "";
};

constexpr Offer kJewelAndCoinPacks[] = {
    {"or6", "tb3", 27},   {"or11", "tb8", 8},   {"or14", "tb11", 7},
    {"or17", "tb14", 10}, {"or19", "tb21", 12}, {"or21", "tb22", 14},
    {"or23", "tb29", 9},  {"or24", "tb30", 11}, {"or25", "tb31", 13},
};

constexpr Offer kPacks[] = {
    {"or31", "tb36", 5}, {"or33", "tb39", 6, "$39.99"}, {"or35", "tb47", 4},
    {"or37", "tb45", 3}, {"or39", "tb48", 2, "$4.99"},  {"or41", "tb51", 1},
};

constexpr Offer kNewcomerPack{"bt5", "tb80", kNewcomerBill, "$0.99"};
constexpr int kNewcomerLevel = 6;
// It stands below the header, between two spacers.
constexpr int kNewcomerIndex = 1;
// The spacer, the pack and the second spacer, at indexes 1 to 3. offerNewcomerPack inserts them
// and removeNewcomerPack takes out as many, so the two must agree.
constexpr int kNewcomerItems = 3;

constexpr int kBillWithBoxes = 5;
constexpr float kGap = 30;

// A drag that begins on the button moves the list.
void showOffer(cc::UIBase* section, const Offer& offer) {
    // The store's price comes first, then the fallback. If both are empty, the text from the
    // layout remains.
    std::string price = money().getPaymentPriceByIndex(offer.bill);
    if (price.empty()) price = offer.fallbackPrice;
    if (!price.empty()) section->setText(offer.priceLabel, price);
    if (cc::UIBase* button = section->findChildByName(offer.button)) {
        button->setSwallowTouches(false);
    }
}

void sell(cc::UIBase* section, const Offer& offer) {
    // A section that could not be created is null, and its offers are passed over.
    if (!section) return;
    showOffer(section, offer);
    section->onTap(offer.button, [bill = offer.bill] {
        // Fingers reach the button through the answer to the last purchase.
        if (forms().isPopUpFormExit("tan_tips1")) return;
        // The purchase starts from a later task, not inside the handling of the touch. The bill is
        // captured by value, so the task needs neither the section nor the offer.
        engine::postToMainThread([bill] { buy(bill); });
    });
}

// Across the upper left corner of what it stands in.
void layRibbon(cc::UIBase* label) {
    if (!label) return;
    // With a parent of 200 by 100 and a label of 80 by 20 the position is (-60, 40). Counted from
    // the centres, that sets the label's left and top edges on the parent's before it is turned.
    const Size room = label->getParent()->getContentSize(), size = label->getContentSize();
    label->setDesignPosition({(size.width - room.width) / 2, (room.height - size.height) / 2});
    label->setRotation(-45);
}

// It stays in its slot when the shop has gone.
void confirmPurchase(int bill) {
    // One message is enough for several results in a row. The reminder about the boxes comes
    // either way.
    if (!forms().isPopUpFormExit("tan_tips1")) {
        the<RDMessageBoxData>().popUpMessageBox(MessageBoxId::Received);
    }
    if (bill == kBillWithBoxes) mapNews().remindOfBoxes();
}

void hearPurchases() {
    // A plain function that refers to no shop. With two shops open both put in the same one, so
    // their order does not matter.
    player().payResultCallback = confirmPurchase;
}

}  // namespace

void FormShop::popUpWithBackButton() {
    money().settleAllTemp();
    if (auto* shop = popUp<FormShop>("shop1")) shop->showBackBtn();
}

bool FormShop::isSeen() {
    // When a pop-up is open the topmost decides alone: any form but the shop hides the menu's
    // page, even if that tab is selected.
    if (const UIBase* top = forms().getTopPopUpForm()) return top->getFormName() == "shop1";
    const auto* tabs = FormMainMenuUI::findTabs();
    return tabs && tabs->getCurLayerIndex() == FormMainMenuUI::kShopPage;
}

FormShop::FormShop(Parameters&& parameters) {
    initWith(std::move(parameters));
}

void FormShop::showBackBtn() {
    show("touchStop");
    show("bt1");
    onTap("bt1", [this] { close(); });
}

void FormShop::onEnter() {
    UICustomBase::onEnter();
    list_ = findChildByName<cc::UIListView*>("or3");
    // Without the list no section is made and the pointers stay null, but the shop still hears
    // purchases.
    if (list_) buildList();
    hearPurchases();
    onRefresh("UpdateShopCall", hearPurchases);
    onRefresh("ShopScrollToJewel", [this] { scrollToJewels(); });
}

void FormShop::onExit() {
    UICustomBase::onExit();
    broadcastPosted("refershPropC");
    money().settleAllTemp();
}

bool FormShop::isInFront() const {
    const auto* poppedUp = forms().getPopUpForm<FormShop*>("shop1");
    // With a pop-up shop open, the menu's page compares unequal and is not in front. Without one,
    // the page counts unless it is closing. This keeps two shops from both granting one reward.
    return poppedUp ? poppedUp == this : !isClosing();
}

// --- the list

void FormShop::buildList() {
    // Must come before offerPacks and offerNewcomerPack, which read the prices.
    money().loadPaymentPriceInfo();
    auto* menu = forms().getFormByName<UIBase*>("interface", 0);
    list_->getListView()->removeAllItems();
    // The pack's section has just left with the other items. A stale pointer would make
    // offerNewcomerPack believe it is still in the list.
    newcomerPack_ = nullptr;

    appendSection("or64");
    dailyBoxes_ = appendSection("or65");
    // The index equals the number of items, so the boxes are appended here.
    insertBox(list_->getListView()->getItemCount());
    packs_ = appendSection("or29");
    if (!menu) appendSpacer(kGap);
    jewelPacks_ = appendSection("or4");
    appendSpacer(kGap);
    videoGift_ = appendSection("or45");
    if (menu) {
        const UIBase* tabs = menu->findChildByName("or17");
        appendSpacer(kGap);
        // Space as high as the menu's tabs, so that the last section can be scrolled clear of
        // them.
        appendSpacer(tabs ? tabs->getContentSize().height : 0);
    }

    offerPacks();
    initGiftAD();
    updateFreeBoxTime();
    // Comes after the other sections, because its fixed indexes 1 to 3 count on the header being
    // at 0.
    offerNewcomerPack();
    if (newcomerPack_) {
        // updateFreeBoxTime has just set this flag from the boxes alone, so the pack raises it
        // afterwards.
        player().shopRedPoint = true;
        broadcastPosted("interfaceRedPoint");
    }
}

cc::UIBase* FormShop::createSection(const char* element) const {
    auto* section = forms().createUIControlByName<UIBase*>(getFormName(), element, true);
    if (section) section->runEnterAction();
    return section;
}

cc::UIBase* FormShop::appendSection(const char* element) {
    UIBase* section = createSection(element);
    list_->pushBackCustomItem(section);
    return section;
}

void FormShop::insertSpacer(int index, float height) {
    UIBase* spacer = UIBase::create();
    spacer->setContentSize({list_->getContentSize().width, height});
    list_->insertCustomItem(spacer, index);
}

void FormShop::appendSpacer(float height) {
    insertSpacer(list_->getListView()->getItemCount(), height);
}

void FormShop::scrollToJewels() {
    constexpr Vec2 kMiddle(0.5f, 0.5f);
    player().shopJewelShortFlag = false;
    // jewelPacks_ is set only where list_ exists, so testing it first also keeps a null list from
    // being used.
    for (int item = 0; jewelPacks_ && item < list_->getListView()->getItemCount(); ++item) {
        // The list's items are wrappers around the sections, hence the comparison with the parent.
        if (list_->getListView()->getItem(item) != jewelPacks_->getParent()) continue;
        list_->scrollToItem(item, 1, kMiddle, kMiddle);
    }
}

// --- for real money

void FormShop::offerPacks() {
    for (const Offer& offer : kJewelAndCoinPacks) sell(jewelPacks_, offer);
    for (const Offer& offer : kPacks) sell(packs_, offer);
    if (!jewelPacks_) return;
    for (const char* ribbon : {"tb2", "tb6", "tb10"})
        layRibbon(jewelPacks_->findChildByName(ribbon));
}

void FormShop::offerNewcomerPack() {
    // refreshTime calls this every second. The pack can therefore appear while the shop is open,
    // as soon as level 6 is reached, and later calls only update the two marks.
    if (!newcomerPack_) {
        if (player().isBuyNewerGift() || player().highestLevel() < kNewcomerLevel) return;
        newcomerPack_ = createSection("or77");
        if (!newcomerPack_) return;

        showOffer(newcomerPack_, kNewcomerPack);
        newcomerPack_->onTap(kNewcomerPack.button, buyNewcomerPack);
        insertSpacer(kNewcomerIndex, kGap);
        list_->insertCustomItem(newcomerPack_, kNewcomerIndex + 1);
        insertSpacer(kNewcomerIndex + 2, kGap);
        onRefresh("newerGiftRemove", [this] { removeNewcomerPack(); });
    }
    for (const char* ships : {"or79", "or80"}) {
        newcomerPack_->show(ships, player().planeUnlockStatus(kNewcomerPlane));
    }
}

void FormShop::removeNewcomerPack() {
    // The pointer is cleared along the way, so a second call removes nothing from the list.
    if (std::exchange(newcomerPack_, nullptr)) {
        // Each removal moves the next item up to index 1, so the index stays the same.
        for (int i = 0; i < kNewcomerItems; ++i) list_->removeItem(kNewcomerIndex);
    }
    // Also done when this shop has no such section, as the pack's own form may be open.
    forms().removePopUpFormByName("newplayer");
}

}  // namespace zok
