/*
 * Changes jewels into bells in three fixed steps, one for each button. The larger ones pay better:
 * 100 bells a jewel for 1 jewel, 110 for 10 and 120 for 100.
 */
#include "game/uiform/store/FormJewelCBellUI.h"

#include "data/RDMessageBoxData.h"
#include "engine/service/KeyValueStore.h"
#include "player/ECOManager.h"
#include "player/GameData.h"

namespace zok {

namespace {

struct Exchange {
    const char* button;
    int jewels;
    int bells;
};

constexpr Exchange kExchanges[] = {{"or9", 1, 100}, {"or10", 10, 1100}, {"or11", 100, 12000}};

void make(const Exchange& exchange) {
    // A refusal ends the exchange before anything has changed. Past it, the price and the bells go
    // under one Hold, so that they are stored together.
    if (!money().decideJewel(exchange.jewels, true)) return;
    const KeyValueStore::Hold together;
    money().plusJewel(-exchange.jewels);
    player().setCurBellCount(exchange.bells);
    player().setTotalBellCount(exchange.bells);
    player().save(SAVE_BELL_ALL);
    the<RDMessageBoxData>().popUpMessageBox(MessageBoxId::Received);
}

}  // namespace

FormJewelCBellUI::FormJewelCBellUI(Parameters&& parameters) {
    initWith(std::move(parameters));
    money().settleAllTemp();
    closeOnBackKey();
    // Each handler keeps its own copy of its row, so it does not depend on the loop variable.
    for (const Exchange& exchange : kExchanges)
        onTap(exchange.button, [exchange] { make(exchange); });
}

void FormJewelCBellUI::onExit() {
    UICustomBase::onExit();
    forms().callUIRefreshFunctions(true);
}

}  // namespace zok
