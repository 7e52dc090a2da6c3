/*
 * Fills the battle form and keeps it current. initUI() looks the controls up, initUIinfo() sets
 * the fire bar and the wave label and leaves callbacks in the player data, and through these later
 * changes of level and wave arrive. useProp() then shows the buttons of the props taken along; a
 * tap comes back to spendProp(), which charges the prop, hides its button and lets the plane use
 * it. What the form lacks is passed over.
 */
#include "game/layer/BattleHud.h"

#include <algorithm>
#include <iterator>

#include "fightServer/PVEDataManager.h"
#include "game/layer/GameLayer.h"
#include "game/layer/TutorialLevels.h"
#include "game/stage/dungeon/DungeonManager.h"
#include "nodes/models/Player.h"
#include "nodes/models/PlayerM.h"
#include "player/GameData.h"
#include "zokCore/component/MultiLanguageManager.h"
#include "zokCore/component/UIManager.h"
#include "zokCore/component/ui/UIButton.h"
#include "zokCore/component/ui/UILabelBase.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace zok {

namespace {

constexpr int kFireCells = 9;
// One above the nine cells: this level shows as a caption, with the cells hidden.
constexpr int kSuperFire = 10;
constexpr int kStartingFire = 3;
constexpr uint8_t kDimmed = 100;

// These are indices into both `kProps` and `propButtons_`, so all three must keep the same order.
enum { kShieldButton, kBombButton, kSuperPowerButton };
constexpr struct {
    int prop;
    const char* button;
    const char* icons[2];
    int dimsAlso;
    void (Player::*use)();
    const char* event;
} kProps[] = {
    {GameData::kShieldProp,
     "or6",
     {"or10", "or14"},
     kSuperPowerButton,
     &Player::showAccShieldEffect,
     "shield_select"},
    {GameData::kBombProp, "or7", {"or11", "or15"}, kBombButton, &Player::useBomb, "bomb_select"},
    {GameData::kSuperPowerProp,
     "or16",
     {"or18", "or17"},
     kShieldButton,
     &Player::useSuperPower,
     "superpower_select"},
};

constexpr const char* kPauseButton = "bt1";
constexpr const char* kLifeIcons[] = {"or19", "or20", "or21", "or22", "or23", "or69"};

bool isMode(GameData::GameMode mode) {
    return player().gameMode == mode;
}

int currentPlaneLimit() {
    return player().levelLimit(the<PlayerM>().curPlaneId);
}

// The first of a kind is free each day.
void chargeProp(int prop) {
    // Asked before the record is written below; the other way round, the free one would be charged
    // too.
    if (player().getPropsRecords(prop)) player().setPropCount(prop, -1);
    player().setPropsRecord(prop);
    player().setBuyPropCount(1);
}

void reportTaughtWave(int levelId, int wave) {
    if (!player().hasNewPlayer() || !isLevelStillTaught(levelId)) return;
    ZokSDK::trackEvent("new_user_level_up",
                       "level, level_" + std::to_string(levelId) + "_wave_" + std::to_string(wave));
}

}  // namespace

BattleHud::BattleHud(GameLayer& layer) : layer_(layer) {}

BattleHud::~BattleHud() = default;

// --- controls

cc::UIBase* BattleHud::findForm() {
    return forms().getFormByName<cc::UIBase*>(kFormName, 0);
}

void BattleHud::initUI() {
    form_ = findForm();
    scoreLabel_ = label("tb23");
    // One takes the other's place, so nothing is shown unless the form has both.
    if (control("tb8") && control("or68")) show(isMode(GameData::kPvpMode) ? "or68" : "tb8", true);

    const bool hasAreas = control("or6") && control("or16");
    for (size_t i = 0; i < propButtons_.size(); ++i) {
        PropButton& prop = propButtons_[i];
        prop.button = control(kProps[i].button);
        prop.icons = {control(kProps[i].icons[0]), control(kProps[i].icons[1])};
        if (!prop.button || !hasAreas) continue;

        const Size size = prop.button->getBoundingBox().size;
        // The node's origin serves as the middle of the area: for a button of 80 by 60 at (400,
        // 100) the corner is (360, 70). It is worked out once, so a button that moved later would
        // keep its old area.
        const Vec2 middle = prop.button->convertToWorldSpace({});
        prop.area = {middle - size.middle(), size};
    }
}

cc::UIBase* BattleHud::control(const std::string& name) const {
    return form_ ? form_->findChildByName(name) : nullptr;
}

cc::UILabelBase* BattleHud::label(const std::string& name) const {
    return dynamic_cast<cc::UILabelBase*>(control(name));
}

void BattleHud::show(const std::string& name, bool visible) const {
    if (form_) form_->show(name, visible);
}

bool BattleHud::hasButtonUnder(const Touch* touch) const {
    const auto isUnder = [&](const char* name) {
        auto* button = dynamic_cast<cc::UIButton*>(control(name));
        return button && button->canBePressedBy(touch);
    };
    // A control that is missing or is no button counts as not touched, and the finger is then free
    // to steer.
    return isUnder(kPauseButton) ||
           std::any_of(std::begin(kProps), std::end(kProps),
                       [&](const auto& prop) { return isUnder(prop.button); });
}

void BattleHud::hidePauseButton() {
    show(kPauseButton, false);
}

void BattleHud::disablePauseButton() {
    if (cc::UIBase* button = control(kPauseButton)) button->setEnableUserTouch(false);
}

void BattleHud::initUIinfo() {
    initFireBar();
    initWaveLabel();
}

// --- the fire bar

void BattleHud::initFireBar() {
    cc::UILabelBase* caption = label(GameLayer::isPvpMode() ? "tb38" : "tb5");
    if (!caption) return;

    const int limit = fireLimit();
    // A boss battle spends no power prop here. The plane's level counts from 0 and the bar from 1,
    // hence the + 1; without a plane the bar is filled to the limit.
    if (isMode(GameData::kBossMode)) {
        const Player* plane = layer_.getPlayer();
        showFireLimit(plane ? plane->getFireLevel() + 1 : limit, limit);
        player().powerWaveCallback = life_.guard([caption](int level) {
            showFireLevel(*caption, level,
                          player().flyingTrialPlane ? kFireCells : currentPlaneLimit());
        });
        return;
    }

    // Has to agree with GameLayer::startingFireBonus(), which counts from 0 and so starts at 2.
    // With the prop and a rank above 3 the bar shows 5 and the plane gets 4.
    int fire = kStartingFire;
    if (spendPowerProp()) ++fire;
    if (rankedPvp().pvpRank() > 3) ++fire;
    showFireLimit(fire, limit);
    player().powerWaveCallback =
        life_.guard([this, caption](int level) { followFireLevel(*caption, level); });
}

// All nine cells are open on level 0 of the normal mode, and for a trial plane as long as the
// current plane is the one being flown.
int BattleHud::fireLimit() const {
    const bool isTrialFlight = isMode(GameData::kNormalMode) && layer_.getLevelId() == 0;
    const bool isTrialPlane =
        player().flyingTrialPlane && the<PlayerM>().curPlaneId == layer_.getPlaneId();
    return isTrialFlight || isTrialPlane ? kFireCells : currentPlaneLimit();
}

bool BattleHud::spendPowerProp() {
    constexpr int kProp = GameData::kPowerProp;
    GameData& data = player();
    // A plane limited to three cells has no room for the extra one, so the prop stays unspent.
    if (!data.getPropType(kProp) || data.levelLimit(layer_.getPlaneId()) <= kStartingFire) {
        return false;
    }

    data.setPropType(kProp, false);
    const bool isFree = !data.getPropsRecords(kProp);
    // The exchange is only reached when the use is not free, so a free use leaves `propInUse` as
    // it was.
    const bool isPaid = !isFree && std::exchange(data.propInUse[kProp], false);
    if (isFree || isPaid) {
        chargeProp(kProp);
        ZokSDK::trackEvent("power_select", "");
    }
    // Tells that the extra level applies, even if nothing was charged.
    return true;
}

void BattleHud::followFireLevel(cc::UILabelBase& caption, int level) {
    const bool isTaught = player().flyingTrialPlane && isMode(GameData::kNormalMode) &&
                          isLevelStillTaught(layer_.getLevelId());
    const int limit = isTaught ? kFireCells : fireLimit();
    showFireLevel(caption, level, limit);

    Player* plane = layer_.getPlayer();
    // Only at exactly nine of nine: neither a plane with a lower limit nor the super level gets
    // here.
    if (plane && level == kFireCells && limit == kFireCells) plane->showMaxPowerSpine();
}

void BattleHud::showFireLevel(cc::UILabelBase& caption, int level, int limit) {
    // Runs at every change, so the caption also goes away when the level falls back from 10.
    caption.setVisible(level == kSuperFire);
    if (level != kSuperFire) return showFireLimit(level, limit);

    const bool isChinese = the<cc::MultiLanguageManager>().getCurrentLanguageTag() == "cn";
    caption.setString(isChinese ? "超级暴走" : "SMAX");
    showFireLimit(0, 0);
}

// Finds the form itself, being static. Fire 4 of limit 7 shows cells 25 to 31 for the limit and 35
// to 38 for the fire; the rest of both rows is hidden, so the bar can shrink as well as grow.
void BattleHud::showFireLimit(int fire, int limit) {
    cc::UIBase* form = findForm();
    if (!form) return;
    const int firstLimitCell = GameLayer::isPvpMode() ? 89 : 25;
    const int firstFireCell = GameLayer::isPvpMode() ? 98 : 35;
    for (int cell = 0; cell < kFireCells; ++cell) {
        form->show(cc::controlName("or", firstLimitCell + cell), cell < limit);
        form->show(cc::controlName("or", firstFireCell + cell), cell < fire);
    }
}

// --- the wave

void BattleHud::initWaveLabel() {
    cc::UILabelBase* waves = label("tb6");
    if (!waves) return;
    if (isMode(GameData::kBossMode)) return waves->setString(1);

    const bool isLive = GameLayer::isPvpMode();
    if (isLive) {
        show("or88", true);
        show("or2", false);
    }
    // These two modes show the bare wave number, without a total.
    if (isLive || isMode(GameData::kEndlessMode)) {
        waves->setString(0);
        player().waveCallback = life_.guard([waves](int wave) { waves->setString(wave); });
        return;
    }

    const std::string ofAll = "/" + std::to_string(the<DungeonManager>().getNormalTotalWave());
    waves->setString("0" + ofAll);
    // With 12 waves in all, the third shows as "3/12". The listener of the ranked match is looked
    // up at each wave, so it may be set after this call.
    player().waveCallback = life_.guard([this, waves, ofAll](int wave) {
        waves->setString(std::to_string(wave) + ofAll);
        if (isMode(GameData::kNormalMode)) reportTaughtWave(layer_.getLevelId(), wave);
        if (whenRankedWaveBegins) whenRankedWaveBegins();
    });
}

// --- props

void BattleHud::useProp() {
    for (size_t i = 0; i < propButtons_.size(); ++i) {
        if (!propButtons_[i].button || !player().getPropType(kProps[i].prop)) continue;
        propButtons_[i].button->setVisible(true);
        const auto spend = life_.guard([this](int button) { spendProp(button); });
        // The form exists here, because the button was found through it.
        form_->onTapPosted(kProps[i].button, [spend, i] { spend(static_cast<int>(i)); });
    }
}

void BattleHud::spendProp(size_t button) {
    // The finger may lift after the last hit, and use it after the revive.
    Player* plane = layer_.getPlayer();
    if (layer_.isDecided() || !plane || plane->hasDie()) return;
    const int prop = kProps[button].prop;
    chargeProp(prop);
    // Hidden and unmarked before the use, so the prop works once; without its mark,
    // dimPropsUnder() also skips it.
    propButtons_[button].button->setVisible(false);
    player().setPropType(prop, false);

    // Read before the call: GCC 12's sanitizer loses the index of a table inside one.
    const auto use = kProps[button].use;
    (plane->*use)();
    ZokSDK::trackEvent(kProps[button].event, "");
}

void BattleHud::dimPropsUnder(Vec2 plane) {
    const auto setOpacity = [this](size_t button, uint8_t opacity) {
        for (cc::UIBase* icon : propButtons_[button].icons) {
            // Needed for the button named by `dimsAlso`, whose icons the loop may not have
            // checked.
            if (icon) icon->setOpacity(opacity);
        }
    };
    for (size_t i = 0; i < propButtons_.size(); ++i) {
        const PropButton& prop = propButtons_[i];
        if (!prop.button || !prop.icons[0] || !prop.icons[1]) continue;
        if (!player().getPropType(kProps[i].prop)) continue;

        const bool covered = prop.area.contains(plane);
        // Written in every frame, so the button is opaque again as soon as the plane has left it.
        setOpacity(i, covered ? kDimmed : 255);
        if (covered) setOpacity(kProps[i].dimsAlso, kDimmed);
    }
}

// --- lives and score

void BattleHud::showEndlessLifeRemian() {
    for (const char* icon : kLifeIcons) {
        if (!control(icon)) return;
    }
    const int icons = static_cast<int>(std::size(kLifeIcons));
    const int spare = player().battleLifeCount;
    // Shows one icon more than the spare lives: 2 light the first three, 5 all six. From 6 on none
    // is shown, nor when the count is below 0.
    for (int i = 0; i < icons; ++i) show(kLifeIcons[i], i <= spare && spare < icons);
}

// Kinds other than 0 and 1 add nothing and only redraw. Without the label the score is not counted
// at all.
void BattleHud::showJewelScore(int kind) {
    if (!scoreLabel_) return;
    if (kind == 0) player().battleScore += 100;
    if (kind == 1) player().battleScore += 1000;
    scoreLabel_->setString(player().battleScore);
}

}  // namespace zok
