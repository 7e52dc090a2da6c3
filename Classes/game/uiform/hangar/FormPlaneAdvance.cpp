/*
 * Shows one wingman, raises its level and puts it on a wing. The wingman is taken from
 * hangarPlaneId on entering, and all that is drawn or paid afterwards goes by that copy.
 * getPrice() decides both what refreshUI() shows and what upgrade() takes, so the two cannot
 * disagree. After an upgrade the card redraws itself and broadcasts "upgradeui"; after a choice of
 * wing it closes and broadcasts "UpgradeModeChange", which turns the hangar to its planes.
 */
#include "game/uiform/hangar/FormPlaneAdvance.h"

#include "data/RDMessageBoxData.h"
#include "data/WingmanTables.h"
#include "engine/service/KeyValueStore.h"
#include "game/uiform/common/Tutorials.h"
#include "game/uiform/hangar/HangarItems.h"
#include "player/ECOManager.h"
#include "player/GameData.h"
#include "player/WingmanManager.h"

namespace zok {

namespace {

constexpr int kTutorial = 17;
constexpr size_t kUpgrades = 10;  // from level 1 to 11

}  // namespace

FormPlaneAdvance::FormPlaneAdvance(Parameters&& parameters) {
    initWith(std::move(parameters));
}

void FormPlaneAdvance::onEnter() {
    HangarForm::onEnter();
    money().settleAllTemp();
    // While the hangar lists wingmen, this field holds a wingman's number in spite of its name.
    wingman_ = player().hangarPlaneId;
    initUI();
    // It ends with the wings, of which the left one opens first.
    if (isLeftSlotOpen()) showTutorialOnce(kTutorial);
}

void FormPlaneAdvance::initUI() {
    setText("tb2", the<RDWingmanIDData>().getWingmanName(wingman_));
    addModel("or6", createWingmanPicture(wingman_));
    decorate("or6");
    showSlots();
    showRedPoint();
    refreshUI();

    // After the first drawing, the red point changes only with this broadcast; refreshUI() leaves
    // it alone.
    onRefresh("UpgradeWingmanUpgrade", [this] { showRedPoint(); });
    onTapPosted("or9", [this] { upgrade(); });
    onTap("bt1", [this] { close(); });
    onTap("bt2", [this] {
        wingmen().setLeftWingmanID(wingman_);
        leaveEquipped();
    });
    onTap("bt3", [this] {
        if (!isRightSlotOpen()) return postTask([] { popUp("comingsoon"); });
        wingmen().setRightWingmanID(wingman_);
        leaveEquipped();
    });
}

// --- the places beside the plane

void FormPlaneAdvance::showSlots() {
    const bool isLeft = wingmen().leftWingmanId() == wingman_;
    show("tb11", isLeft);
    show("tb7", !isLeft);
    show("leftLock", !isLeftSlotOpen());
    allowTaps("bt2", isLeftSlotOpen() && !isLeft);

    const bool isRight = wingmen().rightWingmanId() == wingman_;
    show("tb13", !isRightSlotOpen());
    show("tb12", isRightSlotOpen() && isRight);
    show("tb8", isRightSlotOpen() && !isRight);
    show("rightLock", !isRightSlotOpen());
    // Unlike the left button, this one takes taps while its place is locked, as its handler then
    // answers with "comingsoon".
    allowTaps("bt3", !isRight);
}

void FormPlaneAdvance::leaveEquipped() {
    close();
    broadcastPosted("UpgradeModeChange");
}

// --- its level

std::optional<FormPlaneAdvance::Price> FormPlaneAdvance::getPrice() const {
    // The lists are indexed by level - 1: level 1 reads entry 0 and level 10 entry 9, while level
    // 11 gives step 10 and so no price. A level of 0 would wrap to a huge step and be turned away
    // by the same test.
    const std::vector<int> fragments = the<RDWingmanIDData>().getUpgradeCount(wingman_);
    const std::vector<int> coins = the<RDWingmanIDData>().getUpgradeCost(wingman_);
    const auto step = static_cast<size_t>(wingmen().wingmanLevelLimit(wingman_) - 1);
    if (step >= kUpgrades || step >= fragments.size() || step >= coins.size()) return std::nullopt;
    return Price{fragments[step], coins[step]};
}

void FormPlaneAdvance::refreshUI() {
    const std::optional<Price> price = getPrice();
    setText("tb3", levelMark(wingmen().wingmanLevelLimit(wingman_)));
    show("or4", price.has_value());
    show("or9", price.has_value());
    show("or13", !price);
    if (!price) return;

    showFragments("tb5", "or10", player().getWingmanFragments(wingman_), price->fragments);
    setText("tb6", price->coins);
}

void FormPlaneAdvance::showRedPoint() {
    show("or14", player().isWingManCanUpgrade(wingman_));
}

void FormPlaneAdvance::upgrade() {
    const std::optional<Price> price = getPrice();
    if (!price) return;
    if (player().getWingmanFragments(wingman_) < price->fragments) {
        return the<RDMessageBoxData>().popUpMessageBox(MessageBoxId::NeedWingmanFragments);
    }
    if (!money().decideCoin(price->coins, true)) return;

    // Lives to the end of the method, around the level, the fragments and the coins of one
    // purchase. The price was read before, because getPrice() goes by the level that changes here.
    const engine::KeyValueStore::Hold together;
    wingmen().setWingmanLevelLimit(wingman_, -1);
    player().spendWingmanFragments(wingman_, price->fragments);
    money().plusCoin(-price->coins);

    showValueSpine();
    refreshUI();
    broadcastPosted("upgradeui");
}

void FormPlaneAdvance::showValueSpine() {
    playBurst("or10", kFragmentBurst);
}

}  // namespace zok
