#include "game/uiform/live/Joining.h"

#include <set>
#include <utility>

#include "data/RDMessageBoxData.h"
#include "engine/service/Json.h"
#include "fightServer/PVPManager.h"
#include "zokCore/component/ui/UICustomBase.h"
#include "zokCore/component/zoksdk/ChatSDK.h"

namespace zok {

void askForShortId(cc::UIBase* form, const std::string& client,
                   std::function<void(const std::string&)> then) {
    // The clients whose ids have not come yet. The stake's choice and the chat room both ask, and
    // the answers of both come here, to whoever has asked last.
    static std::multiset<std::string> awaited;
    awaited.insert(client);
    ChatSDK::_onGetSimpleIdResult = [client, then = form->whileAlive(std::move(then))](
                                        const char* about, const char* shortId, int code) {
        // Not every service says whom its answer is about.
        const bool isForAnother = about && about != client && awaited.extract(about);
        if (isForAnother) return;
        awaited.extract(client);
        if (code == ChatSDK::kSuccess && shortId) then(shortId);
    };
    ChatSDK::getSimpleId(client);
}

void askForStake(cc::UIBase* form, const std::string& room,
                 std::function<void(const Stake&)> then) {
    const auto readRecord =
        form->whileAlive([room, then = std::move(then)](const char* key, const char* record) {
            if (key != room) return;
            const engine::Value members = engine::parseJson(record);
            if (members["isCoin"].isNull() || members["cost"].isNull()) return;
            const std::optional<Stake> stake = Stake::read(members);
            stake ? then(*stake) : tellRoomIsClosed();
        });
    ChatSDK::_onGetUserCountResult =
        form->whileAlive([room, readRecord](const char* counted, int users, int code) {
            if (code != ChatSDK::kSuccess || !counted || counted != room) return;
            if (users != 1) return tellRoomIsClosed();
            liveRoom().getCloudData(room.c_str(), readRecord);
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
    liveRoom().isGuest = true;
    popUp("newpvp1");
    return true;
}

}  // namespace zok
