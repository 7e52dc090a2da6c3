#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/base/Lifetime.h"
#include "fightServer/PvpUserInfo.h"
#include "game/uiform/live/Stake.h"

namespace zok {

// How two players come together in a room of the chat service: one finds or names a room, joins it,
// publishes the stake and his record, and asks until the two records name each other.
//
// Answers that come after its end, or after `stop`, do nothing.
class RoomProtocol {
public:
    using States = std::map<std::string, PvpUserInfo>;
    struct RoomInfo {
        std::string roomId;
        int num;  // of its users
    };

    std::function<void(const States&)> whenBothReady;
    // The room's owner now plays for something else.
    std::function<void()> whenStakeDiffers;

    // Looks for a room with the current stake, and makes one when there is none.
    void getPvpRoomIdVector();
    // Into the room that the live room's manager names.
    void readyEnterRoom();
    // Every second: looks who is there, or tries again to open the room.
    void poll();
    // The player was away, and nobody could see that he waits here. Answers to earlier questions
    // are dropped: they may tell of somebody who has gone on.
    void returnToRoom();
    void stop() { life_.end(); }

    const std::string& roomId() const { return roomId_; }
    // The sound rooms of a search's answer.
    static std::vector<RoomInfo> readRooms(const char* reply);

private:
    using Flight = std::pair<int, int>;      // the wave and its seconds
    enum Step { kOutside, kInside, kOpen };  // open: the own records stand there, others can come

    void chooseRoom(const std::vector<RoomInfo>& rooms);
    void joinRoom();
    void openRoom();
    static std::string createPvpJson();
    void getUserList();
    void takeUserList(const char* reply);
    bool isInRoom(const std::string& client) const;
    void getUsersData();
    void takeData(const std::string& key, const char* value);
    // Nothing that is said about the last one counts for this.
    void beginNewVisit();
    void meetRival();
    bool fliesElsewhere(const std::string& client, const PvpUserInfo& rival,
                        const Flight& before) const;
    bool isAllReady() const;

    std::string roomId_;
    std::string clientId_;
    Step step_ = kOutside;
    int silence_ = 0;  // seconds without an answer, until the room is open
    std::vector<std::string> roomUsers_;
    // What the last poll has brought.
    std::optional<Stake> stake_;
    States userInfos_;
    Flight flight_;  // of the rival, when he was seen last
    engine::Lifetime life_;
};

}  // namespace zok
