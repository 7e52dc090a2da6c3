#pragma once

#include <map>
#include <string>
#include <vector>

#include "core/EngineNames.h"

// The tree of a particle effect: a group has layers, a layer emitters, and an emitter sub-emitters,
// which follow its particles. The settings of an emitter are found by its editor path.
namespace cc {

class ParticleGroup;
class ParticleLayer;
class ParticleSystemExtend;

// Between the names of an editor path.
constexpr char kEditorPathSeparator[] = "\\";
std::vector<std::string> splitEditorPath(const std::string& path);

// What all three levels have. Their look-ups and deletions take the names below themselves.
struct ParticleEditorPlace {
    std::string name;
    std::string runPathName;
    Vec2 position;
    int zOrder = 0;
};

struct ParticleEmitterEditorData : ParticleEditorPlace {
    // By editor path, their z-orders. A sub-emitter stands before its own ones.
    using SubEmitters = std::map<std::string, int>;

    // The top one is made; all below it only enter themselves in `paths`, and give null.
    ParticleSystemExtend* createParticleEmitter(SubEmitters& paths, ParticleGroup* group,
                                                bool top) const;
    ParticleEmitterEditorData* getParticleEmitterEditorData(const std::vector<std::string>& parts);
    void DeleteParticleEditorDataByPath(const std::vector<std::string>& parts);

    std::string editorPath;
    std::map<std::string, ParticleEmitterEditorData> children;
};

struct ParticleLayerEditorData : ParticleEditorPlace {
    ParticleLayer* createParticleLayer(const std::string& groupName, ParticleGroup* group) const;
    ParticleEmitterEditorData* getParticleEmitterEditorData(const std::vector<std::string>& parts);
    void DeleteParticleEditorDataByPath(const std::vector<std::string>& parts);

    std::string editorPath;
    std::map<std::string, ParticleEmitterEditorData> emitters;
};

struct ParticleGroupEditorData : ParticleEditorPlace {
    ParticleGroup* createParticleGroup() const;
    // At another place. Such a group plays once: it cannot be paused or reset, and never says that
    // it is running.
    ParticleGroup* createParticleGroup(Vec2 place) const;
    ParticleEmitterEditorData* getParticleEmitterEditorData(const std::vector<std::string>& parts);
    void DeleteParticleEditorDataByPath(const std::vector<std::string>& parts);

    std::map<std::string, ParticleLayerEditorData> layers;
};

// One step down a tree, through the record of `level` that the first of the parts names.
template <class Record>
ParticleEmitterEditorData* findEmitterIn(std::map<std::string, Record>& level,
                                         const std::vector<std::string>& parts) {
    const auto found = parts.empty() ? level.end() : level.find(parts.front());
    if (found == level.end()) return nullptr;
    return found->second.getParticleEmitterEditorData({parts.begin() + 1, parts.end()});
}

template <class Record>
void deleteIn(std::map<std::string, Record>& level, const std::vector<std::string>& parts) {
    const auto found = parts.empty() ? level.end() : level.find(parts.front());
    if (found == level.end()) return;
    if (parts.size() == 1) {
        level.erase(found);
    } else {
        found->second.DeleteParticleEditorDataByPath({parts.begin() + 1, parts.end()});
    }
}

}  // namespace cc
