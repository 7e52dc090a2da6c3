/*
 * Gives effect nodes their shared behaviour: colour and opacity that pass to children, conversion
 * into the space around the effect, restarting a movement path under a fixed action tag, and a
 * debug square.
 */
#include "zokCore/component/extension/particle/ParticleNode.h"

#include "engine/scene/ColorLayer.h"
#include "zokCore/component/editorData/ExtendParticleDataManager.h"
#include "zokCore/component/extension/particle/ParticleSystemExtend.h"

namespace cc {

ParticleNode::ParticleNode() {
    setCascadeColorEnabled(true);
    setCascadeOpacityEnabled(true);
}

Vec2 ParticleNode::convertToEffectSpace(Vec2 point) const {
    if (!ownerGroup) return {};
    const Vec2 inWorld = convertToWorldSpace(point);
    const Node* beside = ownerGroup->getParent();
    // A group without a parent has no space around it, so the world point is returned.
    return beside ? beside->convertToNodeSpace(inWorld) : inWorld;
}

void ParticleNode::restartPath(const std::string& name) {
    stopActionByTag(kPathActionTag);
    if (!name.empty()) the<ExtendParticleDataManager>().runPathToNode(name, this);
}

void ParticleNode::addDebugMarker(Color3B color, float side) {
    const int opacity = ParticleSystemExtend::ParticleDebugShowOpacity;
    if (opacity <= 0) return;
    ColorLayer* marker = ColorLayer::create(Color4B(color, uint8_t(opacity)), {side, side});
    // Half a side back centres the square on the node's origin: -30 for a side of 60.
    marker->setPosition(-side / 2, -side / 2);
    addChild(marker);
}

}  // namespace cc
