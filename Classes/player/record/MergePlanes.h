#pragma once

#include <string>
#include <vector>

namespace zok {

// One level of plane in the merge game. Amounts of coins are texts, because they have any length.
struct MergePlane {
    int priceGrowth = 0;  // with each purchase, in thousandths
    std::string price = "0", income = "0", sellPrice = "0";
    int speed = 0;  // points a second

    // What there is when this is the best level reached: the coins for reaching it, and the levels
    // of the planes that gifts bring, the shop sells, and a video earns.
    std::string bonus = "0";
    int greenGift = 0, yellowGift = 0, shop = 0, quickBuy = 0, video = 0;
};

// The levels of the merge game, from 1 on.
class MergePlanes {
public:
    // From "car.csv".
    void load();
    // All zeros for a level that there is not.
    const MergePlane& operator[](int level) const;

private:
    std::vector<MergePlane> planes_;
};

}  // namespace zok
