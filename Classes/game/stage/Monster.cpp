/*
 * Adds to the common enemy its dives at the plane and its jewels. A flag for each object in the
 * player's data gates the dives: update() polls it for the kind with pauses, while a hit reads it
 * for whatever kind the monster has.
 */
#include "game/stage/Monster.h"

#include "game/layer/GameLayer.h"
#include "player/GameData.h"

namespace zok {

Monster* Monster::create(const BulletEmitterGroupM* record, const StageObject& object) {
    return engine::autoreleased(new Monster(record, object));
}

void Monster::onEnter() {
    GameObject::onEnter();
    markBulletsAsOwn();
}

void Monster::onExit() {
    GameObject::onExit();
    if (hpBar) std::exchange(hpBar, nullptr)->removeFromParent();
}

void Monster::update(float seconds) {
    GameObject::update(seconds);
    if (object_[field::kImpactKind] != ImpactBehavior::kWithPauses) return;
    bool* trigger = findTrigger();
    // Polling uses the flag up; the check on a hit leaves it raised, so later hits can start
    // further dives.
    if (trigger && std::exchange(*trigger, false)) impact_.doLogic();
}

void Monster::setPosition(Vec2 position) {
    updateHpBarPos();
    GameObject::setPosition(position);
}

void Monster::onEmitterHurtBy(BulletEmitter*, int, int) {
    const bool* trigger = findTrigger();
    if (trigger && *trigger) impact_.doLogic();
}

bool* Monster::findTrigger() const {
    auto& flags = player().triggerFlags;
    // A negative index becomes a huge unsigned one, and so gives null as well.
    const auto index = size_t(object_.index());
    return index < flags.size() ? &flags[index] : nullptr;
}

void Monster::doDropLogic() {
    GameObject::doDropLogic();
    dropJewels();
    // Comes last, since it takes the monster out of the battle.
    onDropEffectReady();
}

void Monster::updateHpBarPos() {
    if (hpBar) hpBar->setPosition(GameLayer::getBattlePoint(*this) + Vec2(0, -45));
}

void Monster::hideHpBar(float) {
    if (hpBar) hpBar->setVisible(false);
}

}  // namespace zok
