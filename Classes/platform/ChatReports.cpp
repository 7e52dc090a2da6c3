// The natives of the host application's chat-room and PVP classes, through which they answer.

#include "platform/Report.h"
#include "zokCore/component/Tools.h"
#include "zokCore/component/zoksdk/ChatSDK.h"

namespace {

// Milliseconds do not fit into the host's whole numbers, so they come as text.
struct Time {
    // A type of its own, so that overloads can tell a time from ordinary text, which is a
    // `jstring` too.
    jstring digits;
};

bool isMissing(jstring text) {
    return !text;
}
bool isMissing(Time time) {
    return !time.digits;
}
// Numbers and flags cannot be null, so a count of 0 is a valid answer.
template <class Number>
bool isMissing(Number) {
    return false;
}

using report::copyOf;
// The inner call gets a `jstring` and so picks the overload of `report`, which yields the text to
// be parsed.
uint64_t copyOf(JNIEnv* environment, Time time) {
    return cc::Tools::toUInt64(copyOf(environment, time.digits));
}

// What stands in an answer that tells only its code.
const char* emptyOf(jstring) {
    // Stays a null pointer up to the slot: `report::given` passes it through its template, and no
    // `std::string` is made from it.
    return nullptr;
}
int emptyOf(jint) {
    return 0;
}
// A failed `onTalking` therefore reports its flag as true; look at the code before the values.
bool emptyOf(jboolean) {
    return true;
}
uint64_t emptyOf(Time) {
    return 0;
}

// A success that lacks one of its texts is no answer.
template <class Slot, class... Values>
void postAnswer(JNIEnv* environment, const Slot& slot, jint code, Values... values) {
    // The code stands before the values here because the pack must come last, but the slot takes
    // it at the end. A failed `onGetUserCount` posts null, 0 and the code; a successful one
    // without a room posts nothing.
    if (code != ChatSDK::kSuccess) {
        report::post(slot, emptyOf(values)..., code);
    } else if (!(isMissing(values) || ...)) {
        // The copies are made here, on the calling thread, because the host's references are valid
        // only during the native call.
        report::post(slot, copyOf(environment, values)..., code);
    }
}

}  // namespace

// Java finds a native by this symbol, so package, class and method name must match the host's
// classes exactly.
#define ROOM(name) extern "C" JNIEXPORT void JNICALL Java_com_p2p_chat_core_ChatRoomKodo_##name
#define PVP(name) extern "C" JNIEXPORT void JNICALL Java_com_zok_pvp_core_PVPKodo_##name

// There is no value that could be missing, so success and failure take the same way.
ROOM(onInit)(JNIEnv*, jclass, jint code) {
    report::post(ChatSDK::_onInitResult, code);
}

ROOM(onJoinRoom)(JNIEnv* environment, jclass, jstring room, jint code) {
    postAnswer(environment, ChatSDK::_onJoinRoomResult, code, room);
}

ROOM(onJoinAutoAddRoom)(JNIEnv* environment, jclass, jstring room, jint code) {
    postAnswer(environment, ChatSDK::_onJoinAutoAddRoomResult, code, room);
}

ROOM(onLeaveRoom)(JNIEnv* environment, jclass, jstring room, jint code) {
    postAnswer(environment, ChatSDK::_onLeaveRoomResult, code, room);
}

ROOM(onGetRoomInfoByPrefix)(JNIEnv* environment, jclass, jstring rooms, jint code) {
    postAnswer(environment, ChatSDK::_onGetRoomInfoByPrefixResult, code, rooms);
}

ROOM(onGetUserList)(JNIEnv* environment, jclass, jstring users, jint code) {
    postAnswer(environment, ChatSDK::_onGetUserListResult, code, users);
}

ROOM(onGetUserCount)(JNIEnv* environment, jclass, jstring room, jint count, jint code) {
    postAnswer(environment, ChatSDK::_onGetUserCountResult, code, room, count);
}

ROOM(onGetTalkHistories)(JNIEnv* environment, jclass, jstring lines, jint code) {
    postAnswer(environment, ChatSDK::_onGetTalkHistoriesResult, code, lines);
}

ROOM(onTalking)
(JNIEnv* environment, jclass, jstring room, jstring client, jboolean isMe, jstring content,
 jstring time, jint code) {
    // Wrapped in `Time`, the text reaches the slot as a 64-bit number. A line that lacks its room,
    // client, content or time is dropped.
    postAnswer(environment, ChatSDK::_onTalkingResult, code, room, client, isMe, content,
               Time{time});
}

PVP(onSetCloudData)
(JNIEnv* environment, jclass, jstring key, jstring value, jint number, jint code) {
    postAnswer(environment, ChatSDK::_onSetCloudDataResult, code, key, value, number);
}

// A success whose value is null posts nothing, so whoever waits for it hears no answer.
PVP(onGetCloudData)(JNIEnv* environment, jclass, jstring key, jstring value, jint code) {
    postAnswer(environment, ChatSDK::_onGetCloudDataResult, code, key, value);
}

PVP(onGetSimpleId)(JNIEnv* environment, jclass, jstring client, jstring simpleId, jint code) {
    postAnswer(environment, ChatSDK::_onGetSimpleIdResult, code, client, simpleId);
}
