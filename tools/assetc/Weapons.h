#pragma once

#include "Guns.h"

namespace assetc {

// The trails that the weapons ask for, by the numbers that the game finds them under.
struct WeaponTrails {
    std::map<int, std::vector<Trail>> groups;   // a plane's number, or else the group's position
    std::map<int, std::vector<Trail>> bullets;  // the position of the gun's record
};

// Makes the two weapon files from "weapons/", and each enemy known as an "emitter group". The rows
// of the sheets must have their names by then.
WeaponTrails makeWeapons(Workshop& workshop);

}  // namespace assetc
