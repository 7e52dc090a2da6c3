/*
 * Fills a panel with one item for each offer and keeps it in step with the offers and their sold
 * marks. New offers come by the countdown, checked every second, or by a video reward; both end in
 * initUI(), which rebuilds all the items. A purchase switches the look of a single item. Since
 * taps are posted, one may arrive after its item was replaced, and items_ tells which item now
 * holds a slot.
 */
#include "game/uiform/ranked/FormPvpShopUI.h"

#include <algorithm>

#include "core/Tools.h"
#include "data/PvpTables.h"
#include "fightServer/PVEDataManager.h"
#include "game/uiform/ranked/RankedForms.h"
#include "zokCore/component/baseAniplayer/AniPlayer.h"
#include "zokCore/component/ui/UIFlowLayoutPanel.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace zok {

namespace {

constexpr const char* kBadges[] = {"or46", "or47", "or48"};  // by discount
constexpr int kCountPerVideo = 2;

// Exactly one of the two controls shows, so a sold item has no button to tap.
void showSold(cc::UIBase* item, int slot) {
    const bool isSold = rankedPvp().buyPvpItemBits(slot);
    item->show("or15", !isSold);
    item->show("or21", isSold);
}

}  // namespace

FormPvpShopUI::FormPvpShopUI(Parameters&& parameters) {
    initWith(std::move(parameters));
    closeOnBackKey();
    followPvpCoins(this, "tb18");
    followCoins(this, "tb19");
    followJewels(this, "tb17");
    initUI();
    everySecond("countdown", [this] { checkTime(); });

    video_.start(this, {"or28", "or52", "or51", "or53"},
                 {kPvpShopVideo, "action, video_merge_refresh_adc"});
    // Posted, so that the panel is rebuilt after the reward's callback has returned and not within
    // it.
    VideoOffer::onReward(this, kPvpShopVideo, [this] { postTask([this] { refreshForVideo(); }); });
}

void FormPvpShopUI::initUI() {
    auto* panel = findChildByName<cc::UIFlowLayoutPanel*>("or2");
    if (!panel) return;
    // With automatic layout off, doLayout() has to follow the last pushBack().
    panel->setAutoLayout(false);
    panel->removeAll();
    for (int slot = 0; slot < PvpOffers::kSlots; ++slot) {
        // Stored even when it is null, so that items_ keeps no pointer to an item that removeAll()
        // has just dropped.
        items_[slot] = createItem(slot);
        if (items_[slot]) panel->pushBack(items_[slot]);
    }
    panel->doLayout();
}

cc::UIBase* FormPvpShopUI::createItem(int slot) {
    const auto copy = [this](const char* name) {
        return forms().createUIControlByName<UIBase*>(getFormName(), name, true);
    };
    UIBase* item = copy("or3");
    if (!item) return nullptr;
    const pvpShopItem& ware = the<RDPvpShopData>().at(offers_.getRow(slot));
    item->addTo("or9", cc::AniPlayer::create(ware.itemPicture));
    item->setText("tb1", offers_.getPrice(slot));
    // The discount serves as an index here, so it has to stay within 0 to 2.
    if (UIBase* badge = copy(kBadges[offers_.getDiscount(slot)])) {
        badge->setPosition(0, 0);
        item->addChild(badge, 6);
    }
    showSold(item, slot);
    item->onTapPosted("or15", [this, slot, item] { buy(slot, item); });
    return item;
}

void FormPvpShopUI::buy(int slot, UIBase* item) {
    // Since the tap it may have been sold, or made room for a new offer.
    if (item != items_[slot] || rankedPvp().buyPvpItemBits(slot)) return;
    // A refused purchase leaves the item on sale and opens the notice instead.
    if (!offers_.buy(slot)) return void(popUp("pvp_lvup"));
    showSold(item, slot);
}

void FormPvpShopUI::checkTime() {
    const int seconds = PvpOffers::getSecondsLeft();
    // Raised to 0 for the text alone: at 0 the offers still stand, and the first negative value
    // replaces them.
    setText("tb13", Tools::toTimeHMS(std::max(0, seconds), kWithHours));
    if (seconds >= 0) return;
    offers_.refreshByTime();
    initUI();
}

void FormPvpShopUI::refreshForVideo() {
    video_.renew();
    rankedPvp().setPvpShopAdCount(kCountPerVideo);
    // Lets an overdue timed refresh happen first. Otherwise the next second's check would replace
    // the offers that the video has just brought.
    checkTime();
    offers_.draw();
    initUI();
    ZokSDK::trackEvent("merge_refresh_ads", "");
}

}  // namespace zok
