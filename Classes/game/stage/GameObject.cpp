/*
 * Runs an enemy of a stage from its entry to its death or its way out of the window. Entering sets
 * the scale and the hit points from the stage object and registers the enemy with the
 * AttackManager; update removes it once it has moved too far out. Death scatters the body, counts
 * the kill and may leave a power-up. The stage object's fields steer nearly each of these steps,
 * and most methods allow for an enemy without a main emitter. The AI and the jewels are tools that
 * Boss calls.
 */
#include "game/stage/GameObject.h"

#include <algorithm>

#include "core/Tools.h"
#include "data/StageTables.h"
#include "engine/base/MainThread.h"
#include "engine/input/EventDispatcher.h"
#include "game/layer/GameLayer.h"
#include "game/stage/BuffItem.h"
#include "game/stage/Diamond.h"
#include "game/stage/Scene.h"
#include "game/stage/Wreckage.h"
#include "game/stage/ai/AIMachineIniter.h"
#include "game/stage/dungeon/DungeonManager.h"
#include "nodes/models/AttackManager.h"
#include "nodes/models/ParticleLinker.h"
#include "nodes/models/Player.h"
#include "nodes/models/PlayerM.h"
#include "nodes/models/ShapeManager.h"
#include "player/GameData.h"
#include "zokCore/component/baseAniplayer/AniPlayer.h"
#include "zokCore/component/editorData/EditorDataManager.h"

namespace zok {

namespace {

constexpr int kAiSheet = 21;
constexpr int kActivatedGunAttack = 15;
constexpr DebrisFlight kDebris{5, 100, 0.5f, 0.1f, 0.5f};

enum Explosion { kLargeExplosion, kSmallExplosion };
// What an enemy leaves behind. 1 and 2 are the `Player::Buff` of that number; a number without a
// name here turns the player's plane into another, 5 into plane 4.
enum DropKind {
    kNoDrop = -1,
    kOtherOwnPlane = 3,
    // The names after this count on, to 12 and 13. The numbers come from the stage data, so a new
    // name must not shift them.
    kFireOrFirstPlane = 11,
    kPvpProp,
    kPlaneEleven,
};

BuffItem* createPlaneChange(int plane) {
    return BuffItem::create(Player::kPlaneBuff, plane, 0);
}

BuffItem* createChangeFrom(int flown) {
    std::vector<int> planes = PlayerM::getUnLockPlane();
    // Two planes at least, so that one is left after the flown one is taken out. From 0, 2 and 5,
    // flying 2, the choice is between 0 and 5.
    if (planes.size() < 2) return nullptr;
    planes.erase(std::remove(planes.begin(), planes.end(), flown), planes.end());
    return createPlaneChange(planes[size_t(Tools::nextValue(int(planes.size()), 0))]);
}

bool isTooWeakForLevel() {
    return player().gameMode == BattleRun::kNormalMode &&
           player().planeTotalPower() <
               the<RDNormalData>().getAttack(the<DungeonManager>().normalLevelIndex);
}

}  // namespace

// object_ is read from the base, which must therefore have been built with the object first.
GameObject::GameObject(const BulletEmitterGroupM* record, const StageObject& object)
    : BulletEmitterGroup(record, false, true, false, false, object.index(), object),
      object_(*getStageObject()) {
    the<ParticleLinker>().addLinkedGroupParticles(this, record->index, 0);
}

GameObject::~GameObject() {
    // Also covers an enemy that goes without dying or leaving the window; the AttackManager must
    // not keep a pointer to it.
    AttackManager::tryRemoveAttacker(this);
}

// --- as a node

void GameObject::onEnter() {
    listenTo("PauseEnemy", &BulletEmitterGroup::pauseAllBulletEmitter);
    listenTo("ResumeEnemy", &BulletEmitterGroup::resumeAllBulletEmitter);
    // This kind enters as a bare node and skips what the group does on entering.
    if (object_[field::kTargetKind] == -1) {
        Node::onEnter();
    } else {
        BulletEmitterGroup::onEnter();
    }
    setScale(float(object_[field::kScale]) / 100);
    // Without a body it gets no hit points and is not registered.
    if (!mainEmitter_) return;

    fillHitPoints();
    if (mainEmitter_->getAnimation()) the<AttackManager>().regiestAttacker(this);
    forEachEmitter([](BulletEmitter& emitter) { emitter.setAttack(emitter.getAttack()); });
}

void GameObject::listenTo(const char* event, void (BulletEmitterGroup::*action)()) {
    const auto post = [this, action](CustomEvent*) {
        // The action runs later, so the reference keeps the enemy alive until then, and the test
        // inside asks again whether it is still in the scene.
        engine::postToMainThread([enemy = RefPtr<GameObject>(this), action] {
            // The guns of a dying boss stay silent.
            if (enemy->isRunning() && enemy->mainEmitter_) (enemy.get()->*action)();
        });
    };
    getEventDispatcher()->addListener(CustomListener::create(event, post), this);
}

// Guns that can be shot off hold out as long as the body does before its extra hit points.
void GameObject::fillHitPoints() {
    const int maxHp = mainEmitter_->getMaxHp();
    if (maxHp >= 1) {
        forEachEmitter([maxHp](BulletEmitter& emitter) {
            // With a body of 1000, a gun of 50 gets 1000, while a gun of 0 stays at 0.
            if (emitter.getMaxHp() >= 1) emitter.setMaxHp(maxHp);
        });
    }
    // Comes after the loop, so the extra goes to the body and not to the guns.
    mainEmitter_->addHpByPercent(object_[field::kExtraHp]);
}

void GameObject::markBulletsAsOwn() {
    forEachEmitter([this](BulletEmitter& emitter) { emitter.setSceneObjectId(getObjID()); });
}

void GameObject::onExit() {
    BulletEmitterGroup::onExit();
    getEventDispatcher()->removeListenersOf(this);
}

void GameObject::update(float seconds) {
    BulletEmitterGroup::update(seconds);
    // Tested only after a move. The flag is cleared with the same call, so an enemy that stands
    // still costs no test.
    if (std::exchange(moved_, false) && mainEmitter_ && mainEmitter_->getAnimation() &&
        the<ShapeManager>().checkOutScreen256(getPosition())) {
        leave();
    }
}

void GameObject::setPosition(Vec2 position) {
    BulletEmitterGroup::setPosition(position);
    moved_ = true;
}

// Going this way counts no kill and leaves no drop, but the scene is still told, through
// clearLinkCamera.
void GameObject::leave() {
    AttackManager::tryRemoveAttacker(this);
    clearLinkCamera();
    removeFromParent();
}

// --- AI

int GameObject::getCurHp() {
    return mainEmitter_ ? mainEmitter_->getHp() : 0;
}

int GameObject::getMaxHp() {
    return mainEmitter_ ? mainEmitter_->getMaxHp() : 0;
}

void GameObject::activeEmitter(int slot) {
    BulletEmitterGroup::activeEmitter(slot);
    // Replaces whatever attack the gun had; a slot without a gun is passed over.
    if (BulletEmitter* gun = getSubEmitter(slot)) gun->setAttack(kActivatedGunAttack);
}

void GameObject::inActive(int slot) {
    if (BulletEmitter* gun = getSubEmitter(slot)) gun->inActive();
}

void GameObject::changeEmitterAniplayer(int action) {
    if (mainEmitter_) mainEmitter_->changeAction(action);
}

// Writes the same value into each of the variables, not into a chosen one.
void GameObject::changeScriptVariable(int value) {
    for (int variable = 0; variable < kVariableCount; ++variable) {
        setProp(variable, kVariable, float(value), {});
    }
}

void GameObject::refreshAI() {
    // Dropped before the row is looked at, so a negative row leaves the enemy without AI. Calling
    // this again starts the AI afresh from its first group.
    machine_.reset();
    const int row = object_[field::kAiRow];
    if (row < 0) return;
    machine_ = std::make_unique<cc::AIMachineT<cc::AINameContext>>(this);
    AIMachineIniter<cc::AINameContext>::initByEditorAIID(
        *machine_, the<cc::EditorDataManager>().getValue<int>(kAiSheet, row, 0));
    machine_->enterFirstGroup();
}

void GameObject::doAILogic() {
    if (machine_ && machine_->isInitialised()) machine_->run();
}

// --- ramming

void GameObject::getShapeAndTrans(int index, b2PolygonShape& shape, b2Transform& transform) {
    if (mainEmitter_) mainEmitter_->getShapeAndTrans(index, shape, transform);
}

void GameObject::getAABB(int index, AABB& box) {
    // Without a body the caller's box keeps what it held.
    if (mainEmitter_) mainEmitter_->getAABB(index, box);
}

void GameObject::attackLogic(const Targets& targets) {
    if (mainEmitter_) Attacker::attackLogic(targets);
}

// --- death

void GameObject::onDie() {
    // Needs the body and its scale, so it runs while the main emitter is there.
    createDeadEffect(mainEmitter_ ? mainEmitter_->getAnimation() : nullptr);
    AttackManager::tryRemoveAttacker(this);
    // A number other than these two gives debris without an explosion.
    if (object_[field::kExplosion] == kSmallExplosion) showSmallExplosion(getPosition());
    if (object_[field::kExplosion] == kLargeExplosion) showLargeExplosion(getPosition());
    if (GameLayer* layer = GameLayer::getCurrent()) layer->setShakeScreen(3, 1);

    ++player().battleKillCount;
    player().setAccBeatEnemyCount();
    if (player().isBattlePassOpen()) player().setKillEnemyCount(1);
    doDropLogic();
}

void GameObject::createDeadEffect(cc::AniPlayer* animation) {
    if (!animation || !mainEmitter_) return;
    scatterDebris(*this, *animation, mainEmitter_->getScale(), kDebris);
}

void GameObject::doDropLogic() {
    if (object_[field::kDropKind] == kNoDrop) return;
    const int chance = object_[field::kDropChance];
    // Halved in whole numbers when the plane is too weak for the level: 25 becomes 12 in a
    // hundred.
    if (!Tools::canHappen(isTooWeakForLevel() ? chance / 2 : chance, 100)) return;
    BuffItem* item = createPowerUp();
    if (!item) return;
    item->dropAt(getPosition());
    item->addGlow();
}

// Chooses the power-up by the drop kind. Null when there is no second plane to change to, or when
// the item has no picture.
BuffItem* GameObject::createPowerUp() const {
    const Player* plane = GameLayer::currentPlayer();
    if (!plane) return BuffItem::create(Player::kFireBuff, 0, 0);

    const int kind = object_[field::kDropKind];
    if (kind < kOtherOwnPlane) return BuffItem::create(kind, 0, 0);
    switch (kind) {
        case kOtherOwnPlane:
            return createChangeFrom(plane->getPlaneId());
        case kFireOrFirstPlane:
            // With a limit of 5, fire level 3 still gives fire, as 4 < 5; level 4 gives plane 0
            // instead.
            return plane->getFireLevel() + 1 < player().levelLimit(the<PlayerM>().curPlaneId)
                       ? BuffItem::create(Player::kFireBuff, 0, 0)
                       : createPlaneChange(0);
        case kPvpProp:
            // One of the props 1 to 4.
            return BuffItem::create(Player::kPvpAttackBuff, 0, Tools::nextValue(4, 0) + 1);
        // Needs a case of its own: the rule below would make plane 12 of 13, and 12, which would
        // give plane 11, is taken by the prop.
        case kPlaneEleven:
            return createPlaneChange(11);
    }
    return createPlaneChange(kind - 1);
}

void GameObject::dropJewels() {
    for (const int kind : {0, 1}) {
        for (int i = 0; i < object_[kind == 0 ? field::kJewels0 : field::kJewels1]; ++i) {
            // They start from the same point; the random leap of each spreads them.
            if (Diamond* jewel = Diamond::create(kind)) jewel->dropAt(getPosition());
        }
    }
}

void GameObject::onDropEffectReady() {
    const Player* plane = GameLayer::currentPlayer();
    // The enemy's bullets go with it only if no bomb hit it, the plane is in its isSuperMan state
    // and the enemy has an id other than -1.
    if (!bombHit_ && plane && plane->isSuperMan() && getObjID() != -1) {
        the<AttackManager>().clearEmitterBullets(getObjID());
    }
    clearLinkCamera();
    BulletEmitterGroup::onDie();
}

void GameObject::clearLinkCamera() {
    // Only an enemy with a camera link, from the scene that is loaded, has something to report.
    if (object_[field::kCamera] == -1 || !object_.isOfLoadedScene()) return;
    const GameLayer* layer = GameLayer::getCurrent();
    if (layer && layer->getScene()) layer->getScene()->onEnemyDie(getObjID());
}

}  // namespace zok
