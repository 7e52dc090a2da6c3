/*
 * Shows the coins and jewels, kept up to date by their two events, and leads to the shop from both
 * "or27" and "or28". The constructor only fits the bar "or47", if the layout has one; the rest is
 * set up in onEnter().
 */
#include "game/uiform/store/FormLuckyAndBox.h"

#include "game/uiform/store/FormShop.h"
#include "platform/ADs.h"
#include "player/ECOManager.h"

namespace zok {

FormLuckyAndBox::FormLuckyAndBox(Parameters&& parameters) {
    initWith(std::move(parameters));
    if (UIBase* bar = findChildByName("or47")) ADs::fullScreenUI(bar);
}

void FormLuckyAndBox::onEnter() {
    UICustomBase::onEnter();
    initUI();
}

void FormLuckyAndBox::initUI() {
    keepCurrent({"updateCoinUI", "updateJewelUI"}, [this] { showBalances(); });
    for (const char* button : {"or27", "or28"}) onTap(button, FormShop::popUpWithBackButton);
}

void FormLuckyAndBox::showBalances() {
    setText("tb9", money().getCoin());
    setText("tb8", money().getJewel());
}

}  // namespace zok
