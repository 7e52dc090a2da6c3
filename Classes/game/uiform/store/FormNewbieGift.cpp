/*
 * Fills in the newcomer pack's form on entering: two marks that follow the unlock status of the
 * newcomer plane, the price, and the buttons to close and to buy.
 */
#include "game/uiform/store/FormNewbieGift.h"

#include "game/uiform/store/Purchases.h"
#include "player/ECOManager.h"
#include "player/GameData.h"

namespace zok {

namespace {

// The pack shows the price of this product as its own.
constexpr int kPricedLike = 1;

}  // namespace

FormNewbieGift::FormNewbieGift(Parameters&& parameters) {
    initWith(std::move(parameters));
}

void FormNewbieGift::onEnter() {
    UICustomBase::onEnter();
    onInit();
}

void FormNewbieGift::onInit() {
    for (const char* mark : {"or3", "or4"}) show(mark, player().planeUnlockStatus(kNewcomerPlane));
    onTap("bt2", [this] { close(); });

    // Prices are loaded before one is asked for. An empty answer gives way to the fixed $0.99.
    money().loadPaymentPriceInfo();
    const std::string price = money().getPaymentPriceByIndex(kPricedLike);
    setText("tb1", price.empty() ? "$0.99" : price);
    onTap("bt1", buyNewcomerPack);
}

}  // namespace zok
