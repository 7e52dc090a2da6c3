#pragma once

#include "tools/assetc/Workshop.h"
#include "tools/assetc/particles/ParticleWords.h"
#include "zokCore/component/editorData/ExtendParticleDataManager.h"

namespace assetc {

// Collects the effects of the particle editor's kind, and what they use.
class ParticleGroups {
public:
    explicit ParticleGroups(Workshop& workshop) : workshop_(workshop) {}

    // The names of all of them must be known before the first is added.
    void addGroup(ParticleWords& words);
    void addPath(ParticleWords& words);
    void addFrames(ParticleWords& words);
    void addZone(ParticleWords& words);

    // "ParticleEx/particle.bin", and the one page with all its pictures.
    void write();

private:
    using Emitters = std::map<std::string, cc::ParticleEmitterEditorData>;

    void readPlace(ParticleWords& words, cc::ParticleEditorPlace& place, size_t depth);
    void addLayer(const XmlElement& source, cc::ParticleGroupEditorData& group, bool stays);
    void addEmitter(const XmlElement& source, const std::string& parentPath, Emitters& siblings,
                    bool stays);
    void readEmission(ParticleWords& words, cc::ExtendParticleData& data);
    void readLooks(ParticleWords& words, cc::ExtendParticleData& data);
    void addEvent(const XmlElement& source, cc::ExtendParticleData& data);
    cc::EventData readEvent(ParticleWords& words);
    cc::PathPointData readStretch(const XmlElement& source);
    // The word's value, which is empty or names something of that kind.
    std::string refer(ParticleWords& words, const char* word, const char* kind);
    void packPictures();

    Workshop& workshop_;
    cc::ExtendParticleDataManager records_;
    std::map<std::string, std::vector<std::string>> pictures_;  // by their name in the atlas
};

}  // namespace assetc
