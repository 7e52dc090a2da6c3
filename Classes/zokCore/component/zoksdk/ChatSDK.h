#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "engine/service/Java.h"

// The host application's chat rooms, in which players also meet for live matches, and the cloud
// data through which two players watch each other.
//
// Calls are made on the main thread and return at once; the slot of the same name hears the answer
// there. A slot holds one callback, or none: fill it before the call. The last parameter is the
// result code. On any other than `kSuccess` texts are null and numbers 0. Texts last only while the
// callback runs.
class ChatSDK {
public:
    static constexpr int kSuccess = -1;

    // --- rooms

    // This player's id among all that chat.
    static std::string getClientId() { return room("getClientId").askText(""); }
    // A room that does not exist is made.
    static void joinRoom(const std::string& roomId, int capacity) {
        room("joinRoom").call({roomId, capacity});
    }
    // Into one of the rooms of that name that is not full.
    static void joinAutoAddRoom(const std::string& name, int capacity) {
        room("joinAutoAddRoom").call({name, capacity});
    }
    // "1000coin_*" finds the rooms whose ids begin with "1000coin_".
    static void findRoomIdByPrefix(const std::string& pattern, int capacity) {
        room("findRoomIdByPrefix").call({pattern, capacity});
    }
    static void getUserList(const std::string& roomId) { room("getUserList").call({roomId}); }
    static void getUserCount(const std::string& roomId) { room("getUserCount").call({roomId}); }

    static void getTalkHistories(const std::string& roomId, int count) {
        room("getTalkHistories").call({roomId, count});
    }
    // Everyone in the room hears it in `_onTalkingResult`, the speaker too.
    static void talkTo(const std::string& roomId, const std::string& message) {
        room("talkTo").call({roomId, message});
    }

    // --- cloud data

    // The lifetime is in milliseconds. An empty value takes the key away.
    static void setCloudData(const std::string& key, const std::string& value, int lifetime) {
        pvp("setCloudData").call({key, value, lifetime});
    }
    static void getCloudData(const std::string& key) { pvp("getCloudData").call({key}); }
    // The short id by which friends find a player's own room.
    static void getSimpleId(const std::string& clientId) { pvp("getSimpleId").call({clientId}); }

    // --- slots

    using RoomSlot = std::function<void(const char* roomId, int code)>;
    using ListSlot = std::function<void(const char* json, int code)>;

    // The service is ready.
    inline static std::function<void(int code)> _onInitResult;

    inline static RoomSlot _onJoinRoomResult;
    inline static RoomSlot _onJoinAutoAddRoomResult;
    inline static RoomSlot _onLeaveRoomResult;
    inline static ListSlot _onGetRoomInfoByPrefixResult;
    inline static ListSlot _onGetUserListResult;
    inline static std::function<void(const char* roomId, int count, int code)>
        _onGetUserCountResult;

    inline static ListSlot _onGetTalkHistoriesResult;
    // The time is in milliseconds since 1970.
    inline static std::function<void(const char* roomId, const char* clientId, bool isMe,
                                     const char* content, uint64_t time, int code)>
        _onTalkingResult;

    inline static std::function<void(const char* key, const char* value, int number, int code)>
        _onSetCloudDataResult;
    inline static std::function<void(const char* key, const char* value, int code)>
        _onGetCloudDataResult;
    inline static std::function<void(const char* clientId, const char* simpleId, int code)>
        _onGetSimpleIdResult;

private:
    static engine::JavaMethod room(const char* method, const char* file = __builtin_FILE(),
                                   int line = __builtin_LINE()) {
        return {"com/p2p/chat/core/ChatRoomKodo", method, file, line};
    }
    static engine::JavaMethod pvp(const char* method, const char* file = __builtin_FILE(),
                                  int line = __builtin_LINE()) {
        return {"com/zok/pvp/core/PVPKodo", method, file, line};
    }
};
