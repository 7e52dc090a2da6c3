#include "game/uiform/live/FormPvpChoose.h"

#include "engine/base/Log.h"
#include "fightServer/PVPManager.h"
#include "player/ECOManager.h"
#include "zokCore/component/zoksdk/ChatSDK.h"

namespace zok {

namespace {

constexpr std::pair<const char*, Stake> kStakes[] = {
    {"bt1", {true, 1000}}, {"bt2", {true, 3000}}, {"bt3", {true, 10000}}, {"bt4", {false, 10}}};

}  // namespace

FormPvpChoose::FormPvpChoose(Parameters&& parameters) {
    initWith(std::move(parameters));
    money().settleAllTemp();
    for (const auto& [button, stake] : kStakes)
        onTap(button, [this, stake = stake] { choose(stake); });
    onTap("or8", [this] { close(); });

    ChatSDK::_onGetSimpleIdResult = whileAlive([this](const char* client, const char* simpleId,
                                                      int code) {
        // The chat room may have asked for a challenger's just before.
        if (code != ChatSDK::kSuccess || !client || !simpleId || client != ChatSDK::getClientId())
            return;
        engine::log("registerGetSimpleIdResult => %s", simpleId);
        liveRoom().roomId = simpleId;
        hasRoomId_ = true;
    });
    ChatSDK::getSimpleId(ChatSDK::getClientId());
}

void FormPvpChoose::choose(const Stake& stake) {
    if (!stake.canBePaid() || !hasRoomId_) return;
    stake.makeCurrent();
    liveRoom().isGuest = false;
    close();
    popUp("newpvp1");
}

}  // namespace zok
