/*
 * Takes 50 jewels, then tells the battle pass by broadcast to skip the level and, after that, to
 * refresh its rows.
 */
#include "game/uiform/modes/FormfiftyJewelUI.h"

#include "engine/service/KeyValueStore.h"
#include "game/uiform/modes/FormBattlePassUI.h"
#include "player/ECOManager.h"

namespace zok {

FormfiftyJewelUI::FormfiftyJewelUI(Parameters&& parameters) {
    initWith(std::move(parameters));
    // Settles waiting amounts first, so that jewels still on their way count towards the price.
    money().settleAllTemp();
    onTap("bt1", [this] { close(); });
    onTap("or4", [this] { buyLevel(); });
}

void FormfiftyJewelUI::buyLevel() {
    constexpr int kPrice = 50;
    // A refusal ends here with nothing taken and the form still open.
    if (!money().decideJewel(kPrice, true)) return;
    const KeyValueStore::Hold together;
    money().plusJewel(-kPrice);
    broadcast(FormBattlePassUI::kSkipLevel);
    broadcast(FormBattlePassUI::kRefreshRows);
    close();
}

}  // namespace zok
