#include "zokCore/component/editorData/ParticleDataManager.h"

#include "core/ByteReader.h"
#include "engine/service/PropertyList.h"

namespace cc {

namespace {

constexpr int kNameItem = 1;

ParticleDataManager::ParticleUnit readUnit(zok::ByteReader& file) {
    ParticleDataManager::ParticleUnit unit;
    for (size_t i = 0; i < unit.values.size(); ++i) {
        if (i == kNameItem) unit.name = file.text();
        unit.values[i] = file.number<int16_t>();
    }
    return unit;
}

}  // namespace

void ParticleDataManager::initWithFile(const std::string& path) {
    groups_.clear();
    zok::ByteReader file(path);

    // Triples that only the editor reads.
    const int lists = file.number<int16_t>();
    for (int i = 0; i < lists && !file.ranOut(); ++i) {
        const int triples = file.number<int16_t>();
        if (triples > 0) file.move(int64_t{triples} * 6);
    }

    const int groups = file.number<int16_t>();
    for (int i = 0; i < groups && !file.ranOut(); ++i) {
        Group group;
        const int units = file.number<int16_t>();
        for (int unit = 0; unit < units && !file.ranOut(); ++unit) group.push_back(readUnit(file));
        groups_.push_back(std::move(group));
    }
}

const engine::Value& ParticleDataManager::getParticleValueMapBy(const std::string& path) {
    const auto found = lists_.find(path);
    if (found != lists_.end()) return found->second;
    return lists_.emplace(path, engine::readPropertyList(path)).first->second;
}

}  // namespace cc
