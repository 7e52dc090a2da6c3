/*
 * Draws prizes by weight and grants each one as it is drawn. `init` turns the weights into running
 * sums, `draw` compares a number from 1 to 100 with them, and `grant` pays out by the row number
 * kept in `rewardId`.
 */
#include "data/RDShopBoxRewardData.h"

#include <algorithm>

#include "engine/base/Random.h"
#include "player/Goods.h"

namespace zok {

namespace {

constexpr NumberedGoods kGoods[] = {
    {0, 0, {Goods::kCoins}},
    {1, 6, {Goods::kFlight, 3}},
    {7, 7, {Goods::kDebris}},
};

}  // namespace

ShopBoxReward::ShopBoxReward(const SheetRow& row)
    : prizePicture(row.pair(0)),
      prizeAmount(row.numberInText(1)),
      prizeWeight(row.numberInText(2)),
      rewardId(row.position()),
      prizeGoods(the<RDGoodsData>().getGoodsDataByCell(row.pair(3))) {}

bool RDShopBoxRewardData::init() {
    RDTable::init();
    // Light prizes go first, so those of weight 0 keep a sum of 0, which no number reaches. After
    // this a record's index is no longer its row.
    std::stable_sort(records_.begin(), records_.end(),
                     [](const Data& a, const Data& b) { return a.prizeWeight < b.prizeWeight; });
    // Weights 50, 20 and 30 are sorted to 20, 30, 50 and become the sums 20, 50, 100: the number
    // 35 passes the first and takes the second.
    for (size_t i = 1; i < records_.size(); ++i) {
        records_[i].prizeWeight += records_[i - 1].prizeWeight;
    }
    return true;
}

const ShopBoxReward* RDShopBoxRewardData::draw(const std::vector<const Data*>& without) const {
    const int number = engine::randomInt(1, 100);
    for (const Data& prize : records_) {
        // A prize already drawn leaves its numbers to the next free one. Addresses are compared,
        // so `without` must point into `records_`.
        const bool taken = std::find(without.begin(), without.end(), &prize) != without.end();
        if (!taken && prize.prizeWeight >= number) return &prize;
    }
    return nullptr;
}

const ShopBoxReward* RDShopBoxRewardData::grant(const Data* prize) {
    if (prize) getRewardById(prize->rewardId, prize->prizeAmount);
    return prize;
}

const ShopBoxReward* RDShopBoxRewardData::getDataByRandom() {
    return grant(draw({}));
}

std::vector<ShopBoxReward> RDShopBoxRewardData::getDatasByRandom(int count) {
    const auto drawable = std::count_if(records_.begin(), records_.end(),
                                        [](const Data& prize) { return prize.prizeWeight > 0; });
    // Without this limit the loop could not end once the prizes with a sum above 0 were used up.
    count = std::min(count, static_cast<int>(drawable));

    std::vector<Data> prizes;
    std::vector<const Data*> drawn;
    // A number that only prizes already drawn would answer is drawn again.
    while (static_cast<int>(drawn.size()) < count) {
        const Data* prize = grant(draw(drawn));
        if (!prize) continue;
        drawn.push_back(prize);
        prizes.push_back(*prize);
    }
    return prizes;
}

void RDShopBoxRewardData::getRewardById(int reward, int amount) {
    grantNumber(kGoods, reward, amount);
}

}  // namespace zok
