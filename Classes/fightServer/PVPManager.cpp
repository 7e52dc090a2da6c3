#include "fightServer/PVPManager.h"

#include "core/Constants.h"
#include "engine/base/Log.h"
#include "engine/service/Json.h"
#include "fightServer/FBRole.h"
#include "fightServer/OwnPvpState.h"
#include "player/GameData.h"
#include "zokCore/component/zoksdk/ChatSDK.h"

void PVPManager::resetPvpData() {
    users.clear();
    userIds.clear();
    opponentMode = kLivePlayer;
    player().setCurWave(0);
    player().curWaveSubCount = 0;
    player().liveReady = false;
}

void PVPManager::publishOwnRecord(const std::function<void()>& onDone) {
    setCloudData(ChatSDK::getClientId().c_str(), createJson().c_str(), onDone, kRecordLifetime);
}

void PVPManager::clearPvpDataAndLeaveRoom() {
    if (!player().livePvp) return;
    if (opponentMode == kLivePlayer) setCloudData(ChatSDK::getClientId().c_str(), "", nullptr, 0);
    ChatSDK::_onLeaveRoomResult = [](const char* room, int code) {
        if (code != ChatSDK::kSuccess || !room) return;
        engine::log("registerLeaveRoomResult => success, roomId = %s", room);
    };
}

std::string PVPManager::createJson() const {
    const PvpUserInfo own = zok::getOwnPvpState();
    return engine::toJson(Value::Object{
        {"id", own.id},
        {"power", own.power},
        {"country", own.country},
        {"picture", own.picture},
        {"score", own.score},
        {"planeID", own.planeID},
        {"isDie", own.isDie},
        {"curWave", own.curWave},
        {"curWaveUseTime", own.curWaveUseTime},
        {"lifeCount", own.lifeCount},
        {"isReady", own.isReady},
    });
}

PvpUserInfo PVPManager::parseJson(const char* text) const {
    const Value record = engine::parseJson(text ? text : "");
    PvpUserInfo user;
    user.id = record["id"].asString();
    user.power = record["power"].asInt();
    user.country = record["country"].asString();
    user.picture = record["picture"].asString();
    user.score = record["score"].asInt();
    if (const int plane = record["planeID"].asInt(); zok::isPlane(plane)) user.planeID = plane;
    user.isDie = record["isDie"].asBool();
    user.curWave = record["curWave"].asInt();
    user.curWaveUseTime = record["curWaveUseTime"].asInt();
    user.lifeCount = record["lifeCount"].asInt();
    user.isReady = record["isReady"].asBool();
    zok::nameAfterProfile(user);
    return user;
}

void PVPManager::setCloudData(const char* key, const char* value,
                              const std::function<void()>& onDone, int lifetime) {
    ChatSDK::_onSetCloudDataResult = [onDone](const char* key, const char* value, int, int code) {
        if (code != ChatSDK::kSuccess || !key || !value) return;
        if (onDone) onDone();
        engine::log("setCloudData success => key=%s || value=%s", key,
                    FBRole::withoutAddresses(value).c_str());
    };
    ChatSDK::setCloudData(key, value, lifetime);
}

void PVPManager::getCloudData(const char* key,
                              const std::function<void(const char*, const char*)>& onData) {
    ChatSDK::_onGetCloudDataResult = [onData](const char* key, const char* value, int code) {
        if (code != ChatSDK::kSuccess || !key || !value) return;
        if (onData) onData(key, value);
        engine::log("getCloudData success => key=%s || value=%s", key,
                    FBRole::withoutAddresses(value).c_str());
    };
    ChatSDK::getCloudData(key);
}
