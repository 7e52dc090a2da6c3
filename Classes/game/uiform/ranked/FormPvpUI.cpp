/*
 * Runs the lobby from which ranked matches start. The constructor settles pending money and a
 * match left open before it reads rank, mine and pack for display. The mine goes round in a loop:
 * openMint() copies the level and starts a tick, refreshTime() works out the pending coins from
 * the time passed, and collect() pays them, restarts the clock and opens the mine again. Refresh
 * events sent by other forms lead into these same methods.
 */
#include "game/uiform/ranked/FormPvpUI.h"

#include "core/Tools.h"
#include "core/gameStateM.h"
#include "engine/base/Clock.h"
#include "engine/base/Format.h"
#include "engine/service/KeyValueStore.h"
#include "fightServer/PVEDataManager.h"
#include "game/stage/dungeon/DungeonManager.h"
#include "game/uiform/common/BattlePlan.h"
#include "game/uiform/common/Pilots.h"
#include "game/uiform/common/Tutorials.h"
#include "game/uiform/front/MapNews.h"
#include "game/uiform/ranked/RankedForms.h"
#include "game/uiform/ranked/RankedMatch.h"
#include "game/uiform/store/FormShop.h"
#include "player/ECOManager.h"
#include "player/GameData.h"
#include "zokCore/component/baseAniplayer/Spine.h"
#include "zokCore/component/editorData/ExtendParticleDataManager.h"
#include "zokCore/component/extension/particle/ParticleGroup.h"

namespace zok {

namespace {

constexpr StarRows kStars{{{{"or22", 32}, {"or36", 40}, {"or62", 73}}}, "tb10"};
constexpr int kFirstEmblem = 44;

constexpr const char* kMineTick = "mine";
constexpr int kMostCoinsOfSmallBurst = 100;

constexpr int kWinsForOffer = 3;

// Takes back the mark and the mode that the chest's form sets on its way out of a battle. With the
// mark gone, offerSupplyPack() does not take a later visit for a return from a match.
void leaveRankedMode() {
    lastResult().returnMark = gameStateM::kFromTitle;
    player().gameMode = GameData::kNormalMode;
}

int getMineStage() {
    return GoldMine::getStage(rankedPvp().upgradeMintCount());
}

}  // namespace

FormPvpUI::FormPvpUI(Parameters&& parameters) {
    initWith(std::move(parameters));
    money().settleAllTemp();
    ranked::settleLeftMatch();
    // A match or a loaded save may have led to a tier with other waves.
    the<DungeonManager>().loadPvp();
    bindButtons();
    initUIInfo();
    showRank();
    openMint();
    showRewardTips();
    initMint();
    showUpTips();
    offerSupplyPack();
    everySecond("supply pack", [this] { showSupplyPack(); });
    onRefresh("supplyPackG", [this] { showSupplyPack(); });
}

void FormPvpUI::bindButtons() {
    onBackKey([this] {
        // The back key is ignored during a tutorial, which would otherwise lose the form it runs
        // on.
        if (tutorials().isRunning()) return;
        leaveRankedMode();
        close();
    });
    onTapPosted("bt1", [this] { start(); });
    onTapPosted("or27", leaveRankedMode);
    onTapPosted("or18", [this] { collect(); });
    for (const char* plus : {"or6", "or8"}) onTapPosted(plus, FormShop::popUpWithBackButton);
    onTapPosted("or91", [] { popUp("supplypack"); });
}

void FormPvpUI::start() {
    // The checks run in this order, and the battle is prepared only when both have passed.
    // FormMatchingUI abandons this plan when no opponents are found.
    if (!player().pvpVersionCurrent) return void(popUp("pvp_prompt"));
    if (!money().decideCoin(ranked::kFee, true)) return;
    battlePlan().prepare(BattleChoice::rankedMatch(), ranked::kFee);
}

void FormPvpUI::initUIInfo() {
    followPvpCoins(this, "tb7");
    followCoins(this, "tb5");
    followJewels(this, "tb6");
    // Sent by the mine's form after an upgrade. Collecting first pays the coins that were counted
    // at the old level, before the mine is opened at the new one.
    onRefresh("mintCoin", [this] { postTask([this] { collect(); }); });
    onRefresh("mintUpgrade", [this] { refreshMint(); });
    onRefresh([this] {
        showRewardTips();
        showUpTips();
    });

    showFlag(findChildByName("or4"), getOwnCountry());
    setText("tb3", getOwnName());
    setText("tb4", player().planeTotalPower());
    // The rate is printed as it comes, so it has to be on a scale of 0 to 100: 50 reads "50.0%".
    setText("tb19", engine::formatText("%.1f%%", rankedPvp().getPvpWinRate()));
}

void FormPvpUI::showRank() {
    const int tier = rankedPvp().getPvpRank()[0];
    // Tier 1 shows or45, tier 5 or49. No other emblem is hidden here, so the layout must start
    // with them hidden.
    show(cc::controlName("or", kFirstEmblem + tier));
    showTierStars(this, kStars);
    show("tb17", tier == 4 || tier == 5);
    setText("tb21", GameData::getTierPower(tier));
}

// The highest tier that was reached decides.
void FormPvpUI::showRewardTips() {
    for (int tier = 1; tier < kTierCount; ++tier) {
        // Each reached tier overwrites the answer of those below it. With tiers 1 and 2 reached
        // and only the receive bit of 2 set, or78 ends up hidden, although tier 1 had just shown
        // it. If none is reached, or78 stays as it was.
        if (rankedPvp().rankRewardBits(tier)) show("or78", !rankedPvp().receiveRewardBits(tier));
    }
}

void FormPvpUI::showUpTips() {
    // Having exactly the price is enough, as it is for the upgrade itself.
    show("or86", GoldMine{rankedPvp().mintLevel()}.getNext().getPrice() <= rankedPvp().pvpCoin());
}

// --- the gold mine

void FormPvpUI::openMint() {
    // A copy, so an upgrade does not change the coins counted here until the mine is opened again.
    // Below level 1 there is nothing to count and no tick starts.
    mine_ = {rankedPvp().mintLevel()};
    if (mine_.level < 1) return;
    schedule(
        kMineTick, [this](float step) { refreshTime(step); }, GoldMine::kPeriodSeconds);
    // The first tick comes only after a whole period, so the coins are worked out at once as well.
    // This must follow schedule(), because a mine that is already full cancels the tick.
    refreshTime(0);
}

void FormPvpUI::refreshTime(float) {
    const int passed = rankedPvp().mintTime.passed();
    // Ends the tick once the full span is exceeded; this last round still works out the coins.
    if (passed > GoldMine::kFullSeconds) unschedule(kMineTick);
    pendingCoins_ = mine_.getCoinsAfter(passed);
    show("or18", pendingCoins_ > 0);
    setText("tb8", pendingCoins_);
}

// Pays the pending coins and starts the mine afresh. The order matters, since openMint()
// recomputes pendingCoins_ from the new time: called before the payment, it would replace the
// amount that is owed. After the first upgrade nothing is pending, so this pays 0 and merely sets
// the mine going.
void FormPvpUI::collect() {
    unschedule(kMineTick);
    if (pendingCoins_ > 0) showFlyCoin();
    const KeyValueStore::Hold together;
    money().plusTempCoinNum(pendingCoins_);
    rankedPvp().setMineCoinCount(pendingCoins_);
    rankedPvp().setMintTime(engine::Clock::seconds());
    openMint();
}

void FormPvpUI::showFlyCoin() {
    const char* burst = pendingCoins_ > kMostCoinsOfSmallBurst ? "gold1" : "gold2";
    addTo("or85", the<cc::ExtendParticleDataManager>().createParticleGroupByName(burst, {}));
}

void FormPvpUI::initMint() {
    // Stays null when the layout has no holder or the spine cannot be made; refreshMint() checks
    // for that.
    mineLook_ = findChildByName("or16") ? cc::Spine::create("kuangshan") : nullptr;
    if (!mineLook_) return;
    addTo("or16", mineLook_);
    mineLook_->setAnimation(0, "stand" + std::to_string(getMineStage()), true);
}

void FormPvpUI::refreshMint() {
    if (!mineLook_) return;
    // The new stage is booked before this runs, so the change is named after the stage before it:
    // on reaching stage 3, "show2" plays once and "stand3" loops.
    mineLook_->setAnimation(0, "show" + std::to_string(getMineStage() - 1), false);
    mineLook_->addAnimation(0, "stand" + std::to_string(getMineStage()), true);
}

// --- the supply pack

void FormPvpUI::offerSupplyPack() {
    PVEDataManager& pvp = rankedPvp();
    if (lastResult().returnMark != gameStateM::kFromPvpChest || pvp.pvp3Win() < kWinsForOffer)
        return;
    const KeyValueStore::Hold together;
    // Comes before the check for a running pack, so the wins are used up even when no new pack
    // begins.
    pvp.setPvp3Win(-kWinsForOffer);
    if (pvp.supplyPack.isOn()) return;
    pvp.supplyPack.begin();
    mapNews().openOver(getFormName(), "supplypack");
}

void FormPvpUI::showSupplyPack() {
    const int seconds = rankedPvp().supplyPack.secondsLeft();
    // At 0 seconds the button goes, and with it this way to the pack's form.
    show("or91", seconds > 0);
    setText("tb23", Tools::toTimeHMS(seconds, kWithHours));
}

}  // namespace zok
