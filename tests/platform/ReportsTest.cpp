/*
 * Calls the natives of the Java host and checks which slots of ZokSDK and ChatSDK answer, with
 * which values and in which order. A test fills static slots with closures from hear(), sends
 * reports through kodo(), room() or pvp(), some of them from a second thread, and then calls
 * heard(), which runs the main thread's queue and hands over the lines written so far. The slots,
 * the listener maps and isInit_ are static and outlive a test, so a test has to set what it relies
 * on.
 */
#include <gmock/gmock.h>

#include <thread>

#include "engine/base/Log.h"
#include "engine/base/MainThread.h"
#include "tests/support/JavaHost.h"
#include "zokCore/component/zoksdk/ChatSDK.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

using engine::JavaMethod;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Stands for a Java null among the arguments. What becomes of it depends on the native: ps passes
// on an empty text, a successful onJoinRoom is dropped.
const engine::Value kNull;

// Calls the natives as the host does.
class ReportsTest : public JavaMachine {
protected:
    using Arguments = JavaMethod::Arguments;

    ReportsTest() { ZokSDK::isInit_ = true; }

    static void kodo(const char* name, Arguments arguments = {}) {
        JavaMethod("com/android/client/Kodo", name).call(arguments);
    }
    static void room(const char* name, Arguments arguments) {
        JavaMethod("com/p2p/chat/core/ChatRoomKodo", name).call(arguments);
    }
    static void pvp(const char* name, Arguments arguments) {
        JavaMethod("com/zok/pvp/core/PVPKodo", name).call(arguments);
    }

    // What has arrived on the main thread since the last time.
    static std::vector<std::string> heard() {
        // The queue must run before the lines are taken, or reports still waiting in it would be
        // missed.
        engine::runMainThreadQueue();
        return std::exchange(heard_, {});
    }

    // A callback that writes down what its slot gives it.
    static auto hear(const char* slot) {
        // The generic lambda fits slots of different signatures: hear("social") called with 1,
        // true and 2 writes "social 1 true 2". It keeps the bare pointer, so the name must be a
        // literal or live as long.
        return [slot](auto... values) {
            std::string line = slot;
            (line.append(" ").append(textOf(values)), ...);
            heard_.push_back(line);
        };
    }

private:
    // A null text is legal here and must not reach std::string, which cannot be built from a null
    // pointer.
    static std::string textOf(const char* text) { return text ? text : "null"; }
    static std::string textOf(bool truth) { return truth ? "true" : "false"; }
    // For const char* and bool the plain overloads above win over this template; without the one
    // for bool, true would be written as 1.
    template <class Number>
    static std::string textOf(Number number) {
        return std::to_string(number);
    }

    // Static, so that a closure left in a slot after its test still writes into a living vector.
    inline static std::vector<std::string> heard_;
};

TEST_F(ReportsTest, EachReachesItsSlotInTheOrderOfSending) {
    ZokSDK::paymentCallback_ = hear("payment");
    ZokSDK::paymentErrorCallback_ = hear("payment error");
    ZokSDK::receiveBillPricesCallback_ = hear("prices");
    ZokSDK::snsCallback_ = hear("social");
    ZokSDK::rewardAdCallback_ = hear("video");
    ZokSDK::onADLoaded_Globle_ = hear("loaded");
    ZokSDK::adshowdCallback_ = hear("shown");
    ZokSDK::adclickedCallback_ = hear("clicked");
    ZokSDK::adclosedCallback_ = hear("closed");
    ZokSDK::adloadCallback_ = hear("load");
    ZokSDK::onDeliciouseIconClickedCallback_ = hear("icon");
    ZokSDK::onNetworkStatusChanged_Globle_ = hear("network");
    ZokSDK::onWebViewSuccessResult_ = hear("web success");
    ZokSDK::onWebViewCloseResult_ = hear("web close");
    ZokSDK::receiveNotificationDataCallback_ = hear("notification");
    ZokSDK::achieveCallBack_ = hear("achievement");
    ZokSDK::leaderBoardCallback_ = hear("leader board");
    ZokSDK::serverCallback_ = hear("server");
    ZokSDK::cacheCallback_ = hear("cache");

    std::thread([] {
        // The native takes the bill before the status, the slot gets the status first: 12 and 0
        // arrive as "0 12".
        kodo("pr", {12, 0});
        kodo("pe", {"a"});
        kodo("ps", {kNull});
        kodo("sns", {1, true, 2});
        kodo("rr", {false, 5});
        kodo("adloaded", {1});
        kodo("aws", {1, "a"});
        kodo("awc", {2, "b"});
        // Java keeps this character as two surrogates and JNI's modified UTF-8 spells it in six
        // bytes; the slot has to get the ordinary four.
        kodo("awd", {3, "\U0001F600"});
        kodo("lar", {"a", true});
        kodo("deliciouseiconclicked", {"a", "b"});
        kodo("networkstatus", {false});
        kodo("wvsuccess");
        kodo("wvclose");
        kodo("nd", {"a"});
        kodo("gr", {1, true});
        kodo("lb", {true, false, "a", "b"});
        kodo("sr", {1, true, "a"});
        kodo("url", {2, false, "b"});
        // No line is expected for this one; ElementsAre would fail on an additional line.
        kodo("hal");
    }).join();
    EXPECT_THAT(heard(),
                ElementsAre("payment 0 12", "payment error a", "prices ", "social 1 true 2",
                            "video false 5", "loaded 1", "shown 1 a", "clicked 2 b",
                            "closed 3 \U0001F600", "load a true", "icon a b", "network false",
                            "web success", "web close", "notification a", "achievement 1 true",
                            "leader board true false a b", "server 1 true a", "cache 2 false b"));
}

TEST_F(ReportsTest, ChatAnswersCarryTheirTextsOnSuccessOnly) {
    ChatSDK::_onInitResult = hear("init");
    ChatSDK::_onJoinRoomResult = hear("join");
    ChatSDK::_onJoinAutoAddRoomResult = hear("auto");
    ChatSDK::_onLeaveRoomResult = hear("leave");
    ChatSDK::_onGetRoomInfoByPrefixResult = hear("rooms");
    ChatSDK::_onGetUserListResult = hear("users");
    ChatSDK::_onGetUserCountResult = hear("count");
    ChatSDK::_onGetTalkHistoriesResult = hear("lines");
    ChatSDK::_onTalkingResult = hear("talk");
    ChatSDK::_onSetCloudDataResult = hear("set");
    ChatSDK::_onGetCloudDataResult = hear("get");
    ChatSDK::_onGetSimpleIdResult = hear("id");

    // -1 means success. With 5 the same arguments are withheld: texts come as null, numbers as 0,
    // and the flag of onTalking as true although false was sent.
    for (const int code : {-1, 5}) {
        room("onInit", {code});
        room("onJoinRoom", {"a", code});
        room("onJoinAutoAddRoom", {"a", code});
        room("onLeaveRoom", {"a", code});
        room("onGetRoomInfoByPrefix", {"[]", code});
        room("onGetUserList", {"[]", code});
        room("onGetUserCount", {"a", 2, code});
        room("onGetTalkHistories", {"[]", code});
        room("onTalking", {"a", "b", false, "\U0001F600", "1717416000001", code});
        pvp("onSetCloudData", {"a", "b", 3, code});
        pvp("onGetCloudData", {"a", "b", code});
        pvp("onGetSimpleId", {"a", "b", code});
    }
    EXPECT_THAT(heard(), ElementsAre("init -1", "join a -1", "auto a -1", "leave a -1",
                                     "rooms [] -1", "users [] -1", "count a 2 -1", "lines [] -1",
                                     "talk a b false \U0001F600 1717416000001 -1", "set a b 3 -1",
                                     "get a b -1", "id a b -1",  //
                                     "init 5", "join null 5", "auto null 5", "leave null 5",
                                     "rooms null 5", "users null 5", "count null 0 5",
                                     "lines null 5", "talk null null true null 0 5",
                                     "set null null 0 5", "get null null 5", "id null null 5"));

    // A success without its text is dropped; a time without digits is 0.
    room("onJoinRoom", {kNull, -1});
    // The null time alone is enough to drop this report, though its other texts are there.
    room("onTalking", {"a", "b", false, "c", kNull, -1});
    pvp("onGetCloudData", {"a", kNull, -1});
    room("onTalking", {"a", "b", true, "c", "soon", -1});
    EXPECT_THAT(heard(), ElementsAre("talk a b true c 0 -1"));
}

// A listener is kept under its bill or video number and is called after the general slot. The
// first report for its number uses it up: the second payment of bill 12 reaches the slot only.
TEST_F(ReportsTest, ListenersServeOnce) {
    ZokSDK::paymentCallback_ = hear("slot");
    ZokSDK::rewardAdCallback_ = hear("slot");
    ZokSDK::paymentListeners_[12] = hear("bill 12");
    ZokSDK::paymentListeners_[13] = hear("bill 13");
    ZokSDK::rewardListeners_[5] = hear("video 5");
    ZokSDK::rewardListeners_[6] = hear("video 6");
    // An empty listener must be skipped, not called, and still leave the map.
    ZokSDK::rewardListeners_[7] = nullptr;

    kodo("pr", {12, 0});
    kodo("pr", {12, 0});
    kodo("pr", {13, 3});
    // false removes the listener of video 5 without calling it, so the true that follows finds
    // none.
    kodo("rr", {false, 5});
    kodo("rr", {true, 5});
    kodo("rr", {true, 6});
    kodo("rr", {true, 7});
    EXPECT_THAT(heard(), ElementsAre("slot 0 12", "bill 12 true", "slot 0 12", "slot 3 13",
                                     "bill 13 false", "slot false 5", "slot true 5", "slot true 6",
                                     "video 6", "slot true 7"));
    EXPECT_THAT(ZokSDK::paymentListeners_, IsEmpty());
    EXPECT_THAT(ZokSDK::rewardListeners_, IsEmpty());
}

TEST_F(ReportsTest, ACallbackMayReplaceItself) {
    ChatSDK::_onSetCloudDataResult = [text = std::string("kept")](auto...) {
        // This assignment replaces the closure that is just running. Its captured text is still
        // read on the next line, which works only if the caller runs something other than the slot
        // itself, such as a copy.
        ChatSDK::_onSetCloudDataResult = hear("second");
        hear("first")(text.c_str());
    };
    pvp("onSetCloudData", {"a", "b", 0, -1});
    pvp("onSetCloudData", {"a", "b", 0, -1});
    EXPECT_THAT(heard(), ElementsAre("first kept", "second a b 0 -1"));
}

TEST_F(ReportsTest, PaymentsWaitWithTheirNumbersUntilSomebodyHearsThem) {
    ZokSDK::isInit_ = false;
    std::thread([] {
        // Bill 7 is sent twice with different numbers before anyone listens. Each report has to
        // keep the number it came with, since paymentNumbers_ has one place for a bill and "b"
        // would otherwise replace "a".
        kodo("pn", {7, "a"});
        kodo("pr", {7, 0});
        kodo("pn", {7, "b"});
        kodo("pr", {7, 0});
        kodo("pr", {8, 1});
        kodo("pn", {9, "c"});
    }).join();
    EXPECT_THAT(heard(), IsEmpty());

    ZokSDK::hearPayments([](int status, int bill) {
        // extract takes the number out of the map, so it serves one payment; bill 8 never had one
        // and gives an empty node.
        const auto number = ZokSDK::paymentNumbers_.extract(bill);
        hear("payment")(status, bill, number ? number.mapped().c_str() : "without a number");
    });
    kodo("pr", {9, 0});
    EXPECT_THAT(heard(), ElementsAre("payment 0 7 a", "payment 0 7 b",
                                     "payment 1 8 without a number", "payment 0 9 c"));
}

TEST_F(ReportsTest, BeforeTheGameIsReadyOtherClientReportsAreLost) {
    ZokSDK::rewardAdCallback_ = hear("video");
    ZokSDK::onWebViewCloseResult_ = hear("web");
    ChatSDK::_onInitResult = hear("chat");
    const engine::LogCapture log;

    ZokSDK::isInit_ = false;
    kodo("rr", {true, 1});
    kodo("wvclose");
    kodo("pv");
    room("onInit", {-1});
    // The flag goes up before the queue runs. That the video and web reports are still missing
    // shows that they are dropped when sent, not when delivered; the chat report does not depend
    // on the flag.
    ZokSDK::isInit_ = true;
    EXPECT_THAT(heard(), ElementsAre("chat -1"));
    EXPECT_EQ(log.count("payment system valid"), 0);

    kodo("pv");
    EXPECT_EQ(log.count("payment system valid"), 1);
}

}  // namespace
