#pragma once

#include "core/GameState.h"

namespace zok {

// Shows the loading scene, and then that one.
void goThroughLoadingTo(GameState state);

// Tears the battle down, if there is one; its scene stays.
void stopBattle();
// The same, and on to the main menu.
void leaveBattle();
// Likewise after a result, of which the level map is told.
void leaveBattleForMap();

}  // namespace zok
