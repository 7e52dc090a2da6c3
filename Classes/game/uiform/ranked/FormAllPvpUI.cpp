/*
 * Binds the menu's two ways into a match each time the form is entered. The ranked one is bound
 * for everyone, the live one only when the player's live flag is set, and both go through a helper
 * that reports the event before it opens the next form.
 */
#include "game/uiform/ranked/FormAllPvpUI.h"

#include "game/uiform/map/MapProgress.h"
#include "game/uiform/ranked/RankedForms.h"
#include "player/GameData.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace zok {

namespace {

constexpr int kAdvisedLevel = 21;

void enter(const char* event, const char* form) {
    ZokSDK::trackEvent(event, "");
    popUp(form);
}

}  // namespace

FormAllPvpUI::FormAllPvpUI(Parameters&& parameters) {
    initWith(std::move(parameters));
}

void FormAllPvpUI::onEnter() {
    UICustomBase::onEnter();
    initUI();
    initECO();
}

void FormAllPvpUI::initUI() {
    onTapPosted("bt3", [this] { close(); });
    onTapPosted("or9", [] { enter("pvp1v5_enter", "pvp_zhu"); });
    // A highest level of 20 still shows or16; from 21 on it is hidden.
    show("or16", player().highestLevel() < kAdvisedLevel);
    if (!player().livePvp) return;
    hide("or14");
    onTapPosted("or10", [] { enter("pvp1v1_enter", "pvpjieshao"); });
}

void FormAllPvpUI::initECO() {
    setText("tb1", getShownLevel());
    followCoins(this, "tb2");
    followJewels(this, "tb3");
}

}  // namespace zok
