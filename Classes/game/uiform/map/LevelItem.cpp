/*
 * Shows one level of the map in the look that the player's progress gives it, and turns a tap into
 * a battle. Init builds the controls once; setLevelId then refreshes visibility, look and number,
 * so an item can be used again for another level. A tap goes through choose to prepareBattle,
 * which hands the level to the battle plan.
 */
#include "game/uiform/map/LevelItem.h"

#include "core/Constants.h"
#include "game/uiform/common/BattlePlan.h"
#include "game/uiform/common/FormModeTips.h"
#include "game/uiform/front/MapNews.h"
#include "game/uiform/map/MapProgress.h"
#include "player/GameData.h"

namespace zok {

namespace {

constexpr int kFirstNumberLabel = 9, kLastNumberLabel = 14;

}  // namespace

bool LevelItem::init() {
    visual_ = forms().createUIControlByName<cc::UIBase*>("battle", "or12", true);
    if (!visual_) return false;
    visual_->setDesignPosition({});
    addChild(visual_);
    visual_->onTapPosted("bt6", [this] { choose(); });
    return true;
}

void LevelItem::setLevelId(int level) {
    levelId_ = level;
    fillBlockInfo();
}

void LevelItem::fillBlockInfo() {
    const int progress = progressLevel();
    const bool exists = levelId_ <= kLastLevel;
    setVisible(exists);
    visual_->show("bt6", exists && levelId_ <= progress);

    const auto showLook = [this](const char* usual, const char* special, bool shown) {
        visual_->show(usual, shown && !isSpecialLevel(levelId_));
        visual_->show(special, shown && isSpecialLevel(levelId_));
    };
    // With progress 8, level 7 shows or13, level 8 or18 and level 12 or16, since 8 and 12 are
    // special levels.
    showLook("or13", "or14", levelId_ < progress);
    showLook("or17", "or18", levelId_ == progress);
    showLook("or15", "or16", levelId_ > progress);
    visual_->show("or21", levelId_ < progress && !player().heroModeActive);
    for (int label = kFirstNumberLabel; label <= kLastNumberLabel; ++label) {
        visual_->setText(cc::controlName("tb", label), levelId_);
    }
}

void LevelItem::choose() {
    // In hero mode a level above kLastHeroLevel gets a tip instead of a battle.
    if (levelId_ <= kLastHeroLevel || !player().heroModeActive) return prepareBattle(levelId_);
    if (auto* tips = popUp<FormModeTips>("plan_tips")) tips->showInfo(false);
}

void LevelItem::prepareBattle(int level) {
    // Asked first, so that a refusal leaves the sign-in flag and the battle plan untouched.
    if (!mapNews().letPass(level)) return;
    player().skipSignInPopup = true;
    battlePlan().prepare(BattleChoice::level(level));
}

}  // namespace zok
