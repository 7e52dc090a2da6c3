#pragma once

#include "game/stage/GameObject.h"

namespace zok {

// A place that monsters come from, wave after wave. It cannot be hit and rams nobody; its scripts
// may move it. It goes with its last monster. They all stand for its own object of the scene.
class Lair : public GameObject {
public:
    static Lair* create(const BulletEmitterGroupM* record, const StageObject& object);
    static Lair* create(const BulletEmitterGroupM* record, int object) {
        return create(record, StageObject(object));
    }

    void onEnter() override;
    void update(float seconds) override { BulletEmitterGroup::update(seconds); }

    void createOneWaveEnemy();
    void createOneEnemy();
    // These two arrange the next release.
    void restartOneEnemy();
    void restartOneWave();

private:
    using GameObject::GameObject;

    bool isUsedUp() const { return wavesDone_ >= object_[field::kWaves]; }
    void runAfter(int frames, void (Lair::*step)());
    void releaseMonster();
    void close();

    int wavesDone_ = 0;
    int releasedInWave_ = 0;
};

}  // namespace zok
