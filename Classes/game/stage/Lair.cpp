/*
 * Releases monsters in waves, each step booking the next through a delayed action. Entering the
 * stage starts the first wave; createOneEnemy() then counts a release, books the next monster or
 * the next wave, and puts a monster where the lair stands. When the waves are used up, the lair
 * leaves the scene's list and its parent.
 */
#include "game/stage/Lair.h"

#include <algorithm>

#include "actions/FrameBasedAction.h"
#include "engine/action/Composites.h"
#include "engine/action/Instants.h"
#include "game/bullet/BulletManager.h"
#include "game/layer/GameLayer.h"
#include "game/stage/Monster.h"
#include "game/stage/Scene.h"

namespace zok {

Lair* Lair::create(const BulletEmitterGroupM* record, const StageObject& object) {
    return engine::autoreleased(new Lair(record, object));
}

void Lair::onEnter() {
    // Goes straight to Node, so what GameObject does on entry does not happen for a lair.
    Node::onEnter();
    createOneWaveEnemy();
}

void Lair::createOneWaveEnemy() {
    releasedInWave_ = 0;
    createOneEnemy();
}

void Lair::createOneEnemy() {
    if (isUsedUp()) return close();
    // With 3 monsters per wave, the first two releases book another after kMonsterFrames, and the
    // third ends the wave. A value of 0 or 1 gives one monster per wave.
    if (++releasedInWave_ < object_[field::kMonstersPerWave]) {
        restartOneEnemy();
    } else {
        ++wavesDone_;
        restartOneWave();
    }
    releaseMonster();
}

void Lair::restartOneEnemy() {
    runAfter(object_[field::kMonsterFrames], &Lair::createOneEnemy);
}

void Lair::restartOneWave() {
    if (isUsedUp()) return close();
    runAfter(object_[field::kWaveFrames], &Lair::createOneWaveEnemy);
}

void Lair::runAfter(int frames, void (Lair::*step)()) {
    // A delay of 0 in the data still becomes one frame.
    runAction(Sequence::create({FrameDelay::create(std::max(frames, 1)),
                                CallFunc::create([this, step] { (this->*step)(); })}));
}

void Lair::releaseMonster() {
    const BulletEmitterGroupM* record =
        the<BulletManager>().getGroup(object_[field::kMonsterGroup]);
    GameLayer* layer = GameLayer::getCurrent();
    // The counters have already moved on, so a discarded monster uses up its place in the wave.
    if (!record || !layer || object_[field::kDiscardsMonsters] != 0) return;
    Monster* monster = Monster::create(record, object_);
    monster->setPosition(getPosition());
    layer->addChild(monster, kDepth, getObjID());
}

void Lair::close() {
    const GameLayer* layer = GameLayer::getCurrent();
    if (layer && layer->getScene()) layer->getScene()->removeLair(this);
    removeFromParent();
}

}  // namespace zok
