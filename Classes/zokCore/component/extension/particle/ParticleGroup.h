#pragma once

#include <functional>
#include <map>
#include <string>

#include "engine/base/Lifetime.h"
#include "zokCore/component/CreateT.h"
#include "zokCore/component/extension/particle/ParticleNode.h"

namespace cc {

class ParticleLayer;

// One effect of the particle editor while it plays: layers of emitters. It comes from
// `ExtendParticleDataManager::createParticleGroupByName`; place it and add it anywhere. When all
// its emitters are of the kind that leaves, it leaves after them; otherwise it stays.
class ParticleGroup : public CreateT<ParticleGroup, ParticleNode> {
public:
    // Of the groups that events and dying particles have made.
    static constexpr int kSpawnedTag = 678;

    bool init() override;

    // Whether it still emits, or has particles left.
    bool isRunning() const override { return layerCount_ > 0 && emittingLayers_ > 0; }
    // Plays it from the beginning. Emitters that have left do not come back.
    void reset();
    // Showing resets it.
    void setVisible(bool visible) override;
    void setPauseEmissions(bool paused);
    void setGLProgramState(GLProgramState* state) override;

    // Just before it hides and leaves.
    std::function<void(ParticleGroup*)> finishCallback;
    // When the last emitter has finished, in every run.
    std::function<void(ParticleGroup*)> emissionEndCallback;
    std::string runPathName;  // what `reset` runs

    // --- while it is built

    // Its end is waited for.
    void addLayer(ParticleLayer* layer);
    // Also paused and reset with the group, and counted by `isRunning`.
    void addControlledLayer(ParticleLayer* layer);
    void doCheckAliveParticleLayerLogic();

    // --- for the editor. Paths are whole editor paths, from the group's name on.

    void addParticleSystem(const std::string& layerName, const std::string& path);
    void refreshParticleSystemBaseOptions(const std::string& path);
    void setGLProgramState(const std::string& path, GLProgramState* state);

private:
    // The layer of a path, or null; `rest` gets what follows its name.
    ParticleLayer* findLayer(const std::string& path, EditorPathParts& rest) const;

    std::map<std::string, ParticleLayer*> layersByName_;
    int aliveLayers_ = 0;
    int layerCount_ = 0;
    int emittingLayers_ = 0;
    bool emissionsPaused_ = false;
    engine::Lifetime life_;
};

}  // namespace cc
