/*
 * Turns a monster's impact record into dives at the plane, each a jump to where the plane is and a
 * straight move back to where the monster stood. The owner calls doLogic(), which does nothing
 * without a record or while started_ is set. The kind then decides between one dive, a repeating
 * timer and one long sequence of dives and pauses. The dives run as actions of the owner.
 */
#include "game/stage/ImpactBehavior.h"

#include "data/RunDataManager.h"
#include "data/StageTables.h"
#include "engine/action/Composites.h"
#include "engine/action/Ease.h"
#include "engine/action/Instants.h"
#include "engine/action/Moves.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scheduler.h"
#include "game/layer/GameLayer.h"
#include "game/layer/GameManager.h"
#include "game/stage/Monster.h"
#include "nodes/models/Player.h"

namespace zok {

namespace {

constexpr char kTimerKey[] = "ImpactBehavior";

const Imapct* findRecord(int row) {
    const auto* table = the<RunDataManager>().getTable<RDImpactData>(RunDataManager::Impact);
    return table ? table->getImapctByIndex(row) : nullptr;
}

}  // namespace

ImpactBehavior::ImpactBehavior(Monster* owner)
    : owner_(owner),
      record_(findRecord((*owner->getStageObject())[field::kImpactRow])),
      kind_((*owner->getStageObject())[field::kImpactKind]) {}

// The scheduler's callback captures this object, so it has to be gone before the members are.
ImpactBehavior::~ImpactBehavior() {
    if (timerScheduler_) timerScheduler_->unschedule(this, kTimerKey);
}

// Only the kOnce dive clears started_ again; the other kinds start once in the monster's life.
void ImpactBehavior::doLogic() {
    if (started_ || !record_) return;
    started_ = true;
    moveToPlayer();
    if (kind_ == kOnTimer) startTimer();
}

void ImpactBehavior::startTimer() {
    // Dives that had piled up during a pause would add up, and fling the monster off the field.
    const auto dive = [this](float) {
        if (!battleClock().isPaused()) moveToPlayer();
    };
    timerScheduler_ = Director::get().getScheduler();
    timerScheduler_->schedule({this}, kTimerKey, dive, record_->repeatSeconds);
}

// Both ends of a dive are fixed when it is built: the plane's position is not followed, and the
// way back leads to where the owner stands at that moment.
void ImpactBehavior::moveToPlayer() {
    const Player* plane = GameLayer::currentPlayer();
    if (!plane || !record_) return;
    const auto dive = [&] {
        JumpTo* jump =
            JumpTo::create(record_->jumpSeconds, plane->getPosition(), record_->jumpHeight, 1);
        return Sequence::create({Ease::in(jump, Curve::Sine),
                                 MoveTo::create(record_->diveSeconds, owner_->getPosition())});
    };

    if (kind_ == kOnce) {
        owner_->stopAllActions();
        // The flag is cleared after the way back, so a hit during the dive starts no second one.
        Action* run = Sequence::create({dive(), CallFunc::create([this] { started_ = false; })});
        run->setTag(ScriptHolder::kKamikazeTag);
        owner_->runAction(run);
    } else if (kind_ == kOnTimer) {
        owner_->runAction(dive());
    } else if (kind_ == kWithPauses && !record_->waits.empty()) {
        // Waits of 2 and 5 give dive, 2 seconds, dive, 5 seconds. They are built together, so they
        // share one target.
        std::vector<engine::FiniteTimeAction*> steps;
        for (const int pause : record_->waits) {
            steps.push_back(dive());
            steps.push_back(DelayTime::create(float(pause)));
        }
        owner_->runAction(Sequence::create(steps));
    }
}

}  // namespace zok
