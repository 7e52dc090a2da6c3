#pragma once

#include <map>
#include <string>
#include <vector>

#include "game/uiform/merge/LuckyDraw.h"
#include "platform/MovieType.h"
#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// The base of the two results of the lucky box: cards whose prizes are rolled, shown and granted
// as the form opens.
class DrawResultForm : public cc::UICustomBase {
protected:
    // The names of a card's controls.
    struct Card {
        std::string holder, newMark, upgradeMark, coins;
    };

    // A rare prize begins to glitter after `glitterDelay` seconds, when its card has turned.
    void initRewardInfo(const std::vector<Card>& cards, lucky::Weights weights, float glitterDelay);

private:
    void creatParticle(const Card& card, int rarity, float delay);
    void grant(const Card& card, const LuckyReward& prize);
    void sendInTurn(MovieType kind);

    std::map<MovieType, int> sent_;
};

}  // namespace zok
