#include "game/uiform/merge/MergeGame.h"

#include <algorithm>

#include "core/Tools.h"
#include "engine/service/KeyValueStore.h"
#include "player/WingmanManager.h"

namespace zok::merge {

namespace {

constexpr int kFirstLevelWithVideo = 6;
constexpr int kLeastIncomeAway = 10;
constexpr int kLongestAwaySeconds = 3600;
constexpr int kCoinRainSeconds = 300;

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

void land(int slot) {
    wingmen().parkingIsRun.unsaved()[slot] = false;
    wingmen().save(SAVE_PARKING_RUN);
}

void raiseBestLevel() {
    WingmanManager& record = wingmen();
    record.bestAirId = std::min(record.bestAirId() + 1, kTopLevel);
    if (record.bestAirId() >= kFirstLevelWithVideo) record.isCanWatchAD.unsaved() = true;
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

void payForPlane(int level) {
    if (level < 1 || level > kTopLevel) return;
    const KeyValueStore::Hold together;
    WingmanManager& record = wingmen();
    record.subWingmanCoin(record.bugGoldPriceAdd(level));
    ++record.smallAirBuyCount.unsaved()[level - 1];
    record.save(SAVE_WINGMAN_COIN);
    record.save(SAVE_SMALL_AIR_BUY_COUNT);
}

// --- slots

int levelAt(int slot) {
    return std::clamp(wingmen().parkingAirId()[slot], kEmpty, kTopLevel);
}

std::optional<int> park(int level) {
    for (int slot = 0; slot < kSlots; ++slot) {
        if (levelAt(slot) != kEmpty) continue;
        put(slot, level);
        return slot;
    }
    return std::nullopt;
}

void unwrapGift(int slot, bool yellow) {
    wingmen().dropGiftAirID(slot, yellow);
    wingmen().save(SAVE_PARKING_IDS);
}

// --- merging

std::optional<std::pair<int, int>> findSameAir(const std::vector<int>& levels) {
    if (levels.empty()) return std::nullopt;
    int level = 0, place = 0;
    Tools::findBigNum(levels, &level, &place);
    return std::pair(level, place);
}

std::vector<int> allParkingAirID() {
    return bySlot([](int slot) { return levelAt(slot) == kTopLevel ? kEmpty : levelAt(slot); });
}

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
    return std::count(levels.begin(), levels.end(), kTopLevel) >= 2;
}

bool join(const Pair& pair) {
    const KeyValueStore::Hold together;
    put(pair.kept, pair.level + 1);
    put(pair.freed, kEmpty);
    land(pair.kept);
    land(pair.freed);
    if (pair.level < wingmen().bestAirId()) return false;
    raiseBestLevel();
    return true;
}

// --- selling

std::vector<int> curParkingSmallestAirID() {
    return bySlot([](int place) {
        const int level = levelAt(kSlots - 1 - place);
        return level == kEmpty ? kTopLevel + 1 : level;
    });
}

std::optional<int> sellLowest() {
    int level = 0, place = 0;
    Tools::findSmallNum(curParkingSmallestAirID(), &level, &place);
    if (level < 1 || level > kTopLevel) return std::nullopt;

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
    wingmen().parkingIsRun.unsaved()[slot] = true;
    return slot;
}

int landAll() {
    const int count = runningAirPlaneCount();
    wingmen().parkingIsRun = std::array<bool, kSlots>{};
    return count;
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
    const auto whole = static_cast<long long>(std::max(seconds, 0.0));
    return wingmen().getCoinNum(level) * bign(std::to_string(whole));
}

int paidSecondsAway() {
    if (incomePerSecond() < kLeastIncomeAway) return 0;
    return std::clamp(wingmen().onlineTime.passed(), 0, kLongestAwaySeconds);
}

bign coinRain() {
    return wingmen().getGlod(wingmen().bestAirId()) * kCoinRainSeconds;
}

}  // namespace zok::merge
