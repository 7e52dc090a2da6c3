#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "zokCore/component/SingletonT.h"
#include "zokCore/component/editorData/ExtendParticleData.h"
#include "zokCore/component/editorData/ParticleEditorData.h"
#include "zokCore/component/editorData/PathData.h"
#include "zokCore/component/extension/particle/ParticleGroup.h"

namespace cc {

// Everything that the particle editor has made, read once and kept. Reached through `SingletonT`.
// Every table keeps the first record of a name, and what is not there gives null.
class ExtendParticleDataManager {
public:
    // Kind, name, the three values, who fired it, its group, and where beside that group.
    using EventHandler = std::function<void(int, const std::string&, int, float, const std::string&,
                                            Node*, ParticleGroup*, float, float)>;

    // Of a damaged file, what comes before the damage is kept.
    void initWithFile(const std::string& path);
    // Adds the emitter "test1", for the editor's preview.
    void initTestData();

    ParticleGroup* createParticleGroupByName(const std::string& name) const;
    ParticleGroup* createParticleGroupByName(const std::string& name, Vec2 position) const;

    // --- records

    const ExtendParticleData* getParticleDataByNamePath(const std::string& path) const;
    ParticleEmitterEditorData* getParticleEmitterEditorData(const std::vector<std::string>& parts);
    bool isPackedDataExist(const std::string& name) const { return getPackedData(name); }
    const PackedInfo* getPackedData(const std::string& name) const;
    const ParticleDynamicTextrueData* getParticleDynamicTextrueData(const std::string& name) const;
    const ParticleClipTextureData* getClipTexture(const std::string& name) const;
    const ParticleCustomCreateZoneData* getCreateZone(const std::string& name) const;

    // For the editor. Emitters that play must be gone before their settings are.
    void DeleteParticleGroupEditorDataByName(const std::string& name) { groupData.erase(name); }
    void DeleteExtendParticleDataByPath(const std::string& path) { emitterData.erase(path); }
    void DeleteParticleEditorDataByPath(const std::string& path);

    // --- paths

    // An empty one for a name that is not there.
    const PathData& getPathData(const std::string& name) const;
    void addPathData(PathData path);
    // Null for a number that is no ease.
    static ActionInterval* createEaseAction(EaseType type, ActionInterval* action);
    // Once along the path, with its variances drawn now.
    ActionInterval* getPathAction(const std::string& name, Node* node) const;
    // Puts the node at the path's start and lets it go as often as the path says.
    void runPathToNode(const std::string& name, ParticleNode* node) const;

    // Tells the handler of its kind, if there is one.
    void fireEvent(const EventData& event, Node* source, ParticleGroup* group, Vec2 place) const;

    int fileVersion = 0;
    std::string fileTag;
    std::map<std::string, ExtendParticleData> emitterData;  // by editor path
    std::map<std::string, ParticleGroupEditorData> groupData;
    std::map<std::string, ParticleCustomCreateZoneData> createZones;
    std::map<std::string, ParticleClipTextureData> clipTextures;
    std::map<std::string, ParticleDynamicTextrueData> dynamicTextures;
    std::map<std::string, PathData> pathData;
    std::map<std::string, PackedInfo> packedData;
    std::map<int, EventHandler> eventHandlers;

    // --- the editor's preview, in which what has finished is hidden instead of removed

    bool previewMode = true;  // until a file is read
    std::string previewSelection;
    int previewZoneCommand = 0;
    float previewTimePercent = 0;
};

}  // namespace cc
