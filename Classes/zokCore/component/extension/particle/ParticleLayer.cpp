/*
 * Builds emitters from editor records, keeps them by name and passes resets, pauses and shader
 * states on to them. Each emitter reports back through two callbacks set in `addEmitter`: one
 * drops it from the map and lowers the living count, the other lowers the emitting count. When a
 * count reaches zero the layer calls its own matching callback, which is how the group learns of
 * it.
 */
#include "zokCore/component/extension/particle/ParticleLayer.h"

#include "zokCore/component/editorData/ExtendParticleDataManager.h"
#include "zokCore/component/extension/particle/ParticleSystemExtend.h"

namespace cc {

bool ParticleLayer::init() {
    addDebugMarker({0, 255, 0}, 60);
    return true;
}

void ParticleLayer::addEmitter(const ParticleEmitterEditorData& record) {
    ParticleEmitterEditorData::SubEmitters subEmitters;
    ParticleSystemExtend* emitter = record.createParticleEmitter(subEmitters, ownerGroup, true);
    for (const auto& sub : subEmitters) {
        // Cuts off the emitter's own path and the one separator behind it, leaving the names below
        // the emitter: after a path of 9 characters the rest starts at index 10.
        const std::string below = sub.first.substr(record.editorPath.size() + 1);
        emitter->addParticleSystem(splitEditorPath(below), 0);
    }
    addChild(emitter, record.zOrder);
    emittersByName_.emplace(record.name, emitter);
    emitterCount_ = emittingEmitters_ = ++aliveEmitters_;

    // The name is captured by value, because `record` is only a reference and the callback runs
    // much later.
    emitter->removalCallback = [this, name = record.name] {
        emittersByName_.erase(name);
        if (--aliveEmitters_ == 0 && deadCallback) deadCallback();
    };
    emitter->finishedCallback = [this] {
        if (--emittingEmitters_ == 0 && emissionEndCallback) emissionEndCallback();
    };
}

ParticleSystemExtend* ParticleLayer::getEmitter(const std::string& name) const {
    const auto found = emittersByName_.find(name);
    return found == emittersByName_.end() ? nullptr : found->second;
}

void ParticleLayer::reset() {
    restartPath(runPathName);
    for (const auto& emitter : emittersByName_) emitter.second->resetSystem();
    emittingEmitters_ = emitterCount_;
}

void ParticleLayer::setPauseEmissions(bool paused) {
    for (const auto& emitter : emittersByName_) {
        paused ? emitter.second->pauseEmissions() : emitter.second->resumeEmissions();
    }
}

void ParticleLayer::setGLProgramState(GLProgramState* state) {
    for (const auto& emitter : emittersByName_) emitter.second->setGLProgramState(state);
}

// --- for the editor

void ParticleLayer::addParticleSystem(const EditorPathParts& parts, int zOrder) {
    if (parts.empty()) return;
    if (ParticleSystemExtend* emitter = getEmitter(parts.front())) {
        return emitter->addParticleSystem({parts.begin() + 1, parts.end()}, zOrder);
    }
    // Only a path that ends at the emitter may create it; names below an emitter that is not here
    // are ignored.
    if (parts.size() > 1) return;
    const ParticleEmitterEditorData* record =
        the<ExtendParticleDataManager>().getParticleEmitterEditorData(
            splitEditorPath(editorPath + kEditorPathSeparator + parts.front()));
    if (!record) return;
    addEmitter(*record);
    // `addEmitter` has used the record's order, which the caller's now replaces.
    getEmitter(record->name)->setLocalZOrder(zOrder);
}

void ParticleLayer::refreshParticleSystemBaseOptions(const EditorPathParts& parts) {
    ParticleSystemExtend* emitter = parts.empty() ? nullptr : getEmitter(parts.front());
    if (!emitter) return;
    emitter->refreshBaseOptionsFromExtendParticleData({parts.begin() + 1, parts.end()});
}

void ParticleLayer::setGLProgramState(const EditorPathParts& parts, GLProgramState* state) {
    ParticleSystemExtend* emitter = parts.empty() ? nullptr : getEmitter(parts.front());
    // The parts go on whole, with depth 0, because the emitter compares its own name with the
    // first one.
    if (emitter) emitter->setGLProgramState(parts, 0, state);
}

}  // namespace cc
