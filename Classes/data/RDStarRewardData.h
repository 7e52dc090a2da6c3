#pragma once

#include <bitset>
#include <iterator>
#include <string>
#include <vector>

#include "data/RDGoodsData.h"

namespace zok {

struct StarReward {
    StarReward() = default;
    explicit StarReward(const SheetRow& row);

    int stars = 0;  // that open it
    std::string text1;
    std::vector<int> icon;
    int count = 0;
    std::string text2;
    bool hasSecondLabel = false;
    std::vector<int> list2;
    GoodsRecord goods;
};

constexpr int kPropsInAReward = 5;

// What a reward is, which its number fixes. The sheet only knows how many of it; of props there are
// always as many.
struct StarGrant {
    enum Kind { Planes1And2, Plane, Wingman, Fragments, Debris, Prop, Jewels, Coins };

    constexpr bool givesPlane(int plane) const {
        return kind == Plane ? which == plane : kind == Planes1And2 && (plane == 1 || plane == 2);
    }

    Kind kind;
    int which = 0;  // the plane, the wingman, or the kind of fragments or props
};

extern const StarGrant kStarGrants[46];

// What the player's stars open, each once, and which of it has been taken.
class RDStarRewardData : public RDTable<StarReward, 50> {
public:
    using Data = StarReward;

    // After the goods, which the rewards show.
    bool init() override;

    const Data& getDataById(int reward) const { return at(reward); }
    // The first that needs at least so many stars, or -1.
    int getIndexByStarNumber(int stars) const;

    bool getStarRewardIsGet(int reward) const;
    void setStarRewardIsGet(int reward);
    int getStarRewardGetedCount() const { return static_cast<int>(taken_.count()); }
    // '0' or '1' for each reward, the last one first. A text of anything else takes none.
    std::string getTakenText() const { return taken_.to_string(); }
    void setTakenText(const std::string& text);
    // Shows and grants the reward, and does not mark it as taken.
    void getRewardById(int reward);

private:
    std::bitset<std::size(kStarGrants)> taken_;
};

}  // namespace zok
