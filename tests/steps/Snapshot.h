#pragma once

#include <string>

#include "engine/service/StoreState.h"
#include "player/BattleRun.h"
#include "player/MenuState.h"

// The player's progress, and what the game remembers beside it, at the moment in which it is made.
class Snapshot {
public:
    Snapshot();
    // Screens that are shown don't hear of it.
    void bringBack() const;

private:
    engine::StoredValues values_;
    zok::BattleRun battleRun_;
    zok::MenuState menuState_;
    int coins_, jewels_;
    std::string starRewards_;
};
