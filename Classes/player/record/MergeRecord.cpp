/*
 * Runs the slots, coins and prices of the merge game. Play changes values in memory through
 * `unsaved()`, and `save` later writes the kind that its caller names, or a group of them at once.
 * Incomes, prices and gifts come from the plane table, which `load` fills after the saved values;
 * until then each level reads as zeros.
 */
#include "player/record/MergeRecord.h"

#include <cstdlib>

#include "core/EngineNames.h"
#include "engine/base/Lists.h"
#include "engine/base/Log.h"
#include "engine/service/KeyValueStore.h"
#include "zokCore/component/UIManager.h"

namespace zok {
namespace {

// A zeroed array would stand for fifteen unopened gift boxes, so the default is filled with -1.
std::array<int, 15> emptySlots() {
    std::array<int, 15> slots;
    slots.fill(-1);
    return slots;
}

}  // namespace

ParkingSlots::ParkingSlots(SavedRecord* owner, const char* key) : Saved(owner, key, emptySlots()) {}

void ParkingSlots::save() {
    // Works on a copy, so that the gift boxes stay in their slots in memory while the store gets
    // -1 for them.
    std::array<int, 15> stored = value_;
    std::replace(stored.begin(), stored.end(), 0, -1);
    writeSaved(key_, stored);
}

void MergeRecord::load() {
    SavedRecord::load();
    planes_.load();
}

void MergeRecord::save(GameDataSaveType type) {
    const KeyValueStore::Hold together;
    const bool all = type == SAVE_PARKING_ALL;
    if (all || type == SAVE_WINGMAN_COIN) wingmanCoin.save();
    if (all || type == SAVE_SMALL_AIR_BUY_COUNT) smallAirBuyCount.save();
    if (all || type == SAVE_PARKING_IDS) parkingAirId.save();
    if (all || type == SAVE_PARKING_RUN) parkingIsRun.save();
    if (all || type == SAVE_BEST_AIR) bestAirId.save();
    if (type == SAVE_AD_SPEED_COUNT) adSpeedTimeCount.save();
    if (!all) return;
    isSpeeding.save();
    speedReTime.save();
    isCanWatchAD.save();
    ufoType.save();
}

// --- slots

bool MergeRecord::isFunllParking() const {
    const auto& slots = parkingAirId();
    // A gift box is 0 and takes up its slot, so a mix of planes and boxes can also be full.
    return std::none_of(slots.begin(), slots.end(), [](int level) { return level < 0; });
}

std::string MergeRecord::getParkingAirIDStr() const {
    std::string levels;
    for (const int level : parkingAirId()) levels += std::to_string(level) + ",";
    // Drops the comma after the last level. There are always fifteen slots, so the text is not
    // empty here.
    levels.pop_back();
    return levels;
}

void MergeRecord::setParkingAirIDData(const std::string& levels) {
    auto& slots = parkingAirId.unsaved();
    assignListed(slots, levels);
    // 0 is let through, because it stands for a gift box.
    const auto isNoLevel = [](int level) { return level < 0 || level > kMergeLevels; };
    std::replace_if(slots.begin(), slots.end(), isNoLevel, -1);
}

void MergeRecord::dropGiftAirID(int slot, bool yellow) {
    if (!engine::hasIndex(parkingAirId(), slot)) return;
    int level = yellow ? best().yellowGift : best().greenGift;
    // From best level 9 on, at odd levels, a green gift is one level higher about half the time: a
    // gift of level 3 becomes 3 or 4.
    if (!yellow && bestAirId() >= 8 && bestAirId() % 2 == 1) level += std::rand() % 2;
    // Level 0 would be one more gift box.
    parkingAirId.unsaved()[slot] = std::max(1, level);
}

// --- coins

void MergeRecord::addWingmanCoin(const bign& amount) {
    wingmanCoin.unsaved() = (bign(wingmanCoin()) + amount).toStr();
    forms().callUIRefreshFunctions(true);
}

void MergeRecord::subWingmanCoin(const bign& amount) {
    wingmanCoin.unsaved() = (bign(wingmanCoin()) - amount).toStr();
    forms().callUIRefreshFunctions(true);
}

std::string MergeRecord::bugGoldPriceAdd(int level) const {
    if (level < 1 || level > static_cast<int>(smallAirBuyCount().size())) return "0";
    const MergePlane& plane = planes_[level];
    const int purchases = std::max(0, smallAirBuyCount()[level - 1]);
    // With a price of 1000, a growth of 1070 and two purchases this is 1000 * 1070 * 1070 =
    // 1144900000. Cutting six digits below leaves 1144, rounded down.
    std::string price = (bign(plane.price) * bign(plane.priceGrowth).pow(purchases)).toStr();
    // The growth counts in thousandths, which adds three digits for each purchase.
    const size_t added = 3 * static_cast<size_t>(purchases);
    // The check keeps a short text such as "0" from being cut to nothing or made longer by
    // `resize`.
    if (price.size() > added) price.resize(price.size() - added);
    return price;
}

bign MergeRecord::getCoinNum(int level) const {
    return isSpeeding() ? getGlod(level) * 2 : getGlod(level);
}

int MergeRecord::quickBuyAirID() const {
    const int level = best().quickBuy;
    engine::log("bestID:%d,canBuyID:%d", bestAirId(), level);
    return level;
}

}  // namespace zok
