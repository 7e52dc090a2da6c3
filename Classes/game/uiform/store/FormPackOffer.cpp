#include "game/uiform/store/FormPackOffer.h"

#include <algorithm>

#include "core/Tools.h"
#include "data/RDMessageBoxData.h"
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
    int bill;
    const char* priceLabel;
    const char* fallbackDollars;  // for a store that names no price
    const char* buyButton;
    const char* shownEvent;
    const char* buyEvent;
    // The form has been closed by then. The payment may be reported when it is long gone.
    void (*whenPaid)();
    void (*whenGone)();

    const char* timeLabel = nullptr;
    int (*getSecondsLeft)() = nullptr;

    const char* closeButton = nullptr;
    void (*whenRefused)() = nullptr;
};

namespace {

void confirm() {
    the<RDMessageBoxData>().popUpMessageBox(MessageBoxId::Received);
}

void returnSlotToShop() {
    player().payResultCallback = nullptr;
    broadcastPosted("UpdateShopCall");
}

void showLegendBoxes() {
    mapNews().remindOfBoxes();
    confirm();
}

// --- the value pack

void confirmValuePack() {
    player().valuePackFromMap = false;
    broadcastPosted("refershPropC");
    confirm();
}

// Without a shop its handler stays, and confirms a payment that is reported late.
void bankValuePack() {
    money().settleAllTemp();
    broadcastPosted("UpdateShopCall");
}

void fallBackOnShop() {
    if (!std::exchange(player().valuePackFromMap, false)) FormShop::popUpWithBackButton();
}

// clang-format off
constexpr FormPackOffer::Pack kPacks[] = {
    {"999bao", 3, "tb1", "9.99", "or4", "king_shown", "king_click",
     nullptr, returnSlotToShop},
    {"1999bao", 4, "tb1", "19.99", "or4", nullptr, nullptr,
     nullptr, returnSlotToShop},
    {"2999bao", 36, "tb1", "29.99", "or4", "legendary_shown", "legendary_discount_click",
     showLegendBoxes, returnSlotToShop,
     "tb3", [] { return player().legendaryPack.secondsLeft(); }},
    {"supplypack", 35, "tb1", "2.99", "or4", "supply_shown", "supply_discount_click",
     confirm, returnSlotToShop,
     "tb2", [] { return rankedPvp().supplyPack.secondsLeft(); }},
    {"tpack", 1, "tb5", "0.99", "or9", "traveling_shown", "traveling_click",
     confirm, returnSlotToShop},
    {"valuepack", 37, "tb2", "7.99", "or3", "value_shown", "value_click",
     confirmValuePack, bankValuePack, nullptr, nullptr,
     "or8", fallBackOnShop},
};
// clang-format on

const FormPackOffer::Pack* findPack(const std::string& form) {
    const auto* found = std::find_if(std::begin(kPacks), std::end(kPacks),
                                     [&](const auto& pack) { return form == pack.form; });
    return found == std::end(kPacks) ? nullptr : found;
}

void report(const char* event) {
    if (event) ZokSDK::trackEvent(event, "");
}

}  // namespace

void FormPackOffer::offer(Parameters&& parameters) {
    initWith(std::move(parameters));
    pack_ = findPack(getFormName());
    if (!pack_) return;

    player().payResultCallback = [pack = pack_](int bill) {
        if (bill != pack->bill) return;
        forms().removePopUpFormByName(pack->form);
        if (pack->whenPaid) pack->whenPaid();
    };
    if (pack_->timeLabel) everySecond("countdown", [this] { showTime(); });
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
    setText(pack_->priceLabel, price.empty() ? std::string("$") + pack_->fallbackDollars : price);
}

void FormPackOffer::bindButtons() {
    onTapPosted(pack_->buyButton, [this] {
        buy(pack_->bill);
        report(pack_->buyEvent);
    });
    if (pack_->closeButton) onTap(pack_->closeButton, pack_->whenRefused);
    onBackKey([this] {
        closeWithOutAction();
        if (pack_->whenRefused) pack_->whenRefused();
    });
}

void FormPackOffer::showTime() {
    const int seconds = pack_->getSecondsLeft();
    setText(pack_->timeLabel, seconds > 0 ? Tools::toTimeHMS(seconds, kWithHours) : "");
}

}  // namespace zok
