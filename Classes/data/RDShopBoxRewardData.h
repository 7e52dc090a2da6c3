#pragma once

#include <vector>

#include "data/RDGoodsData.h"

namespace zok {

struct ShopBoxReward {
    ShopBoxReward() = default;
    explicit ShopBoxReward(const SheetRow& row);

    std::vector<int> prizePicture;
    int prizeAmount = 0;
    int prizeWeight = 0;  // in the table: the sum of the weights up to this one
    int rewardId = 0;
    GoodsRecord prizeGoods;
};

// The prizes of the shop's boxes. A draw grants what it gives.
class RDShopBoxRewardData : public RDTable<ShopBoxReward, 49> {
public:
    using Data = ShopBoxReward;

    // After the goods, which the prizes show.
    bool init() override;

    // Null when the weights do not reach the number that was drawn.
    const Data* getDataByRandom();
    // Different prizes, in the order of drawing; fewer when no more can be drawn.
    std::vector<Data> getDatasByRandom(int count);
    void getRewardById(int reward, int amount);

private:
    const Data* draw(const std::vector<const Data*>& without) const;
    const Data* grant(const Data* prize);
};

}  // namespace zok
