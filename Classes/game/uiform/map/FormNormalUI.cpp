/*
 * Runs the level map page. Entering it sets the map switch from heroModeActive in the player data,
 * builds the landscape of that map, fills the panel, starts the flight of newly won stars and
 * registers the refreshes that redo parts of this later. The landscape has to stand before getStar
 * runs, because the stars set out from a level on it. Switching maps replaces the landscape, so
 * landscape_ may be null when its holder or the new map is missing, and its users here test it
 * first.
 */
#include "game/uiform/map/FormNormalUI.h"

#include "core/SoundManager.h"
#include "engine/input/EventDispatcher.h"
#include "game/uiform/map/LevelItem.h"
#include "game/uiform/map/LevelLandscape.h"
#include "game/uiform/map/MapProgress.h"
#include "platform/ADs.h"
#include "player/GameData.h"
#include "zokCore/component/teach/TeachManager.h"
#include "zokCore/component/ui/UICheckBox.h"

namespace zok {

namespace {

constexpr int kLandscapeDepth = 10;

}  // namespace

FormNormalUI::FormNormalUI(Parameters&& parameters) {
    initWith(std::move(parameters));
    if (UIBase* panel = findChildByName("or4")) ADs::fullScreenUI(panel);

    if (auto* mapSwitch = findChildByName<cc::UICheckBox*>("or23")) {
        mapSwitch->changed += [this, mapSwitch](UIBase*) {
            // A checked box stands for the normal map, hence the negation. The state is read at
            // the click, while the switch itself waits for the posted task.
            postTask([this, toHeroMap = !mapSwitch->isChecked()] { switchMap(toHeroMap); });
        };
    }
    listenToDigitKeys();
    scheduleUpdate();
}

void FormNormalUI::onEnter() {
    UICustomBase::onEnter();
    player().leavingBattle = false;
    player().skipSignInPopup = player().signInCheckSoon = false;
    ::SoundManager::playMusic(::SoundManager::kTitleMusic);
    normalAndHeroMode();
    initInfo();

    refreshSmallUI();
    showFbInfo();
    keepCurrent({"UpgradeStarInfo"}, [this] { doStarBtnLogic(); });
    onRefresh(kShowCurrentLevel, [this] { showCurrentLevel(); });
}

void FormNormalUI::initInfo() {
    buildLandscape();
    initUIInfo();
    getStar();
    initUFO();
    initShowView();
    showRedPoint();
    createRedPointAction();

    onRefresh("tPackG", [this] { initShowView(); });
    onRefresh("RewardAD_JewelAD", [this] { postTask([this] { grantUfoJewels(); }); });
    onRefresh([this] {
        // A new day brings back the UFO, and may begin or end the battle pass.
        initUFO();
        showPass();
        showRedPoint();
    });
}

void FormNormalUI::update(float) {
    popPlaneGift();
    // Repeated each frame, so the map takes touches again in the first frame after a tutorial has
    // ended.
    if (landscape_ && !tutorials().isRunning()) landscape_->setTouchEnable(true);
}

// --- the two maps

void FormNormalUI::normalAndHeroMode() {
    if (auto* mapSwitch = findChildByName<cc::UICheckBox*>("or23")) {
        mapSwitch->setVisible(canSwitchMaps());
        // Set without the callback, or showing the stored mode would itself count as a switch and
        // rebuild the map.
        mapSwitch->setCheckedWithoutChangeCallFunc(!player().heroModeActive);
    }
    showMapName();
}

void FormNormalUI::switchMap(bool toHeroMap) {
    // The mode is stored first because showMapName reads it back from the player data.
    player().setIsHeroMode(toHeroMap);
    player().heroModeActive = toHeroMap;
    showMapName();
    buildLandscape();
    popUp(toHeroMap ? "plan_b" : "plan_a");
}

void FormNormalUI::showMapName() {
    const bool isHeroMap = player().heroModeActive;
    show("tb15", isHeroMap);
    show("tb16", !isHeroMap);
    setState("or2", isHeroMap ? 1 : 0);
}

void FormNormalUI::buildLandscape() {
    // The pointer is cleared before the node goes, so an early return below leaves null and no
    // dangling landscape.
    if (landscape_) std::exchange(landscape_, nullptr)->removeFromParent();
    UIBase* holder = findChildByName("or3");
    if (!holder) return;
    landscape_ = LevelLandscape::create();
    if (landscape_) holder->addChild(landscape_, kLandscapeDepth);
}

void FormNormalUI::showCurrentLevel() {
    if (!landscape_) return;
    landscape_->centreOnProgress();
    while (UIBase* former = findChildByName("or12")) dropElement(former);
    // By now no element is called or12 any more; if the level is not on this map, none is
    // recorded.
    if (LevelItem* current = landscape_->findLevel(progressLevel())) {
        recordElement(current->getVisual());
    }
}

// For whoever writes tutorials: a digit starts the one of its number.
void FormNormalUI::listenToDigitKeys() {
    constexpr int kDigitZeroKey = 76;
    KeyListener* listener = KeyListener::create();
    listener->onKeyReleased = [this](int key, Event*) {
        // Keys 76 to 85 give the digits 0 to 9, so key 79 starts tutorial 3.
        const int digit = key - kDigitZeroKey;
        if (digit < 0 || digit > 9) return;
        showCurrentLevel();
        tutorials().runTeachByIndex(digit);
    };
    getEventDispatcher()->addListener(listener, this);
}

}  // namespace zok
