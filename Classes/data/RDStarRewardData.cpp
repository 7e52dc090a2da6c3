#include "data/RDStarRewardData.h"

#include <algorithm>

#include "engine/base/Lists.h"
#include "game/uiform/store/FormNewGetItems.h"
#include "player/ECOManager.h"
#include "player/GameData.h"
#include "player/WingmanManager.h"
#include "zokCore/component/UIManager.h"

namespace zok {

namespace {

const char* const kTakenKey = "starRewardIsGet";

enum Kind { Planes1And2, Plane, Wingman, Fragments, Debris, Prop, Jewels, Coins };

struct Grant {
    Kind kind;
    int which = 0;  // the plane, the wingman, or the kind of fragments or props
};

// By the reward's number.
const Grant kGrants[] = {
    {Planes1And2},  {Wingman, 0}, {Plane, 3},   {Wingman, 1},   {Coins},    {Fragments, 0},
    {Plane, 4},     {Coins},      {Wingman, 2}, {Jewels},       {Plane, 5}, {Coins},
    {Fragments, 1}, {Wingman, 3}, {Debris},     {Plane, 6},     {Coins},    {Prop, 0},
    {Plane, 7},     {Wingman, 4}, {Jewels},     {Coins},        {Plane, 8}, {Debris},
    {Wingman, 5},   {Coins},      {Plane, 9},   {Wingman, 6},   {Coins},    {Plane, 11},
    {Jewels},       {Wingman, 7}, {Debris},     {Plane, 12},    {Prop, 3},  {Wingman, 8},
    {Jewels},       {Coins},      {Prop, 1},    {Fragments, 0}, {Coins},    {Fragments, 1},
    {Jewels},       {Coins},      {Coins},      {Fragments, 2},
};

constexpr int kPropsInAReward = 5;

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
    taken_.reset();
    readSaved(kTakenKey, taken_);
    return true;
}

int RDStarRewardData::getIndexByStarNumber(int stars) const {
    const auto found = std::find_if(records_.begin(), records_.end(),
                                    [=](const Data& reward) { return reward.stars >= stars; });
    return found == records_.end() ? -1 : static_cast<int>(found - records_.begin());
}

bool RDStarRewardData::getStarRewardIsGet(int reward) const {
    return hasBit(taken_, reward);
}

void RDStarRewardData::setStarRewardIsGet(int reward) {
    if (!isBit(taken_, reward)) return;
    taken_.set(reward);
    writeSaved(kTakenKey, taken_);
}

void RDStarRewardData::setTakenText(const std::string& text) {
    const bool isBits = text.find_first_not_of("01") == std::string::npos;
    taken_ = decltype(taken_)(isBits ? text : "", 0, taken_.size());
    writeSaved(kTakenKey, taken_);
}

void RDStarRewardData::getRewardById(int reward) {
    FormNewGetItems::popUpWith({{at(reward).goods, at(reward).count}});
    if (!engine::hasIndex(kGrants, reward)) return;
    const auto [kind, which] = kGrants[reward];
    const int amount = at(reward).count;
    switch (kind) {
        case Planes1And2:
            player().setPlaneUnclock(1);
            player().setPlaneUnclock(2);
            return forms().callUIRefreshFunctionsWithName("UpgradePlane1AndPlane2", true);
        case Plane:
            return player().setPlaneUnclock(which);
        case Wingman:
            return wingmen().setWingmanUnclock(which);
        case Fragments:
            return player().setFragment(which, amount);
        case Debris:
            return player().setTitanDebrisCount(amount);
        case Prop:
            return player().setPropCount(which, kPropsInAReward);
        case Jewels:
            return money().plusTempJewelNum(amount);
        case Coins:
            return money().plusTempCoinNum(amount);
    }
}

}  // namespace zok
