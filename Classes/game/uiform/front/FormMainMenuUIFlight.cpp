// The flight of waiting coins and jewels into the top bar of the main menu.

#include "game/uiform/common/CurrencyFlight.h"
#include "game/uiform/front/FormMainMenuUI.h"
#include "player/ECOManager.h"

namespace zok {

void FormMainMenuUI::update(float) {
    if (flyRunning_ || forms().isPopUpFormExit()) return;
    if (money().getTempCoinNum() <= 0 && money().getTempJewelNum() <= 0) return;
    flyRunning_ = true;
    showFlyEffec();
}

void FormMainMenuUI::showFlyEffec() {
    constexpr int kIconDepth = 100;
    constexpr float kShiftBesideOther = 50;
    UIBase* topBar = findChildByName("or7");
    UIBase* coinIcon = findChildByName("or11");
    UIBase* jewelIcon = findChildByName("or12");
    if (!topBar || !coinIcon || !jewelIcon) return;

    const bool hasCoins = money().getTempCoinNum() > 0, hasJewels = money().getTempJewelNum() > 0;
    const float shift = hasCoins && hasJewels ? kShiftBesideOther : 0;
    if (hasCoins) {
        flyCoins({topBar, kIconDepth, coinIcon->getPosition(), -shift}, [this] {
            money().resetTempCoinNum();
            flyRunning_ = false;
        });
    }
    if (hasJewels) {
        flyJewels({topBar, kIconDepth, jewelIcon->getPosition(), shift, !hasCoins}, [this] {
            money().resetTempJewelNum();
            flyRunning_ = false;
        });
    }
}

}  // namespace zok
