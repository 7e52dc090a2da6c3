/*
 * Sets up and steers particle systems whose options come from a property list or from a record of
 * the editor data. A record enters through `initWithExtendParticalDataNamePath`, which attaches
 * its timelines and then lets the refresh copy the options, choose a texture and restart. A
 * sub-emitter's name stands for a list with a system for each particle slot, and resets, stops,
 * pauses and shader states pass down through these lists. Slots must be allocated first, since the
 * total may later not exceed the capacity. Systems that have entered a scene also stand in one
 * shared list.
 */
#include "zokCore/component/extension/particle/ParticleSystemExtend.h"

#include <algorithm>
#include <numeric>
#include <utility>

#include "engine/base/Log.h"
#include "engine/base/Value.h"
#include "engine/service/PropertyList.h"
#include "zokCore/component/editorData/ExtendParticleDataManager.h"
#include "zokCore/component/extension/particle/ParticleSystemQuadExtend.h"

namespace cc {

namespace {

using Mode = engine::ParticleSettings::Mode;

// After the movements of the frame, so that particles are born where their system is seen.
constexpr int kUpdatePriority = 1;

// Never freed: systems may leave their scene while the program ends.
std::vector<ParticleSystemExtend*>& allInstances() {
    static auto* systems = new std::vector<ParticleSystemExtend*>;
    return *systems;
}

Texture* loadTexture(const std::string& file) {
    return file.empty() ? nullptr : TextureCache::get().addImage(file);
}

// An empty list of frames counts as missing, so a caller may take `front()` of whatever is not
// null.
const std::vector<Rect>* findFrames(const PackedInfo& atlas, const std::string& name) {
    const auto found = atlas.frames.find(name);
    return found == atlas.frames.end() || found->second.empty() ? nullptr : &found->second;
}

}  // namespace

// --- making one

ParticleSystemExtend* ParticleSystemExtend::createWithExtendParticalDataNamePath(
    const std::string& path) {
    // The record is looked up before the system exists because its maximum decides how many slots
    // are allocated; without a record there is one.
    const Data* record = the<ExtendParticleDataManager>().getParticleDataByNamePath(path);
    // This class cannot grow afterwards.
    ParticleSystemExtend* system = createWithTotalParticles(record ? record->maxParticles : 1);
    if (system) system->initWithExtendParticalDataNamePath(path);
    return system;
}

ParticleSystemExtend* ParticleSystemExtend::createWithTotalParticles(int count) {
    auto* system = engine::autoreleased(new ParticleSystemExtend);
    return system->initWithTotalParticles(count) ? system : nullptr;
}

ParticleSystemExtend* ParticleSystemExtend::create(const std::string& file) {
    auto* system = engine::autoreleased(new ParticleSystemExtend);
    return system->initWithFile(file) ? system : nullptr;
}

bool ParticleSystemExtend::initWithTotalParticles(int count) {
    if (!allocateParticles(count)) return false;
    active_ = true;
    values_.blend = BlendFunc::kPremultiplied;
    values_.mode = Mode::Gravity;
    positionType_ = Data::Free;
    autoRemove_ = false;
    return true;
}

bool ParticleSystemExtend::allocateParticles(int count) {
    if (!particles_.init(count)) {
        engine::log("Particle system: not enough memory");
        return false;
    }
    totalParticles_ = count;
    particleCount_ = 0;
    numberSlots();
    // Each slot needs its own sub-system, so lists that are too short are filled up: with 10
    // systems and a count of 15, five are added, in the drawing order of the first. Longer lists
    // are not cut. `addSubSystem` does not touch this map, so the loop over it stays valid.
    for (auto& [name, list] : subSystems_) {
        while (!list.empty() && list.size() < size_t(count)) {
            list.push_back(addSubSystem(name, list.front()->getLocalZOrder()));
        }
    }
    return true;
}

bool ParticleSystemExtend::initWithFile(const std::string& file) {
    const Value list = engine::readPropertyList(file);
    ENGINE_ASSERT(list.isObject(), "Particles: file not found");
    return list.isObject() && initWithDictionary(list, file.substr(0, file.rfind('/') + 1));
}

bool ParticleSystemExtend::initWithDictionary(const Value& list, const std::string& folder) {
    const engine::ParticleSettings read = engine::ParticleSettings::read(list, folder);
    if (!initWithTotalParticles(read.capacity)) return false;
    values_ = read;
    // `setTexture` returns early when the texture is the one already held. Clearing it first makes
    // the call below go through and settle the blending; `read` keeps the texture meanwhile.
    values_.texture = nullptr;
    setTexture(read.texture.get());
    // The list's source point becomes the node's position and is zeroed in the settings, so that
    // the offset does not count twice.
    setPosition(std::exchange(values_.source, {}));
    // Spreads the total over one lifetime: 200 particles that live 4 seconds give 50 a second. A
    // lifetime of zero gives a rate of 0 instead of a division by zero.
    emissionRate_ = values_.life.middle > 0 ? float(totalParticles_) / values_.life.middle : 0;
    return true;
}

bool ParticleSystemExtend::initWithExtendParticalDataNamePath(const std::string& path) {
    extendDataNamePath_ = path;
    extendParticalDataPtr_ = the<ExtendParticleDataManager>().getParticleDataByNamePath(path);
    ENGINE_ASSERT(extendParticalDataPtr_, "extendParticalDataPtr_ cant find in manangerData!");
    if (!extendParticalDataPtr_) return false;

    // Emptied first, so that a type without a line in the new record does not keep one from the
    // record before.
    timeLineCheckers_.fill({});
    for (const auto& [type, line] : extendParticalDataPtr_->timeLines) {
        // Only the address is kept, so the record's timelines must stay in place for as long as
        // this system uses them.
        timeLineCheckers_[type].srcTimeLinePtr_ = &line;
    }
    refreshBaseOptionsFromExtendParticleData();
    // The refresh leaves the middle lifetime alone, so it is set here, after the timelines are
    // attached and the clock is back at zero.
    values_.life.middle = now(Data::Life);
    return true;
}

void ParticleSystemExtend::refreshBaseOptionsFromExtendParticleData() {
    if (!extendParticalDataPtr_) return;
    const Data& record = *extendParticalDataPtr_;
    values_.mode = record.emitterMode == Data::Gravity ? Mode::Gravity : Mode::Radius;
    setBlendFunc({unsigned(record.blendSource), unsigned(record.blendDestination)});
    setTotalParticles(record.maxParticles);
    values_.duration = record.duration;
    loopForever_ = record.loopForever;
    loopCount_ = record.loopCount;
    separateXYSize_ = record.separateXYSize;
    setRotationIsDir(record.rotationIsDir);
    continuousEmission_ = record.continuousEmission;
    positionType_ = record.positionType;
    createZone_ = the<ExtendParticleDataManager>().getCreateZone(record.createZoneName);
    chooseTexture();
    // New options apply from a fresh start: this drops the living particles and also ends a pause.
    resetSystem();
}

void ParticleSystemExtend::chooseTexture() {
    const Data& record = *extendParticalDataPtr_;
    const auto& manager = the<ExtendParticleDataManager>();
    dynamicTexture_ = manager.getParticleDynamicTextrueData(record.dynamicTextureName);
    clipTexture_ =
        dynamicTexture_ ? manager.getClipTexture(dynamicTexture_->clipTextureName) : nullptr;
    // Cleared before the choice, so that the ways out below do not leave frames of an earlier
    // atlas behind.
    packedFrameRects_ = nullptr;

    if (record.packedTextureName.empty()) {
        Texture* grid = clipTexture_ ? loadTexture(clipTexture_->texturePath) : nullptr;
        // The clip texture's picture comes first; the record's own is used when there is none or
        // it does not load.
        return setTexture(grid ? grid : loadTexture(record.texturePath));
    }
    const PackedInfo* atlas = manager.getPackedData(record.packedTextureName);
    // With an unknown atlas the present texture stays.
    if (!atlas) return;
    // A dynamic texture needs the whole atlas and the list of its frames. Without one, the first
    // frame of the record's picture is set as a fixed rectangle.
    if (dynamicTexture_) {
        setTexture(loadTexture(atlas->texturePath));
        if (clipTexture_) packedFrameRects_ = findFrames(*atlas, clipTexture_->texturePath);
    } else if (const std::vector<Rect>* frames = findFrames(*atlas, record.texturePath)) {
        setTextureWithRect(loadTexture(atlas->texturePath), frames->front());
    }
}

void ParticleSystemExtend::setTotalParticles(int count) {
    // The total may shrink below the capacity but not pass it: with 50 slots 30 is accepted, while
    // 60 trips the assertion.
    ENGINE_ASSERT(count <= particles_.capacity,
                  "Particle: resizing particle array only supported for quads");
    totalParticles_ = count;
}

// --- sub-systems

void ParticleSystemExtend::addParticleSystem(const EditorPathParts& parts, int zOrder) {
    // Takes one name at each level and hands the rest to the systems of that name, until no names
    // are left. The number of systems multiplies on the way: 20 slots here and 10 in each
    // sub-system make 200 systems at the second level.
    if (parts.empty()) return;
    const std::string& name = parts.front();
    if (subSystems_.count(name) == 0) {
        const std::string path = editorPath + kEditorPathSeparator + name;
        const bool known = the<ExtendParticleDataManager>().getParticleDataByNamePath(path);
        // Checked before the list is made, so that an unknown last name leaves no empty entry in
        // the map.
        if (!known && parts.size() == 1) return;
        std::vector<ParticleSystemExtend*>& list = subSystems_[name];
        for (int slot = 0; slot < totalParticles_; ++slot)
            list.push_back(addSubSystem(name, zOrder));
    }
    const EditorPathParts rest(parts.begin() + 1, parts.end());
    for (ParticleSystemExtend* system : getSubSystems(name))
        system->addParticleSystem(rest, zOrder);
}

ParticleSystemExtend* ParticleSystemExtend::addSubSystem(const std::string& name, int zOrder) {
    ParticleSystemExtend* system = ParticleSystemQuadExtend::create();
    system->isSubSystem_ = true;
    system->ownerGroup = ownerGroup;
    system->editorPath = editorPath + kEditorPathSeparator + name;
    system->initWithExtendParticalDataNamePath(system->editorPath);
    // Must follow the initialisation, which ends in `resetSystem` and so clears the pause again.
    system->pauseEmissions();
    addChild(system, zOrder, name);
    return system;
}

const std::vector<ParticleSystemExtend*>& ParticleSystemExtend::getSubSystems(
    const std::string& name) const {
    // A lasting empty list lets the method return a reference for unknown names too, and callers
    // then simply loop over nothing.
    static const std::vector<ParticleSystemExtend*> kNone;
    const auto found = subSystems_.find(name);
    return found == subSystems_.end() ? kNone : found->second;
}

void ParticleSystemExtend::refreshBaseOptionsFromExtendParticleData(const EditorPathParts& parts) {
    if (parts.empty()) return refreshBaseOptionsFromExtendParticleData();
    // Parts {a, b} refresh each b below each a, and leave the systems called a as they are.
    const EditorPathParts rest(parts.begin() + 1, parts.end());
    for (ParticleSystemExtend* system : getSubSystems(parts.front())) {
        system->refreshBaseOptionsFromExtendParticleData(rest);
    }
}

// --- running

void ParticleSystemExtend::resetSystem() {
    scheduleUpdate(kUpdatePriority);
    restartPath(extendParticalDataPtr_ ? extendParticalDataPtr_->movePathName : "");
    active_ = true;
    paused_ = false;
    // A count of zero is enough to drop the living particles, since they stand at the front of the
    // arrays; the old values stay there until overwritten.
    loopsDone_ = particleCount_ = 0;
    burstTimer_ = emitCounter_ = elapsed_ = previousElapsed_ = 0;
    forEachSubSystem([](ParticleSystemExtend& system) { system.resetSystem(); });
}

void ParticleSystemExtend::stopSystem() {
    active_ = false;
    paused_ = true;
    // Time and loops are both put at their end, so that neither leaves anything still to be
    // emitted. `particleCount_` is not touched, so particles that live are not dropped here.
    elapsed_ = values_.duration;
    loopsDone_ = loopCount_;
    emitCounter_ = 0;
    forEachSubSystem([](ParticleSystemExtend& system) { system.stopSystem(); });
}

void ParticleSystemExtend::pauseEmissions() {
    // Clock and counters keep their values, unlike in `stopSystem`, so that `resumeEmissions` has
    // only the flag to undo.
    paused_ = true;
    forEachSubSystem([](ParticleSystemExtend& system) { system.pauseEmissions(); });
}

void ParticleSystemExtend::resumeEmissions() {
    paused_ = false;
    forEachSubSystem([](ParticleSystemExtend& system) { system.resumeEmissions(); });
}

Vec2 ParticleSystemExtend::getReferencePoint() const {
    // A free system answers in world space, a relative one with its position in its parent. If the
    // parent moves by 30, the first result changes and the second does not; for any other type it
    // is (0, 0).
    if (positionType_ == Data::Free) return convertToWorldSpace({});
    return positionType_ == Data::Relative ? getPosition() : Vec2();
}

engine::ParticleSettings& ParticleSystemExtend::byGravity() {
    // Both accessors return the same settings; the assertion only catches a caller that expects
    // the other mode.
    ENGINE_ASSERT(falls(), "Particle Mode should be Gravity");
    return values_;
}

engine::ParticleSettings& ParticleSystemExtend::byRadius() {
    ENGINE_ASSERT(!falls(), "Particle Mode should be Radius");
    return values_;
}

// --- looks

void ParticleSystemExtend::setTexture(Texture* texture) {
    if (getTexture() == texture) return;
    values_.texture = texture;
    updateBlendFunc();
}

void ParticleSystemExtend::setBlendFunc(const BlendFunc& blend) {
    if (values_.blend == blend) return;
    values_.blend = blend;
    updateBlendFunc();
}

void ParticleSystemExtend::setBlendAdditive(bool additive) {
    setBlendFunc(additive ? BlendFunc::kAdditive : BlendFunc::kPremultiplied);
}

void ParticleSystemExtend::updateBlendFunc() {
    ENGINE_ASSERT(!batchNode_,
                  "Can't change blending functions when the particle is being batched");
    const Texture* texture = getTexture();
    if (!texture) return;
    // Remembered before the blending is replaced, since both lines below depend on what was asked
    // for. An additive blending, for instance, is kept, and opacity then does not alter the
    // colours.
    const bool usual = values_.blend == BlendFunc::kPremultiplied;
    opacityModifyRGB_ = usual && texture->hasPremultipliedAlpha();
    if (usual) values_.blend = texture->getDefaultBlendFunc();
}

void ParticleSystemExtend::setGLProgramState(GLProgramState* state) {
    Node::setGLProgramState(state);
    forEachSubSystem([&](ParticleSystemExtend& system) { system.setGLProgramState(state); });
}

void ParticleSystemExtend::setGLProgramState(const EditorPathParts& parts, size_t depth,
                                             GLProgramState* state) {
    // `depth` is the place of this system's name in the parts. For {e, s} the emitter e at depth 0
    // is not the last, so it asks its systems s at depth 1; there 1 + 1 equals 2, the name
    // matches, and the state is set on them and on what lies below them.
    if (depth + 1 == parts.size() && parts[depth] == getName()) setGLProgramState(state);
    // Also ends the search for empty parts, and keeps `depth + 1` inside the list for the loop.
    if (depth + 1 >= parts.size()) return;
    for (ParticleSystemExtend* system : getSubSystems(parts[depth + 1])) {
        system->setGLProgramState(parts, depth + 1, state);
    }
}

void ParticleSystemExtend::setBatchNode(ParticleBatchNode* node) {
    // The slots are numbered only when the node really changes; for a null node `numberSlots` does
    // nothing.
    if (std::exchange(batchNode_, node) != node) numberSlots();
}

void ParticleSystemExtend::numberSlots() {
    // Each slot gets its own index, 0 to 3 for a capacity of 4. It is needed after each allocation
    // too, because fresh arrays hold zeros.
    if (batchNode_)
        std::iota(particles_.atlasIndex, particles_.atlasIndex + particles_.capacity, 0u);
}

// --- in the tree

const std::vector<ParticleSystemExtend*>& ParticleSystemExtend::getAllParticleSystems() {
    return allInstances();
}

void ParticleSystemExtend::onEnter() {
    scheduleUpdate(kUpdatePriority);
    Node::onEnter();
    // The list holds plain pointers, so `onExit` has to take this one out again before the system
    // can be destroyed.
    allInstances().push_back(this);
}

void ParticleSystemExtend::onExit() {
    unscheduleUpdate();
    Node::onExit();
    std::vector<ParticleSystemExtend*>& all = allInstances();
    all.erase(std::remove(all.begin(), all.end(), this), all.end());
}

void ParticleSystemExtend::visit(Renderer* renderer, const Transform& parentTransform,
                                 uint32_t parentFlags) {
    if (!isVisible()) return;
    uint32_t flags = 0;
    const Transform world = beginVisit(parentTransform, parentFlags, flags);
    if (getChildrenCount() > 0) {
        visitChildrenBelow(renderer, world, flags);
        visitChildrenAbove(renderer, world, flags);
    }
    // Children are visited before this, whatever their order, so the system's own particles are
    // handed to the renderer last. The camera test covers only this drawing: children are visited
    // even when the system itself is out of sight.
    if (isSeenByCamera()) draw(renderer, world, flags);
}

}  // namespace cc
