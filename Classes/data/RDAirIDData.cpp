/*
 * Reads the planes from their sheet and answers what an upgrade costs, whether it is allowed and
 * what an advance needs. The constructor of AirData parses the price texts and collects the level
 * caps from links. The fire and power queries pick a plane's caps and share two helpers,
 * isBelowLimit() and nextLimit(), which must agree on how caps and levels are counted.
 */
#include "data/RDAirIDData.h"

#include "data/RDEndlessBoxData.h"
#include "data/RDGoodsData.h"
#include "engine/base/Lists.h"
#include "player/GameData.h"
#include "zokCore/component/Tools.h"

namespace zok {

namespace {

// The rows of this sheet stand for the two kinds of caps: 0 fire, every other one power.
constexpr int kLimitSheet = 48;

// Groups of amounts like "100/200\5/10"; each group is paid in a currency of its own.
AirData::Costs readCosts(const std::string& currencies, const std::string& amounts) {
    const std::vector<int> kinds = toIntegers(currencies);
    const std::vector<std::string> groups = cc::Tools::split(amounts, "\\");
    AirData::Costs costs;
    for (size_t i = 0; i < groups.size(); ++i) {
        // Groups beyond the listed currencies are paid in the last one. With currencies 0 and 1,
        // "100/200\5/10" becomes (0,100), (0,200), (1,5), (1,10).
        const int kind = i < kinds.size() ? kinds[i] : kinds.back();
        for (int amount : toIntegers(groups[i])) costs.emplace_back(kind, amount);
    }
    return costs;
}

bool isBelowLimit(const AirData::Limits& limits, int level) {
    // A plane without caps cannot be raised at all, while a top level past the last key, below,
    // means no cap.
    if (limits.empty()) return false;
    const int topLevel = player().topLevel();
    // The first key above the top level holds the valid cap. With caps {10: 5, 20: 8} and top
    // level 10 that is 8, so level 6 may still rise and level 7 may not.
    const auto limit = limits.upper_bound(topLevel);
    return limit == limits.end() || level < limit->second - 1;
}

int nextLimit(const AirData::Limits& limits, int level) {
    for (const auto& [topLevel, cap] : limits) {
        // Levels count from 0, so a cap of 8 stops level 7. With the caps above, level 7 gives 20,
        // and level 6, which no cap stops, gives -1.
        if (cap == level + 1) return topLevel;
    }
    return -1;
}

}  // namespace

AirData::AirData(const SheetRow& row)
    : groupId(row.number(0)),
      name(row.text(1)),
      unlockStars(row.number(2)),
      costType(row.number(3)),
      costNum(row.number(4)),
      fireCosts(readCosts(row.text(5), row.text(6))),
      powerCosts(readCosts(row.text(7), row.text(8))),
      dodgeCosts(readCosts(row.text(9), row.text(10))),
      advanceFragments(row.numbers(11)),
      advanceDamages(row.numbers(12)),
      fragmentType(row.number(13)),
      advanceAnimationId(row.number(14)),
      giftCoinNum(row.numberInText(15)) {
    // Of two caps for one top level the first counts.
    for (const SheetRow::Link& link : row.linksTo(kLimitSheet)) {
        (link.row == 0 ? fireLimits : powerLimits).emplace(link.value1, link.value2);
    }
}

bool RDAirIDData::isCanUpByFire(int plane, int level) const {
    return isBelowLimit(at(plane).fireLimits, level);
}

bool RDAirIDData::isCanUpByPower(int plane, int level) const {
    return isBelowLimit(at(plane).powerLimits, level);
}

int RDAirIDData::getNextLimitLevelByFire(int plane, int level) const {
    return nextLimit(at(plane).fireLimits, level);
}

int RDAirIDData::getNextLimitLevelByPower(int plane, int level) const {
    return nextLimit(at(plane).powerLimits, level);
}

AirAdvanceData RDAirIDData::getAdvanceData(int plane, int advanceLevel) const {
    const AirData& air = at(plane);
    const auto& boxes = the<RDEndlessBoxData>();
    const RDEndlessBoxData::FragmentData& fragment =
        boxes.fragments.at(kFragmentGoods + air.fragmentType);

    AirAdvanceData data;
    data.fragmentAnimation = fragment.goodsIcon;
    data.fragmentValues = fragment.goodsList2;
    data.fragmentName = fragment.goodsName;
    data.ownedFragments = player().getFragment(air.fragmentType);
    data.needFragments = engine::valueAt(air.advanceFragments, advanceLevel);
    data.damageBonus = getAdvanceDamage(plane, advanceLevel);
    data.advanceAnimationId = air.advanceAnimationId;
    data.fragmentType = air.fragmentType;
    return data;
}

int RDAirIDData::getAdvanceDamage(int plane, int advanceLevel) const {
    return engine::valueAt(at(plane).advanceDamages, advanceLevel);
}

int RDAirIDData::getPlaneIdByStar(int stars) const {
    // The stars must match exactly, and of several such planes the lowest number is returned.
    for (int plane = 0; plane < count(); ++plane) {
        if (at(plane).giftCoinNum != 0 && at(plane).unlockStars == stars) return plane;
    }
    return -1;
}

}  // namespace zok
