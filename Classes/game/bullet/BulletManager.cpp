/*
 * Loads the emitter and group records from two files and hands out pointers into its vectors. A
 * lookup by name finds a position in a map and then takes the same bounds-checked way as a lookup
 * by position.
 */
#include "game/bullet/BulletManager.h"

#include "core/DataInputStreamEx.h"
#include "engine/base/Log.h"

namespace zok {

namespace {

bool wasWhole(const DataInputStreamEx& stream, const char* file) {
    if (stream.ranOut()) engine::log("The weapon file %s is missing or ends too early", file);
    return !stream.ranOut();
}

}  // namespace

bool BulletManager::initWithBin(const char* emitterFile, const char* groupFile) {
    groups_.clear();
    positions_.clear();
    emitters_.clear();
    // The groups are read only when the emitters came through whole. After a failure the complete
    // records read so far stay in place.
    return readEmitters(emitterFile) && readGroups(groupFile);
}

bool BulletManager::readEmitters(const char* file) {
    DataInputStreamEx stream(file);
    for (int left = stream.readShort(); left > 0; --left) {
        const std::string name = stream.readUTF();
        BulletEmitterM record;
        record.initWithBin(&stream);
        // A record that the end of the data cut short is dropped here, before it gets a position
        // or a name.
        if (stream.ranOut()) break;
        record.index = getEmitterCount();
        // The index is taken before the push, so it equals the place the record is about to get.
        // emplace leaves an existing name alone, so a later record of the same name can be reached
        // by position only.
        positions_.emplace(name, record.index);
        emitters_.push_back(std::move(record));
    }
    return wasWhole(stream, file);
}

bool BulletManager::readGroups(const char* file) {
    DataInputStreamEx stream(file);
    for (int left = stream.readShort(); left > 0; --left) {
        BulletEmitterGroupM record;
        record.initWithBin(&stream);
        if (stream.ranOut()) break;
        record.index = getGroupCount();
        groups_.push_back(std::move(record));
    }
    return wasWhole(stream, file);
}

const BulletEmitterM* BulletManager::getEmitter(int position) const {
    if (position < 0 || position >= getEmitterCount()) return nullptr;
    return &emitters_[static_cast<size_t>(position)];
}

const BulletEmitterM* BulletManager::getEmitter(const std::string& name) const {
    const auto found = positions_.find(name);
    return found == positions_.end() ? nullptr : getEmitter(found->second);
}

const BulletEmitterGroupM* BulletManager::getGroup(int position) const {
    if (position < 0 || position >= getGroupCount()) return nullptr;
    const BulletEmitterGroupM& group = groups_[static_cast<size_t>(position)];
    return group.main ? &group : nullptr;
}

}  // namespace zok
