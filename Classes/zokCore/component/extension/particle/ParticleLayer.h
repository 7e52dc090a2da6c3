#pragma once

#include <functional>
#include <map>
#include <string>

#include "zokCore/component/CreateT.h"
#include "zokCore/component/extension/particle/ParticleNode.h"

namespace cc {

class ParticleSystemExtend;
struct ParticleEmitterEditorData;

// Emitters of a particle group that are placed and moved together. It counts them as they finish
// and leave, and tells its group about the last one.
class ParticleLayer : public CreateSimpleT<ParticleLayer, ParticleNode> {
public:
    bool init() override;

    // With all its sub-emitters.
    void addEmitter(const ParticleEmitterEditorData& record);
    // Null for one that has left.
    ParticleSystemExtend* getEmitter(const std::string& name) const;

    void reset();
    void setPauseEmissions(bool paused);
    void setGLProgramState(GLProgramState* state) override;

    // --- for the editor. The parts begin with an emitter's name.

    void addParticleSystem(const EditorPathParts& parts, int zOrder);
    void refreshParticleSystemBaseOptions(const EditorPathParts& parts);
    void setGLProgramState(const EditorPathParts& parts, GLProgramState* state);

    std::function<void()> deadCallback;         // the last emitter has left
    std::function<void()> emissionEndCallback;  // the last emitter has finished
    std::string editorPath;
    std::string runPathName;  // what `reset` runs

private:
    std::map<std::string, ParticleSystemExtend*> emittersByName_;
    int aliveEmitters_ = 0;
    int emitterCount_ = 0;
    int emittingEmitters_ = 0;
};

}  // namespace cc
