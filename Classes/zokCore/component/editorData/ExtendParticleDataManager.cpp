/*
 * Fills the store of particle effects, finds its records by name, and runs the events of effects.
 * initWithFile reads the tables and then registers handlers for sounds and spawned groups;
 * fireEvent picks a handler by the event's kind and ignores kinds that have none. A spawn event
 * comes back to the same store to build its group. An unknown name gives null, except for paths,
 * where it gives an empty one.
 */
#include "zokCore/component/editorData/ExtendParticleDataManager.h"

#include <limits>

#include "engine/base/Lists.h"
#include "engine/base/Log.h"
#include "zokCore/component/SoundManager.h"
#include "zokCore/component/editorData/ExtendParticleFile.h"
#include "zokCore/component/extension/particle/ParticleSystemExtend.h"

namespace cc {

namespace {

void playSound(int, const std::string&, int, float, const std::string& file, Node*, ParticleGroup*,
               float, float) {
    SoundManager::getInstance().playSound(file, false, 1, nullptr);
}

void spawnGroup(int kind, const std::string& name, int, float, const std::string&, Node*,
                ParticleGroup* owner, float x, float y) {
    // Checked before anything is built, because the new group is added to the owner's parent,
    // beside the owner. x and y therefore count in the parent's space, and with kind 1 an owner at
    // order 5 gets the group at 6.
    if (!owner || !owner->getParent()) return;
    ParticleGroup* group = the<ExtendParticleDataManager>().createParticleGroupByName(name);
    if (!group) return;
    group->setPosition(x, y);
    owner->getParent()->addChild(group, owner->getLocalZOrder() + kind, ParticleGroup::kSpawnedTag);
}

}  // namespace

void ExtendParticleDataManager::initWithFile(const std::string& path) {
    previewMode = false;
    ParticleSystemExtend::ParticleDebugShowOpacity = 0;
    if (!readExtendParticleFile(path, *this)) engine::log("%s is missing or damaged", path.c_str());
    // The handlers are registered even when the file could not be read.
    eventHandlers.emplace(EventData::Sound, playSound);
    eventHandlers.emplace(EventData::SpawnGroup, spawnGroup);
}

void ExtendParticleDataManager::initTestData() {
    using Data = ExtendParticleData;
    Data data;
    data.name = data.namePath = "test1";
    // Two points of equal value make a line that TimeLineChecker::isConstant accepts, so time
    // makes no difference to it.
    const auto hold = [&](int type, float value) {
        data.timeLines[Data::TimeLineType(type)].points = {{0, value}, {100, value}};
    };
    // Zero goes in first for types 0 to 60, the unnamed variances between them included; the calls
    // below then replace some of it.
    for (int type = 0; type < Data::AlphaOverLife; ++type) hold(type, 0);
    for (const int factor : {Data::SpeedOverLife, Data::RadialFactor, Data::TangentialFactor,
                             Data::SizeOverLife, Data::WidthOverLife, Data::HeightOverLife}) {
        hold(factor, 100);
    }
    for (int channel = 0; channel < 4; ++channel) hold(Data::StartColor + channel, 255);
    hold(Data::Count, 289);
    hold(Data::Angle, 90);
    // A variance has the number after its value's, so this makes the angle 90 with a variance of
    // 20.
    hold(Data::Angle + 1, 20);
    hold(Data::Speed, 100);
    hold(Data::StartSize, 30);
    hold(Data::EndSize, 10);
    // The one line here that changes: 0.2 up to 49 percent, a steep rise to 1.5 at 50, then a fall
    // to 0.5, passing 1.0 at 75.
    data.timeLines[Data::Life].points = {{0, 0.2f}, {49, 0.2f}, {50, 1.5f}, {100, 0.5f}};
    emitterData.emplace("test1", std::move(data));
}

ParticleGroup* ExtendParticleDataManager::createParticleGroupByName(const std::string& name) const {
    const ParticleGroupEditorData* group = engine::findValue(groupData, name);
    return group ? group->createParticleGroup() : nullptr;
}

ParticleGroup* ExtendParticleDataManager::createParticleGroupByName(const std::string& name,
                                                                    Vec2 position) const {
    const ParticleGroupEditorData* group = engine::findValue(groupData, name);
    return group ? group->createParticleGroup(position) : nullptr;
}

void ExtendParticleDataManager::fireEvent(const EventData& event, Node* source,
                                          ParticleGroup* group, Vec2 place) const {
    // In double, which holds every int: the kind may be anything that a file had.
    const int kind = int(std::min(double(event.kind), double(std::numeric_limits<int>::max())));
    // The kind has lost its fraction by now, so 1 and 1.7 both reach handler 1.
    const auto handler = eventHandlers.find(kind);
    if (handler == eventHandlers.end()) return;
    handler->second(kind, event.name, event.intValue, event.floatValue, event.stringValue, source,
                    group, place.x, place.y);
}

// --- records

const ExtendParticleData* ExtendParticleDataManager::getParticleDataByNamePath(
    const std::string& path) const {
    return engine::findValue(emitterData, path);
}

const PackedInfo* ExtendParticleDataManager::getPackedData(const std::string& name) const {
    return engine::findValue(packedData, name);
}

const ParticleDynamicTextrueData* ExtendParticleDataManager::getParticleDynamicTextrueData(
    const std::string& name) const {
    return engine::findValue(dynamicTextures, name);
}

const ParticleClipTextureData* ExtendParticleDataManager::getClipTexture(
    const std::string& name) const {
    return engine::findValue(clipTextures, name);
}

const ParticleCustomCreateZoneData* ExtendParticleDataManager::getCreateZone(
    const std::string& name) const {
    return engine::findValue(createZones, name);
}

const PathData& ExtendParticleDataManager::getPathData(const std::string& name) const {
    // Shared by all unknown names, and static so that the returned reference stays good.
    static const PathData kEmpty;
    const PathData* path = engine::findValue(pathData, name);
    return path ? *path : kEmpty;
}

void ExtendParticleDataManager::addPathData(PathData path) {
    // Copied, since path is moved from in the next line and the key must not depend on it.
    const std::string name = path.name;
    pathData.emplace(name, std::move(path));
}

ParticleEmitterEditorData* ExtendParticleDataManager::getParticleEmitterEditorData(
    const std::vector<std::string>& parts) {
    return findEmitterIn(groupData, parts);
}

void ExtendParticleDataManager::DeleteParticleEditorDataByPath(const std::string& path) {
    deleteIn(groupData, splitEditorPath(path));
}

}  // namespace cc
