#include "game/uiform/store/Purchases.h"

#include <algorithm>
#include <map>
#include <vector>

#include "engine/base/Log.h"
#include "engine/scene/Director.h"
#include "engine/service/KeyValueStore.h"
#include "fightServer/PVEDataManager.h"
#include "game/layer/GameLayer.h"
#include "game/uiform/front/MapNews.h"
#include "platform/ADs.h"
#include "player/GameData.h"
#include "player/Goods.h"
#include "zokCore/component/Tools.h"
#include "zokCore/component/ui/UICustomBase.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace zok {

namespace {

constexpr int kPaid = 0;
// What the selling form is told in place of the newcomer's bill.
constexpr int kNewcomerResult = 1;

constexpr double kPatienceSeconds = 60;

// Payments of one bill that the store has yet to report.
struct Unreported {
    int count = 0;
    double lastBegan = 0;
};
std::map<int, Unreported> unreported;  // by bill

// The store's own screen covers the game, and this clock stands still meanwhile.
double now() {
    return Director::get().getTotalSeconds();
}

constexpr Goods coins{Goods::kCoins}, jewels{Goods::kJewels}, debris{Goods::kDebris},
    normalBoxes{Goods::kNormalBox}, epicBoxes{Goods::kEpicBox};
constexpr Goods fire{Goods::kProp, GameData::kPowerProp},
    fullFire{Goods::kProp, GameData::kSuperPowerProp}, lives{Goods::kProp, GameData::kLifeProp},
    bombs{Goods::kProp, GameData::kBombProp}, shields{Goods::kProp, GameData::kShieldProp};
constexpr Goods flights(int plane) {
    return {Goods::kFlight, plane};
}

struct Bill {
    int id;
    std::vector<std::pair<Goods, int>> goods;
    void (*andAlso)() = nullptr;
    const char* refresh = nullptr;  // follows the word to the selling form
};

// The layouts of the shop and of the packs promise these goods. "Where to begin" of
// assets/README.md tells what else one more pack takes.
// clang-format off
const Bill kBills[] = {
    {1, {{coins, 20000}, {lives, 5}}},
    {2, {{fire, 10}, {fullFire, 10}, {bombs, 10}, {shields, 10}}},
    {3, {{flights(1), 1}, {flights(2), 1}, {flights(3), 1}, {flights(5), 1}, {coins, 100000}}},
    {4, {{flights(1), 5}, {flights(7), 5}, {flights(8), 5}, {fullFire, 5}}},
    {5, {{debris, 5}, {normalBoxes, 20}, {epicBoxes, 10}}, nullptr, "UpdateTitanDebris"},
    {6, {{coins, 200000}, {lives, 50}, {jewels, 400}}},
    {7, {{coins, 100000}}},
    {8, {{jewels, 200}}},
    {9, {{coins, 40000}}},
    {10, {{jewels, 80}}},
    {11, {{coins, 10000}}},
    {12, {{jewels, 20}}},
    {13, {{coins, 5000}}},
    {14, {{jewels, 10}}},
    {27, {{coins, 100000}, {jewels, 200}}},
    {29, {{coins, 25000}, {lives, 10}}},
    {30, {{coins, 40000}, {fire, 10}, {bombs, 10}, {fullFire, 10}, {shields, 10}}},
    {31, {{coins, 300000}, {jewels, 500}}},
    {33, {{coins, 500000}}},
    {34, {}, [] { player().setPlaneRemind(12); }},
    {35, {{fire, 10}, {fullFire, 10}, {bombs, 10}, {shields, 10}},
     [] { rankedPvp().supplyPack.end(); }},
    {36, {{debris, 5}, {normalBoxes, 20}, {epicBoxes, 10}},
     [] { player().legendaryPack.end(); }, "UpdateTitanDebris"},
    {37, {{coins, 50000}, {jewels, 50}, {fire, 5}, {fullFire, 5}, {lives, 5}, {bombs, 5},
          {shields, 5}, {normalBoxes, 1}, {epicBoxes, 1}}},
};
// clang-format on

const Bill* findBill(int id) {
    const Bill* found = std::find_if(std::begin(kBills), std::end(kBills),
                                     [id](const Bill& row) { return row.id == id; });
    return found == std::end(kBills) ? nullptr : found;
}

// Notes the payment with that number. False when its goods were delivered before: the host reports
// it again when it could not note that, as after a kill.
bool isNewPayment(const std::string& number) {
    if (number.empty()) return true;
    const std::string key = "payment " + number;
    if (engine::KeyValueStore::get().getBool(key, false)) return false;
    writeSaved(key, true);
    return true;
}

void tellSeller(int bill) {
    // A notice would take the stick from who flies by now. What was bought waits in the menu.
    if (GameLayer::getCurrent() && !forms().isPopUpFormExit()) return;
    mapNews().answer([bill] {
        // A copy, because it may open or end a form that fills the slot anew.
        if (const auto handler = player().payResultCallback) handler(bill);
    });
}

void deliverNewcomerPack() {
    tellSeller(kNewcomerResult);
    player().setIsBuyNewerGift(true);
    if (player().planeUnlockStatus(kNewcomerPlane)) grant(flights(kNewcomerPlane), 10);
    grant(coins, 10000);
    grant(jewels, 10);
    broadcastPosted("newerGiftRemove");
    ZokSDK::trackEvent("New_Player_Pack_buy",
                       cc::Tools::string_format("level, normal_level_%d", player().topLevel()));
}

void deliver(const Bill& bill) {
    for (const auto& [goods, count] : bill.goods) grant(goods, count);
    if (bill.andAlso) bill.andAlso();
    tellSeller(bill.id);
    if (bill.refresh) broadcastPosted(bill.refresh);
}

}  // namespace

void buy(int bill) {
    if (bill != kNewcomerBill && !findBill(bill)) {
        return engine::log("Bill %d is not sold: it would bring nothing", bill);
    }
    Unreported& payments = unreported[bill];
    if (payments.count > 0 && now() - payments.lastBegan < kPatienceSeconds) return;
    payments = {payments.count + 1, now()};
    ADs::PlayerPay(bill);
}

void buyNewcomerPack() {
    if (!player().isBuyNewerGift()) buy(kNewcomerBill);
}

void onPaymentError(const char*) {
    unreported.clear();
}

void onPaymentResult(int status, int bill) {
    // It is of this result alone, paid or not.
    const auto number = ZokSDK::paymentNumbers_.extract(bill);
    // A refusal may be the late one of an earlier payment, while the store works on the last.
    if (status == kPaid || --unreported[bill].count <= 0) unreported.erase(bill);
    if (status != kPaid) return;

    const engine::KeyValueStore::Hold together;
    if (number && !isNewPayment(number.mapped())) return;
    player().setGift099One();
    if (bill == kNewcomerBill) return deliverNewcomerPack();
    if (const Bill* found = findBill(bill)) deliver(*found);
}

}  // namespace zok
