/*
 * Grants the day's gift while the form is being built, so that creating it is already the claim.
 */
#include "game/uiform/store/FormVIPRewardUI.h"

#include "engine/service/KeyValueStore.h"
#include "player/ECOManager.h"
#include "player/GameData.h"

namespace zok {

namespace {

constexpr int kJewels = 10;

}  // namespace

FormVIPRewardUI::FormVIPRewardUI(Parameters&& parameters) {
    initWith(std::move(parameters));
    // Keeps the box and the jewels together in the store.
    const engine::KeyValueStore::Hold together;
    player().setDailyRewardPending(false);
    player().setNormalBoxCount(1);
    if (!findChildByName("tb2")) return;
    money().plusTempJewelNum(kJewels);
    setText("tb2", "+" + std::to_string(kJewels));
}

}  // namespace zok
