/*
 * Keeps the coins, jewels and stars, and works out level rewards and shop prices. Changes of the
 * coin and jewel balances end in `setCoins` or `setJewels`, which also refresh the forms that
 * depend on them. Gains may wait in pending amounts, and `decideCoin` and `decideJewel` settle
 * both kinds before comparing, so that a purchase can use them. `plusCoin` and `plusJewel` also
 * feed the counters of spending, which the setters alone do not.
 */
#include "player/ECOManager.h"

#include <algorithm>

#include "core/Constants.h"
#include "core/EngineNames.h"
#include "engine/base/Log.h"
#include "engine/service/Json.h"
#include "engine/service/KeyValueStore.h"
#include "player/GameData.h"
#include "zokCore/component/SingletonT.h"
#include "zokCore/component/Tools.h"
#include "zokCore/component/UIManager.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace {

// The day's counters, by number.
enum DailyCounter { kCoinsSpent = 7, kJewelsSpent = 8, kCoinsGot = 9 };

void refreshForms(std::initializer_list<const char*> names) {
    for (const char* name : names) {
        cc::UIManager::getInstance().callUIRefreshFunctionsWithName(name, true);
    }
}

// Repeated taps do not stack the same pop-up.
void showOnce(const char* form) {
    auto& forms = cc::UIManager::getInstance();
    if (!forms.isPopUpFormExit(form)) forms.popUpFormByName(form, false);
}

bool canSpend(int balance, int amount, bool showForm) {
    // The balance comes before the network: a player who is offline and short of money sees
    // "morestar", not "online". Without `showForm` the network is not asked at all.
    if (balance < amount) {
        if (showForm) showOnce("morestar");
        return false;
    }
    if (!showForm || ZokSDK::isNetworkConnected()) return true;
    showOnce("online");
    return false;
}

}  // namespace

ECOManager::ECOManager() {
    load();
}

void ECOManager::plusCoin(int amount) {
    // `INT_MIN` has no positive counterpart in an int, so the amount is limited before it is
    // negated below.
    amount = std::max(amount, -INT_MAX);
    const KeyValueStore::Hold together;
    // The balance stops at 0, but the counters take the whole amount: spending 80 of 50 coins
    // leaves 0 and counts 80. This is why the balance has to be asked first.
    setCoins(std::max(0, zok::boundedSum(coins_(), amount)));
    if (amount > 0) player().setDailyNumManager(kCoinsGot, amount);
    if (amount < 0) {
        player().setDailyNumManager(kCoinsSpent, -amount);
        player().setAccCostCoinCount(-amount);
    }
}

void ECOManager::plusJewel(int amount) {
    amount = std::max(amount, -INT_MAX);
    const KeyValueStore::Hold together;
    setJewels(std::max(0, zok::boundedSum(jewels_(), amount)));
    // Only spending is counted for jewels; coins have a counter for gains as well.
    if (amount < 0) {
        player().setDailyNumManager(kJewelsSpent, -amount);
        player().setAccCostJewelCount(-amount);
    }
}

// Goes through the normal spending, so the emptied balances count as spent. Pending amounts stay.
void ECOManager::resetCoinAndJewel() {
    const KeyValueStore::Hold together;
    plusCoin(-getCoin());
    plusJewel(-getJewel());
}

void ECOManager::takeOver(int coins, int jewels) {
    const KeyValueStore::Hold together;
    // Settled first, so that the waiting gains of the old save are overwritten with its balances
    // and cannot join the new ones later.
    settleAllTemp();
    setCoins(coins);
    setJewels(jewels);
}

void ECOManager::setCoins(int coins) {
    coins_ = coins;
    refreshForms({"updateCoinUI", "UpdateCoinUIU", "advanceRefresh", "interfaceRedPoint",
                  "upgradeUpgradeCoinBuy", "UpgradeRedPoint", "mainUiRefreshRedPoint",
                  "UpgradeWingmanUpgrade"});
}

void ECOManager::setJewels(int jewels) {
    jewels_ = jewels;
    refreshForms({"updateJewelUI", "UpdateJewelUIU", "advanceRefresh", "interfaceRedPoint",
                  "upgradeUpgradeCoinBuy", "UpgradeRedPoint"});
}

bool ECOManager::decideCoin(int amount, bool showForm) {
    settleAllTemp();
    return canSpend(getCoin(), amount, showForm);
}

bool ECOManager::decideJewel(int amount, bool showForm) {
    settleAllTemp();
    return canSpend(getJewel(), amount, showForm);
}

void ECOManager::plusTempCoinNum(int amount) {
    if (amount < 0) return plusCoin(amount);
    pendingCoins_ += amount;
}

void ECOManager::plusTempJewelNum(int amount) {
    if (amount < 0) return plusJewel(amount);
    pendingJewels_ += amount;
}

void ECOManager::resetTempCoinNum() {
    settleTempCoins(INT_MAX);
}

void ECOManager::resetTempJewelNum() {
    settleTempJewels(INT_MAX);
}

void ECOManager::settleAllTemp() {
    const KeyValueStore::Hold together;
    resetTempCoinNum();
    resetTempJewelNum();
}

void ECOManager::settleTempCoins(int most) {
    const KeyValueStore::Hold together;
    // With 70 waiting and a limit of 50, 50 reach the balance and 20 go on waiting. A negative
    // amount in the store, say -30, is set back to 0 without costing the player anything.
    const int amount = std::min(pendingCoins_(), most);
    plusCoin(std::max(0, amount));
    pendingCoins_ = pendingCoins_() - amount;
}

void ECOManager::settleTempJewels(int most) {
    const KeyValueStore::Hold together;
    const int amount = std::min(pendingJewels_(), most);
    plusJewel(std::max(0, amount));
    pendingJewels_ = pendingJewels_() - amount;
}

// Changes the stars in memory only; they are stored by `save` with `SAVE_STAR`.
void ECOManager::plusStars(int count) {
    stars.unsaved() = zok::boundedSum(stars(), count);
}

void ECOManager::save(GameDataSaveType type) {
    if (type == SAVE_STAR) stars.save();
    KeyValueStore::get().flush();
}

int ECOManager::getAwardCoin(int level, int difficulty) const {
    // In hero mode, levels beyond the last hero level count as won before and so pay the lower
    // reward.
    const bool wonBefore = player().heroModeActive
                               ? level > zok::kLastHeroLevel || player().getHeroModeComplete(level)
                               : player().getIsPassLevelMode(level, difficulty);
    if (!wonBefore) return getFirstAwardCoin(level);
    // Level 4 pays (400 + 1400) / 8 = 225 instead of 700 the first time, and level 5 pays 660 / 8
    // = 82, rounded down, instead of 500.
    return (level % 4 == 0 ? 100 * level + 1400 : 40 * level + 460) / 8;
}

int ECOManager::getFirstAwardCoin(int level) {
    if (level == 1) return 1000;
    return level % 4 == 0 ? 50 * level + 500 : 40 * level + 300;
}

void ECOManager::loadPaymentPriceInfo() {
    // Prices are read once. While none have arrived, a later call tries again.
    if (!prices_.empty()) return;
    const std::string text = ZokSDK::getPaymentDatas();
    // An empty object, "{}", has two characters and holds no products.
    if (text.size() < 3) return;
    engine::log("ZOKExtraData:%s", text.c_str());
    const Value products = engine::parseJson(text);
    for (const auto& [product, entry] : products.members()) {
        const Value& price = entry["price"];
        // A product whose price is not a string is left out, so its lookup gives an empty text.
        if (price.isString()) prices_[cc::Tools::toInt(product)] = price.asString();
    }
}

std::string ECOManager::getPaymentPriceByIndex(int product) const {
    const auto price = prices_.find(product);
    return price == prices_.end() ? "" : price->second;
}
