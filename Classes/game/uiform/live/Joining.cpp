#include "game/uiform/live/Joining.h"

#include "data/RDMessageBoxData.h"
#include "fightServer/PVPManager.h"
#include "zokCore/component/ui/UICustomBase.h"
#include "zokCore/component/zoksdk/ChatSDK.h"

namespace zok {

void askWhetherRoomIsOpen(cc::UIBase* form, const std::string& room, std::function<void()> then) {
    ChatSDK::_onGetUserCountResult =
        form->whileAlive([room, then](const char* counted, int users, int code) {
            if (code != ChatSDK::kSuccess || !counted || counted != room) return;
            users == 1 ? then() : tellRoomIsClosed();
        });
    ChatSDK::getUserCount(room);
}

void tellRoomIsClosed() {
    the<RDMessageBoxData>().popUpMessageBox(MessageBoxId::CannotJoinRoom);
}

bool enterRoom(const std::string& room, const Stake& stake, int entryKind) {
    // A second room would take a second stake.
    if (forms().isPopUpFormExit("newpvp1") || !stake.canBePaid()) return false;
    stake.makeCurrent();
    liveRoom().entryKind = entryKind;
    liveRoom().roomId = room;
    popUp("newpvp1");
    return true;
}

}  // namespace zok
