#include "data/RDStarRewardData.h"

#include <algorithm>
#include <iterator>

#include "player/GameData.h"
#include "zokCore/component/UIManager.h"

namespace zok {

namespace {

const char* const kTakenKey = "starRewardIsGet";

enum class Grant { Planes1And2, Plane, Fragments, Debris, Prop };

struct Row {
    int reward;
    Grant grant;
    int which = 0;  // the plane, or the kind of fragments or props
};

const Row kGrants[] = {
    {0, Grant::Planes1And2},   {2, Grant::Plane, 3},      {5, Grant::Fragments, 0},
    {6, Grant::Plane, 4},      {10, Grant::Plane, 5},     {12, Grant::Fragments, 1},
    {14, Grant::Debris},       {15, Grant::Plane, 6},     {17, Grant::Prop, 0},
    {18, Grant::Plane, 7},     {22, Grant::Plane, 8},     {23, Grant::Debris},
    {26, Grant::Plane, 9},     {29, Grant::Plane, 11},    {32, Grant::Debris},
    {33, Grant::Plane, 12},    {34, Grant::Prop, 3},      {38, Grant::Prop, 1},
    {39, Grant::Fragments, 0}, {41, Grant::Fragments, 1}, {45, Grant::Fragments, 2},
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
      goods(cc::SingletonT<RDGoodsData>::getInstance().getGoodsDataByCell(row.pair(7))) {}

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

void RDStarRewardData::getRewardById(int reward) {
    auto& player = cc::SingletonT<GameData>::getInstance();
    const auto row = std::find_if(std::begin(kGrants), std::end(kGrants),
                                  [=](const Row& each) { return each.reward == reward; });
    if (row == std::end(kGrants)) return;

    const int amount = at(reward).count;
    switch (row->grant) {
        case Grant::Planes1And2:
            player.setPlaneUnclock(1);
            player.setPlaneUnclock(2);
            cc::SingletonT<cc::UIManager>::getInstance().callUIRefreshFunctionsWithName(
                "UpgradePlane1AndPlane2", true);
            break;
        case Grant::Plane:
            player.setPlaneUnclock(row->which);
            break;
        case Grant::Fragments:
            player.setFragment(row->which, amount);
            break;
        case Grant::Debris:
            player.setTitanDebrisCount(amount);
            break;
        case Grant::Prop:
            player.setPropCount(row->which, kPropsInAReward);
            break;
    }
}

}  // namespace zok
