/*
 * Shows the mine's present level beside the next one and sells that next one. Level and coins live
 * in PVEDataManager, and getMine() builds a fresh GoldMine from the level at each call, so running
 * initUI() after a purchase is enough to show the new state. The lobby learns of a purchase
 * through broadcasts, and of the form's end through a general refresh.
 */
#include "game/uiform/ranked/FormPvpMineUI.h"

#include "engine/base/Clock.h"
#include "engine/service/KeyValueStore.h"
#include "fightServer/PVEDataManager.h"
#include "game/uiform/ranked/GoldMine.h"
#include "zokCore/component/baseAniplayer/Spine.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace zok {

namespace {

GoldMine getMine() {
    return {rankedPvp().mintLevel()};
}

}  // namespace

FormPvpMineUI::FormPvpMineUI(Parameters&& parameters) {
    initWith(std::move(parameters));
    closeOnBackKey();
    onTapPosted("or3", [this] { upgrade(); });
    initUI();
}

void FormPvpMineUI::initUI() {
    nowStage();
    nextStage();
}

void FormPvpMineUI::nowStage() {
    setText("tb3", getMine().getCapacity());
    setText("tb15", getMine().getProduction());
    setText("tb9", getMine().getNext().getPrice());
}

void FormPvpMineUI::nextStage() {
    setText("tb4", getMine().getNext().getCapacity());
    setText("tb16", getMine().getNext().getProduction());
}

void FormPvpMineUI::upgrade() {
    PVEDataManager& pvp = rankedPvp();
    // Taken before the level is raised; price and level below must be those of the level being
    // bought.
    const GoldMine next = getMine().getNext();
    if (next.getPrice() > pvp.pvpCoin()) return void(popUp("pvp_lvup"));

    // Read before the purchase is booked, because the comparison further down needs the old stage.
    const int stageBefore = GoldMine::getStage(pvp.upgradeMintCount());
    const KeyValueStore::Hold together;
    pvp.setMintLevel();
    pvp.plusPvpCoin(-next.getPrice());
    // The first level starts the mine's clock; later ones leave it running here.
    if (next.level == 1) pvp.setMintTime(engine::Clock::seconds());
    pvp.setUpdateMintC();
    initUI();
    showUpdate();

    if (GoldMine::getStage(pvp.upgradeMintCount()) != stageBefore) {
        close();
        broadcastPosted("mintUpgrade");
    }
    // The lobby answers by collecting what is pending and then opening the mine again at the new
    // level.
    if (ZokSDK::isNetworkConnected()) broadcastPosted("mintCoin");
}

void FormPvpMineUI::showUpdate() {
    UIBase* holder = findChildByName("or17");
    if (!holder) return;
    // Made at the first upgrade and replayed after that. The end of each run hides the holder, so
    // it has to be shown again before the next one.
    if (!effect_) {
        effect_ = cc::Spine::create("jinbihuode");
        if (!effect_) return;
        holder->addChild(effect_, 100);
        effect_->setCompleteListener([this](auto*) { hide("or17"); });
    }
    show("or17");
    effect_->setAnimation(0, "power_up", false);
}

void FormPvpMineUI::onExit() {
    UICustomBase::onExit();
    forms().callUIRefreshFunctions(true);
}

}  // namespace zok
