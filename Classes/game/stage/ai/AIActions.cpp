/*
 * Carries out what an enemy's AI decides on, by changing the named integers of the context or by
 * passing a call to the owner. Each operator here returns kGoOn, whether or not it could do
 * anything, so a missing owner does not stop the machine. Only the particle action outlasts its
 * call, as an action that runs on the owner.
 */
#include "game/stage/ai/AIActions.h"

#include <algorithm>

#include "actions/FrameBasedAction.h"
#include "engine/action/Composites.h"
#include "engine/action/Instants.h"
#include "game/layer/GameLayer.h"
#include "game/stage/GameObject.h"
#include "zokCore/component/editorData/ExtendParticleDataManager.h"

namespace zok::aiAction {

namespace {

// The name is tried as a particle group first. Without a battle layer nothing is shown.
void showEffect(const std::string& name, Vec2 position) {
    GameLayer* layer = GameLayer::getCurrent();
    if (!layer) return;
    Node* group = the<cc::ExtendParticleDataManager>().createParticleGroupByName(name);
    if (!group) return layer->addParticleEffect(name.c_str(), position);
    group->setPosition(position);
    layer->addChild(group);
}

}  // namespace

Result ActionSetGameDataInContextEx::operator()(cc::AIMachine&, cc::AINameContext& context) const {
    // A reference into the context, so the assignment below is what stores the result.
    int& integer = context.integer(key, 0);
    // Without a sign, so that it wraps around.
    const unsigned before = add ? static_cast<unsigned>(integer) : 0;
    // With 5 stored and a value of -2, a nonzero `add` gives 3 and an `add` of 0 gives -2.
    integer = static_cast<int>(before + static_cast<unsigned>(value));
    return cc::AIMachine::kGoOn;
}

Result ActionPlayAniAction::operator()(cc::AIMachine&, cc::AIContext& context) const {
    if (context.owner) context.owner->changeEmitterAniplayer(animation);
    return cc::AIMachine::kGoOn;
}

Result ACtionCreateParticle::operator()(cc::AIMachine&, cc::AIContext& context) const {
    GameObject* owner = context.owner;
    if (!owner) return cc::AIMachine::kGoOn;
    // The position is read when the lambda runs, so the effect appears where the enemy has moved
    // to. The name is copied, since the lambda runs after this call has returned.
    const auto show = [owner, name = name] { showEffect(name, owner->getObjectPosition()); };
    // The machine goes on at once and does not wait for the delay. A negative delay counts as 0
    // frames.
    owner->runAction(
        Sequence::create({FrameDelay::create(std::max(delay, 0)), CallFunc::create(show)}));
    return cc::AIMachine::kGoOn;
}

Result ACtionActiveEmitter::operator()(cc::AIMachine&, cc::AIContext& context) const {
    if (context.owner) context.owner->activeEmitter(emitter);
    return cc::AIMachine::kGoOn;
}

Result ACtionInActiveEmitter::operator()(cc::AIMachine&, cc::AIContext& context) const {
    if (context.owner) context.owner->inActive(emitter);
    return cc::AIMachine::kGoOn;
}

Result ACtionChangeScriptVariable::operator()(cc::AIMachine&, cc::AIContext& context) const {
    if (context.owner) context.owner->changeScriptVariable(value);
    return cc::AIMachine::kGoOn;
}

}  // namespace zok::aiAction
