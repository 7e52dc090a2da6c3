package com.p2p.chat.core;

import static quorva.host.Host.called;

/**
 * Chat rooms, as the game calls them, and the game's ends for their answers. ChatSDK.h tells what
 * each call is for.
 */
public final class ChatRoomKodo {
    public static String getClientId() { return called("getClientId").chat.player(); }

    public static void joinRoom(String roomId, int capacity) {
        called("joinRoom", roomId, capacity).chat.joinRoom(roomId, capacity);
    }

    public static void joinAutoAddRoom(String name, int capacity) {
        called("joinAutoAddRoom", name, capacity).chat.joinAutoAddRoom(name, capacity);
    }

    public static void findRoomIdByPrefix(String pattern, int capacity) {
        called("findRoomIdByPrefix", pattern, capacity).chat.findRooms(pattern);
    }

    public static void getUserList(String roomId) {
        called("getUserList", roomId).chat.listUsers(roomId);
    }

    public static void getUserCount(String roomId) {
        called("getUserCount", roomId).chat.countUsers(roomId);
    }

    public static void getTalkHistories(String roomId, int count) {
        called("getTalkHistories", roomId, count).chat.listLines(roomId, count);
    }

    public static void talkTo(String roomId, String message) {
        called("talkTo", roomId, message).chat.talk(roomId, message);
    }

    // --- answers to the game. Code -1 is success, and then no text may be null.

    /** Unasked, and at any time: without it nobody can chat or play live matches. */
    public static native void onInit(int code);

    public static native void onJoinRoom(String roomId, int code);

    public static native void onJoinAutoAddRoom(String roomId, int code);

    /** Unasked: the service has taken the player out. */
    public static native void onLeaveRoom(String roomId, int code);

    /** Only with a free place: [{"roomId": "1000coin_5a", "num": 1}], where `num` are in. */
    public static native void onGetRoomInfoByPrefix(String rooms, int code);

    /** Their client ids, like ["5a", "7c"]. */
    public static native void onGetUserList(String users, int code);

    public static native void onGetUserCount(String roomId, int count, int code);

    /**
     * The oldest first, like [{"roomId": "chat_room", "clientId": "5a", "isMe": false, "content":
     * "...", "time": 1717416000000}], with the values of `onTalking`.
     */
    public static native void onGetTalkHistories(String lines, int code);

    /** Unasked: somebody in the room, perhaps the player, has said it at that time since 1970. */
    public static native void onTalking(String roomId, String clientId, boolean isMe,
        String content, String milliseconds, int code);
}
