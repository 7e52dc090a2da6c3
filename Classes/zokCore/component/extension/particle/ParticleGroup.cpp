/*
 * Plays an effect by passing resets, pauses and shader states on to its named layers and by
 * counting what comes back through their callbacks. `aliveLayers_` falls as layers die and
 * `emittingLayers_` as they finish emitting; at zero the first leads to hiding and removal, the
 * second to `emissionEndCallback`. Layers must come in through `addLayer` or `addControlledLayer`,
 * since these install the callbacks.
 */
#include "zokCore/component/extension/particle/ParticleGroup.h"

#include <utility>

#include "engine/base/MainThread.h"
#include "zokCore/component/editorData/ExtendParticleDataManager.h"
#include "zokCore/component/extension/particle/ParticleLayer.h"

namespace cc {

bool ParticleGroup::init() {
    addDebugMarker({255, 255, 255}, 100);
    return true;
}

void ParticleGroup::reset() {
    restartPath(runPathName);
    for (const auto& layer : layersByName_) layer.second->reset();
    emittingLayers_ = layerCount_;
}

void ParticleGroup::setVisible(bool visible) {
    Node::setVisible(visible);
    if (visible) reset();
}

void ParticleGroup::setPauseEmissions(bool paused) {
    if (std::exchange(emissionsPaused_, paused) == paused) return;
    for (const auto& layer : layersByName_) layer.second->setPauseEmissions(paused);
}

void ParticleGroup::setGLProgramState(GLProgramState* state) {
    for (const auto& layer : layersByName_) layer.second->setGLProgramState(state);
}

// --- its layers

void ParticleGroup::addLayer(ParticleLayer* layer) {
    addChild(layer);
    ++aliveLayers_;
    layer->deadCallback = [this] {
        --aliveLayers_;
        doCheckAliveParticleLayerLogic();
    };
}

void ParticleGroup::addControlledLayer(ParticleLayer* layer) {
    addLayer(layer);
    layersByName_.emplace(layer->getName(), layer);
    layerCount_ = emittingLayers_ = aliveLayers_;
    layer->emissionEndCallback = [this] {
        // With three layers emitting, the count goes 3, 2, 1, 0, and only the third end gets past
        // this line.
        if (--emittingLayers_ != 0) return;
        // Calls a copy, so that the callback may replace or clear `emissionEndCallback` while it
        // runs.
        if (const auto callback = emissionEndCallback) callback(this);
    };
}

void ParticleGroup::doCheckAliveParticleLayerLogic() {
    if (aliveLayers_ != 0) return;
    const bool preview = the<ExtendParticleDataManager>().previewMode;
    if (const auto callback = finishCallback; callback && !preview) callback(this);
    setVisible(false);
    // In preview a group without the spawned tag is only hidden; showing it again plays it from
    // the start.
    if (preview && getTag() != kSpawnedTag) return;

    // This can run inside a callback that a child layer holds, so the removal is posted rather
    // than done under the caller's feet.
    engine::postToMainThread(life_.guard([this] { removeFromParent(); }));
}

// --- for the editor

ParticleLayer* ParticleGroup::findLayer(const std::string& path, EditorPathParts& rest) const {
    // The group's own name is skipped unchecked: of {group, layer, emitter, sub} the second finds
    // the layer, and `rest` becomes {emitter, sub}.
    const EditorPathParts parts = splitEditorPath(path);
    const auto found = parts.size() < 2 ? layersByName_.end() : layersByName_.find(parts[1]);
    if (found == layersByName_.end()) return nullptr;
    rest.assign(parts.begin() + 2, parts.end());
    return found->second;
}

void ParticleGroup::addParticleSystem(const std::string& layerName, const std::string& path) {
    const EditorPathParts parts = splitEditorPath(path);
    const ParticleEmitterEditorData* record =
        the<ExtendParticleDataManager>().getParticleEmitterEditorData(parts);
    const auto layer = layersByName_.find(layerName);
    if (!record || layer == layersByName_.end()) return;
    layer->second->addParticleSystem({parts.begin() + 2, parts.end()}, record->zOrder);
}

void ParticleGroup::refreshParticleSystemBaseOptions(const std::string& path) {
    EditorPathParts rest;
    if (ParticleLayer* layer = findLayer(path, rest)) layer->refreshParticleSystemBaseOptions(rest);
}

void ParticleGroup::setGLProgramState(const std::string& path, GLProgramState* state) {
    EditorPathParts rest;
    if (ParticleLayer* layer = findLayer(path, rest)) layer->setGLProgramState(rest, state);
}

}  // namespace cc
