/*
 * Takes a boss from its entry, when it fills its place in the HUD and starts its AI, to a death
 * drawn out over several steps. onDie takes it out of the fight and starts the blasts, the slow
 * motion and a timer. When the timer ends, the body breaks apart and leaves its loot, and ten
 * frames later onDropEffectReady closes the death. The steps hang on actions and schedules of the
 * boss and of the layer, so their order matters.
 */
#include "game/stage/Boss.h"

#include "actions/FrameBasedAction.h"
#include "core/SoundManager.h"
#include "core/Tools.h"
#include "engine/action/Composites.h"
#include "engine/action/Instants.h"
#include "game/layer/BattleHud.h"
#include "game/layer/GameLayer.h"
#include "game/layer/GameManager.h"
#include "game/stage/BossHpBar.h"
#include "game/stage/Wreckage.h"
#include "nodes/models/AttackManager.h"
#include "nodes/models/Player.h"
#include "player/GameData.h"
#include "zokCore/component/baseAniplayer/AniPlayer.h"
#include "zokCore/component/baseAniplayer/Spine.h"
#include "zokCore/component/ui/UIBase.h"

namespace zok {

namespace {

constexpr int kDiesOfOneBomb = 4;
constexpr int kBarDepth = 1000;  // above whatever the form has in its place
constexpr float kDyingSeconds = 3;
constexpr char kSlowMotionKey[] = "changeFrame";
constexpr DebrisFlight kDebris{100, 300, 1, 0.6f, 0.2f};

// The place of the bar in the HUD, or null.
Node* findBarHolder() {
    cc::UIBase* hud = BattleHud::findForm();
    return hud ? hud->findChildByName("or3") : nullptr;
}

}  // namespace

Boss* Boss::create(const BulletEmitterGroupM* record, const StageObject& object) {
    return engine::autoreleased(new Boss(record, object));
}

Boss::Boss(const BulletEmitterGroupM* record, const StageObject& object)
    : GameObject(record, object) {}

Boss::~Boss() = default;

void Boss::onEnter() {
    // Goes first, because it fills the hit points that the bar asks for.
    GameObject::onEnter();
    markBulletsAsOwn();
    if (object_[field::kNoHpBar] == 0) showHpBar();
    refreshAI();
}

void Boss::showHpBar() {
    Node* holder = findBarHolder();
    if (!holder) return;
    holder->setVisible(true);
    hpBar_ = BossHpBar::create(getMaxHp(), object_[field::kHpBarSegments]);
    if (hpBar_) holder->addChild(hpBar_.get(), kBarDepth);
}

void Boss::onExit() {
    GameObject::onExit();
    // Or what is left of it would show under the bar of the next boss.
    if (hpBar_) std::exchange(hpBar_, nullptr)->removeFromParent();
    if (Node* holder = findBarHolder()) holder->setVisible(false);
}

void Boss::update(float seconds) {
    GameObject::update(seconds);
    // The base update may have taken the boss out of the scene through leave(), so it is asked
    // again whether it still runs.
    if (isRunning() && mainEmitter_) doAILogic();
}

int Boss::getBombCostHp(BulletEmitter* emitter) {
    // Whole numbers, rounded down: a maximum of 1002 costs 250 a bomb.
    return emitter->getMaxHp() / (object_[field::kTargetKind] == kDiesOfOneBomb ? 1 : 4);
}

void Boss::onEmitterHurtBy(BulletEmitter* emitter, int hp, int maxHp) {
    if (emitter == mainEmitter_ && hpBar_) hpBar_->show(hp, maxHp);
}

// --- death

void Boss::onDie() {
    GameLayer* layer = GameLayer::getCurrent();
    // Without a layer or a body there is nothing to show, so the death skips the blasts and the
    // loot and goes straight to its last step.
    if (!layer || !mainEmitter_) return onDropEffectReady();

    if (Player* plane = layer->getPlayer()) plane->resume(0);
    layer->wave(getPosition(), 300, 1, 0);
    countDeath();
    AttackManager::tryRemoveAttacker(this);
    the<AttackManager>().clearEmitterBullets(getObjID());
    layer->setShakeScreen(20, 5);
    startBlasts(*layer);
    startSlowMotion();

    pauseAllBulletEmitter();
    unscheduleUpdate();
    // Has to come before breakApartLater, whose action runs on the boss itself and would be
    // stopped too. The blasts run on the layer and go on.
    stopAllActions();
    breakApartLater();
}

// Boss::onDie does not call GameObject::onDie, so the count of ordinary kills stays as it is and
// these counters are kept instead.
void Boss::countDeath() {
    player().setBeatBossCount(1);
    ++player().bossesKilled;
    player().setAccBeatBossCount();
}

void Boss::startBlasts(Node& layer) {
    const cc::BaseAniPlayer* inner = mainEmitter_->getInnerPlayer();
    deadBox_ = inner ? inner->getCollisionBox() : Rect();
    const Node* animation = mainEmitter_->getAnimation();
    // The box is relative to the body; the battle point of the animation, or of the boss if it has
    // none, moves it into the world.
    deadBox_.origin += GameLayer::getBattlePoint(animation ? *animation : *this);

    // The layer runs these actions, so each holds a reference that keeps the boss alive until its
    // blast is over.
    const auto blast = [boss = RefPtr<Boss>(this)] { boss->showBossBombAndThrowCoinEffect(); };
    // Nine blasts, at frames 10, 30 and so on up to 170.
    for (int frames = 10; frames <= 170; frames += 20) {
        layer.runAction(Sequence::create({FrameDelay::create(frames), CallFunc::create(blast)}));
    }
}

void Boss::showBossBombAndThrowCoinEffect() {
    showLargeExplosion(Tools::getRandomPosInRect(deadBox_));
    SoundManager::playSound("sounds/large-blast.mp3", false);
}

void Boss::startSlowMotion() {
    battleClock().setFrameRate(20);
    schedule(
        kSlowMotionKey, [this](float seconds) { changeFrame(seconds); }, 1);
}

// The step starts at 20, so the first call sets 20 once more, the second 40 and the third 60. The
// fourth finds 80 and ends the schedule.
void Boss::changeFrame(float) {
    if (frameRateStep_ > 60) {
        unschedule(kSlowMotionKey);
    } else {
        battleClock().setFrameRate(frameRateStep_);
    }
    frameRateStep_ += 20;
}

// The group forgets its body when this call is over, so the picture is taken along.
void Boss::breakApartLater() {
    // Body and scale are read now, since mainEmitter_ is gone when the action runs. For the same
    // reason it calls the createDeadEffect that takes a scale; the one of GameObject gives up
    // without a main emitter.
    const auto breakApart = [this, animation = RefPtr<cc::AniPlayer>(mainEmitter_->getAnimation()),
                             scale = mainEmitter_->getScale()] {
        createDeadEffect(animation.get(), scale);
        if (GameLayer* layer = GameLayer::getCurrent()) layer->wave(getPosition(), 600, 5, 0);
        doDropLogic();
    };
    runAction(Sequence::create({DelayTime::create(kDyingSeconds), CallFunc::create(breakApart)}));
}

void Boss::createDeadEffect(cc::AniPlayer* animation, float scale) {
    if (animation) scatterDebris(*this, *animation, scale, kDebris);
}

void Boss::doDropLogic() {
    GameObject::doDropLogic();
    dropJewels();
    runAction(Sequence::create(
        {FrameDelay::create(10), CallFunc::create([this] { onDropEffectReady(); })}));
}

void Boss::onDropEffectReady() {
    GameObject::onDropEffectReady();
    showBossFinalBombEffect();
}

void Boss::showBossFinalBombEffect() {
    GameLayer* layer = GameLayer::getCurrent();
    if (!layer) return;
    layer->addParticleEffect("particles/baozhasuipian_boss.plist", getPosition());
    if (cc::Spine* blast = layer->addSpineEffect("bossdie", "dabaozha")) {
        blast->setPosition(getPosition());
    }
    if (player().gameMode == BattleRun::kActivityMode) {
        layer->addExtParticleEffect("shengdan", getPosition());
    }
}

}  // namespace zok
