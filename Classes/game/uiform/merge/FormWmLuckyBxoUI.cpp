/*
 * Sells lucky draws for merge coins and wingmen for jewels. A draw is paid and granted at once in
 * drawLuckyBox(); the box then plays its animation, and the result form opens when that ends.
 * drawing_ covers the time between: it blocks further draws, the back key, the box's restart and
 * the balance label. FormWingmanUI reads it through isDrawing() to hold back its own coin label.
 */
#include "game/uiform/merge/FormWmLuckyBxoUI.h"

#include "data/RDMessageBoxData.h"
#include "engine/service/KeyValueStore.h"
#include "game/uiform/merge/LuckyDraw.h"
#include "game/uiform/merge/MergeGame.h"
#include "game/uiform/merge/MergeWords.h"
#include "player/ECOManager.h"
#include "player/WingmanManager.h"
#include "zokCore/component/baseAniplayer/Spine.h"

namespace zok {

// Ties a button to its price label, its kind of draw, the box animation and the form that shows
// the result.
struct FormWmLuckyBxoUI::DrawButton {
    const char* name;
    const char* priceLabel;
    lucky::Draws draws;
    const char* animation;
    const char* result;
};

namespace {

constexpr FormWmLuckyBxoUI::DrawButton kDrawButtons[] = {
    {"or4", "tb9", lucky::Draws::kOne, "yichou", "danchou"},
    {"or5", "tb10", lucky::Draws::kTen, "shichou", "10chou"},
};

constexpr std::pair<const char*, int> kWingmenForSale[] = {{"or9", 6}, {"or10", 7}, {"or11", 8}};
constexpr int kWingmanJewels = 250;
constexpr int kBoxZ = 100;

}  // namespace

FormWmLuckyBxoUI::FormWmLuckyBxoUI(Parameters&& parameters) {
    initWith(std::move(parameters));
    money().settleAllTemp();
    initUI();
    initBoxSpine();

    for (const DrawButton& button : kDrawButtons) {
        // The handler refers to the table entry itself, which lives as long as the program.
        onTapPosted(button.name, [this, &button] { drawLuckyBox(button); });
    }
    for (const auto& [button, wingman] : kWingmenForSale) {
        // The copy in the capture is needed because a structured binding can't be captured by name
        // before C++20.
        onTap(button, [wingman = wingman] { buyBestWingman(wingman); });
    }
    onBackKey([this] {
        if (!drawing_) closeWithOutAction();
    });
    // Sent by the result forms on a tap. If a new draw has begun meanwhile, its animation must not
    // be replaced.
    onRefresh("LuckyBoxSpine", [this] {
        if (!drawing_) initBoxSpine();
    });
    onRefresh([this] {
        // The balance would tell what the draw has won.
        if (!drawing_) initUI();
    });
}

void FormWmLuckyBxoUI::initUI() {
    setText("tb11", merge::coinText(wingmen().wingmanCoin()));
    for (const DrawButton& button : kDrawButtons) {
        setText(button.priceLabel, merge::coinText(lucky::getPrice(button.draws)));
    }
}

void FormWmLuckyBxoUI::initBoxSpine() {
    UIBase* holder = findChildByName("or3");
    if (!holder) return;
    // The old box is replaced by a new one, which puts it back to its looping idle state. If
    // creation fails, box_ is null and not left pointing at the removed one.
    if (box_) box_->removeFromParent();
    box_ = cc::Spine::create("wqchoujiang");
    if (!box_) return;
    holder->addChild(box_, kBoxZ);
    box_->setAnimation(0, "stand", true);
}

void FormWmLuckyBxoUI::drawLuckyBox(const DrawButton& button) {
    // The tap arrives posted, so the form may have begun to close or to draw since the finger came
    // down.
    if (drawing_ || isClosing()) return;
    if (!merge::canAfford(lucky::getPrice(button.draws))) return void(popUp("coinbugou"));

    // Set before the draw, which changes the balance: a refresh from here on would otherwise give
    // the result away.
    setDrawing(true);
    lucky::draw(button.draws);
    merge::playOnce(box_, button.animation, [this, &button] {
        // The flag is cleared first, because the general refresh at the end skips the balance
        // while it is set.
        setDrawing(false);
        popUp(button.result);
        forms().callUIRefreshFunctions(true);
    });
}

void FormWmLuckyBxoUI::setDrawing(bool drawing) {
    drawing_ = drawing;
    // Both draw buttons and bt1 are locked and released together.
    for (const char* button : {"or4", "or5", "bt1"}) allowTaps(button, !drawing);
}

void FormWmLuckyBxoUI::buyBestWingman(int wingman) {
    // Fingers reach the button through the answer to the last purchase.
    if (forms().isPopUpFormExit("tan_tips1")) return;
    // If the jewels don't suffice or the purchase is refused, nothing has been changed yet.
    if (!money().decideJewel(kWingmanJewels, true)) return;
    const KeyValueStore::Hold together;
    money().plusJewel(-kWingmanJewels);
    // A locked wingman is unlocked; for one already owned the same price brings one card.
    lucky::grantWingman(wingman, 1);
    the<RDMessageBoxData>().popUpMessageBox(MessageBoxId::Received);
}

}  // namespace zok
