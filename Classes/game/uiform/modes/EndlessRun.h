#pragma once

#include "game/uiform/modes/EndlessBoxes.h"

namespace zok {

// What an endless run has brought.
struct EndlessRun {
    // Of the run that has just ended. Stores all of it in one write, the coins as waiting ones.
    static EndlessRun record();
    // 16 for the first wave and 4 % more for each further one, up to the largest integer.
    static int getCoinsFor(int waves);

    int waves = 0;
    int coins = 0;
    EndlessBoxes::BoxType box = EndlessBoxes::kNone;
    bool hasRoom = false;  // for the box, which is lost otherwise
};

}  // namespace zok
