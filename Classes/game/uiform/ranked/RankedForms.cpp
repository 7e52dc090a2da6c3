/*
 * Holds what the ranked forms show alike: labels that follow a balance, and the stars of the
 * player's tier. Each label hands the form an update name and a function that reads the balance
 * anew. The stars are found by control number, counted from the first one of the tier's row.
 */
#include "game/uiform/ranked/RankedForms.h"

#include <algorithm>
#include <iterator>

#include "fightServer/PVEDataManager.h"
#include "player/ECOManager.h"
#include "zokCore/component/ui/UIBase.h"

namespace zok {

namespace {

constexpr int kRowOfTier[] = {0, 0, 0, 0, 1, 1, 2};
static_assert(std::size(kRowOfTier) == kTierCount);
constexpr int kStarsOfRow[] = {3, 4, 5};

}  // namespace

void followCoins(cc::UIBase* form, const std::string& label) {
    form->keepCurrent({"updateCoinUI"}, [=] { form->setText(label, money().getCoin()); });
}

void followJewels(cc::UIBase* form, const std::string& label) {
    form->keepCurrent({"updateJewelUI"}, [=] { form->setText(label, money().getJewel()); });
}

void followPvpCoins(cc::UIBase* form, const std::string& label) {
    form->keepCurrent({"updatePvpCoinUI"}, [=] { form->setText(label, rankedPvp().pvpCoin()); });
}

cc::UIBase* showTierStars(cc::UIBase* form, const StarRows& controls) {
    const std::vector<int> rank = rankedPvp().getPvpRank();
    const int tier = rank[0], stars = rank[1];
    // Tier 0 shares the first row, but the loop hides every frame for it.
    const StarRows::Row& row = controls.rows[kRowOfTier[tier]];
    for (const StarRows::Row& each : controls.rows)
        form->show(each.frame, tier > 0 && &each == &row);
    if (&row == &controls.rows.back()) form->setText(controls.countLabel, stars);

    cc::UIBase* last = nullptr;
    // A row has only so many controls: in tier 6, 8 stars light 5 and the label tells 8. Stars are
    // only switched on here; those beyond the count keep the visibility they had.
    for (int star = 0; star < std::min(stars, kStarsOfRow[kRowOfTier[tier]]); ++star) {
        last = form->findChildByName(cc::controlName("or", row.firstStar + star));
        if (last) last->setVisible(true);
    }
    return last;
}

}  // namespace zok
