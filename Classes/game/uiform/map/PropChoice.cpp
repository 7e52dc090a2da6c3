/*
 * Checks and pays for the ticked props. isAllCanChecked has to succeed before take, which doesn't
 * look at the coins again; what take draws from the stock or buys is noted in the escrow, from
 * which addProsCount returns it.
 */
#include "game/uiform/map/PropChoice.h"

#include "engine/service/KeyValueStore.h"
#include "player/ECOManager.h"
#include "player/Escrow.h"
#include "player/GameData.h"

namespace zok {

bool PropChoice::costsNothing(int kind) {
    return !player().getPropsRecords(kind) || player().getPropCount(kind) > 0;
}

bool PropChoice::needsBuying(int slot) const {
    return slotChecked[slot] && !costsNothing(kKinds[slot]);
}

bool PropChoice::isAllCanChecked() const {
    int sum = 0;
    for (int slot = 0; slot < int(kKinds.size()); ++slot) {
        if (needsBuying(slot)) sum += prices[slot];
    }
    money().settleAllTemp();
    return sum <= money().getCoin();
}

void PropChoice::take() const {
    const KeyValueStore::Hold together;
    for (int slot = 0; slot < int(kKinds.size()); ++slot) takeSlot(slot);
}

void PropChoice::takeSlot(int slot) const {
    GameData& data = player();
    // Ticks and prices go by slot, stock and escrow by kind: slot 4 holds kind 2.
    const int kind = kKinds[slot];
    data.setPropType(kind, slotChecked[slot]);
    // A kind that is free today is selected without payment and stays out of the escrow.
    if (!slotChecked[slot] || !data.getPropsRecords(kind)) return;

    if (needsBuying(slot)) {
        data.setAccBuyPropCount(1);
        data.setBuyPropCount(1);
        money().plusCoin(-prices[slot]);
    } else {
        data.setPropCount(kind, -1);
    }
    escrow().addProp(kind);
}

void PropChoice::addProsCount() {
    escrow().returnProps();
}

}  // namespace zok
