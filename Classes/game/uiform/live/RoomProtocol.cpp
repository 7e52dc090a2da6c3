#include "game/uiform/live/RoomProtocol.h"

#include <algorithm>
#include <utility>

#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/service/Json.h"
#include "fightServer/PVPManager.h"
#include "game/uiform/common/NamedEvents.h"
#include "game/uiform/live/Stake.h"
#include "player/GameData.h"
#include "zokCore/component/zoksdk/ChatSDK.h"

namespace zok {

namespace {

constexpr size_t kMaxRoomUsers = 2;

bool hasTakenOff(const PvpUserInfo& user) {
    return user.curWave > 1 || user.curWaveUseTime > 0;
}

}  // namespace

// --- finding a room

void RoomProtocol::getPvpRoomIdVector() {
    ChatSDK::_onGetRoomInfoByPrefixResult = life_.guard([this](const char* reply, int code) {
        if (code == ChatSDK::kSuccess && reply) chooseRoom(readRooms(reply));
    });
    ChatSDK::findRoomIdByPrefix(Stake::current().roomPrefix() + "_*", kMaxRoomUsers);
}

std::vector<RoomProtocol::RoomInfo> RoomProtocol::readRooms(const char* reply) {
    engine::log("roomIds => %s", reply);
    const engine::Value found = engine::parseJson(reply);
    if (found.isNull()) engine::log("registerGetRoomInfoByPrefixResult => parse content failed");

    std::vector<RoomInfo> rooms;
    for (const engine::Value& room : found.items()) {
        if (room["roomId"].isString() && room["num"].isNumber()) {
            rooms.push_back({room["roomId"].asString(), room["num"].asInt()});
        }
    }
    return rooms;
}

void RoomProtocol::chooseRoom(const std::vector<RoomInfo>& rooms) {
    if (rooms.empty()) {
        liveRoom().roomId = Stake::current().roomPrefix() + "_" + ChatSDK::getClientId();
    } else {
        liveRoom().roomId = rooms[size_t(engine::randomInt(0, int(rooms.size()) - 1))].roomId;
        engine::log("current roomId => %s", liveRoom().roomId.c_str());
    }
    readyEnterRoom();
}

// --- entering it

void RoomProtocol::readyEnterRoom() {
    roomId_ = liveRoom().roomId;
    clientId_ = ChatSDK::getClientId();
    joinRoom();
}

void RoomProtocol::joinRoom() {
    ChatSDK::_onJoinRoomResult = life_.guard([this](const char*, int code) {
        if (code != ChatSDK::kSuccess) return;
        const bool isReturn = std::exchange(hasJoined_, true);
        if (!isReturn && liveRoom().entryKind == PVPManager::kByChallenge) sendEvent("PVP_EVENT");
        openRoom();
    });
    ChatSDK::joinRoom(roomId_, kMaxRoomUsers);
}

void RoomProtocol::openRoom() {
    liveRoom().publishOwnRecord(life_.guard([this] {
        whenJoined();
        // A guest has come for the stake that stands there, and its owner may change it.
        if (liveRoom().isGuest) return;
        liveRoom().setCloudData(roomId_.c_str(), createPvpJson().c_str(), nullptr,
                                PVPManager::kRecordLifetime);
    }));
}

void RoomProtocol::returnToRoom() {
    if (life_.isOver() || roomId_.empty()) return;
    life_.renew();
    roomUsers_.clear();
    userInfos_.clear();
    // The service takes out who is silent for long. Who is still there just stays.
    joinRoom();
}

std::string RoomProtocol::createPvpJson() {
    return Stake::current().toJson();
}

// --- waiting for the other one

// Everything is asked anew each time, for whoever was there may have left, and another one come.
void RoomProtocol::poll() {
    getUserList();
    userInfos_.clear();
    if (roomUsers_.size() == kMaxRoomUsers) getUsersData();
}

void RoomProtocol::getUserList() {
    ChatSDK::_onGetUserListResult = life_.guard([this](const char* reply, int code) {
        if (code == ChatSDK::kSuccess && reply) takeUserList(reply);
    });
    ChatSDK::getUserList(roomId_);
}

void RoomProtocol::takeUserList(const char* reply) {
    engine::log("useListStr => %s", reply);
    const engine::Value users = engine::parseJson(reply);
    if (users.isNull()) engine::log("registerGetUserListResult => parse content failed");

    roomUsers_.clear();
    for (const engine::Value& user : users.items()) {
        if (user.isString()) roomUsers_.push_back(user.asString());
    }
    if (roomUsers_.size() == kMaxRoomUsers) liveRoom().userIds = roomUsers_;
    // The service takes out who is silent for long, and whoever waits says nothing.
    if (std::find(roomUsers_.begin(), roomUsers_.end(), clientId_) == roomUsers_.end()) joinRoom();
}

void RoomProtocol::getUsersData() {
    const auto take = life_.guard([this](const char* key, const char* value) {
        key == roomId_ ? checkStake(value) : takeState(key, value);
    });
    // Whoever is ready has written his stake before, so it is read first.
    liveRoom().getCloudData(roomId_.c_str(), take);
    for (const std::string& user : roomUsers_) liveRoom().getCloudData(user.c_str(), take);
}

void RoomProtocol::checkStake(const char* record) {
    if (Stake::read(engine::parseJson(record)) != Stake::current()) whenStakeDiffers();
}

void RoomProtocol::takeState(const std::string& key, const char* value) {
    PvpUserInfo state = liveRoom().parseJson(value);
    state.isSelf = key == clientId_;
    // Who flies or has just landed is in another match, unless he has begun this one: he could do
    // so from the moment in which the player was ready.
    if (!state.isSelf && hasTakenOff(state) && !player().liveReady) return;
    userInfos_[key] = state;
    // Two strangers make no match that the player should pay for.
    if (userInfos_.size() != kMaxRoomUsers || !userInfos_.count(clientId_)) return;

    player().liveReady = true;
    if (!userInfos_[clientId_].isReady) liveRoom().publishOwnRecord(nullptr);
    liveRoom().users = userInfos_;
    if (!isAllReady()) return;
    // While nobody has taken off, word of a defeat is of an earlier match: the rival may have won
    // it after this player had left it.
    if (std::none_of(userInfos_.begin(), userInfos_.end(),
                     [](const auto& user) { return hasTakenOff(user.second); })) {
        liveRoom().setCloudData(PVPManager::defeatKey(clientId_).c_str(), "", nullptr, 0);
    }
    whenBothReady(userInfos_);
}

bool RoomProtocol::isAllReady() const {
    return std::all_of(userInfos_.begin(), userInfos_.end(),
                       [](const auto& user) { return user.second.isReady; });
}

}  // namespace zok
