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
    step_ = kOutside;
    silence_ = 0;
    ChatSDK::_onJoinRoomResult = life_.guard([this](const char*, int code) {
        if (code != ChatSDK::kSuccess) return;
        // Who was taken out comes back on the same visit.
        if (liveRoom().visit == 0) {
            liveRoom().beginVisit();
            if (liveRoom().entryKind == PVPManager::kByChallenge) sendEvent("PVP_EVENT");
        }
        openRoom();
    });
    ChatSDK::joinRoom(roomId_, kMaxRoomUsers);
}

void RoomProtocol::openRoom() {
    step_ = kInside;
    silence_ = 0;
    roomUsers_.clear();
    // Whoever was met here before an absence may have gone on.
    liveRoom().rivalsVisit = 0;
    flight_ = {};
    const auto publish = life_.guard([this] {
        silence_ = 0;
        liveRoom().publishOwnRecord(life_.guard([this] { step_ = kOpen; }));
    });
    // A guest has come for the stake that stands there, and its owner may change it.
    if (liveRoom().isGuest) return publish();
    // First, so that whoever meets the player reads what he plays for now.
    liveRoom().setCloudData(roomId_.c_str(), createPvpJson().c_str(), publish,
                            PVPManager::kRecordLifetime);
}

void RoomProtocol::returnToRoom() {
    if (life_.isOver() || step_ == kOutside) return;
    life_.renew();
    openRoom();
}

std::string RoomProtocol::createPvpJson() {
    return Stake::current().toJson();
}

// --- waiting for the other one

void RoomProtocol::poll() {
    if (roomId_.empty()) return;
    if (step_ != kOpen) {
        if (++silence_ >= PVPManager::kSecondsPerTry) step_ == kInside ? openRoom() : joinRoom();
        return;
    }
    // Everything is asked anew: whoever was there may have left, and somebody else have come.
    getUserList();
    stake_.reset();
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
    // The service takes out who is silent for long, and whoever waits says nothing.
    if (!isInRoom(clientId_)) joinRoom();
}

bool RoomProtocol::isInRoom(const std::string& client) const {
    return std::find(roomUsers_.begin(), roomUsers_.end(), client) != roomUsers_.end();
}

void RoomProtocol::getUsersData() {
    const auto take =
        life_.guard([this](const char* key, const char* value) { takeData(key, value); });
    liveRoom().getCloudData(liveRoom().ownDefeatKey().c_str(), take);
    for (const std::string& user : roomUsers_) liveRoom().getCloudData(user.c_str(), take);
    liveRoom().getCloudData(roomId_.c_str(), take);
}

void RoomProtocol::takeData(const std::string& key, const char* value) {
    if (key == roomId_) {
        stake_ = Stake::read(engine::parseJson(value));
        if (stake_ != Stake::current()) {
            stop();
            return whenStakeDiffers();
        }
    } else {
        PvpUserInfo user = liveRoom().parseJson(value);
        // The rival has begun without the player, who was away, and has won. That match is over.
        if (liveRoom().tellsOfDefeat(key, user)) return beginNewVisit();
        user.isSelf = key == clientId_;
        if (isInRoom(key)) userInfos_[key] = std::move(user);
    }
    const bool isComplete = stake_ && userInfos_.size() == kMaxRoomUsers;
    if (isComplete && userInfos_.count(clientId_)) meetRival();
}

void RoomProtocol::beginNewVisit() {
    liveRoom().users.clear();
    liveRoom().beginVisit();
    returnToRoom();
}

void RoomProtocol::meetRival() {
    const auto isRival = [](const auto& user) { return !user.second.isSelf; };
    const auto& [client, rival] = *std::find_if(userInfos_.begin(), userInfos_.end(), isRival);
    if (!rival.isOpenTo(liveRoom().visit)) return;
    const Flight before = std::exchange(flight_, {rival.curWave, rival.curWaveUseTime});
    if (fliesElsewhere(client, rival, before)) return;
    // Whoever was met before may have begun alone, and the word that he has won may still come.
    const States& metBefore = liveRoom().users;
    if (!metBefore.empty() && metBefore.count(client) == 0) return beginNewVisit();

    player().liveReady = true;
    liveRoom().rivalsVisit = rival.visit;
    liveRoom().users = userInfos_;
    liveRoom().userIds = roomUsers_;
    const bool hasTold = userInfos_.at(clientId_).isReadyFor(rival.visit);
    if (!hasTold) liveRoom().publishOwnRecord(nullptr);
    if (isAllReady()) whenBothReady(userInfos_);
}

// Where a game writes no numbers, a flight does not tell against whom it is. It is this match when
// the rival was met here before and still flies on: the last record of another one stays for a
// while.
bool RoomProtocol::fliesElsewhere(const std::string& client, const PvpUserInfo& rival,
                                  const Flight& before) const {
    if (rival.curWave == 0 || rival.rivalsVisit != 0) return false;
    const bool goesOn = before.first > 0 && before != flight_;
    return !goesOn || liveRoom().users.count(client) == 0;
}

// Each has told the number of the other. One of them may have taken off already.
bool RoomProtocol::isAllReady() const {
    const PvpUserInfo& first = userInfos_.begin()->second;
    const PvpUserInfo& second = userInfos_.rbegin()->second;
    return first.isReadyFor(second.visit) && second.isReadyFor(first.visit);
}

}  // namespace zok
