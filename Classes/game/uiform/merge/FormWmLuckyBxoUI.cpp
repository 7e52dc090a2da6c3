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

struct FormWmLuckyBxoUI::Draw {
    const char* button;
    const char* priceLabel;
    bign (MergeRecord::*price)() const;
    void (MergeRecord::*count)();
    const char* animation;
    const char* result;
};

namespace {

constexpr FormWmLuckyBxoUI::Draw kDraws[] = {
    {"or4", "tb9", &MergeRecord::get1DrawPrice, &MergeRecord::set1DrawCount, "yichou", "danchou"},
    {"or5", "tb10", &MergeRecord::get10DrawPrice, &MergeRecord::set10DrawCount, "shichou",
     "10chou"},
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

    for (const Draw& draw : kDraws) onTapPosted(draw.button, [this, &draw] { drawLuckyBox(draw); });
    for (const auto& [button, wingman] : kWingmenForSale) {
        onTap(button, [wingman = wingman] { buyBestWingman(wingman); });
    }
    onBackKey([this] {
        if (!drawing_) closeWithOutAction();
    });
    onRefresh("LuckyBoxSpine", [this] {
        initUI();
        if (!drawing_) initBoxSpine();
    });
}

void FormWmLuckyBxoUI::initUI() {
    setText("tb11", merge::coinText(wingmen().wingmanCoin()));
    for (const Draw& draw : kDraws) {
        setText(draw.priceLabel, merge::coinText((wingmen().*draw.price)()));
    }
}

void FormWmLuckyBxoUI::initBoxSpine() {
    UIBase* holder = findChildByName("or3");
    if (!holder) return;
    if (box_) box_->removeFromParent();
    box_ = cc::Spine::create("wqchoujiang");
    if (!box_) return;
    holder->addChild(box_, kBoxZ);
    box_->setAnimation(0, "stand", true);
}

void FormWmLuckyBxoUI::drawLuckyBox(const Draw& draw) {
    if (drawing_ || isClosing()) return;
    const bign price = (wingmen().*draw.price)();
    if (!merge::canAfford(price)) return void(popUp("coinbugou"));

    setDrawing(true);
    wingmen().subWingmanCoin(price);
    (wingmen().*draw.count)();
    merge::playOnce(box_, draw.animation, [this, &draw] {
        setDrawing(false);
        popUp(draw.result);
    });
}

void FormWmLuckyBxoUI::setDrawing(bool drawing) {
    drawing_ = drawing;
    for (const char* button : {"or4", "or5", "bt1"}) allowTaps(button, !drawing);
}

void FormWmLuckyBxoUI::buyBestWingman(int wingman) {
    if (!money().decideJewel(kWingmanJewels, true)) return;
    const KeyValueStore::Hold together;
    money().plusJewel(-kWingmanJewels);
    lucky::grantWingman(wingman, 1);
    the<RDMessageBoxData>().popUpMessageBox(MessageBoxId::Received);
}

}  // namespace zok
