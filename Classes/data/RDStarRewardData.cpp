/*
 * Pays out star rewards and keeps which of them have been taken. A reward's number is at once its
 * row in the sheet, its index in `kStarGrants` and its bit in `taken_`, so the three must stay in
 * step. Marking a reward or loading a text writes the bits to the save at once. Paying out neither
 * looks at the bits nor sets them, so the caller has to ask first and mark the reward itself.
 */
#include "data/RDStarRewardData.h"

#include <algorithm>

#include "engine/base/Lists.h"
#include "game/uiform/store/FormNewGetItems.h"
#include "player/ECOManager.h"
#include "player/GameData.h"
#include "player/WingmanManager.h"
#include "zokCore/component/UIManager.h"

namespace zok {

// Ordered by reward number: 0 gives planes 1 and 2, 1 gives wingman 0, 2 gives plane 3. Moving an
// entry also changes what the bits in existing saves stand for.
const StarGrant kStarGrants[] = {
    {StarGrant::Planes1And2},  {StarGrant::Wingman, 0}, {StarGrant::Plane, 3},
    {StarGrant::Wingman, 1},   {StarGrant::Coins},      {StarGrant::Fragments, 0},
    {StarGrant::Plane, 4},     {StarGrant::Coins},      {StarGrant::Wingman, 2},
    {StarGrant::Jewels},       {StarGrant::Plane, 5},   {StarGrant::Coins},
    {StarGrant::Fragments, 1}, {StarGrant::Wingman, 3}, {StarGrant::Debris},
    {StarGrant::Plane, 6},     {StarGrant::Coins},      {StarGrant::Prop, 0},
    {StarGrant::Plane, 7},     {StarGrant::Wingman, 4}, {StarGrant::Jewels},
    {StarGrant::Coins},        {StarGrant::Plane, 8},   {StarGrant::Debris},
    {StarGrant::Wingman, 5},   {StarGrant::Coins},      {StarGrant::Plane, 9},
    {StarGrant::Wingman, 6},   {StarGrant::Coins},      {StarGrant::Plane, 11},
    {StarGrant::Jewels},       {StarGrant::Wingman, 7}, {StarGrant::Debris},
    {StarGrant::Plane, 12},    {StarGrant::Prop, 3},    {StarGrant::Wingman, 8},
    {StarGrant::Jewels},       {StarGrant::Coins},      {StarGrant::Prop, 1},
    {StarGrant::Fragments, 0}, {StarGrant::Coins},      {StarGrant::Fragments, 1},
    {StarGrant::Jewels},       {StarGrant::Coins},      {StarGrant::Coins},
    {StarGrant::Fragments, 2},
};

namespace {

const char* const kTakenKey = "starRewardIsGet";

}  // namespace

StarReward::StarReward(const SheetRow& row)
    : stars(row.number(0)),
      text1(row.text(1)),
      icon(row.pair(2)),
      count(row.number(3)),
      text2(row.text(4)),
      hasSecondLabel(row.number(5) == 1),
      list2(row.pair(6)),
      goods(the<RDGoodsData>().getGoodsDataByCell(row.pair(7))) {}

bool RDStarRewardData::init() {
    RDTable::init();
    // Clearing first keeps the marks of an earlier call from being the starting point of this one.
    taken_.reset();
    readSaved(kTakenKey, taken_);
    return true;
}

// Takes the first match in sheet order: with rows that need 5, 10 and 20 stars, 10 gives index 1,
// 11 gives 2 and 21 gives -1.
int RDStarRewardData::getIndexByStarNumber(int stars) const {
    const auto found = std::find_if(records_.begin(), records_.end(),
                                    [=](const Data& reward) { return reward.stars >= stars; });
    return found == records_.end() ? -1 : static_cast<int>(found - records_.begin());
}

bool RDStarRewardData::getStarRewardIsGet(int reward) const {
    return hasBit(taken_, reward);
}

void RDStarRewardData::setStarRewardIsGet(int reward) {
    // `std::bitset::set` throws for a position outside the set, so such a number is dropped here.
    if (!isBit(taken_, reward)) return;
    taken_.set(reward);
    writeSaved(kTakenKey, taken_);
}

void RDStarRewardData::setTakenText(const std::string& text) {
    const bool isBits = text.find_first_not_of("01") == std::string::npos;
    // The constructor throws on other characters, hence the check above. The last character is bit
    // 0, so "011" takes rewards 0 and 1. A shorter text leaves the higher ones untaken, and what
    // follows the first 46 characters is ignored.
    taken_ = decltype(taken_)(isBits ? text : "", 0, taken_.size());
    writeSaved(kTakenKey, taken_);
}

void RDStarRewardData::getRewardById(int reward) {
    FormNewGetItems::popUpWith({{at(reward).goods, at(reward).count}});
    // A number beyond the grants has opened the window by now, but pays nothing.
    if (!engine::hasIndex(kStarGrants, reward)) return;
    const auto [kind, which] = kStarGrants[reward];
    const int amount = at(reward).count;
    switch (kind) {
        case StarGrant::Planes1And2:
            player().setPlaneUnclock(1);
            player().setPlaneUnclock(2);
            return forms().callUIRefreshFunctionsWithName("UpgradePlane1AndPlane2", true);
        case StarGrant::Plane:
            return player().setPlaneUnclock(which);
        case StarGrant::Wingman:
            return wingmen().setWingmanUnclock(which);
        case StarGrant::Fragments:
            return player().setFragment(which, amount);
        case StarGrant::Debris:
            return player().setTitanDebrisCount(amount);
        case StarGrant::Prop:
            // The amount is the constant; the sheet's count goes only to the window above.
            return player().setPropCount(which, kPropsInAReward);
        case StarGrant::Jewels:
            return money().plusTempJewelNum(amount);
        case StarGrant::Coins:
            return money().plusTempCoinNum(amount);
    }
}

}  // namespace zok
