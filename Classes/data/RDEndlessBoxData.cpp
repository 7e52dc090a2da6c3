#include "data/RDEndlessBoxData.h"

#include "data/RDEmojiData.h"
#include "engine/base/Random.h"
#include "player/GameData.h"
#include "player/Goods.h"

namespace zok {

namespace {

constexpr NumberedGoods kGoods[] = {
    {0, 2, {Goods::kFragment}},
    {3, 3, {Goods::kJewels}},
    {4, 4, {Goods::kProp, GameData::kPowerProp}},
    {5, 5, {Goods::kProp, GameData::kShieldProp}},
    {6, 6, {Goods::kProp, GameData::kLifeProp}},
    {7, 7, {Goods::kProp, GameData::kSuperPowerProp}},
    {8, 8, {Goods::kProp, GameData::kBombProp}},
    {9, 9, {Goods::kCoins}},
    {11, 11, {Goods::kNormalBox}},
    {12, 12, {Goods::kEpicBox}},
    {13, 24, {Goods::kFlight, 1}},
};
constexpr int kEmoji = 25;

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
    if (goods == kEmoji) return emojis.setEmojiIsOpen(emojis.getUnlcokEmojiId());
    grantNumber(kGoods, goods, amount);
}

}  // namespace zok
