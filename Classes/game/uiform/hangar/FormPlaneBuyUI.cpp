/*
 * Sells a locked plane for coins, jewels or debris, or tells how many stars it still needs. The
 * plane and its price are read once on entering, and showPlaneClockButtonInfo() then decides which
 * of two buying buttons is on view. Both buttons end in payAndUnlock(), which checks nothing
 * itself, so a caller must have made sure of the price first. On leaving, "upgradeAfterChoose"
 * makes the hangar read its choice again.
 */
#include "game/uiform/hangar/FormPlaneBuyUI.h"

#include "core/SoundManager.h"
#include "core/Tools.h"
#include "data/RDAirIDData.h"
#include "data/RDMessageBoxData.h"
#include "engine/service/KeyValueStore.h"
#include "game/uiform/common/PlaneLooks.h"
#include "game/uiform/hangar/HangarItems.h"
#include "game/uiform/store/FormShop.h"
#include "player/ECOManager.h"
#include "player/GameData.h"

namespace zok {

namespace {

constexpr int kPlaneNotForSale = 10;

bool isStarReward(int plane) {
    return plane == 1 || plane == 2;
}

}  // namespace

FormPlaneBuyUI::FormPlaneBuyUI(Parameters&& parameters) {
    initWith(std::move(parameters));
}

void FormPlaneBuyUI::onEnter() {
    HangarForm::onEnter();
    money().settleAllTemp();
    plane_ = player().hangarPlaneId;
    costType_ = the<RDAirIDData>().getCostType(plane_);
    cost_ = the<RDAirIDData>().getCostNum(plane_);
    initUI();
    intListener();
    showPlaneClockButtonInfo();
}

void FormPlaneBuyUI::onExit() {
    HangarForm::onExit();
    broadcastPosted("upgradeAfterChoose");
}

void FormPlaneBuyUI::initUI() {
    setText("tb10", the<RDAirIDData>().getPlaneName(plane_));
    Node* look = createPlainLook(plane_);
    // There may be no look for the plane, and hover() must not get a null one.
    if (look) hover(look);
    addModel("or15", look);
}

void FormPlaneBuyUI::intListener() {
    onTapPosted("bt1", [this] { close(); });
    onTap("bt3", [this] { startTrialFlight(plane_); });
    onTapPosted("bt2", [this] { buy(); });
    onTapPosted("or10", [this] { buyWithDebrisButton(); });
    // It can also be claimed among the star rewards.
    onRefresh(PlaneRecord::kPlaneUnlocked, [this] {
        if (player().planeUnlockStatus(plane_)) close();
    });
}

// --- what it takes

void FormPlaneBuyUI::showPlaneClockButtonInfo() {
    // Everything that depends on the plane is hidden first, so the branches below need only show
    // what they want.
    for (const char* control : {"bt2", "or10", "or11", "or12", "or13", "or14", "or16", "tb7", "tb8",
                                "tb9", "tb11", "tb12", "tb13"}) {
        hide(control);
    }
    show("starRewards", plane_ != kPlaneNotForSale);
    if (plane_ == kPlaneNotForSale) return show("tb11");

    const bool hasStars = money().stars() >= the<RDAirIDData>().getUnlockStars(plane_);
    allowTaps("bt2", hasStars);
    show("outOfReach", !hasStars);
    // With too few stars, bt2 is shown but takes no taps. Planes 1 and 2 come here even with
    // enough stars: bt2 then works, and buy() leads to "xxjiangli" instead of taking a payment.
    hasStars && !isStarReward(plane_) ? showCost() : showStarsNeeded();
}

void FormPlaneBuyUI::showStarsNeeded() {
    for (const char* control : {"bt2", "or12", "tb8", "tb9"}) show(control);
    setText("tb9", the<RDAirIDData>().getUnlockStars(plane_));
}

void FormPlaneBuyUI::showCost() {
    show("tb7");
    setText("tb7", cost_);
    // A titan gets or10, and so buyWithDebrisButton(); bt2 stays hidden. With 30 debris and a cost
    // of 50, tb13 is given the fraction of 30 and 50.
    if (isTitan(plane_)) {
        for (const char* control : {"or10", "or14", "tb13"}) show(control);
        setText("tb13", Tools::fraction(player().titanDebrisCount(), cost_));
        return;
    }
    show("bt2");
    show("or11", costType_ == kCoins);
    show("or13", costType_ == kJewels);
}

// --- buying

void FormPlaneBuyUI::buy() {
    if (isStarReward(plane_)) return void(popUp("xxjiangli"));

    // costType_ does not change while the page is open, so at most one of these branches pays.
    if (costType_ == kCoins && money().decideCoin(cost_, true)) payAndUnlock();
    if (costType_ == kJewels && money().decideJewel(cost_, true)) payAndUnlock();
    if (costType_ == kDebris) {
        hasEnoughDebris() ? payAndUnlock()
                          : the<RDMessageBoxData>().popUpMessageBox(MessageBoxId::NeedDebris, {},
                                                                    FormShop::popUpWithBackButton);
    }
    broadcastPosted("upgradeAfterBuy");
}

void FormPlaneBuyUI::buyWithDebrisButton() {
    if (costType_ == kCoins && money().decideCoin(cost_, true)) payAndUnlock();
    if (costType_ == kJewels) {
        // The false leaves the refusal to this method, which opens "morestar" itself.
        money().decideJewel(cost_, false) ? payAndUnlock() : void(popUp("morestar"));
    }
    if (costType_ == kDebris) hasEnoughDebris() ? payAndUnlock() : void(popUp("sp_tips"));
    broadcastPosted("upgradeAfterBuy");
}

bool FormPlaneBuyUI::hasEnoughDebris() const {
    return player().titanDebrisCount() >= cost_;
}

void FormPlaneBuyUI::payAndUnlock() {
    // Spans the unlocking and the payment, which belong together. The costs go in negated, since
    // they are taken away from what the player has.
    const engine::KeyValueStore::Hold together;
    player().setPlaneUnclock(plane_);
    if (costType_ == kDebris) player().setTitanDebrisCount(-cost_);
    if (costType_ == kJewels) money().plusJewel(-cost_);
    if (costType_ == kCoins) {
        money().plusCoin(-cost_);
        ::SoundManager::playSound(::SoundManager::kUnlock);
    }
    close();
}

}  // namespace zok
