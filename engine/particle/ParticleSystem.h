#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/particle/ParticleSettings.h"
#include "engine/scene/Node.h"

namespace engine {

// Smoke, sparks and glows: many small pictures that are born, move by simple rules and vanish.
//
// Made for pools. A used system that is reset starts from the beginning, also under another parent,
// and adding it somewhere takes it out of where it still is.
class ParticleSystem : public Node {
public:
    // What the particles move with once they are born: nothing, the system's parent, or the system.
    enum class PositionType { Free = 0, Relative = 1, Grouped = 2 };

    // Always give a system. One whose list cannot be read has no particles and is finished at its
    // first update, so that it goes the way of all others.
    static ParticleSystem* create(const std::string& file);
    // The list as it was read; its picture is looked for in the folder.
    static ParticleSystem* create(const Value& list, const std::string& folder);

    void setPositionType(PositionType type) { positionType_ = type; }
    void setTexture(Texture* texture) { settings_.texture = texture; }
    Texture* getTexture() const { return settings_.texture.get(); }
    void setBlendFunc(BlendFunc blend) { settings_.blend = blend; }
    // The usual pair takes the form that fits the texture.
    BlendFunc getBlendFunc() const;

    // --- running. None of these schedules or unschedules the update.

    // All particles vanish, and emission starts anew.
    void resetSystem();
    // No more are born, for good.
    void stopSystem() { active_ = false; }
    // Nothing is born and the emission's time stands still; what lives goes on.
    void pauseEmissions() { paused_ = true; }
    void resumeEmissions() { paused_ = false; }
    bool isPaused() const { return paused_; }
    // Whether more are to come.
    bool isActive() const { return active_; }
    size_t getParticleCount() const { return particles_.size(); }

    // --- the end, which comes once in each run: no more are to come, and the last one has gone

    // It may reset the system, give it to a pool or release it.
    void setFinishCallback(std::function<void()> callback) { onFinish_ = std::move(callback); }
    // Whether it leaves its parent then, with clean-up.
    void setAutoRemoveOnFinish(bool remove) { autoRemove_ = remove; }
    bool isAutoRemoveOnFinish() const { return autoRemove_; }

    // Entering the running tree does it too. After the movements of the frame, so that particles
    // are born where their system is seen.
    void scheduleUpdate(int priority = 1) { Node::scheduleUpdate(priority); }
    void update(float dt) override;

    void onEnter() override;
    void draw(Renderer* renderer, const Transform& transform, uint32_t flags) override;

protected:
    bool movesWhenAdded() const override { return true; }

private:
    struct Particle {
        Vec2 position;  // from the source
        Vec2 origin;    // the source at birth, in the space that the particle moves with
        float timeLeft;
        Color4F color, colorChange;  // changes are for a second
        float size, sizeChange;
        float spin, spinChange;  // degrees clockwise
        // By gravity:
        Vec2 velocity;
        float radialAcceleration, tangentialAcceleration;
        // By radius; the angle in radians.
        float angle, turn;
        float radius, radiusChange;
    };

    void emit(float dt);
    void addParticle(Vec2 origin);
    void age(float dt);
    void fall(Particle& particle, float dt) const;
    void circle(Particle& particle, float dt) const;
    void finish();
    Vec2 getOrigin() const;

    ParticleSettings settings_;
    std::vector<Particle> particles_;
    PositionType positionType_ = PositionType::Free;
    bool active_ = true;
    bool paused_ = false;
    bool finished_ = false;
    bool autoRemove_ = false;
    float elapsed_ = 0;
    float unspent_ = 0;  // emission time that has not given a particle yet
    std::function<void()> onFinish_;
};

}  // namespace engine
