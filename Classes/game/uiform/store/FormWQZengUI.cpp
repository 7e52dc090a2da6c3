/*
 * Grants wingman fragments and closes that gift offer as the form enters.
 */
#include "game/uiform/store/FormWQZengUI.h"

#include "engine/service/KeyValueStore.h"
#include "player/GameData.h"
#include "player/WingmanManager.h"

namespace zok {

namespace {

constexpr int kGift = 100;

}  // namespace

FormWQZengUI::FormWQZengUI(Parameters&& parameters) {
    initWith(std::move(parameters));
    onTap("or4", [this] { close(); });
}

// The grant hangs on entering: a form that is built but not shown brings nothing.
void FormWQZengUI::onEnter() {
    UICustomBase::onEnter();
    const KeyValueStore::Hold together;
    player().setFragment(kWingmanFragments, kGift);
    wingmen().closeGift();
}

}  // namespace zok
