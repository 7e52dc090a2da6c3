/*
 * Works out the moves of the game as reads and writes on the player's record, where one slot
 * number leads to both a plane's level and its flying flag. The searches copy the slots into a
 * vector, give whatever must not be chosen a value that loses, and take the highest or lowest
 * entry. Steps that belong together share a Hold, so a plane, its price and its flags are stored
 * together. Planes without a slot wait in `waitingPlanes` until `parkWaiting` finds room. Paying
 * for flights restarts `onlineTime`, from which `payTimeAway` counts.
 */
#include "game/uiform/merge/MergeGame.h"

#include <algorithm>

#include "core/Tools.h"
#include "engine/base/Clock.h"
#include "engine/service/KeyValueStore.h"
#include "player/WingmanManager.h"

namespace zok::merge {

namespace {

constexpr int kFirstLevelWithVideo = 6;
constexpr int kLeastIncomeAway = 10;
constexpr int kLongestAwaySeconds = 3600;
constexpr int kCoinRainSeconds = 300;
constexpr int kGiftsOfKingBox = 4;

template <class Function>
std::vector<int> bySlot(Function value) {
    std::vector<int> values(kSlots);
    for (int slot = 0; slot < kSlots; ++slot) values[slot] = value(slot);
    return values;
}

void put(int slot, int level) {
    wingmen().parkingAirId.unsaved()[slot] = level;
    wingmen().save(SAVE_PARKING_IDS);
}

// The index is the level itself, with gifts at 0; in `smallAirBuyCount` level 1 is at 0.
void changeWaiting(int level, int count) {
    wingmen().waitingPlanes.unsaved()[size_t(level)] += count;
    wingmen().waitingPlanes.save();
}

void land(int slot) {
    wingmen().parkingIsRun.unsaved()[slot] = false;
    wingmen().save(SAVE_PARKING_RUN);
}

void raiseBestLevel() {
    WingmanManager& record = wingmen();
    record.bestAirId = std::min(record.bestAirId() + 1, kMergeLevels);
    if (record.bestAirId() >= kFirstLevelWithVideo) record.isCanWatchAD = true;
}

}  // namespace

// --- coins

std::string coinText(const bign& coins) {
    return Tools::integerStringWithDigitalUnit(Tools::digitalUnit(coins.toStr(), 3), ",");
}

void grantCoins(const bign& coins) {
    wingmen().addWingmanCoin(coins);
    wingmen().save(SAVE_WINGMAN_COIN);
}

bool canAfford(const bign& price) {
    return bign(wingmen().wingmanCoin()) >= price;
}

void buy(int level) {
    if (level < 1 || level > kMergeLevels) return;
    const KeyValueStore::Hold together;
    WingmanManager& record = wingmen();
    // Taken before the purchase is counted, so that this plane still costs the old price. Whether
    // the player can pay is not asked here.
    record.subWingmanCoin(record.bugGoldPriceAdd(level));
    ++record.smallAirBuyCount.unsaved()[level - 1];
    record.save(SAVE_WINGMAN_COIN);
    record.save(SAVE_SMALL_AIR_BUY_COUNT);
    shopQuickBuy(level);
}

// --- slots

int levelAt(int slot) {
    // A stored level out of range is read as the nearest valid one: above the top as a top plane,
    // below -1 as empty.
    return std::clamp(wingmen().parkingAirId()[slot], kEmpty, kMergeLevels);
}

std::optional<int> park(int level) {
    for (int slot = 0; slot < kSlots; ++slot) {
        if (levelAt(slot) != kEmpty) continue;
        put(slot, level);
        return slot;
    }
    return std::nullopt;
}

void shopQuickBuy(int level) {
    if (!park(level)) changeWaiting(level, 1);
}

// Starts at level 1, so gifts are left to their own way into the slots. A plane is parked before
// it leaves the count, so with no slot free the count stays as it was.
void parkWaiting() {
    for (int level = 1; level <= kMergeLevels; ++level) {
        while (wingmen().waitingPlanes()[size_t(level)] > 0) {
            const KeyValueStore::Hold together;
            if (!park(level)) return;
            changeWaiting(level, -1);
        }
    }
}

void grantKingBox() {
    const KeyValueStore::Hold together;
    wingmen().setUfoAirCount(kGiftsOfKingBox);
    changeWaiting(kGift, kGiftsOfKingBox);
}

int unopenedKingGifts() {
    return wingmen().waitingPlanes()[kGift];
}

void unwrapGift(int slot, bool yellow) {
    if (levelAt(slot) != kGift) return;
    const KeyValueStore::Hold together;
    wingmen().dropGiftAirID(slot, yellow);
    wingmen().save(SAVE_PARKING_IDS);
    if (yellow) changeWaiting(kGift, -1);
}

// --- merging

std::optional<std::pair<int, int>> findSameAir(const std::vector<int>& levels) {
    if (levels.empty()) return std::nullopt;
    int level = 0, place = 0;
    Tools::findBigNum(levels, &level, &place);
    return std::pair(level, place);
}

std::vector<int> allParkingAirID() {
    return bySlot([](int slot) { return levelAt(slot) == kMergeLevels ? kEmpty : levelAt(slot); });
}

// Takes out the highest plane and sees whether the next highest equals it. With 5, 3, 3 in the
// first slots, the 5 is dropped without a partner, then the 3 of slot 1 meets that of slot 2: {3,
// 1, 2}. Each pass empties a slot, so the loop ends at the latest when just gifts and empty slots
// are left, both below 1.
std::optional<Pair> findPair() {
    std::vector<int> levels = allParkingAirID();
    for (;;) {
        const auto [level, first] = *findSameAir(levels);
        if (level < 1) return std::nullopt;
        levels[first] = kEmpty;
        const auto [next, second] = *findSameAir(levels);
        if (next == level) return Pair{level, first, second};
    }
}

bool hasTwoOfTopLevel() {
    const std::vector<int> levels = bySlot(levelAt);
    return std::count(levels.begin(), levels.end(), kMergeLevels) >= 2;
}

bool join(const Pair& pair) {
    const KeyValueStore::Hold together;
    put(pair.kept, pair.level + 1);
    put(pair.freed, kEmpty);
    land(pair.kept);
    land(pair.freed);
    // With best level 3, two planes of level 3 raise it to 4, while two of level 2 stop here.
    if (pair.level < wingmen().bestAirId()) return false;
    raiseBestLevel();
    grantCoins(wingmen().getUnlcokCoin());
    return true;
}

// --- selling

std::vector<int> curParkingSmallestAirID() {
    return bySlot([](int place) {
        const int level = levelAt(kSlots - 1 - place);
        return level == kEmpty ? kMergeLevels + 1 : level;
    });
}

std::optional<int> sellLowest() {
    int level = 0, place = 0;
    Tools::findSmallNum(curParkingSmallestAirID(), &level, &place);
    // A gift is 0 and so the smallest of all, which ends the sale here; so does a field without
    // planes, whose smallest is kMergeLevels + 1. Places run backwards: place 2 is slot 12.
    if (level < 1 || level > kMergeLevels) return std::nullopt;

    const KeyValueStore::Hold together;
    const int slot = kSlots - 1 - place;
    put(slot, kEmpty);
    grantCoins(wingmen().getSellPrice(level));
    if (isFlying(slot)) land(slot);
    return slot;
}

// --- flying

bool isFlying(int slot) {
    return wingmen().parkingIsRun()[slot];
}

int runningAirPlaneCount() {
    const auto& flying = wingmen().parkingIsRun();
    return static_cast<int>(std::count(flying.begin(), flying.end(), true));
}

std::vector<int> curParkingBestAirID() {
    return bySlot([](int slot) { return isFlying(slot) ? kEmpty : levelAt(slot); });
}

bool isCanTakeOff() {
    return findSameAir(curParkingBestAirID())->first >= 1;
}

std::optional<int> launchBest() {
    const auto [level, slot] = *findSameAir(curParkingBestAirID());
    if (level < 1 || isTrackFull()) return std::nullopt;
    const KeyValueStore::Hold together;
    // Nobody has flown for the time before.
    if (runningAirPlaneCount() == 0) wingmen().setOnlineTime(engine::Clock::seconds());
    wingmen().parkingIsRun.unsaved()[slot] = true;
    wingmen().save(SAVE_PARKING_RUN);
    return slot;
}

// The flags are cleared after the count, so that flying planes can be chosen again. With 2, 4 and
// 4 flying and 5 and 3 parked, 5, 4 and 4 fly next. The first launch finds nobody flying and
// restarts `onlineTime`, so earlier flights have to be paid before this.
std::vector<int> relaunch() {
    const KeyValueStore::Hold together;
    const auto count = size_t(runningAirPlaneCount());
    wingmen().parkingIsRun = std::array<bool, kSlots>{};
    std::vector<int> slots;
    while (slots.size() < count) {
        const std::optional<int> slot = launchBest();
        if (!slot) break;
        slots.push_back(*slot);
    }
    return slots;
}

// --- income

bign incomePerSecond() {
    bign sum;
    for (int slot = 0; slot < kSlots; ++slot) {
        if (isFlying(slot)) sum += wingmen().getCoinNum(levelAt(slot));
    }
    return sum;
}

bign lapIncome(int level, double seconds) {
    // Cut, not rounded: 12.9 seconds pay for 12.
    const auto whole = static_cast<long long>(std::max(seconds, 0.0));
    return wingmen().getCoinNum(level) * bign(std::to_string(whole));
}

void payFlights(const bign& coins) {
    const KeyValueStore::Hold together;
    grantCoins(coins);
    wingmen().setOnlineTime(engine::Clock::seconds());
}

int payTimeAway() {
    const bign income = incomePerSecond();
    const int seconds = income < kLeastIncomeAway
                            ? 0
                            : std::min(wingmen().onlineTime.passed(), kLongestAwaySeconds);
    // 7200 seconds away at 50 coins a second give 3600 * 50 = 180,000 coins. Below an income of 10
    // the amount is 0, but the payment still restarts the time.
    wingmen().offlineCoin = income * seconds;
    payFlights(wingmen().offlineCoin);
    return seconds;
}

bign coinRain() {
    return wingmen().getGlod(wingmen().bestAirId()) * kCoinRainSeconds;
}

void grantCoinRain() {
    grantCoins(coinRain());
}

}  // namespace zok::merge
