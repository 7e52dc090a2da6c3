/*
 * Pays from a tap on "bt1".
 */
#include "game/uiform/common/FormMoneyUI.h"

#include "player/ECOManager.h"

namespace zok {

FormMoneyUI::FormMoneyUI(Parameters&& parameters) {
    initWith(std::move(parameters));
    // Read once, so the amount shown and the amount paid stay equal.
    const int coins = money().lastRewardCoins;
    setText("tb2", coins);
    onTap("bt1", [this, coins] {
        postTask([coins] { money().plusTempCoinNum(coins); });
        forms().callUIRefreshFunctions(true);
    });
}

}  // namespace zok
