#pragma once

#include <vector>

#include "zokCore/component/ui/UIBase.h"

namespace zok {

// One level of the battle pass with its two rewards.
class BattlePassItem : public cc::CreateSimpleT<BattlePassItem, cc::UIBase> {
public:
    // The refresh name that follows a claim.
    static constexpr const char* kClaimed = "battlePassGetItem";

    // Levels count from 0.
    explicit BattlePassItem(int level);

    void initState();

private:
    enum Column { kFirst, kSecond };

    void initUI();
    void initListenter();

    int getRewardNumber(Column column) const { return 2 * level_ + column; }
    bool isReached() const;
    bool canClaim(Column column) const;
    std::vector<int> getSecondPicture() const;
    void claim(Column column);

    const int level_;
    UIBase* row_ = nullptr;
};

}  // namespace zok
