#include "game/uiform/live/FormEnterRoomId.h"

#include "engine/service/Json.h"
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
    if (room.size() != kIdLength) return;

    hide("bt1");
    askWhetherRoomIsOpen(this, room, [this, room] {
        liveRoom().getCloudData(room.c_str(),
                                whileAlive([this, room](const char* key, const char* record) {
                                    if (key == room) enterWithStake(room, record);
                                }));
    });
}

void FormEnterRoomId::enterWithStake(const std::string& room, const char* record) {
    const engine::Value members = engine::parseJson(record);
    if (members["isCoin"].isNull() || members["cost"].isNull()) return;

    const std::optional<Stake> stake = Stake::read(members);
    if (!stake) return tellRoomIsClosed();
    if (!enterRoom(room, *stake, PVPManager::kByRoomId)) show("bt1");
}

}  // namespace zok
