/*
 * Sells two kinds of boxes for jewels or coins and opens the owned ones, with the same code for
 * both kinds, driven by the rows of kBoxKinds. A purchase checks the balance, then adds the box
 * and takes the price under one Hold. An opening pops up the form that grants the prizes and takes
 * one box away. After each tap the open buttons are drawn anew from the player's counts.
 */
#include "game/uiform/store/FormBoxUI.h"

#include <algorithm>

#include "engine/service/KeyValueStore.h"
#include "game/uiform/front/MapNews.h"
#include "player/ECOManager.h"
#include "player/GameData.h"

namespace zok {

namespace {

// The member pointers let one function serve both kinds: "owned" reads the count, and "add"
// changes it by a difference, 1 for a purchase and -1 for an opening.
struct BoxKind {
    const char* jewelButton;
    int jewels;
    const char* coinButton;
    int coins;
    const char* openButton;
    const char* emptyLook;  // in its place
    const char* opening;
    SavedMasked BoxRecord::*owned;
    void (BoxRecord::*add)(int count);
};

constexpr BoxKind kBoxKinds[] = {
    {"bt1", 10, "bt3", 20000, "or6", "or8", "box1", &BoxRecord::normalBoxCount,
     &BoxRecord::setNormalBoxCount},
    {"bt2", 25, "bt4", 60000, "or9", "or11", "box2", &BoxRecord::epicBoxCount,
     &BoxRecord::setEpicBoxCount},
};

constexpr int kDebrisForLegendaryPack = 25;
// What a run of taps spends.
constexpr int kMoney = 0;

void buyForJewels(const BoxKind& box) {
    // The check comes before the Hold and before any change, so a refused purchase leaves boxes
    // and jewels as they were.
    if (!money().decideJewel(box.jewels, true)) return;
    const KeyValueStore::Hold together;
    (player().*box.add)(1);
    money().plusJewel(-box.jewels);
}

void buyForCoins(const BoxKind& box) {
    if (!money().decideCoin(box.coins, true)) return;
    const KeyValueStore::Hold together;
    (player().*box.add)(1);
    money().plusCoin(-box.coins);
}

// The opening grants what is in the box. Two quick taps may ask for the last one twice.
void open(const BoxKind& box) {
    if ((player().*box.owned)() < 1) return;
    const KeyValueStore::Hold together;
    // The form comes up before the box is taken: if it fails to, the player keeps the box. The
    // Hold spans both, because the form grants its prizes while it is being built.
    if (!popUp(box.opening)) return;
    player().setOpenBoxCount(1);
    (player().*box.add)(-1);
}

}  // namespace

FormBoxUI::FormBoxUI(Parameters&& parameters) {
    initWith(std::move(parameters));
    money().settleAllTemp();
    offerLegendaryPack();

    for (const BoxKind& box : kBoxKinds) {
        // Makes the handler of one price button. It may keep a reference to the row, as kBoxKinds
        // lives as long as the program, while the function to buy with is copied.
        const auto sell = [this, &box](void (*buy)(const BoxKind&)) {
            return [this, &box, buy] {
                if (taps_.mayGoOnWith(kMoney)) buy(box);
                showOpenButtons();
            };
        };
        onTapPosted(box.jewelButton, sell(buyForJewels));
        onTap(box.coinButton, sell(buyForCoins));
        onTapPosted(box.openButton, [this, &box] {
            open(box);
            taps_.beginAfter(forms().findPopUp(box.opening));
            showOpenButtons();
        });
    }

    keepCurrent({"refershPropC"}, [this] { showOpenButtons(); });
    keepCurrent({"updateStarsUI", "updateCoinUI", "updateJewelUI"}, [this] { showBalances(); });
    showCounts();
    onRefresh([this] { showCounts(); });
    closeOnBackKey();
}

void FormBoxUI::onExit() {
    UICustomBase::onExit();
    forms().callUIRefreshFunctions(true);
}

// Once for each player.
void FormBoxUI::offerLegendaryPack() {
    // With 24 pieces of debris nothing happens, with 25 the offer starts. The flag is cleared
    // under the same Hold that begins the pack, so a later visit does not begin it again.
    if (player().titanDebrisCount() < kDebrisForLegendaryPack || !player().firstShowLPack()) return;
    const KeyValueStore::Hold together;
    player().setFirstShowLPack(false);
    player().legendaryPack.begin();
    // Who meets it has just come to the store, and aims at nothing there yet.
    mapNews().openOver(getFormName(), "2999bao", 0.3f);
}

void FormBoxUI::showBalances() {
    setText("tb19", money().stars());
    setText("tb17", money().getCoin());
    setText("tb18", money().getJewel());
}

void FormBoxUI::showCounts() {
    setText("tb7", player().normalBoxCount());
    setText("tb11", player().epicBoxCount());
    // While a box is being opened its reels tell of the debris.
    const bool isOpening =
        std::any_of(std::begin(kBoxKinds), std::end(kBoxKinds),
                    [](const BoxKind& box) { return forms().isPopUpFormExit(box.opening); });
    // The prizes are in the player's counts before the reels stop, so a new number here would give
    // them away.
    if (!isOpening) setText("tb15", player().titanDebrisCount());
    showOpenButtons();
}

// Of the open button and the look that takes its place exactly one is shown for each kind, so that
// a kind with a count of 0 offers nothing to tap.
void FormBoxUI::showOpenButtons() {
    for (const BoxKind& box : kBoxKinds) {
        const bool isOwned = (player().*box.owned)() > 0;
        show(box.openButton, isOwned);
        show(box.emptyLook, !isOwned);
    }
}

}  // namespace zok
