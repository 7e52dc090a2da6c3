#pragma once

#include "player/record/Saved.h"

namespace zok {

// Where the player is on the star map of the endless mode. Reached through `cc::SingletonT`.
class EndlessManager : SavedRecord {
public:
    Saved<int> curStarRegion{this, "CurStarRegion"};
    Saved<int> curStarRail{this, "CurStarRail"};
    Saved<int> curStar{this, "CurStar"};

    using SavedRecord::load;

    // Every endless win leads one rail on.
    void advanceRail() { curStarRail += 1; }
};

}  // namespace zok
