#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/base/Lifetime.h"
#include "fightServer/PvpUserInfo.h"

namespace zok {

// How two players come together in a room of the chat service: one finds or names a room, joins it,
// publishes his state and the stake, and asks until both states are there and say that they are
// ready.
//
// Answers that come after its end, or after `stop`, do nothing.
class RoomProtocol {
public:
    using States = std::map<std::string, PvpUserInfo>;
    struct RoomInfo {
        std::string roomId;
        int num;  // of its users
    };

    // The own state is published: from now on `poll` makes sense. Called again after a return.
    std::function<void()> whenJoined;
    std::function<void(const States&)> whenBothReady;
    // The room's owner now plays for something else.
    std::function<void()> whenStakeDiffers;

    // Looks for a room with the current stake, and makes one when there is none.
    void getPvpRoomIdVector();
    // Into the room that the live room's manager names.
    void readyEnterRoom();
    void poll();
    // The player was away, and nobody could see that he waits here. What was asked before does not
    // count any more: it may tell of somebody who has gone on.
    void returnToRoom();
    void stop() { life_.end(); }

    const std::string& roomId() const { return roomId_; }
    // The sound rooms of a search's answer.
    static std::vector<RoomInfo> readRooms(const char* reply);

private:
    void chooseRoom(const std::vector<RoomInfo>& rooms);
    void joinRoom();
    void openRoom();
    static std::string createPvpJson();
    void getUserList();
    void takeUserList(const char* reply);
    void getUsersData();
    void checkStake(const char* record);
    void takeState(const std::string& key, const char* value);
    bool isAllReady() const;

    std::string roomId_;
    std::string clientId_;
    bool hasJoined_ = false;
    std::vector<std::string> roomUsers_;
    States userInfos_;
    engine::Lifetime life_;
};

}  // namespace zok
