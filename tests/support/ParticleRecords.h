#pragma once

#include <fstream>
#include <map>
#include <string>

#include "tests/support/TempFolder.h"
#include "zokCore/component/editorData/ExtendParticleDataManager.h"
#include "zokCore/component/extension/particle/ParticleSystemQuadExtend.h"

// Effects of the particle editor, put straight into the manager's tables.

// As the game has it, with its event handlers and without any effect.
inline cc::ExtendParticleDataManager& particleEditor() {
    auto& manager = the<cc::ExtendParticleDataManager>();
    if (!manager.eventHandlers.empty()) return manager;
    const TempFolder folder;
    const char kVersionAndNoRecords[10] = {0, 100};
    std::ofstream(folder.file("empty.bin"))
        .write(kVersionAndNoRecords, sizeof kVersionAndNoRecords);
    manager.initWithFile(folder.file("empty.bin"));
    return manager;
}

// Lets time lines, by their types, keep one value each.
inline void hold(cc::ExtendParticleData& data, const std::map<int, float>& values) {
    for (const auto& [type, value] : values) {
        data.timeLines[cc::ExtendParticleData::TimeLineType(type)].points = {{0, value},
                                                                             {100, value}};
    }
}

// Enters "group\layer\emitter" or a sub-emitter in the tree, with settings that emit nothing by
// themselves: white particles of size 10 that stand still for 4 s.
inline cc::ExtendParticleData& addEmitter(const std::string& path, int capacity = 100) {
    using Data = cc::ExtendParticleData;
    const std::vector<std::string> names = cc::splitEditorPath(path);
    cc::ParticleGroupEditorData& group = particleEditor().groupData[names[0]];
    group.name = names[0];
    cc::ParticleLayerEditorData& layer = group.layers[names[1]];
    layer.name = names[1];
    cc::ParticleEmitterEditorData* emitter = &layer.emitters[names[2]];
    for (size_t i = 3; i < names.size(); ++i) emitter = &emitter->children[names[i]];
    emitter->name = names.back();
    emitter->editorPath = path;

    Data& data = particleEditor().emitterData[path] = {};
    data.namePath = path;
    data.maxParticles = capacity;
    for (int type = 0; type < Data::AlphaOverLife; ++type) {
        if (type < Data::StartColor || type >= Data::InitialRotation) hold(data, {{type, 0}});
    }
    for (const int factor : {9, 16, 17, 28, 33, 38}) hold(data, {{factor, 100}});
    hold(data, {{Data::Life, 4}, {Data::StartSize, 10}, {Data::EndSize, -1}});
    return data;
}

// One burst in its first update.
inline cc::ExtendParticleData& makeOneShot(cc::ExtendParticleData& data, float count, float life) {
    data.loopForever = data.continuousEmission = false;
    data.duration = 0.01f;
    hold(data, {{cc::ExtendParticleData::Count, count}, {cc::ExtendParticleData::Life, life}});
    return data;
}

// Null when it has left.
inline cc::ParticleSystemQuadExtend* emitterOf(const Node* group, const std::string& name,
                                               const std::string& layer = "layer") {
    return dynamic_cast<cc::ParticleSystemQuadExtend*>(
        group->getChildByName(layer)->getChildByName(name));
}
