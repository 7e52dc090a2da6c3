/*
 * Gives the battle a clock of its own that can stop while the rest of the game runs on. The
 * director's scheduler ticks a battle scheduler, and that ticks the battle's action manager, so
 * unhooking the first link halts every node and action registered here. init builds this chain and
 * has to come first; until then the calls for nodes and actions do nothing. Leaving the game scene
 * empties the chain but keeps it usable for the next battle.
 */
#include "game/layer/GameManager.h"

#include "core/Constants.h"
#include "engine/action/ActionManager.h"
#include "engine/scene/Director.h"
#include "engine/scene/Node.h"
#include "engine/scene/Scheduler.h"

namespace zok {

namespace {

// The battle's frame comes before that of backdrop, skeletons and forms.
constexpr int kBattlePriority = -100;

}  // namespace

GameManager::GameManager() = default;

GameManager::~GameManager() {
    // Null means that init never ran. Otherwise both updates must go, because their callbacks hold
    // bare pointers to the battle scheduler and to this object.
    if (!mainScheduler_) return;
    battleActions_->removeEverything();
    mainScheduler_->unscheduleUpdate(battleScheduler_.get());
    mainScheduler_->unscheduleUpdate(this);
}

void GameManager::init() {
    Director& director = Director::get();
    const Size visible = director.getVisibleSize();
    // Half of what the screen has beyond the design size: 80 more in width gives an offset of 40,
    // and a smaller screen gives a negative one.
    offset = {(visible.width - kDesignSize.width) / 2, (visible.height - kDesignSize.height) / 2};

    // A second start-up in one process must not leave the first clock ticking.
    pauseAllGameAction();
    mainScheduler_ = director.getScheduler();
    mainActions_ = director.getActionManager();
    battleActions_ = RefPtr<ActionManager>::adopt(new ActionManager);
    battleScheduler_ = RefPtr<Scheduler>::adopt(new Scheduler);
    driveActions();
    resumeAllGameAction();
    // This hangs on the main scheduler, so a pause of the battle clock does not stop it.
    mainScheduler_->scheduleUpdate({this}, 0, [this](float seconds) { update(seconds); });
}

void GameManager::driveActions() {
    ActionManager* actions = battleActions_.get();
    battleScheduler_->scheduleUpdate({actions, actions}, Scheduler::kSystemPriority,
                                     [actions](float seconds) { actions->tick(seconds); });
}

void GameManager::registerNodeUseCustomSchedulerAndActionManager(Node* node) {
    if (!battleScheduler_) return;
    node->setScheduler(battleScheduler_.get());
    node->setActionManager(battleActions_.get());
}

void GameManager::pauseAllGameAction() {
    if (!mainScheduler_) return;
    mainScheduler_->unscheduleUpdate(battleScheduler_.get());
    paused_ = true;
    applyFrameRate();
}

void GameManager::resumeAllGameAction() {
    if (!mainScheduler_) return;
    Scheduler* battle = battleScheduler_.get();
    mainScheduler_->scheduleUpdate({battle, battle}, kBattlePriority,
                                   [battle](float seconds) { battle->tick(seconds); });
    paused_ = false;
    applyFrameRate();
}

void GameManager::setFrameRate(int framesPerSecond) {
    frameRate_ = framesPerSecond;
    applyFrameRate();
}

void GameManager::applyFrameRate() const {
    // During a pause the fixed rate holds, whatever setFrameRate has chosen. That choice is kept
    // and returns on resuming.
    Director::get().setAnimationInterval(1.0 / (paused_ ? kFramesPerSecond : frameRate_));
}

void GameManager::runActionByGameActionManager(Node* node, Action* action) {
    // The action stops and goes with the battle clock, whichever manager the node itself uses.
    if (battleActions_) battleActions_->addAction(action, node);
}

void GameManager::runActionByKodoActionManager(Node* node, Action* action) {
    // On the main manager the action runs on while the battle is paused.
    if (mainActions_) mainActions_->addAction(action, node);
}

void GameManager::unscheduleUpdateByGameScheduler(Node* node) {
    // The cast picks the other overload; without it the method would call itself forever.
    unscheduleUpdateByGameScheduler(static_cast<void*>(node));
}

void GameManager::unscheduleUpdateByGameScheduler(void* target) {
    if (battleScheduler_) battleScheduler_->unscheduleUpdate(target);
}

void GameManager::clearWhenQuitGameScene() {
    if (!battleScheduler_) return;
    battleActions_->removeEverything();
    battleScheduler_->removeEverything();
    // Or no action of a later battle would ever run.
    driveActions();
}

void GameManager::update(float) {
    // A second here is kFramesPerSecond frames, not measured time, so the count falls behind when
    // frames are slow.
    if (++frameCounter % kFramesPerSecond == 0) ++battleSeconds;
}

}  // namespace zok
