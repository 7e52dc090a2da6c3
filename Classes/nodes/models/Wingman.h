#pragma once

#include "game/bullet/BulletEmitterGroup.h"

namespace zok {

// An escort beside the player's plane, whose child it is and which moves it. It fires a pattern of
// its own, cannot be hit, and goes only when the plane dies.
class Wingman : public BulletEmitterGroup {
public:
    // `powerCompare` is the plane's. Null for a group that does not exist.
    static Wingman* create(int groupIndex, int powerCompare);

    void onEnter() override;
    bool onEmitterDie(BulletEmitter*) override { return false; }

    int getGroupIndex() const { return groupIndex_; }

private:
    Wingman(int groupIndex, int powerCompare);

    int groupIndex_;
    int powerCompare_;
};

}  // namespace zok
