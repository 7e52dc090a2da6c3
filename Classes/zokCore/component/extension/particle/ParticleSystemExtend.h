#pragma once

#include <array>
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/draw/Protocols.h"
#include "engine/particle/ParticleSettings.h"
#include "zokCore/component/editorData/ExtendParticleData.h"
#include "zokCore/component/extension/particle/ParticleDataExtend.h"
#include "zokCore/component/extension/particle/ParticleNode.h"

namespace cc {

// An emitter of the particle editor. It plays a settings record, whose time lines say what is born
// at each moment of its loop and what becomes of each particle over its life. Every slot for a
// particle may have sub-systems, which follow that particle and emit while it lives.
//
// It only moves its particles; `ParticleSystemQuadExtend` draws them.
class ParticleSystemExtend : public ParticleNode, public TextureProtocol, public PlayableProtocol {
public:
    // Also when there are no such settings; that system does nothing.
    static ParticleSystemExtend* createWithExtendParticalDataNamePath(const std::string& path);
    static ParticleSystemExtend* createWithTotalParticles(int count);
    // From a property list. It takes the values over, but without a record it does not play.
    static ParticleSystemExtend* create(const std::string& file);

    bool init() override { return initWithTotalParticles(1); }
    virtual bool initWithTotalParticles(int count);
    bool initWithExtendParticalDataNamePath(const std::string& path);
    bool initWithFile(const std::string& file);
    bool initWithDictionary(const Value& list, const std::string& folder = "");

    // Takes over what the record says now, and resets.
    void refreshBaseOptionsFromExtendParticleData();
    // The same for the sub-systems that the parts lead to.
    void refreshBaseOptionsFromExtendParticleData(const EditorPathParts& parts);
    // Gives each slot a sub-system; the parts lead from this system to the sub-emitter.
    void addParticleSystem(const EditorPathParts& parts, int zOrder);
    // By slot; none for a name that it does not have.
    const std::vector<ParticleSystemExtend*>& getSubSystems(const std::string& name) const;

    // --- running. All of these reach the sub-systems too.

    // All particles vanish, and the first loop begins.
    void resetSystem();
    // No more are born, and it never finishes.
    void stopSystem();
    void start() override { resetSystem(); }
    void stop() override { stopSystem(); }
    // Nothing is born; what lives goes on, and so does the loop's time.
    virtual void pauseEmissions();
    virtual void resumeEmissions();
    virtual bool isPaused() const { return paused_; }
    virtual bool isActive() const { return active_; }

    void update(float dt) override;
    virtual void updateWithNoTime() { update(0); }
    // As many as have room, and none while it is paused.
    void addParticles(int count);

    int getParticleCount() const { return particleCount_; }
    const ParticleDataExtend& getParticles() const { return particles_; }
    bool isFull() const { return particleCount_ == totalParticles_; }
    virtual int getTotalParticles() const { return totalParticles_; }
    virtual void setTotalParticles(int count);
    const std::string& getExtendDataNamePath() const { return extendDataNamePath_; }
    // Only kept: whether it leaves is for its record to say.
    virtual bool isAutoRemoveOnFinish() const { return autoRemove_; }
    virtual void setAutoRemoveOnFinish(bool remove) { autoRemove_ = remove; }

    // --- looks

    Texture* getTexture() const override { return values_.texture.get(); }
    void setTexture(Texture* texture) override;
    virtual void setTextureWithRect(Texture* texture, const Rect&) { setTexture(texture); }
    const BlendFunc& getBlendFunc() const override { return values_.blend; }
    void setBlendFunc(const BlendFunc& blend) override;
    virtual bool isBlendAdditive() const { return values_.blend == BlendFunc::kAdditive; }
    virtual void setBlendAdditive(bool additive);
    bool isOpacityModifyRGB() const override { return opacityModifyRGB_; }
    void setOpacityModifyRGB(bool modify) override { opacityModifyRGB_ = modify; }
    void setGLProgramState(GLProgramState* state) override;
    // For the system that the parts lead to; `parts[depth]` stands for this one.
    void setGLProgramState(const EditorPathParts& parts, size_t depth, GLProgramState* state);
    // The renderer joins the quads of neighbours by itself, so a batched system still draws.
    virtual ParticleBatchNode* getBatchNode() const { return batchNode_; }
    virtual void setBatchNode(ParticleBatchNode* node);

    // --- the values of the last birth. Those of the other mode are reported, and served.

    virtual Vec2 getGravity() { return byGravity().gravity; }
    virtual void setGravity(Vec2 gravity) { byGravity().gravity = gravity; }
    virtual float getSpeed() { return byGravity().speed.middle; }
    virtual void setSpeed(float v) { byGravity().speed.middle = v; }
    virtual float getSpeedVar() { return byGravity().speed.variance; }
    virtual void setSpeedVar(float v) { byGravity().speed.variance = v; }
    virtual float getTangentialAccel() { return byGravity().tangentialAcceleration.middle; }
    virtual void setTangentialAccel(float v) { byGravity().tangentialAcceleration.middle = v; }
    virtual float getTangentialAccelVar() { return byGravity().tangentialAcceleration.variance; }
    virtual void setTangentialAccelVar(float v) { byGravity().tangentialAcceleration.variance = v; }
    virtual float getRadialAccel() { return byGravity().radialAcceleration.middle; }
    virtual void setRadialAccel(float v) { byGravity().radialAcceleration.middle = v; }
    virtual float getRadialAccelVar() { return byGravity().radialAcceleration.variance; }
    virtual void setRadialAccelVar(float v) { byGravity().radialAcceleration.variance = v; }

    virtual float getStartRadius() { return byRadius().startRadius.middle; }
    virtual void setStartRadius(float v) { byRadius().startRadius.middle = v; }
    virtual float getStartRadiusVar() { return byRadius().startRadius.variance; }
    virtual void setStartRadiusVar(float v) { byRadius().startRadius.variance = v; }
    virtual float getEndRadius() { return byRadius().endRadius.middle; }
    virtual void setEndRadius(float v) { byRadius().endRadius.middle = v; }
    virtual float getEndRadiusVar() { return byRadius().endRadius.variance; }
    virtual void setEndRadiusVar(float v) { byRadius().endRadius.variance = v; }
    virtual float getRotatePerSecond() { return byRadius().turn.middle; }
    virtual void setRotatePerSecond(float v) { byRadius().turn.middle = v; }
    virtual float getRotatePerSecondVar() { return byRadius().turn.variance; }
    virtual void setRotatePerSecondVar(float v) { byRadius().turn.variance = v; }

    // Each mode has a flag of its own.
    virtual bool getRotationIsDir() const { return falls() ? values_.facesItsWay : facesItsOrbit_; }
    virtual void setRotationIsDir(bool on) {
        (falls() ? values_.facesItsWay : facesItsOrbit_) = on;
    }

    void onEnter() override;
    void onExit() override;
    // Its own particles lie above all its children.
    void visit(Renderer* renderer, const Transform& parentTransform, uint32_t parentFlags) override;

    // After its last loop and its last particle, once in each run.
    std::function<void()> finishedCallback;
    // After that, when its record lets it leave.
    std::function<void()> removalCallback;
    std::string editorPath;

    // --- for all systems

    // Those in the running tree.
    static const std::vector<ParticleSystemExtend*>& getAllParticleSystems();
    static void setTotalParticleCountFactor(float factor) { totalParticleCountFactor_ = factor; }

    static inline float globleTimeScale_ = 1;
    // Stops all updates, unless `pauseStepTime_` is at least 1.
    static inline bool allPause_ = false;
    static inline int pauseStepTime_ = 0;
    // Of the squares that show groups and layers in the editor.
    static inline int ParticleDebugShowOpacity = 50;

protected:
    using Data = ExtendParticleData;

    // A time line over the particles' lives, for one pass over them.
    class LineOverLife {
    public:
        LineOverLife(Data::TimeLineChecker& line, const ParticleDataExtend& particles)
            : line_(line), particles_(particles), constant_(line.isConstant()) {
            if (constant_) value_ = line.getTimeLineValue(0, 1);
        }
        float at(int slot) const {
            if (constant_) return value_;
            const float life = particles_.lifeSpan[slot];
            return line_.getTimeLineValue(life - particles_.timeToLive[slot], life);
        }

    private:
        Data::TimeLineChecker& line_;
        const ParticleDataExtend& particles_;
        bool constant_;
        float value_ = 0;
    };

    // Degrees clockwise from straight up, 0 to 360. The editor has 3.14 for pi here, and its
    // effects are made for that.
    static float toHeading(Vec2 way);

    // The last steps of an update; the second only for a system that is seen and not batched.
    virtual void updateParticleQuads() {}
    virtual void postStep() {}
    // A particle has moved into the slot of one that died.
    virtual void onParticleMoved(int /*to*/, int /*from*/) {}
    virtual void updateBlendFunc();

    // Makes the store anew, and gives new slots their sub-systems.
    bool allocateParticles(int count);
    bool falls() const { return values_.mode == engine::ParticleSettings::Mode::Gravity; }
    // What the particles' `startX` and `startY` are compared with.
    Vec2 getReferencePoint() const;
    LineOverLife overLife(int type) { return {timeLineCheckers_[type], particles_}; }

    const Data* extendParticalDataPtr_ = nullptr;
    engine::ParticleSettings values_;
    ParticleDataExtend particles_;
    int particleCount_ = 0;
    int totalParticles_ = 0;
    float emissionRate_ = 0;
    bool separateXYSize_ = false;
    // What the record names, where the manager has it.
    const ParticleDynamicTextrueData* dynamicTexture_ = nullptr;
    const ParticleClipTextureData* clipTexture_ = nullptr;
    const std::vector<Rect>* packedFrameRects_ = nullptr;

private:
    class Birth;

    struct InheritedColor {
        std::array<float, 4> start, change;
    };

    engine::ParticleSettings& byGravity();
    engine::ParticleSettings& byRadius();
    bool hasLine(int type) const { return timeLineCheckers_[type].srcTimeLinePtr_; }
    // The line's value at this moment of the loop.
    float now(int type) {
        return timeLineCheckers_[type].getTimeLineValue(elapsed_, values_.duration);
    }

    void chooseTexture();
    void numberSlots();
    ParticleSystemExtend* addSubSystem(const std::string& name, int zOrder);
    template <class Function>
    void forEachSubSystem(Function function) {
        for (const auto& list : subSystems_) {
            for (ParticleSystemExtend* system : list.second) function(*system);
        }
    }
    template <class Function>
    void forSubSystemsOfSlot(int slot, Function function) {
        for (const auto& list : subSystems_) {
            if (size_t(slot) < list.second.size()) function(*list.second[size_t(slot)]);
        }
    }

    // --- the steps of an update
    void emit(float dt);
    void emitSteadily(int target, int room, float dt);
    void emitBurst(int count, float dt);
    void runLoop(float dt);
    void age(float dt);
    void fireEvents(const std::vector<EventData>& events, float from, float to, Vec2 point);
    void removeDead();
    void bury(int slot);
    void moveParticle(int to, int from);
    void removeSpentGroups();
    bool hasFinished() const;
    void finish();
    void fall(float dt);
    void turn();
    void circle(float dt);
    void placeSubSystems();
    void changeLooks(float dt);
    void createAndUpdateCreateZoneShow(int command);
    void drawZoneMarkers();

    static inline float totalParticleCountFactor_ = 1;

    std::string extendDataNamePath_;
    std::array<Data::TimeLineChecker, Data::TimeLineTypeCount> timeLineCheckers_;
    const ParticleCustomCreateZoneData* createZone_ = nullptr;
    int positionType_ = Data::Free;
    bool facesItsOrbit_ = false;
    bool opacityModifyRGB_ = false;
    bool autoRemove_ = false;
    ParticleBatchNode* batchNode_ = nullptr;

    bool active_ = true;
    bool paused_ = false;
    bool continuousEmission_ = true;
    bool loopForever_ = true;
    int loopCount_ = 1;
    int loopsDone_ = 0;
    float elapsed_ = 0, previousElapsed_ = 0;  // in this loop
    float emitCounter_ = 0;                    // emission time that has not given a particle yet
    float burstTimer_ = 0;

    // By the sub-emitter's name and by slot. They are children, and stay so.
    std::map<std::string, std::vector<ParticleSystemExtend*>> subSystems_;
    bool isSubSystem_ = false;
    // From the particle that it follows.
    std::optional<float> parentAngle_;  // radians
    std::optional<float> parentSpeed_;
    std::optional<InheritedColor> parentColor_;

    // For the preview's time and for now; by radius, the same again for the end.
    std::array<DrawNode*, 4> zoneMarkers_{};
};

}  // namespace cc
