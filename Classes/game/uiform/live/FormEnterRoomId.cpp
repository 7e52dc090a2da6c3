/*
 * Takes a typed room id, asks for that room's stake and enters with it as a guest.
 */
#include "game/uiform/live/FormEnterRoomId.h"

#include "engine/widget/EditBox.h"
#include "fightServer/PVPManager.h"
#include "game/uiform/live/Joining.h"
#include "zokCore/component/ui/UIEditBox.h"

namespace zok {

FormEnterRoomId::FormEnterRoomId(Parameters&& parameters) {
    initWith(std::move(parameters));
    onTap("or4", [this] { close(); });
    onTap("bt1", [this] { join(); });
}

void FormEnterRoomId::join() {
    constexpr size_t kIdLength = 6;
    const auto* field = findChildByName<cc::UIEditBox*>("or7");
    const std::string room = field && field->getEditBox() ? field->getEditBox()->getText() : "";
    // Anything but six bytes is ignored without a message, as is a missing field.
    if (room.size() != kIdLength) return;

    // Keeps a second tap from asking again; the button returns when enterRoom refuses.
    hide("bt1");
    askForStake(this, room, [this, room](const Stake& stake) {
        if (!enterRoom(room, stake, PVPManager::kByRoomId)) show("bt1");
    });
}

}  // namespace zok
