/*
 * Holds the state of the live room and exchanges texts with the rival through cloud data stored by
 * key. setCloudData and getCloudData note a handler under the key before they ask, and the
 * callback looks it up when the answer comes. A victory is told in two ways: as a word under a key
 * of its own, which a timer sends until it is stored, and as a visit number in later records. The
 * key of that word is saved, so that load can go on sending after a restart.
 */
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
constexpr const char* kDefeat = "lost";
// Of the text that names the last victories: some five.
constexpr size_t kBeatenLength = 85;

}  // namespace

void PVPManager::load() {
    SavedRecord::load();
    // A key that is still here belongs to a word whose storing was never confirmed. Sending starts
    // over with the full number of tries.
    if (!untoldDefeat_().empty()) repeatDefeat();
}

void PVPManager::resetPvpData() {
    users.clear();
    userIds.clear();
    // This also drops the handler of a defeat that is still being told. The next try of the timer
    // registers it again, so the telling goes on in the emptied room.
    onStored_.clear();
    onData_.clear();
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
    // The time takes the upper digits and the client's share, 0 to 999, the last three: 5000
    // milliseconds and 42 give 5000042.
    visit = int64_t(engine::Clock::secondsWithFraction() * 1000) * 1000 + int64_t(client);
}

void PVPManager::publishOwnRecord(const std::function<void()>& onDone) {
    setCloudData(ChatSDK::getClientId().c_str(), createJson().c_str(), onDone, kRecordLifetime);
}

void PVPManager::tellDefeat(const std::string& rivalsClient) {
    if (rivalsVisit == 0) return;  // his game would not look for it
    // The newest number goes in front, and the cut drops the oldest. A number of 16 digits takes
    // 17 characters with its comma, so 85 hold five. One that is cut in two lacks its comma, and
    // hasBeaten does not find it.
    beatenVisits_ = (std::to_string(rivalsVisit) + "," + beatenVisits_()).substr(0, kBeatenLength);
    untoldDefeat_ = defeatKey(rivalsClient, rivalsVisit);
    // The number must be in beatenVisits_ by now, for createJson copies it into this record.
    publishOwnRecord(nullptr);
    repeatDefeat();
}

void PVPManager::repeatDefeat() {
    // The counter lives in the timer's own copy of the function. It allows 149 more sends after
    // the one below, and the 150th call gives up, 600 seconds after the start.
    const auto tryAgain = [this, triesLeft = kTriesToTell](float) mutable {
        --triesLeft > 0 ? storeDefeat() : forgetDefeat();
    };
    engine::Director::get().getScheduler()->schedule({this}, kDefeatTimer, tryAgain,
                                                     kSecondsPerTry);
    storeDefeat();
}

void PVPManager::storeDefeat() {
    // Remembers which defeat was sent. An answer may arrive after a newer defeat has taken its
    // place, and it must not stop the telling of that one.
    const auto onDone = [this, told = untoldDefeat_()] {
        if (told == untoldDefeat_()) forgetDefeat();
    };
    setCloudData(untoldDefeat_().c_str(), kDefeat, onDone, kRecordLifetime);
}

void PVPManager::forgetDefeat() {
    engine::Director::get().getScheduler()->unschedule(this, kDefeatTimer);
    untoldDefeat_ = "";
}

std::string PVPManager::ownDefeatKey() const {
    return defeatKey(ChatSDK::getClientId(), visit);
}

// Services answer about a missing text in ways of their own, some with a success and "" or "null".
bool PVPManager::isWrittenByPlayer(const std::string& key, const char* text) const {
    // Under the key of the own defeat a record does not count, only the exact word. tellsOfDefeat
    // relies on this, for it looks at that key and not at the text.
    const bool isRecord = key != ownDefeatKey() && !engine::parseJson(text).members().empty();
    return isRecord || std::string(text) == kDefeat;
}

bool PVPManager::tellsOfDefeat(const std::string& key, const PvpUserInfo& user) const {
    // A visit of 0 means no stay, so it must not be looked up among the rival's victories.
    return key == ownDefeatKey() || (visit != 0 && user.hasBeaten(visit));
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
    // Without a stay the numbers are left out. The reader then gets a visit of 0, for which
    // isReadyFor asks for no matching number.
    if (own.visit != 0) {
        record.push_back({"visit", own.visit});
        record.push_back({"rivalsVisit", own.rivalsVisit});
        record.push_back({"beatenVisits", beatenVisits_()});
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
    // The number comes from another client, so one that is no plane leaves planeID at 0.
    if (const int plane = record["planeID"].asInt(); zok::isPlane(plane)) user.planeID = plane;
    user.isDie = record["isDie"].asBool();
    user.curWave = record["curWave"].asInt();
    user.curWaveUseTime = record["curWaveUseTime"].asInt();
    user.lifeCount = record["lifeCount"].asInt();
    user.isReady = record["isReady"].asBool();
    user.visit = record["visit"].asInt64();
    user.rivalsVisit = record["rivalsVisit"].asInt64();
    user.beatenVisits = record["beatenVisits"].asString();
    // Needs picture and id to be read already, as it replaces the id by the name in the profile.
    zok::nameAfterProfile(user);
    return user;
}

void PVPManager::setCloudData(const char* key, const char* value,
                              const std::function<void()>& onDone, int lifetime) {
    // Stands before the request, so that even an immediate answer finds its handler.
    onStored_[key] = onDone;
    // One callback serves all keys, so it goes by the key in the answer, not by that of the call
    // which set it.
    ChatSDK::_onSetCloudDataResult = [this](const char* key, const char* value, int, int code) {
        if (code != ChatSDK::kSuccess || !key || !value) return;
        engine::log("setCloudData success => key=%s || value=%s", key,
                    FBRole::withoutAddresses(value).c_str());
        // A copy, for it may ask again.
        if (const std::function<void()> onDone = onStored_[key]) onDone();
    };
    ChatSDK::setCloudData(key, value, lifetime);
}

void PVPManager::getCloudData(const char* key, const DataHandler& onData) {
    onData_[key] = onData;
    ChatSDK::_onGetCloudDataResult = [this](const char* key, const char* value, int code) {
        if (code != ChatSDK::kSuccess || !key || !value || !isWrittenByPlayer(key, value)) return;
        engine::log("getCloudData success => key=%s || value=%s", key,
                    FBRole::withoutAddresses(value).c_str());
        // The handler stays after an answer, so each further valid one calls it again. Once
        // resetPvpData has emptied the map, the lookup yields an empty function and a late answer
        // is dropped.
        if (const DataHandler onData = onData_[key]) onData(key, value);
    };
    ChatSDK::getCloudData(key);
}
