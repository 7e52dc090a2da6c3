#pragma once

#include "zokCore/component/SingletonT.h"

namespace zok {

// What the end of a battle tells the menu. Nothing of it is saved.
struct gameStateM {
    enum ReturnMark { kFromTitle, kFromBattle, kFromPvpChest };

    int level = 1;                // the one that the last win has opened
    int returnMark = kFromTitle;  // how the player comes to the level map
};

inline gameStateM& lastResult() {
    return the<gameStateM>();
}

}  // namespace zok
