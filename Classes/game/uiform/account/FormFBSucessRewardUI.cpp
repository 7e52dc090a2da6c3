/*
 * Pays the jewels on a tap, provided the first login is still unrewarded.
 */
#include "game/uiform/account/FormFBSucessRewardUI.h"

#include "engine/service/KeyValueStore.h"
#include "player/ECOManager.h"
#include "player/GameData.h"

namespace zok {

namespace {

constexpr int kJewels = 20;  // the layout says it too

}  // namespace

FormFBSucessRewardUI::FormFBSucessRewardUI(Parameters&& parameters) {
    initWith(std::move(parameters));
    onTapPosted("or3", [] {
        // The mark is cleared along with the payment, so further taps pay nothing.
        if (!player().isFirstLoginFB()) return;
        const engine::KeyValueStore::Hold together;
        money().plusTempJewelNum(kJewels);
        player().setIsFirstLoginFB();
    });
}

}  // namespace zok
