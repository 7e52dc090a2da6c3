/*
 * Tells whether the last place was a win, then shows the medal of the player's tier with its
 * stars. A tier just reached plays its entrance before the stars appear; otherwise the medal
 * stands at once, and after a win the newest star gets sparks. The rank is read as it stands, so
 * the match must have been counted before this form opens.
 */
#include "game/uiform/ranked/FormPvpRankUpUI.h"

#include "fightServer/PVEDataManager.h"
#include "game/uiform/ranked/RankedForms.h"
#include "game/uiform/ranked/RankedMatch.h"
#include "zokCore/component/baseAniplayer/Spine.h"

namespace zok {

namespace {

constexpr StarRows kStars{{{{"or7", 3}, {"or8", 11}, {"or9", 15}}}, "tb1"};

}  // namespace

FormPvpRankUpUI::FormPvpRankUpUI(Parameters&& parameters) {
    initWith(std::move(parameters));
    const bool won = ranked::isWin(rankedPvp().lastPlace);
    show(won ? "tb3" : "tb4");
    showMedal(won);
    onTapPosted("or6", [this] { close(); });
}

void FormPvpRankUpUI::showMedal(bool won) {
    cc::Spine* medal = cc::Spine::create("xunzhang");
    if (!medal) return;
    addTo("or2", medal);

    const std::vector<int> rank = rankedPvp().getPvpRank();
    const std::string tier = std::to_string(rank[0]);
    // A win that leaves no stars in the tier counts as reaching it: rank {3, 0} plays "3_show" and
    // then loops "3_stand", while {3, 2} goes straight to "3_stand".
    const bool isNewTier = won && rank[1] == 0;
    if (isNewTier) {
        // The listener is tied to the entrance's own track entry, so the loop queued after it does
        // not bring up the stars again and again.
        medal->setTrackCompleteListener(medal->setAnimation(0, tier + "_show", false),
                                        [this](auto*) { showTierStars(this, kStars); });
        medal->addAnimation(0, tier + "_stand", true);
        return;
    }
    medal->setAnimation(0, tier + "_stand", true);
    UIBase* newest = showTierStars(this, kStars);
    if (won && newest) celebrate(newest);
}

void FormPvpRankUpUI::celebrate(UIBase* star) {
    auto* sparks = forms().createUIControlByName<UIBase*>("pvp_lizi", "or2", true);
    if (!sparks) return;
    sparks->setPosition(0, 0);
    star->addChild(sparks, 100);

    cc::Spine* entrance = cc::Spine::create("xing");
    if (!entrance) return;
    sparks->addChild(entrance);
    entrance->setAnimation(0, "chuxian", false);
    entrance->addAnimation(0, "stand", true);
}

}  // namespace zok
