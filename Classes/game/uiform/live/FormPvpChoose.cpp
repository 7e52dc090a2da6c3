/*
 * Offers four stakes and opens the waiting room with the chosen one, the player being its owner.
 * His own short id, asked for at the start, becomes the room's id.
 */
#include "game/uiform/live/FormPvpChoose.h"

#include "engine/base/Log.h"
#include "fightServer/PVPManager.h"
#include "game/uiform/live/Joining.h"
#include "player/ECOManager.h"
#include "zokCore/component/zoksdk/ChatSDK.h"

namespace zok {

namespace {

// True stands for coins: "bt1" costs 1000 of them, while "bt4" costs 10 of the other currency.
constexpr std::pair<const char*, Stake> kStakes[] = {
    {"bt1", {true, 1000}}, {"bt2", {true, 3000}}, {"bt3", {true, 10000}}, {"bt4", {false, 10}}};

}  // namespace

FormPvpChoose::FormPvpChoose(Parameters&& parameters) {
    initWith(std::move(parameters));
    money().settleAllTemp();
    for (const auto& [button, stake] : kStakes)
        onTap(button, [this, stake = stake] { choose(stake); });
    onTap("or8", [this] { close(); });

    askForShortId(this, ChatSDK::getClientId(), [this](const std::string& shortId) {
        engine::log("registerGetSimpleIdResult => %s", shortId.c_str());
        liveRoom().roomId = shortId;
        hasRoomId_ = true;
    });
}

void FormPvpChoose::choose(const Stake& stake) {
    // Until the short id has come, a tap does nothing.
    if (!stake.canBePaid() || !hasRoomId_) return;
    stake.makeCurrent();
    liveRoom().isGuest = false;
    close();
    popUp("newpvp1");
}

}  // namespace zok
