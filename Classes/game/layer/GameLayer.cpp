// The start of a battle and its frame.
#include "game/layer/GameLayer.h"

#include <cstdlib>
#include <set>

#include "core/SoundManager.h"
#include "core/Tools.h"
#include "engine/action/ActionManager.h"
#include "engine/action/Composites.h"
#include "engine/action/Instants.h"
#include "engine/action/Moves.h"
#include "engine/input/EventDispatcher.h"
#include "engine/scene/ColorLayer.h"
#include "engine/scene/Director.h"
#include "fightServer/PVEDataManager.h"
#include "fightServer/PVPManager.h"
#include "game/layer/BattleHud.h"
#include "game/layer/GameManager.h"
#include "game/layer/LiveStandings.h"
#include "game/layer/RankedStandings.h"
#include "game/layer/TutorialLevels.h"
#include "game/map/Map.h"
#include "game/stage/Scene.h"
#include "game/stage/dungeon/DungeonManager.h"
#include "game/stage/script/ScriptLanguage.h"
#include "game/stage/script/ScriptRunner.h"
#include "nodes/models/AttackManager.h"
#include "nodes/models/Player.h"
#include "player/GameData.h"
#include "zokCore/component/UIManager.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace zok {

namespace {

constexpr const char* kScriptFile = "Scene/script.bin";
constexpr float kPlaneScale = 0.6f;
// How far the backdrop and the red flash reach beyond the window's sides. No shake throws the
// picture further.
constexpr float kShakeRoom = 10;

}  // namespace

// The battle that getBattlePoint() measures against. The next layer may take this over before the
// old one is gone, so the destructor clears it only if it is still its own.
GameLayer* GameLayer::current_ = nullptr;

// Narrower than the game mode: a ranked match also runs in `kPvpMode` but gives false here.
bool GameLayer::isPvpMode() {
    return player().gameMode == GameData::kPvpMode && liveRoom().pvpKind == PVPManager::kLiveMatch;
}

// Takes the layer's own shift out again, so a shaken picture does not move the point: with the
// layer at (4, 0), a node seen at (104, 200) lies at (100, 200). Without a battle the screen point
// is returned.
Vec2 GameLayer::getBattlePoint(const Node& node, Vec2 point) {
    const Vec2 onScreen = node.convertToWorldSpace(point);
    return current_ ? onScreen - current_->getPosition() : onScreen;
}

// Both standings take the HUD by reference, so it has to be built before them.
GameLayer::GameLayer()
    : scenes_(std::make_unique<ScenesM>()),
      hud_(std::make_unique<BattleHud>(*this)),
      ranked_(std::make_unique<RankedStandings>(*this, *hud_)),
      live_(std::make_unique<LiveStandings>(*this, *hud_)) {
    current_ = this;
    activeTouchEvent();
    battleClock().registerNodeUseCustomSchedulerAndActionManager(this);
    battleClock().resumeAllGameAction();
}

GameLayer::~GameLayer() {
    resumeAllActions();
    // What follows may already belong to the next battle.
    if (current_ != this) return;
    current_ = nullptr;

    // They would go on looking at this battle's nodes.
    the<AttackManager>().pauseLoop();
    the<ScriptRunner>().pauseLoop();
    GameData& data = player();
    data.waveCallback = nullptr;
    data.powerWaveCallback = nullptr;
    if (data.gameMode == GameData::kBossMode && data.firstCompeteBoss()) data.setFirstCompeteBoss();
    // The clock outlives this layer, so a pause or another pace would carry over into what comes
    // next.
    battleClock().resumeAllGameAction();
    battleClock().setFrameRate(kFramesPerSecond);
}

// --- start

bool GameLayer::init() {
    levelId_ = currentLevelId();
    hud_->initUI();
    const Size window = Director::get().getWinSize();
    // Its alpha of 0 keeps it unseen at first. In a window 640 wide it measures 660 and reaches
    // from -10 to 650.
    hurtOverlay_ =
        ColorLayer::create({255, 0, 0, 0}, {window.width + 2 * kShakeRoom, window.height});
    hurtOverlay_->setPositionX(-kShakeRoom);
    addChild(hurtOverlay_, kHurtDepth);

    if (levelId_ == 1 && isLevelStillTaught(1)) {
        waitForTeach();
    } else {
        if (isLevelStillTaught(levelId_)) hud_->hidePauseButton();
        startBattle();
    }
    startMode();
    // Frames also run while the lesson form is still open, when there is no plane, scene or map
    // yet; hence the null tests in update() and clearFieldForBoss().
    scheduleUpdate();
    return true;
}

void GameLayer::waitForTeach() {
    cc::UIBase* teach = forms().popUpFormByName("teach", false);
    player().skipSignInPopup = true;
    const auto start = [this] {
        hud_->hidePauseButton();
        startBattle();
    };
    // Without the form nothing would ever report its closing, so the battle starts at once.
    if (!teach) return start();
    // The form also leaves when the whole scene does, which is after this layer.
    teach->exiting += life_.guard([this, start](cc::UIBase*) {
        if (isRunning()) start();
    });
}

// The order matters: gameBegin() needs the scene, readSkies() needs scene and map, and the HUD
// needs the plane. The HUD also spends the power prop, which initHero() must have read before.
void GameLayer::startBattle() {
    preloadSceneM();
    gameBegin();
    readSkies();
    hud_->initUIinfo();
    hud_->useProp();
    showEndlessLifeRemian();
}

// The stage scripts bring them in while the plane flies.
void GameLayer::readSkies() {
    // A set, so that a scene found twice is read once.
    std::set<int> scenes = the<DungeonManager>().findFirstScenes();
    scenes.insert(scene_->getSceneId());
    for (const int scene : scenes) {
        Script script;
        script.loadScene(kScriptFile, scene);
        for (const int layer : script.findValuesOf(script::kShowBackdropItem)) {
            map_->readMapItem(layer);
        }
    }
}

void GameLayer::startMode() {
    switch (player().gameMode) {
        case GameData::kNormalMode:
            return SoundManager::playMusic(Tools::canHappen(50, 100)
                                               ? SoundManager::kLevelMusic
                                               : SoundManager::kOtherLevelMusic);
        case GameData::kBossMode:
            return SoundManager::playMusic(SoundManager::kBossMusic);
        case GameData::kEndlessMode:
            showEndlessLifeRemian();
            return SoundManager::playMusic(SoundManager::kEndlessMusic);
        case GameData::kPvpMode:
            if (!hud_->hasScoreLabel()) return;
            SoundManager::playMusic(SoundManager::kPvpMusic);
            hud_->hidePauseButton();
            return isPvpMode() ? live_->start() : ranked_->start();
    }
}

void GameLayer::preloadSceneM() {
    buildScene(0);
    // Stands still until gameBegin() has made the map, the scripts and the plane.
    scene_->pause();
}

void GameLayer::buildScene(int index) {
    scenes_->load(index);
    scene_ = Scene::create(scenes_.get());
    addChild(scene_, kStageDepth);
}

void GameLayer::gameBegin() {
    ZokSDK::trackEvent("level_start");
    initMap();
    initGlobelData();
    initHero();
    resume();
    if (scene_) scene_->resume();
}

void GameLayer::initMap() {
    // Picks map 2 or 3.
    map_ = Map::create(std::rand() % 2 + 2);
    // In a window 640 wide this is 1.03125: a picture as wide as the window grows to 660, which
    // leaves 10 to spare on each side once it is moved left.
    map_->setScale(1 + 2 * kShakeRoom / Director::get().getWinSize().width);
    map_->setPositionX(-kShakeRoom);
    addChild(map_, kBackdropDepth);
}

void GameLayer::initGlobelData() {
    // Between the waves of a boss they stay.
    player().triggerFlags = {};
    // Index 0 matches the scene that preloadSceneM() built; replaceScene() keeps the two in step
    // for later ones.
    the<ScriptRunner>().loadScript(kScriptFile, 0);
    the<ScriptRunner>().startLoopWithScene(scene_);
    the<AttackManager>().startLoop();
    the<AttackManager>().reset();
}

void GameLayer::initHero() {
    GameData& data = player();
    // An index of 0 means that no other plane was chosen, and `planeId_` stays as it is.
    if (data.curPlaneShipIndex != 0) planeId_ = data.curPlaneShipIndex;
    // Worked out before level 0 sets the index below, so the showcase plane does not make this a
    // trial by itself.
    data.flyingTrialPlane = data.curPlaneShipIndex != 0 || isBattleALesson();
    if (levelId_ == 0) {
        planeId_ = data.showcasePlaneId;
        data.setCurPlaneShipIndex(planeId_);
    }
    if (!addPlane(planeId_, startingFireBonus(), 0)) return;

    // The last nudge tells the emitters where they have arrived.
    const auto nudge = [plane = player_] {
        plane->setPosition(plane->getPosition() + Vec2(0, 0.1f));
    };
    // The plane enters from the lower edge, where addPlane() put it, and takes 1.5 seconds to its
    // height. The nudge may hold a bare pointer, because the action runs on that same plane.
    player_->runAction(Sequence::create(
        {MoveTo::create(1.5f, {player_->getPositionX(), kPlaneHeight}), CallFunc::create(nudge)}));
}

// Levels count from 0 here, so a boss battle's limit of 7 gives 6. It must run before
// BattleHud::initUIinfo(), which clears the mark of the power prop.
int GameLayer::startingFireBonus() const {
    const int limit = player().levelLimit(planeId_);
    if (player().gameMode == GameData::kBossMode) return limit - 1;
    int bonus = 2;
    if (player().getPropType(GameData::kPowerProp) && limit > 3) ++bonus;
    if (rankedPvp().pvpRank() > 3) ++bonus;
    return bonus;
}

bool GameLayer::addPlane(int planeId, int fireLevel, float y) {
    Player* plane = Player::create(planeId, false, fireLevel, true);
    // Tested before the old plane is touched, so a failure leaves that one in play.
    if (!plane) return false;
    if (player_) {
        // Taken off the targets before it leaves the tree, so that no collision pass meets a plane
        // that is gone.
        AttackManager::tryRemoveAttackable(player_);
        player_->removeFromParent();
    }
    player_ = plane;
    plane->setScale(kPlaneScale);
    plane->setPosition(Director::get().getWinSize().width / 2, y);
    addChild(plane, kPlaneDepth);
    return true;
}

// --- while it runs

void GameLayer::update(float) {
    // Once the battle has ended, the plane is free to leave the screen.
    if (player_ && !ended_) player_->keepOnScreen();
    clearFieldForBoss();
    hud_->dimPropsUnder(player_ ? player_->getPosition() : Vec2());
    if (player().gameMode != GameData::kPvpMode) return;
    isPvpMode() ? live_->update() : ranked_->update();
}

// Waits, frame by frame, until the scene confirms the pending boss. The mark is dropped then, so
// the field is cleared once for each boss.
void GameLayer::clearFieldForBoss() {
    GameData& data = player();
    if (!scene_ || !data.bossPending || !scene_->isBoss(data.pendingBossId)) return;
    data.bossPending = false;
    the<AttackManager>().clearEnemyBullets(false);
    the<AttackManager>().clearAllEnemys();
}

// Changes the stage and its scripts under a running battle; map and plane stay. The scene is built
// first, because the script loop is handed the new one.
void GameLayer::replaceScene(int index) {
    if (scene_) scene_->removeFromParent();
    buildScene(index);
    ScriptRunner& scripts = the<ScriptRunner>();
    scripts.loadScript(kScriptFile, index);
    scripts.startLoopWithScene(scene_);
    // Started anew, the collision pass comes after the new scene in every frame.
    the<AttackManager>().pauseLoop();

    // What a death or the end has stopped stays so.
    if (!ended_) the<AttackManager>().startLoop();
    if (ended_ || (player_ && player_->hasDie())) scene_->stopSpeed();
    if (scriptsAreOver_ || victoryWaits_) scripts.pauseLoop();
}

void GameLayer::activeTouchEvent() {
    // Called again, it would otherwise leave two listeners, and each drag would count twice.
    removeTouchEvent();
    touchListener_ = TouchListener::createFor(this);
    // A cancelled touch must end the drag too. The handler is copied, so this has to come after
    // createFor() has set it.
    touchListener_->onTouchCancelled = touchListener_->onTouchEnded;
    // A thumb may lie on the glass before the battle has begun.
    touchListener_->setTakesLateTouches(true);
    getEventDispatcher()->addListener(touchListener_.get(), this);
}

void GameLayer::removeTouchEvent() {
    if (touchListener_) getEventDispatcher()->removeListener(touchListener_.get());
    touchListener_ = nullptr;
}

bool GameLayer::hasLivingPlane() const {
    return player_ && !player_->hasDie();
}

bool GameLayer::onTouchBegan(Touch* touch, Event*) {
    // A late touch presses no button, so it may steer from anywhere.
    if (!touch->isLate() && hud_->hasButtonUnder(touch)) return false;
    if (hasLivingPlane()) player_->onMouseDragBegin();
    // The touch is taken even while no plane lives, so its later moves reach a plane that has come
    // back.
    return true;
}

void GameLayer::onTouchMoved(Touch* touch, Event*) {
    // Both must hold: a pause without a form does not stop the finger from steering.
    const bool isFormInTheWay = battleClock().isPaused() && forms().isPopUpFormExit();
    // Passes on how far the finger went, not where it is, so the plane does not jump to it.
    if (hasLivingPlane() && !isFormInTheWay) player_->onMouseDraged(touch->getDelta());
}

void GameLayer::onTouchEnded(Touch*, Event*) {
    if (hasLivingPlane()) player_->onMouseDragEnded();
}

void GameLayer::setEndlessLife(int lives) {
    endlessLives_ = lives;
    showEndlessLifeRemian();
}

void GameLayer::showEndlessLifeRemian() {
    hud_->showEndlessLifeRemian();
}

void GameLayer::showJewelScore(int kind) {
    hud_->showJewelScore(kind);
}

}  // namespace zok
