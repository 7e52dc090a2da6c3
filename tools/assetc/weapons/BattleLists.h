#pragma once

#include <string>
#include <vector>

#include "tools/assetc/Workshop.h"

namespace assetc {

// "shapes.plist" with the boxes of the bullet pictures, and "particles/index.plist" with the sets
// of particle lists, which get names of the kind "particle set". After the particle lists.
void makeBattleLists(Workshop& workshop);

// A particle list that goes along with a plane, an enemy, or every bullet of a gun.
struct ParticleLink {
    enum Owner { Group, Bullet };

    Owner owner = Group;
    int id = 0;        // the number of a plane, or the position of an enemy's group or of a gun
    std::string list;  // "flame" is "particles/flame.plist"
    int x = 0;
    int y = 0;
    int depth = 0;
    Place place;
};

// "particles/links.plist"
void writeParticleLinks(Workshop& workshop, const std::vector<ParticleLink>& links);

}  // namespace assetc
