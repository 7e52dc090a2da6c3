#pragma once

#include "fightServer/PvpUserInfo.h"

namespace zok {

// The player as the other one in a live room is to see them now.
PvpUserInfo getOwnPvpState();

// Brings up to date what a battle changes: the plane, its lives and the wave.
void followOwnBattle(PvpUserInfo& own);

// Who has a social profile with a name goes by that name.
void nameAfterProfile(PvpUserInfo& user);

}  // namespace zok
