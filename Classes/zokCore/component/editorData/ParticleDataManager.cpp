/*
 * Reads the groups of particle units from the editor's binary file and loads property lists on
 * demand; the two stores are independent, so a second initWithFile replaces the groups and leaves
 * the lists alone.
 */
#include "zokCore/component/editorData/ParticleDataManager.h"

#include "engine/service/PropertyList.h"
#include "zokCore/component/editorData/EditorFile.h"

namespace cc {

namespace {

constexpr int kNameItem = 1;

ParticleDataManager::ParticleUnit readUnit(InputStream& in) {
    ParticleDataManager::ParticleUnit unit;
    // The name sits among the numbers: one 16-bit value, then the text, then the other sixteen
    // values.
    for (size_t i = 0; i < unit.values.size(); ++i) {
        if (i == kNameItem) unit.name = in.ReadStringUTF8();
        unit.values[i] = in.ReadJInt16();
    }
    return unit;
}

}  // namespace

void ParticleDataManager::initWithFile(const std::string& path) {
    groups_.clear();
    readEditorFile(path, [this](InputStream& in) {
        // Triples that only the editor reads.
        for (int left = in.ReadJInt16(); left > 0 && !in.ranOut(); --left) {
            const int triples = in.ReadJInt16();
            // A triple is three 16-bit numbers, hence 6 bytes: a count of 5 skips 30.
            if (triples > 0) in.Skip(triples * 6);
        }
        for (int left = in.ReadJInt16(); left > 0 && !in.ranOut(); --left) {
            Group group;
            for (int units = in.ReadJInt16(); units > 0 && !in.ranOut(); --units) {
                group.push_back(readUnit(in));
            }
            groups_.push_back(std::move(group));
        }
        return !in.ranOut();
    });
}

const engine::Value& ParticleDataManager::getParticleValueMapBy(const std::string& path) {
    const auto found = lists_.find(path);
    if (found != lists_.end()) return found->second;
    // The empty list of a missing file is stored too, so the file is not looked for again.
    return lists_.emplace(path, engine::readPropertyList(path)).first->second;
}

}  // namespace cc
