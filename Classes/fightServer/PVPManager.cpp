#include "fightServer/PVPManager.h"

#include "core/Constants.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scheduler.h"
#include "engine/service/Json.h"
#include "fightServer/FBRole.h"
#include "fightServer/OwnPvpState.h"
#include "player/GameData.h"
#include "zokCore/component/zoksdk/ChatSDK.h"

namespace {

constexpr const char* kDefeatTimer = "defeat";

}  // namespace

void PVPManager::load() {
    SavedRecord::load();
    if (!untoldDefeat_().empty()) repeatDefeat();
}

void PVPManager::resetPvpData() {
    users.clear();
    userIds.clear();
    visit = rivalsVisit = 0;
    opponentMode = kLivePlayer;
    player().setCurWave(0);
    player().curWaveSubCount = 0;
    player().liveReady = false;
}

// The milliseconds of the clock, for a random number may come again after a restart. The last
// digits keep those apart who enter in the same moment.
void PVPManager::beginVisit() {
    const auto client = std::hash<std::string>()(ChatSDK::getClientId()) % 1000;
    visit = int64_t(engine::Clock::secondsWithFraction() * 1000) * 1000 + int64_t(client);
}

void PVPManager::publishOwnRecord(const std::function<void()>& onDone) {
    storeDefeat([this, onDone] {
        setCloudData(ChatSDK::getClientId().c_str(), createJson().c_str(), onDone, kRecordLifetime);
    });
}

void PVPManager::tellDefeat(const std::string& rivalsClient) {
    untoldDefeat_ = defeatKey(rivalsClient, rivalsVisit);
    repeatDefeat();
}

void PVPManager::repeatDefeat() {
    const auto store = [this](float) { storeDefeat([] {}); };
    engine::Director::get().getScheduler()->schedule({this}, kDefeatTimer, store, kSecondsPerTry);
    store(0);
}

void PVPManager::storeDefeat(const std::function<void()>& then) {
    if (untoldDefeat_().empty()) return then();
    writeCloudData(untoldDefeat_().c_str(), "lost", kRecordLifetime, [this, then](bool isStored) {
        if (isStored) {
            engine::Director::get().getScheduler()->unschedule(this, kDefeatTimer);
            untoldDefeat_ = "";
        }
        // A service that refuses the word keeps nobody from his next match.
        then();
    });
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
    Value::Object record{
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
    };
    if (own.visit != 0) {
        record.push_back({"visit", own.visit});
        record.push_back({"rivalsVisit", own.rivalsVisit});
    }
    return engine::toJson(record);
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
    user.visit = record["visit"].asInt64();
    user.rivalsVisit = record["rivalsVisit"].asInt64();
    zok::nameAfterProfile(user);
    return user;
}

void PVPManager::setCloudData(const char* key, const char* value,
                              const std::function<void()>& onDone, int lifetime) {
    writeCloudData(key, value, lifetime, [onDone](bool isStored) {
        if (isStored && onDone) onDone();
    });
}

void PVPManager::writeCloudData(const char* key, const char* value, int lifetime,
                                const std::function<void(bool)>& onAnswer) {
    ChatSDK::_onSetCloudDataResult = [onAnswer, asked = std::string(key)](
                                         const char* key, const char* value, int, int code) {
        const bool isStored = code == ChatSDK::kSuccess && key && value;
        // The answer about another key may still be on its way.
        if (!key || key == asked) onAnswer(isStored);
        if (!isStored) return;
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
