#pragma once

#include <functional>
#include <string>

#include "game/uiform/live/Stake.h"
#include "zokCore/component/ui/UIBase.h"

// The steps into a live room, which the forms that lead there share.
namespace zok {

// Runs `then` with the short id of that client, under which his own room is found; not once the
// form has gone.
void askForShortId(cc::UIBase* form, const std::string& client,
                   std::function<void(const std::string&)> then);
// Runs `then` with the room's stake when its owner waits there alone, and tells the player
// otherwise; neither once the form has gone.
void askForStake(cc::UIBase* form, const std::string& room, std::function<void(const Stake&)> then);
void tellRoomIsClosed();
// Opens "newpvp1". False when the stake cannot be paid.
bool enterRoom(const std::string& room, const Stake& stake, int entryKind);

}  // namespace zok
