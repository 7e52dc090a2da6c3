#include "data/RDEndlessBoxData.h"

#include "data/RDEmojiData.h"
#include "engine/base/Random.h"
#include "player/ECOManager.h"
#include "player/GameData.h"

namespace zok {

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
    switch (goods) {
        case 0:
        case 1:
        case 2:
            return player().setFragment(goods, amount);
        case 3:
            return money().plusTempJewelNum(amount);
        case 4:
            return player().addFireCount(amount);
        case 5:
            return player().addShiledCount(amount);
        case 6:
            return player().addLifeCount(amount);
        case 7:
            return player().addMaxFireCount(amount);
        case 8:
            return player().addBombCount(amount);
        case 9:
            return money().plusTempCoinNum(amount);
        case 11:
            return player().setNormalBoxCount(amount);
        case 12:
            return player().setEpicBoxCount(amount);
        case 25:
            return emojis.setEmojiIsOpen(emojis.getUnlcokEmojiId());
        default:
            if (goods >= 13 && goods <= 24) player().addPlaneShipCount(goods - 12, amount);
    }
}

}  // namespace zok
