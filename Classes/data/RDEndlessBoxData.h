#pragma once

#include <string>
#include <vector>

#include "data/RDTable.h"

namespace zok {

struct EndlessBox {
    // Goods and an amount.
    struct Reward {
        int goods, amount;
    };
    // An opened box gives one reward of each group.
    using RewardGroups = std::vector<std::vector<Reward>>;

    EndlessBox() = default;
    explicit EndlessBox(const SheetRow& row);

    std::vector<int> lockedPicture, unlockingPicture, readyPicture;
    int unlockMinutes = 0;
    std::vector<int> scoreRange{0};  // the lowest and the highest result that earn it
    RewardGroups rewardGroups;
    std::vector<int> contentsPicture1, contentsPicture2;
    float pictureScale = 0;
    std::string boxName;
};

struct GoodsFragment {
    GoodsFragment() = default;
    explicit GoodsFragment(const SheetRow& row)
        : goodsIcon(row.pair(0)),
          goodsList2(row.pair(1)),
          goodsName(row.text(2)),
          firstLink(row.firstLink()) {}

    std::vector<int> goodsIcon, goodsList2;
    std::string goodsName;
    std::vector<int> firstLink;  // a sheet and its row; empty without links
};

// The boxes that endless runs earn, what is in them, and how any goods are granted.
class RDEndlessBoxData {
public:
    using BoxType = int;  // a box's place in the list; -1 is none
    using BoxData = EndlessBox;
    using FragmentData = GoodsFragment;

    RDTable<BoxData, 45> boxes;
    RDTable<FragmentData, kGoodsSheet> fragments;  // all goods by their numbers
    // Chosen by `addBox`, until the result of the endless run puts it into a slot; not saved.
    BoxType pendingBox = -1;

    void init();

    // The first box whose range holds the result becomes the pending one.
    void addBox(int score);
    // The number of reward groups of a box.
    int getLinkDataTypeCount(BoxType box) const {
        return static_cast<int>(boxes.at(box).rewardGroups.size());
    }
    // Rolls one reward of each group.
    std::vector<EndlessBox::Reward> getRewardData(const EndlessBox::RewardGroups& groups) const;
    void setGoodsCount(int goods, int amount);
};

}  // namespace zok
