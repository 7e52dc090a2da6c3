#pragma once

#include <optional>

#include "game/bullet/BulletEmitterM.h"
#include "tools/assetc/Workshop.h"
#include "tools/assetc/weapons/Phrases.h"

namespace assetc {

// A particle list that flies along with a body or a bullet.
struct Trail {
    std::string list;
    int x = 0;
    int y = 0;
    Place place;
};

// A gun or a body as its phrases describe it.
struct Gun {
    enum Owner { kPlane, kWingman, kEnemy };
    enum Role { kInGroup, kBody, kEffect };
    // A gun that is fired where a bullet or a group ends.
    struct Burst {
        std::string gun;
        bool forward;  // along the bullet's flight
        Place place;
    };

    // `ahead` is the angle at which it fires unless it is told otherwise.
    Gun(Owner owner, Role role, int ahead);
    // Straight at the other side.
    static int aheadOf(Owner owner) { return owner == kEnemy ? 90 : 270; }

    // Takes one phrase in; a later one overrides an earlier.
    void read(Phrase& phrase, Names& names);
    // After the last phrase: finds the pictures, and refuses what the game would take without a
    // word and then not do.
    void finish(Workshop& workshop, const Place& place);
    // The same gun on the other side of its group.
    Gun mirrorImage() const;

    Owner owner;
    Role role;
    int ahead;
    zok::BulletEmitterM record;
    std::vector<Burst> bursts;
    std::vector<Trail> trails;

    int x = 0;
    int y = 0;
    bool mirrored = false;
    bool idle = false;
    bool pins = false;

    // What only makes sense once all phrases are known.
    std::string fires;
    std::string recoil;
    std::string flash;
    int hitPoints = 0;
    int lasts = 0;
    std::optional<int> waves;
};

}  // namespace assetc
