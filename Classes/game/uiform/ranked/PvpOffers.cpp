/*
 * Keeps the PVP shop's offers: six rows of goods and the two slots that are sold cheaper. The
 * eight numbers are stored as one text joined by commas; the constructor reads them back and draws
 * anew if the text does not hold up. Prices and purchases depend on these numbers, while the sold
 * marks, the refresh time and the video count stay in `rankedPvp()`.
 */
#include "game/uiform/ranked/PvpOffers.h"

#include <algorithm>

#include "core/Tools.h"
#include "data/PvpTables.h"
#include "engine/base/Clock.h"
#include "engine/service/KeyValueStore.h"
#include "fightServer/PVEDataManager.h"
#include "player/GameData.h"
#include "player/WingmanManager.h"
#include "zokCore/component/Tools.h"

namespace zok {

namespace {

// The rows of the shop's table: props, then wingmen, then debris.
constexpr int kProps[] = {GameData::kPowerProp, GameData::kSuperPowerProp, GameData::kBombProp,
                          GameData::kShieldProp, GameData::kLifeProp};
constexpr int kFirstWingmanRow = 5;
constexpr int kFirstDebrisRow = 14;

// What each of the eight numbers is drawn from.
constexpr struct {
    int count;
    int first;
} kRanges[] = {{4, 0}, {4, 0}, {8, 5}, {8, 5}, {8, 5}, {2, 14}, {2, 0}, {4, 2}};

constexpr int kRefreshSeconds = 10800;
constexpr int kSecondsPerVideoCount = 3600;

void grant(int row) {
    if (row < kFirstWingmanRow) return player().setPropCount(kProps[row], 1);
    if (row >= kFirstDebrisRow) return player().setTitanDebrisCount(1);

    const int wingman = row - kFirstWingmanRow;
    // A wingman who is unlocked already gains a level count instead.
    if (wingmen().wingmanUnlockStatus(wingman)) return wingmen().setWingmanLevelCount(wingman, 1);
    wingmen().setWingmanUnclock(wingman);
}

}  // namespace

PvpOffers::PvpOffers() {
    // A time of 0 means that no window has begun. It starts now, so the first offers last their
    // full time.
    if (rankedPvp().pvpShopTime() == 0) rankedPvp().setPvpShopTime(engine::Clock::seconds());
    if (!load()) draw();
}

bool PvpOffers::load() {
    const std::vector<std::string> stored = cc::Tools::split(rankedPvp().pvpShopItemId(), ",");
    if (stored.size() != numbers_.size()) return false;
    for (size_t i = 0; i < stored.size(); ++i) {
        numbers_[i] = cc::Tools::toInt(stored[i]);
        // Writing the number back must give the same text. That rejects an empty or garbled entry,
        // which could otherwise pass as a valid row.
        if (std::to_string(numbers_[i]) != stored[i]) return false;
    }
    return std::all_of(numbers_.begin(), numbers_.begin() + kSlots,
                       [](int row) { return the<RDPvpShopData>().getDataByIndex(row); });
}

void PvpOffers::draw() {
    std::string stored;
    for (int i = 0; i < int(numbers_.size()); ++i) {
        const auto drawn = numbers_.begin() + i;
        // Repeats only for the six rows, until the number differs from those before it. This ends
        // because each range holds more values than the slots that draw from it. The discounts
        // come from slots 0 to 1 and 2 to 5, so they cannot meet, and they may equal a row number.
        do {
            *drawn = Tools::nextValue(kRanges[i].count, kRanges[i].first);
        } while (i < kSlots && std::find(numbers_.begin(), drawn, *drawn) != drawn);
        stored += (i > 0 ? "," : "") + std::to_string(*drawn);
    }
    // New offers and cleared sold marks belong together: old marks would block slots that hold new
    // goods.
    const KeyValueStore::Hold together;
    rankedPvp().setPvpItemID(stored);
    rankedPvp().resetBuyPvpItem();
}

PvpOffers::Discount PvpOffers::getDiscount(int slot) const {
    if (slot == numbers_[kSlots]) return kHalfPrice;
    return slot == numbers_[kSlots + 1] ? kFourFifths : kFullPrice;
}

int PvpOffers::getPrice(int slot) const {
    constexpr float kShares[] = {1, 0.5f, 0.8f};
    const int price = the<RDPvpShopData>().at(getRow(slot)).itemPrice;
    // The fraction is cut off: 25 at half price costs 12.
    return int(float(price) * kShares[getDiscount(slot)]);
}

bool PvpOffers::buy(int slot) const {
    PVEDataManager& pvp = rankedPvp();
    if (pvp.buyPvpItemBits(slot) || pvp.pvpCoin() < getPrice(slot)) return false;
    const KeyValueStore::Hold together;
    pvp.plusPvpCoin(-getPrice(slot));
    grant(getRow(slot));
    pvp.setBuyPvpItem(slot);
    return true;
}

int PvpOffers::getSecondsLeft() {
    PVEDataManager& pvp = rankedPvp();
    // Each video takes an hour off the three: after one the window is 7200 seconds, after three it
    // is 0 and the refresh is due.
    const int window =
        kRefreshSeconds - kSecondsPerVideoCount * std::clamp(pvp.pvpShopAdCount(), 0, 4);
    return window - pvp.pvpShopTime.passed();
}

void PvpOffers::refreshByTime() {
    PVEDataManager& pvp = rankedPvp();
    const KeyValueStore::Hold together;
    pvp.setPvpShopAdCount(-pvp.pvpShopAdCount());
    pvp.setPvpShopTime(engine::Clock::seconds());
    draw();
}

}  // namespace zok
