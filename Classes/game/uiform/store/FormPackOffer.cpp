/*
 * Runs all the pack pop-ups from one table. offer looks up the row with the form's name and keeps
 * it in pack_; price, buttons, countdown, events and callbacks come from there. The handler for
 * payment results sits in a single slot of the player, which the shop uses too, so a form takes
 * the slot when it opens and its destructor runs whenGone to pass it on. The callbacks of a row
 * are plain functions without access to the form.
 */
#include "game/uiform/store/FormPackOffer.h"

#include <algorithm>

#include "core/Tools.h"
#include "data/RDMessageBoxData.h"
#include "engine/base/Clock.h"
#include "fightServer/PVEDataManager.h"
#include "game/uiform/front/MapNews.h"
#include "game/uiform/store/FormShop.h"
#include "game/uiform/store/Purchases.h"
#include "player/ECOManager.h"
#include "player/GameData.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace zok {

// What a pack does not have is null.
struct FormPackOffer::Pack {
    const char* form;
    // One number for three uses: to ask the price, to start the payment, and to recognise its
    // result.
    int bill;
    const char* priceLabel;
    const char* fallbackDollars;  // for a store that names no price
    const char* buyButton;
    const char* shownEvent;
    const char* buyEvent;
    // The form has been closed by then. The payment may be reported when it is long gone.
    void (*whenPaid)();
    // Called from the destructor, so it must not count on the form.
    void (*whenGone)();
    // Broadcast when the form exits, whether it was paid or refused.
    const char* exitRefresh = nullptr;

    const char* closeButton = nullptr;
    void (*whenRefused)() = nullptr;

    const char* timeLabel = nullptr;
    // Goes with timeLabel: a row that sets the label must set this too, since refreshTime calls it
    // unchecked.
    int (*getSecondsLeft)() = nullptr;
};

namespace {

constexpr const char* kCountdown = "countdown";
constexpr int kHour = 3600;

void confirm() {
    the<RDMessageBoxData>().popUpMessageBox(MessageBoxId::Received);
}

void showNewFlights() {
    forms().callUIRefreshFunctions(true);
    broadcastPosted("upgradeADD");
}

void returnSlotToShop() {
    // Emptied first, then a living shop hears the broadcast and puts its own handler in. Without a
    // shop the slot stays empty.
    player().payResultCallback = nullptr;
    broadcastPosted("UpdateShopCall");
}

// --- the legendary pack

void showLegendBoxes() {
    mapNews().remindOfBoxes();
    forms().callUIRefreshFunctions(true);
    confirm();
}

void startLegendTime() {
    // Only the first refusal starts the time. Refusing again while the timer is on does not
    // prolong the offer.
    if (!player().legendPackTimerOn) player().setLegendPTime(engine::Clock::seconds());
}

int getLegendSecondsLeft() {
    // 4 hours are 14400 seconds, so after 3600 have passed 10800 are left. Once the time is over
    // the result is zero or negative, which refreshTime takes as the end.
    return 4 * kHour - player().legendPTime.passed();
}

// --- the supply pack

void startSupplyTime() {
    if (!rankedPvp().supplyPackTimerOn) rankedPvp().setSpupplyPTime(engine::Clock::seconds());
}

int getSupplySecondsLeft() {
    return 8 * kHour - rankedPvp().supplyPackTime.passed();
}

// --- the value pack

void confirmValuePack() {
    player().valuePackFromMap = false;
    broadcastPosted("refershPropC");
    confirm();
}

// Without a shop its handler stays, and confirms a payment that is reported late.
void bankValuePack() {
    // Unlike returnSlotToShop this leaves the slot alone; a shop that hears the broadcast replaces
    // the handler.
    money().settleAllTemp();
    broadcastPosted("UpdateShopCall");
}

void fallBackOnShop() {
    // Reads the flag and clears it in one step, so a refusal on the map skips the shop once and
    // does not affect a later one.
    if (!std::exchange(player().valuePackFromMap, false)) FormShop::popUpWithBackButton();
}

// clang-format off
constexpr FormPackOffer::Pack kPacks[] = {
    {"999bao", 3, "tb1", "9.99", "or4", "king_shown", "king_click",
     showNewFlights, returnSlotToShop},
    {"1999bao", 4, "tb1", "19.99", "or4", nullptr, nullptr,
     showNewFlights, returnSlotToShop},
    {"2999bao", 36, "tb1", "29.99", "or4", "legendary_shown", "legendary_discount_click",
     showLegendBoxes, returnSlotToShop, "tPackG",
     "or3", startLegendTime, "tb3", getLegendSecondsLeft},
    {"supplypack", 35, "tb1", "2.99", "or4", "supply_shown", "supply_discount_click",
     confirm, returnSlotToShop, "supplyPackG",
     "or3", startSupplyTime, "tb2", getSupplySecondsLeft},
    {"tpack", 1, "tb5", "0.99", "or9", "traveling_shown", "traveling_click",
     confirm, returnSlotToShop, "tPackG"},
    {"valuepack", 37, "tb2", "7.99", "or3", "value_shown", "value_click",
     confirmValuePack, bankValuePack, nullptr,
     "or8", fallBackOnShop},
};
// clang-format on

const FormPackOffer::Pack* findPack(const std::string& form) {
    // form is a std::string, so names are compared by their text and not by pointer.
    const auto* found = std::find_if(std::begin(kPacks), std::end(kPacks),
                                     [&](const auto& pack) { return form == pack.form; });
    return found == std::end(kPacks) ? nullptr : found;
}

void report(const char* event) {
    // Rows without events, such as "1999bao", hold null here and send nothing.
    if (event) ZokSDK::trackEvent(event, "");
}

}  // namespace

void FormPackOffer::offer(Parameters&& parameters) {
    initWith(std::move(parameters));
    pack_ = findPack(getFormName());
    // A form without a row gets no handler, price or buttons. pack_ stays null, and the destructor
    // then leaves the slot alone.
    if (!pack_) return;

    // Captures the row and not the form, as the handler can outlive the form. The row is in a
    // constant table and lasts as long as the program.
    player().payResultCallback = [pack = pack_](int bill) {
        // The slot gets results of other purchases too. The legendary pack, bill 36, ignores a
        // result for 37.
        if (bill != pack->bill) return;
        // The form goes first, so that what whenPaid shows does not open beneath it.
        forms().removePopUpFormByName(pack->form);
        pack->whenPaid();
    };
    if (const char* refresh = pack_->exitRefresh) {
        exiting += [refresh](UIBase*) { broadcastPosted(refresh); };
    }
    // Comes after pack_ is set, like all that follows, because each of these steps reads the row
    // without checking it.
    if (pack_->timeLabel) startCountdown();
    showPrice();
    bindButtons();
    report(pack_->shownEvent);
}

FormPackOffer::~FormPackOffer() {
    if (pack_) pack_->whenGone();
}

void FormPackOffer::showPrice() {
    money().loadPaymentPriceInfo();
    const std::string price = money().getPaymentPriceByIndex(pack_->bill);
    // The table holds bare numbers, so "9.99" becomes "$9.99". A price from the store is shown as
    // it comes.
    setText(pack_->priceLabel, price.empty() ? std::string("$") + pack_->fallbackDollars : price);
}

void FormPackOffer::bindButtons() {
    onTapPosted(pack_->buyButton, [this] {
        buy(pack_->bill);
        // Counts the tap on the button, not a completed payment.
        report(pack_->buyEvent);
    });
    if (pack_->closeButton) onTap(pack_->closeButton, pack_->whenRefused);
    onBackKey([this] {
        closeWithOutAction();
        // Packs without a close button have no whenRefused, but the back key works for them as
        // well.
        if (pack_->whenRefused) pack_->whenRefused();
    });
}

void FormPackOffer::startCountdown() {
    // Clears what the layout put there. If the time is already up at the first refresh, the label
    // stays empty.
    setText(pack_->timeLabel, "");
    everySecond(kCountdown, [this] { refreshTime(); });
}

void FormPackOffer::refreshTime() {
    const int seconds = pack_->getSecondsLeft();
    // Stops the schedule instead of showing zero or a negative time.
    if (seconds <= 0) return unschedule(kCountdown);
    setText(pack_->timeLabel, Tools::toTimeHMS(seconds, kWithHours));
}

}  // namespace zok
