#pragma once

#include <map>
#include <string>
#include <vector>

#include "game/uiform/merge/LuckyDraw.h"
#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// The base of the two results of the lucky box. The draw has granted the prizes; their cards show
// them.
class DrawResultForm : public cc::UICustomBase {
protected:
    // The names of a card's controls.
    struct Card {
        std::string holder, newMark, upgradeMark, coins;
    };

    // A rare prize begins to glitter after `glitterDelay` seconds, when its card has turned.
    void initRewardInfo(const std::vector<Card>& cards, float glitterDelay);

private:
    void creatParticle(const Card& card, int rarity, float delay);
    void showPrize(const Card& card, const lucky::Prize& prize);
    void sendInTurn(const std::string& refresh);

    std::map<std::string, int> sent_;
};

}  // namespace zok
