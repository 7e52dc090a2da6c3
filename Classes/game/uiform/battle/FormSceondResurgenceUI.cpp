/*
 * Sells one more revive for a jewel: it checks the funds, takes the price, counts the revive and
 * reports back.
 */
#include "game/uiform/battle/FormSceondResurgenceUI.h"

#include "player/ECOManager.h"

namespace zok {

namespace {

constexpr int kPrice = 1;  // the layout says it too

}  // namespace

FormSceondResurgenceUI::FormSceondResurgenceUI(Parameters&& parameters) {
    initOffer(std::move(parameters));
    onTapPosted("or2", [this] { reviveForJewel(); });
}

void FormSceondResurgenceUI::reviveForJewel() {
    // A posted tap that arrives while the form closes costs nothing.
    if (isClosing() || !money().decideJewel(kPrice, true)) return;
    money().plusJewel(-kPrice);
    countRevive();
    callBackData();
}

}  // namespace zok
