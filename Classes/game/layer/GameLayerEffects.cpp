// What the things in a battle ask the layer to show.
#include <cstdlib>
#include <utility>

#include "Static/PoolManager.h"
#include "actions/FrameBasedAction.h"
#include "engine/action/Appearance.h"
#include "engine/action/Composites.h"
#include "engine/base/Log.h"
#include "engine/base/MainThread.h"
#include "engine/particle/ParticleSystem.h"
#include "engine/scene/ColorLayer.h"
#include "engine/scene/Director.h"
#include "game/bullet/BulletEmitter.h"
#include "game/bullet/BulletManager.h"
#include "game/layer/GameLayer.h"
#include "game/layer/GameManager.h"
#include "game/map/Map.h"
#include "nodes/models/HeroParticles.h"
#include "player/GameData.h"
#include "zokCore/component/baseAniplayer/Spine.h"
#include "zokCore/component/editorData/ExtendParticleDataManager.h"

namespace zok {

namespace {

// setShakeScreen finds a shake that still runs by this tag and stops it before it starts the next
// one.
constexpr int kShakeTag = 9527;

}  // namespace

void GameLayer::addParticleEffect(int index, const Vec2& position) {
    for (const std::string& file : HeroParticles::getParticles(index)) {
        addParticleEffect(file.c_str(), position);
    }
}

// The pool keeps its systems on one shelf per file. This takes one from there, restarts it, and
// lets its finish callback put it back, so that repeated effects reuse the same nodes.
void GameLayer::addParticleEffect(const char* file, const Vec2& position) {
    const size_t shelf = the<ParticlePoolManager>().initMap(file);
    ParticleSystem* system = the<ParticlePoolManager>().getParticleSystem(shelf);
    if (!system) return;
    // The update scheduled at the end of this method then goes by the battle clock, so the
    // particles stand still while the battle is paused.
    battleClock().registerNodeUseCustomSchedulerAndActionManager(system);
    // It stays a child, with nothing to draw, until it is needed again.
    system->setFinishCallback([shelf, system] {
        // It must stop ticking before it goes back to the shelf, as it remains a child of the
        // layer.
        system->unscheduleUpdate();
        system->resetSystem();
        the<ParticlePoolManager>().recoverParticleSystem(shelf, system);
    });
    system->setPosition(position);
    system->resetSystem();
    // A system from the shelf may still be a child from its last effect, and then it must not be
    // added again.
    if (system->getParent() != this) addChild(system, kParticleDepth);
    system->scheduleUpdate();
}

cc::Spine* GameLayer::addSpineEffect(const char* name, const char* animation) {
    cc::Spine* spine = playSkeleton(name, animation, 0, {}, kSkeletonDepth, nullptr);
    if (!spine) return nullptr;
    // The skin "cn" needs both the language and a skeleton that has it, otherwise "en" is tried. A
    // skeleton with neither keeps the skin it came with.
    const char* skin = player().language() == "cn" && spine->findSkin("cn") ? "cn" : "en";
    if (spine->findSkin(skin)) spine->setSkin(skin);
    return spine;
}

void GameLayer::announce(const char* skeleton, const char* animation) {
    if (cc::Spine* effect = addSpineEffect(skeleton, animation)) {
        effect->setPosition(Director::get().getWinSize().middle());
    }
}

cc::Spine* GameLayer::playSkeleton(const char* name, const char* animation, int track,
                                   Vec2 position, int z, std::function<void()> then) {
    const auto follow = life_.guard([then = std::move(then)] {
        if (then) then();
    });
    cc::Spine* spine = cc::Spine::create(name);
    if (!spine || !spine->setAnimation(track, animation, false)) {
        // Posting lets the caller receive its null before the follow-up runs. Called directly, the
        // follow-up would run in the middle of the caller's own statement.
        engine::postToMainThread(follow);
        return nullptr;
    }
    spine->setCompleteListener([spine, follow](auto*) {
        // One that was taken away in its last frame has been called off.
        if (!spine->getParent()) return;
        // The skeleton leaves the layer before the follow-up, which therefore has only to forget
        // its pointer, as showCountdown does.
        spine->removeFromParent();
        follow();
    });
    spine->setPosition(position);
    addChild(spine, z);
    return spine;
}

void GameLayer::addExtParticleEffect(const std::string& name, const Vec2& position) {
    Node* group = the<cc::ExtendParticleDataManager>().createParticleGroupByName(name, position);
    if (group) addChild(group, kSkeletonDepth);
}

void GameLayer::addEmitterEffect(int index, const Vec2& position, bool playerSide, int z,
                                 int rotationOffset, int sceneObjectId, int attack, float scale) {
    // Index 12 and index -12 both find gun 12, but only -12 passes on the rotation offset; 12 gets
    // 0.
    const BulletEmitterM* record = the<BulletManager>().getEmitter(std::abs(index));
    if (!record) return engine::log("There is no emitter %d for an effect", std::abs(index));
    BulletEmitter* emitter =
        BulletEmitter::create(record, nullptr, false, false, index < 0 ? rotationOffset : 0, -1);
    emitter->setAttack(attack);
    emitter->setPosition(position);
    emitter->setBulletEnv(this, z);
    emitter->setPlayerGroupAlone(playerSide);
    emitter->setSceneObjectId(sceneObjectId);
    emitter->setScale(scale);
    addChild(emitter, z);
}

Node* GameLayer::getBulletBatchNode(const char*, int z, bool additive) {
    // A new pair of depth and blending puts a null into the map, and the reference lets the node
    // made below fill that very entry. Depth 2 with and without additive blending thus gives two
    // parents.
    Node*& parent = bulletParents_[{z, additive}];
    if (!parent) {
        parent = Node::create();
        addChild(parent, z);
    }
    return parent;
}

void GameLayer::setShakeScreen(int length, int amplitude) {
    // Without this, a second hit during a shake would run two shakes on the layer at once.
    stopActionByTag(kShakeTag);
    Action* shake = ShakeScreen::create(length * 4, 1, amplitude);
    shake->setTag(kShakeTag);
    runAction(shake);
}

void GameLayer::setHurtScreen() {
    // The overlay rises to opacity 100 and falls back to 0, which takes 0.3 seconds in all.
    hurtOverlay_->runAction(
        Sequence::create({FadeTo::create(0.15f, 100), FadeTo::create(0.15f, 0)}));
}

void GameLayer::setMapSpeed(int percent) {
    // The cast comes before the division, so 150 gives 1.5 and not 1. Without a map the call is
    // ignored.
    if (map_) map_->setSpeed(float(percent) / 100);
}

void GameLayer::wave(const Vec2& centre, float strength, int kind, float) {
    // A new wave replaces the last one completely. While ripples are disabled, the old values
    // stay.
    if (ripple_.enabled) ripple_ = {centre, strength, kind, true, true};
}

}  // namespace zok
