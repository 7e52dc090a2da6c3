/*
 * Records how the player wants to enter, then opens the form for it. Two ways lead to the choice
 * of a stake and differ only in the recorded kind, which the waiting room reads later.
 */
#include "game/uiform/live/FormPvpReady.h"

#include "fightServer/PVPManager.h"

namespace zok {

FormPvpReady::FormPvpReady(Parameters&& parameters) {
    initWith(std::move(parameters));
    const auto leadsTo = [this](const char* button, PVPManager::EntryKind entry, const char* next) {
        onTap(button, [this, entry, next] {
            liveRoom().entryKind = entry;
            close();
            popUp(next);
        });
    };
    leadsTo("bt1", PVPManager::kByStake, "pvp_yz");
    leadsTo("bt2", PVPManager::kOwnRoom, "pvp_yz");
    leadsTo("bt3", PVPManager::kByRoomId, "pvp_room");
    onTap("or4", [this] { close(); });
}

}  // namespace zok
