#pragma once

#include <vector>

#include "zokCore/component/SingletonT.h"

// What outlasts the plane of a battle: which one it was and how it comes back. It also lists the
// player's planes. Reached through `the<PlayerM>()`.
class PlayerM {
public:
    int curPlaneId = 0;
    int reviveFireLevel = 0;  // at its death; never that of the super form

    // Both in rising order. Planes that are never offered are not among the locked ones.
    static std::vector<int> getUnLockPlane();
    static std::vector<int> getLockPlane();
};
