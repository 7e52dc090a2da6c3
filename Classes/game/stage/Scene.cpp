/*
 * Scrolls an editor scene by lowering its own y, and brings in objects as that y passes the values
 * in activeYs_. init() sorts the enabled objects into rows, and update() walks these from the
 * highest down. A camera stops both through waitingCamera_ until onEnemyDie() has emptied
 * cameraRemaining_, and then the dungeon is asked for its next wave. Deaths are kept as a flag in
 * the shared scene data, so that a camera reached later can tell which of its enemies are already
 * gone.
 */
#include "game/stage/Scene.h"

#include <algorithm>
#include <cmath>

#include "core/FlagEx.h"
#include "engine/scene/Director.h"
#include "game/bullet/BulletManager.h"
#include "game/layer/GameLayer.h"
#include "game/layer/GameManager.h"
#include "game/stage/Boss.h"
#include "game/stage/Lair.h"
#include "game/stage/Monster.h"
#include "game/stage/dungeon/DungeonManager.h"
#include "nodes/models/AttackManager.h"
#include "nodes/models/Player.h"
#include "nodes/models/ShapeManager.h"
#include "player/GameData.h"
#include "zokCore/component/editorData/SceneDataManager.h"

namespace zok {

namespace {

// What a class of objects is, by its AI id.
constexpr int kCameraAi = 3;
constexpr int kEnemyAi = 57;
constexpr int kScriptClassFlag = 4;

// The flags of an object.
constexpr int kEnabled = 0x2;
constexpr int kAlwaysLogic = 0x4;
constexpr int kLogicOnScreen = 0x8;
constexpr int kDead = 0x40;

constexpr int kBeforeBoss = 4;

cc::SceneDataManager& sceneData() {
    return the<cc::SceneDataManager>();
}

int read(int object, int field) {
    return sceneData().getObjectBaseInfo(object, field);
}

bool hasFlags(int object, int mask) {
    return FlagEx::checkFlag(read(object, field::kFlags), mask);
}

int aiOf(int object) {
    return sceneData().getObjectClassAIID(read(object, field::kClass));
}

// True when that was the last one of the list.
bool removeLast(std::vector<int>& objects, int object) {
    const auto found = std::find(objects.begin(), objects.end(), object);
    // An object that is not in the list gives false even when the list is empty, so reporting it
    // twice does not finish a camera twice.
    if (found == objects.end()) return false;
    objects.erase(found);
    return objects.empty();
}

}  // namespace

Scene* Scene::create(ScenesM* scenesM) {
    Scene* scene = engine::autoreleased(new Scene(scenesM));
    scene->init();
    return scene;
}

Scene::Scene(ScenesM* scenesM) : scenesM_(scenesM), sceneId_(scenesM->sceneId) {
    // Comes before init() schedules the update, which is meant to run on the battle clock.
    battleClock().registerNodeUseCustomSchedulerAndActionManager(this);
}

Scene::~Scene() = default;

bool Scene::init() {
    setAnchorPoint({0, 0});
    // Centres the strip: a window 1,080 wide puts it at x -180.
    setPositionX((Director::get().getWinSize().width - ScenesM::kWidth) / 2);
    for (int object = 0; object < sceneData().getObjectCount(); ++object) {
        if (hasFlags(object, kEnabled)) enterObject(object);
    }
    for (const auto& row : activeMap_) activeYs_.push_back(row.first);
    // The map yields its keys lowest first, but the scene's y falls, so the rows are needed the
    // other way round.
    std::sort(activeYs_.begin(), activeYs_.end(), biggerThan);
    scheduleUpdate();
    return true;
}

int Scene::getWindowHeight() {
    return int(std::ceil(Director::get().getWinSize().height));
}

void Scene::enterObject(int object) {
    // The scene's y at which the object meets the window's top. With a window of 1,920 and kY at
    // 19,000, the object lies 200 above the scene's bottom, so its row is 1,720.
    const int row = getWindowHeight() - (getHeight() - read(object, field::kY));
    if (aiOf(object) == kCameraAi) activeMap_[row].push_back(object);
    if (aiOf(object) != kEnemyAi) return;

    // A spawn offset of 300 moves that row from 1,720 to 1,420, which the scene reaches 300 points
    // later.
    activeMap_[row - read(object, field::kSpawnOffset)].push_back(object);
    const int camera = read(object, field::kCamera);
    if (camera != -1) cameraMap_[camera].push_back(object);
}

// --- scrolling

void Scene::update(float) {
    // No rows are brought in during the wait either, since they depend on the scroll.
    if (waitingCamera_) return;
    // The scroll ends when the strip's upper edge has come down to the window's top.
    if (getPositionY() + float(getHeight()) >= Director::get().getWinSize().height) {
        setPositionY(getPositionY() - speed_);
    }
    // One frame may pass several rows. Those already passed still come in after a camera among
    // them has begun to wait.
    while (activeYIndex_ < activeYs_.size() && getPositionY() <= float(activeYs_[activeYIndex_])) {
        // The index moves on before the row's objects are handled, so a row is not brought in
        // again if one of them ends the call.
        for (const int object : activeMap_[activeYs_[activeYIndex_++]]) {
            if (aiOf(object) == kEnemyAi) {
                activateEnemy(object);
            } else if (!reachCamera(object)) {
                // The next wave may have replaced this scene, so nothing of it may be touched from
                // here on.
                return;
            }
        }
    }
}

void Scene::stopSpeed() {
    unscheduleUpdate();
}

void Scene::resumeSpeed() {
    scheduleUpdate();
}

bool Scene::reachCamera(int camera) {
    curCamera_ = camera;
    cameraRemaining_ = cameraMap_[camera];
    // Decided before the dead are taken out. A camera without enemies does not wait and only
    // applies its settings; one whose two enemies both died earlier counts as waiting with nobody
    // left, and starts the next wave at once.
    waitingCamera_ = !cameraRemaining_.empty();
    cameraRemaining_.erase(std::remove_if(cameraRemaining_.begin(), cameraRemaining_.end(),
                                          [](int enemy) { return hasFlags(enemy, kDead); }),
                           cameraRemaining_.end());
    if (waitingCamera_ && cameraRemaining_.empty()) {
        onLinkedEnemyAllDie();
        return false;
    }
    const Player* plane = GameLayer::currentPlayer();
    // A sprinting plane keeps its own speeds, so the camera's settings are passed over.
    if (plane && !plane->isSprinting()) applyCameraSettings(camera);
    return true;
}

void Scene::applyCameraSettings(int camera) {
    if (read(camera, field::kMapSpeedAtOnce) == 1) {
        GameLayer::getCurrent()->setMapSpeed(read(camera, field::kMapSpeed));
    }
    // A value of 250 makes 2.5 points a frame.
    if (const int speed = read(camera, field::kScrollSpeed); speed != -1) {
        speed_ = float(speed * 0.01);
    }
    // Here and below, 0 leaves the attack manager's count as it is.
    if (const int frames = read(camera, field::kResyncFrames)) {
        the<AttackManager>().setFrameCount(frames);
    }
    if (const int value = read(camera, field::kResyncValue)) {
        the<AttackManager>().setTargetFrameCount(value);
    }
}

void Scene::activateEnemy(int index) {
    const StageObject object(index);
    const BulletEmitterGroupM* record = the<BulletManager>().getGroup(object[field::kGroup]);
    GameLayer* layer = GameLayer::getCurrent();
    if (!record || !layer) return;

    GameObject* enemy = nullptr;
    // The boss test comes first, so an object marked as both boss and lair becomes a boss.
    if (isBoss(index)) {
        enemy = Boss::create(record, object);
    } else if (isLair(index)) {
        // Lairs are also kept here so that pauseLair() and resumeLair() can reach them; other
        // enemies are held by the battle layer alone.
        enemy = lairs_.emplace_back(Lair::create(record, object)).get();
    } else {
        enemy = Monster::create(record, object);
    }
    const float top = Director::get().getWinSize().height - battleClock().offset.height / 2 - 30;
    // The enemy joins the battle layer, not this node, so the scene's x is added, while the height
    // is counted from the window's top and not from the scene.
    enemy->setPosition(getPositionX() + float(object[field::kX]),
                       top + float(object[field::kSpawnOffset]));
    layer->addChild(enemy, GameObject::kDepth);
    if (object[field::kCamera] > 0) linkedActive_.push_back(index);
}

// --- the start of a wave

void Scene::setEnemyActiveBeginY(int y) {
    // The rows are sorted highest first, so this finds the first one still to come: with rows
    // 1,700, 900 and 200 and a y of 1,000, the index becomes 1. If all rows lie above y, the index
    // stays as it was.
    const auto first =
        std::find_if(activeYs_.begin(), activeYs_.end(), [y](int row) { return row <= y; });
    if (first != activeYs_.end()) activeYIndex_ = size_t(first - activeYs_.begin());
}

void Scene::resetActiveInfo() {
    for (int object = 0; object < sceneData().getObjectCount(); ++object) {
        sceneData().setObjectBaseInfo(object, field::kFlags,
                                      FlagEx::clearFlag(read(object, field::kFlags), kDead));
    }
}

// --- enemies

void Scene::onEnemyDie(int object) {
    // The flag comes first, so that a camera not yet reached will find this enemy dead.
    sceneData().setObjectBaseInfo(object, field::kFlags, read(object, field::kFlags) | kDead);

    const int camera = read(object, field::kCamera);
    // The boss is announced when no enemy that has come in for a camera is left, whichever camera
    // it belonged to; the camera of the last one decides.
    if (removeLast(linkedActive_, object) && read(camera, field::kResyncFrames) == kBeforeBoss) {
        player().pendingBossId = camera;
        player().bossPending = true;
    }
    // Must stay last, since the next wave may replace this scene.
    if (removeLast(cameraRemaining_, object)) onLinkedEnemyAllDie();
}

void Scene::onLinkedEnemyAllDie() {
    waitingCamera_ = false;
    GameLayer* layer = GameLayer::getCurrent();
    const Player* plane = GameLayer::currentPlayer();
    // Cameras with 1 in this field have set the map speed on arrival; those with 0 set it here.
    if (layer && !(plane && plane->isSprinting()) &&
        read(curCamera_, field::kMapSpeedAtOnce) == 0) {
        layer->setMapSpeed(read(curCamera_, field::kMapSpeed));
    }
    the<DungeonManager>().nextWave();
}

void Scene::pauseLair() {
    for (const auto& lair : lairs_) lair->pause();
}

void Scene::resumeLair() {
    for (const auto& lair : lairs_) lair->resume();
}

void Scene::removeLair(Lair* lair) {
    lairs_.erase(std::remove(lairs_.begin(), lairs_.end(), lair), lairs_.end());
}

// --- objects

bool Scene::isBoss(int object) const {
    // The field says the opposite of the question: 0 marks a boss.
    return read(object, field::kNoBoss) == 0;
}

bool Scene::isLair(int object) const {
    return read(object, field::kLair) != 0;
}

bool Scene::isScriptObject(int object) const {
    return FlagEx::checkFlag(sceneData().getObjectClassFlag(read(object, field::kClass)),
                             kScriptClassFlag);
}

bool Scene::isObjectDoLogic(int object) const {
    // Objects outside the script classes count as running while this scene has a child with their
    // index as its tag.
    if (!isScriptObject(object)) return getObject(object) != nullptr;
    if (hasFlags(object, kEnabled | kAlwaysLogic)) return true;
    // The scene's own position is added to turn the editor position into one that can be held
    // against the screen.
    return hasFlags(object, kEnabled | kLogicOnScreen) &&
           the<ShapeManager>().getScreenRect().contains(getPosition() + getEditorPosition(object));
}

Vec2 Scene::getEditorPosition(int object) const {
    // The editor counts y down from the top and nodes count it up, so a kY of 19,000 becomes 200.
    return {float(read(object, field::kX)), float(scenesM_->height - read(object, field::kY))};
}

Vec2 Scene::getObjectPosition(int object) const {
    const Node* node = getObject(object);
    // Without a node the object is taken to be where the editor placed it.
    return node ? node->getPosition() : getEditorPosition(object);
}

Rect Scene::getObjectActiveBox(int object) const {
    const auto edge = [object](int field) { return float(read(object, field)); };
    // In the editor's downward y the bottom edge has the larger value. A box from 100 to 180 gets
    // its lower corner at 19,020 and a height of 80.
    const Vec2 corner = GameLayer::getBattlePoint(
        *this, {edge(field::kBoxLeft), float(getHeight()) - edge(field::kBoxBottom)});
    return {corner.x, corner.y, edge(field::kBoxRight) - edge(field::kBoxLeft),
            edge(field::kBoxBottom) - edge(field::kBoxTop)};
}

}  // namespace zok
