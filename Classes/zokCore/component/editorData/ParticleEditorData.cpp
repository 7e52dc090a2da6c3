/*
 * Turns the records of a particle effect into live nodes, and finds or deletes records by their
 * names. Building goes from the top down: a group makes its layers and passes itself on as their
 * owner, while a layer is handed its emitter records and does not build from them here. Look-ups
 * and deletions use up one name per level through findEmitterIn and deleteIn, so the parts given
 * to a group start with a layer's name, not with the group's own.
 */
#include "zokCore/component/editorData/ParticleEditorData.h"

#include "zokCore/component/Tools.h"
#include "zokCore/component/editorData/ExtendParticleDataManager.h"
#include "zokCore/component/extension/particle/ParticleLayer.h"
#include "zokCore/component/extension/particle/ParticleSystemQuadExtend.h"

namespace cc {

namespace {

void setUp(ParticleNode* node, const ParticleEditorPlace& record, Vec2 position,
           ParticleGroup* group) {
    node->setName(record.name);
    node->setPosition(position);
    node->setLocalZOrder(record.zOrder);
    node->ownerGroup = group;
    node->origin = {position.x, position.y, 0};
    // The path comes last, when the node already has its position, its owner and its origin.
    the<ExtendParticleDataManager>().runPathToNode(record.runPathName, node);
}

}  // namespace

std::vector<std::string> splitEditorPath(const std::string& path) {
    return Tools::split(path, kEditorPathSeparator);
}

// --- building

ParticleGroup* ParticleGroupEditorData::createParticleGroup() const {
    ParticleGroup* group = ParticleGroup::create();
    setUp(group, *this, position, group);
    for (const auto& layer : layers) {
        group->addControlledLayer(layer.second.createParticleLayer(name, group));
    }
    return group;
}

// Just the group's own position is replaced; the layers still take theirs from their records. They
// go in through addLayer here, not through addControlledLayer.
ParticleGroup* ParticleGroupEditorData::createParticleGroup(Vec2 place) const {
    ParticleGroup* group = ParticleGroup::create();
    setUp(group, *this, place, group);
    for (const auto& layer : layers) group->addLayer(layer.second.createParticleLayer(name, group));
    return group;
}

ParticleLayer* ParticleLayerEditorData::createParticleLayer(const std::string& groupName,
                                                            ParticleGroup* group) const {
    ParticleLayer* layer = ParticleLayer::create();
    layer->editorPath = groupName + kEditorPathSeparator + name;
    setUp(layer, *this, position, group);
    for (const auto& emitter : emitters) layer->addEmitter(emitter.second);
    return layer;
}

// For an emitter E with a child A that has a child B, a call with `top` gives the system of E and
// leaves A and B in `paths`. The recursive calls return null, so their results are dropped.
ParticleSystemExtend* ParticleEmitterEditorData::createParticleEmitter(SubEmitters& paths,
                                                                       ParticleGroup* group,
                                                                       bool top) const {
    ParticleSystemExtend* system = nullptr;
    if (top) {
        system = ParticleSystemQuadExtend::create();
        setUp(system, *this, position, group);
        system->editorPath = editorPath;
        system->initWithExtendParticalDataNamePath(editorPath);
    } else {
        // If the path is already entered, emplace keeps the z-order that came first.
        paths.emplace(editorPath, zOrder);
    }
    for (const auto& child : children) child.second.createParticleEmitter(paths, group, false);
    return system;
}

// --- look-ups and deletions

ParticleEmitterEditorData* ParticleGroupEditorData::getParticleEmitterEditorData(
    const std::vector<std::string>& parts) {
    return findEmitterIn(layers, parts);
}

ParticleEmitterEditorData* ParticleLayerEditorData::getParticleEmitterEditorData(
    const std::vector<std::string>& parts) {
    return findEmitterIn(emitters, parts);
}

// Ends the descent. On a group, the parts L, E lead to layer L, which gets E alone and finds that
// emitter, which gets an empty list and gives itself. The part L alone ends in null, since a layer
// is no emitter.
ParticleEmitterEditorData* ParticleEmitterEditorData::getParticleEmitterEditorData(
    const std::vector<std::string>& parts) {
    return parts.empty() ? this : findEmitterIn(children, parts);
}

// The part L alone erases that layer with its emitters, while L, E goes on into the layer. An
// unknown name or an empty list changes nothing.
void ParticleGroupEditorData::DeleteParticleEditorDataByPath(
    const std::vector<std::string>& parts) {
    deleteIn(layers, parts);
}

void ParticleLayerEditorData::DeleteParticleEditorDataByPath(
    const std::vector<std::string>& parts) {
    deleteIn(emitters, parts);
}

void ParticleEmitterEditorData::DeleteParticleEditorDataByPath(
    const std::vector<std::string>& parts) {
    deleteIn(children, parts);
}

}  // namespace cc
