/*
 * Reads the endless mode's boxes, picks a box for a score, draws its rewards and grants goods. The
 * constructor sorts a box's links into reward groups, and getRewardData() later draws one entry
 * from each. Emojis are granted by their own table, other goods through kGoods.
 */
#include "data/RDEndlessBoxData.h"

#include "data/RDEmojiData.h"
#include "data/RDGoodsData.h"
#include "engine/base/Random.h"
#include "player/GameData.h"
#include "player/Goods.h"

namespace zok {

namespace {

// Each entry covers the goods numbers from its first to its second value, both included.
constexpr NumberedGoods kGoods[] = {
    {kFragmentGoods, kFragmentGoods + 2, {Goods::kFragment}},
    {kJewelGoods, kJewelGoods, {Goods::kJewels}},
    {kFireGoods, kFireGoods, {Goods::kProp, GameData::kPowerProp}},
    {kShieldGoods, kShieldGoods, {Goods::kProp, GameData::kShieldProp}},
    {kLifeGoods, kLifeGoods, {Goods::kProp, GameData::kLifeProp}},
    {kFullFireGoods, kFullFireGoods, {Goods::kProp, GameData::kSuperPowerProp}},
    {kBombGoods, kBombGoods, {Goods::kProp, GameData::kBombProp}},
    {kCoinGoods, kCoinGoods, {Goods::kCoins}},
    {kNormalBoxGoods, kNormalBoxGoods, {Goods::kNormalBox}},
    {kEpicBoxGoods, kEpicBoxGoods, {Goods::kEpicBox}},
    {ticketGoods(1), ticketGoods(12), {Goods::kFlight, 1}},
};

}  // namespace

EndlessBox::EndlessBox(const SheetRow& row)
    : lockedPicture(row.pair(0)),
      unlockingPicture(row.pair(1)),
      readyPicture(row.pair(2)),
      unlockMinutes(row.number(3)),
      scoreRange(row.numbers(4)),
      contentsPicture1(row.pair(5)),
      contentsPicture2(row.pair(6)),
      pictureScale(static_cast<float>(row.number(7)) / 100.0f),
      boxName(row.text(8)) {
    for (const SheetRow::Link& link : row.linksTo(kGoodsSheet)) {
        const int group = link.value2;  // counted from 1
        if (group < 1) continue;
        // Links may come in any order. If group 3 comes first, groups 1 and 2 are made empty, and
        // getRewardData() skips them if they stay so.
        if (group > static_cast<int>(rewardGroups.size())) rewardGroups.resize(group);
        rewardGroups[group - 1].push_back({link.row, link.value1});
    }
}

void RDEndlessBoxData::init() {
    boxes.init();
    fragments.init();
}

void RDEndlessBoxData::addBox(int score) {
    for (int box = 0; box < boxes.count(); ++box) {
        const std::vector<int>& range = boxes.at(box).scoreRange;
        // Both ends belong to the range, and the first box that fits wins. A score that fits none
        // leaves pendingBox as it was.
        if (range.size() < 2 || score < range[0] || score > range[1]) continue;
        pendingBox = box;
        return;
    }
}

std::vector<EndlessBox::Reward> RDEndlessBoxData::getRewardData(
    const EndlessBox::RewardGroups& groups) const {
    std::vector<EndlessBox::Reward> rewards;
    for (const auto& group : groups) {
        if (group.empty()) continue;
        rewards.push_back(group[engine::randomInt(0, static_cast<int>(group.size()) - 1)]);
    }
    return rewards;
}

void RDEndlessBoxData::setGoodsCount(int goods, int amount) {
    auto& emojis = the<RDEmojiData>();
    // The amount is not used: one grant opens one emoji, the first locked one. Once all are open,
    // nothing changes.
    if (goods == kEmojiGoods) return emojis.setEmojiIsOpen(emojis.getUnlcokEmojiId());
    grantNumber(kGoods, goods, amount);
}

}  // namespace zok
