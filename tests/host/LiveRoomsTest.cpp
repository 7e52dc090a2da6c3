/*
 * Plays one client of the chat service against a second one, the pilot, which the host moves.
 * Answers arrive in ChatSDK's static slots; the fixture turns them into one shared text, so ask()
 * can send a request, let 0.3 seconds pass and return what came. The tests join rooms, publish
 * their own progress with tell(), and read the pilot's record and the user counts to see how he
 * reacts. Every question costs time in the match, so the seconds between steps matter.
 */
#include <gmock/gmock.h>

#include "engine/service/Json.h"
#include "tests/support/JavaHost.h"
#include "zokCore/component/zoksdk/ChatSDK.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

using engine::parseJson;
using engine::Value;
using testing::ElementsAre;
using testing::UnorderedElementsAre;

namespace {

// Meets the second client as the game's forms do, without them: each step asks the service and
// waits for its answer.
class LiveRoomsTest : public JavaHost {
protected:
    LiveRoomsTest() {
        // The slots belong to ChatSDK and not to the fixture, so each test fills them anew.
        ChatSDK::_onJoinRoomResult = hearText();
        ChatSDK::_onJoinAutoAddRoomResult = hearText();
        ChatSDK::_onGetRoomInfoByPrefixResult = hearText();
        ChatSDK::_onGetUserListResult = hearText();
        ChatSDK::_onGetTalkHistoriesResult = hearText();
        ChatSDK::_onGetUserCountResult = [](const char*, int count, int) {
            answer_ = std::to_string(count);
        };
        // The first argument is the key that was asked for; the value goes the same way as other
        // texts. Short ids arrive in the same form, so their slot gets a copy of this one.
        ChatSDK::_onGetCloudDataResult = [](const char*, const char* value, int code) {
            hearText()(value, code);
        };
        ChatSDK::_onGetSimpleIdResult = ChatSDK::_onGetCloudDataResult;
        // Kept apart from answer_, because leaving may be reported while the reply to another
        // question is awaited.
        ChatSDK::_onLeaveRoomResult = [](const char* room, int) { left = room; };

        ZokSDK::getConfig(11);
        pass(1);
        me = ChatSDK::getClientId();
    }

    // The stake is the part before the underscore: "1000coin" searches for "1000coin_*". The reply
    // is a JSON list, "[]" when there is no such room.
    std::string find(const std::string& stake) {
        return ask([&] { ChatSDK::findRoomIdByPrefix(stake + "_*", 2); });
    }
    std::string join(const std::string& room) {
        return ask([&] { ChatSDK::joinRoom(room, 2); });
    }
    std::vector<std::string> users(const std::string& room) {
        std::vector<std::string> ids;
        const Value list = parseJson(ask([&] { ChatSDK::getUserList(room); }));
        for (const Value& id : list.items()) ids.push_back(id.asString());
        return ids;
    }
    std::string count(const std::string& room) {
        return ask([&] { ChatSDK::getUserCount(room); });
    }
    std::string shortId(const std::string& client) {
        return ask([&] { ChatSDK::getSimpleId(client); });
    }
    std::string read(const std::string& key) {
        return ask([&] { ChatSDK::getCloudData(key); });
    }
    Value readPilot() { return parseJson(read(kPilot)); }

    // Writes the progress under the player's own client id, where the other side can read it. The
    // lifetime is in milliseconds, so 86400000 is a day and the record does not run out during a
    // test.
    void tell(bool isReady, int wave) {
        const Value progress =
            Value().set("power", 8000).set("curWave", wave).set("isReady", isReady);
        ChatSDK::setCloudData(me, engine::toJson(progress), 86400000);
    }
    void clear() { ChatSDK::setCloudData(me, "", 0); }
    // Both players are in the room; returns when the match has begun.
    void beginMatch() {
        // The order is the handshake: a record that is not ready makes the pilot ready, and then
        // the player says so too. The record is cleared at the end because a match has to go on
        // without it.
        tell(false, 0);
        pass(2);
        EXPECT_TRUE(readPilot()["isReady"].asBool());
        tell(true, 0);
        pass(2);
        clear();
    }
    void play(int seconds, int wave) {
        // Repeats the record every second, so the pilot never takes the player for silent.
        // play(10, 1) tells wave 1 ten times.
        for (int i = 0; i < seconds; ++i) {
            tell(true, wave);
            pass(1);
        }
    }

    // The pilot's client id, which is also the key of his record. kHome is his short id and at the
    // same time the room in which he waits.
    static constexpr const char* kPilot = "pilot2client";
    static constexpr const char* kHome = "pilot2";
    std::string me;
    inline static std::string left;

private:
    template <class Request>
    std::string ask(const Request& request) {
        // Replaces the last answer, so a request that stays unanswered cannot pass with an old
        // one.
        answer_ = "no answer";
        request();
        pass(0.3);
        return answer_;
    }

    // A null text stands for a failure and becomes, for example, "error 1", so tests can compare
    // both outcomes as text.
    static std::function<void(const char*, int)> hearText() {
        return [](const char* text, int code) {
            answer_ = text ? text : "error " + std::to_string(code);
        };
    }

    // Static, because the lambdas in the slots capture nothing.
    inline static std::string answer_;
};

TEST_F(LiveRoomsTest, TheOpponentComesIntoTheNewRoomOfASearch) {
    EXPECT_EQ(find("1000coin"), "[]");
    const std::string room = "1000coin_" + me;
    EXPECT_EQ(join(room), room);
    EXPECT_THAT(users(room), ElementsAre(me));
    pass(3);
    EXPECT_THAT(users(room), UnorderedElementsAre(me, kPilot));
    // The default is true, so a record without the field fails as well.
    EXPECT_FALSE(readPilot()["isReady"].asBool(true));
    // Both places are taken, yet one who is already inside may join again.
    EXPECT_EQ(join(room), room);
}

TEST_F(LiveRoomsTest, AWaitingOpponentIsFound) {
    set("opponent", "waiting");
    const Value rooms = parseJson(find("10jewel"));
    ASSERT_EQ(rooms.items().size(), 1u);
    EXPECT_EQ(rooms[0]["num"].asInt(), 1);
    const std::string room = rooms[0]["roomId"].asString();
    EXPECT_EQ(room.find("10jewel_"), 0u);
    join(room);
    EXPECT_THAT(users(room), UnorderedElementsAre(me, kPilot));

    // Whom nobody joins goes home.
    join("another");
    pass(40);
    EXPECT_EQ(count(kHome), "1");
}

TEST_F(LiveRoomsTest, WhoWaitsForNobodyStaysInHisRoom) {
    set("opponent", "absent");
    const std::string room = shortId(me);
    EXPECT_EQ(room.size(), 6u);
    join(room);
    tell(false, 0);
    // Each round takes 1.3 seconds with its question, about 78 in all, and nobody may turn up in
    // that time.
    for (int second = 0; second < 60; ++second) {
        EXPECT_THAT(users(room), ElementsAre(me));
        pass(1);
    }
}

TEST_F(LiveRoomsTest, ATypedIdLeadsToItsOwner) {
    EXPECT_EQ(shortId(kPilot), kHome);
    // An unknown client is an error, while an unknown room just counts nobody.
    EXPECT_EQ(shortId("stranger"), "error 1");
    EXPECT_EQ(count("nobody"), "0");
    EXPECT_EQ(count(kHome), "1");
    EXPECT_EQ(read(kHome), R"({"isCoin":true,"cost":1000})");
    join(kHome);
    EXPECT_EQ(count(kHome), "2");
}

TEST_F(LiveRoomsTest, AMatchOutlivesTheClearedRecordAndEndsInSilence) {
    join(kHome);
    beginMatch();
    pass(20);
    // The default -1 tells a missing field from a real 0. After 20 seconds without a record from
    // the player the pilot's wave has still not begun.
    EXPECT_EQ(readPilot()["curWaveUseTime"].asInt(-1), 0);
    play(10, 1);
    const Value pilot = readPilot();
    EXPECT_GT(pilot["curWaveUseTime"].asInt(), 5);
    // He keeps near the power that tell() publishes, 8000, by at most 200.
    EXPECT_NEAR(pilot["power"].asInt(), 8000, 200);
    EXPECT_EQ(count(kHome), "2");

    // Nothing has been told since play(), and after 32 seconds of silence the player is put out
    // and the pilot counts as dead.
    pass(32);
    EXPECT_EQ(left, kHome);
    EXPECT_TRUE(readPilot()["isDie"].asBool());
    EXPECT_EQ(count(kHome), "1");

    // Ready for the next one.
    join(kHome);
    EXPECT_FALSE(readPilot()["isDie"].asBool(true));
}

TEST_F(LiveRoomsTest, WhoClosesTheRoomIsOutAfterAWhile) {
    join("mine");
    tell(false, 0);
    pass(10);
    clear();
    pass(20);
    // Some 20 seconds after the first clear() both are still inside. At 32 the player is out,
    // although the second clear() is only 12 seconds old: clearing again does not start the wait
    // anew.
    EXPECT_EQ(count("mine"), "2");
    clear();
    pass(12);
    EXPECT_EQ(left, "mine");
    pass(2);
    EXPECT_EQ(count("mine"), "0");
    EXPECT_EQ(count(kHome), "1");
}

TEST_F(LiveRoomsTest, StrengthDecidesTheMatch) {
    // The player stays at wave 1 for 60 seconds, so the wave the pilot reaches depends on his
    // strength. The bounds are ranges except for the weak one, who must not get beyond wave 1.
    const struct {
        const char* strength;
        int lowestWave, highestWave;
    } examples[] = {{"weak", 1, 1}, {"strong", 8, 100}, {"even", 2, 5}};
    for (const auto& example : examples) {
        set("strength", example.strength);
        join(std::string("room of ") + example.strength);
        pass(3);
        beginMatch();
        play(60, 1);
        const int wave = readPilot()["curWave"].asInt();
        EXPECT_GE(wave, example.lowestWave) << example.strength;
        EXPECT_LE(wave, example.highestWave) << example.strength;
    }
}

TEST_F(LiveRoomsTest, TheChatRoomBringsLinesAndChallenges) {
    std::vector<Value> lines;
    ChatSDK::_onTalkingResult = [&](const char*, const char* client, bool isMe, const char* text,
                                    uint64_t time, int) {
        EXPECT_EQ(isMe, me == client);
        // Times are milliseconds since 1970; the bound lies in September 2020, so a time in
        // seconds would fail.
        EXPECT_GT(time, 1'600'000'000'000u);
        lines.push_back(parseJson(text));
    };
    set("chat", "failed");
    const auto enter = [&] {
        ChatSDK::joinAutoAddRoom("chat_room", 50);
        std::string room;
        // The slot may be filled after the request, because the answer comes while time passes. A
        // null id gives an empty text, which is how the failed attempt shows.
        ChatSDK::_onJoinAutoAddRoomResult = [&](const char* id, int) { room = id ? id : ""; };
        pass(0.3);
        return room;
    };
    EXPECT_EQ(enter(), "");
    set("chat", "ok");
    const std::string room = enter();
    ASSERT_NE(room, "");

    std::string history;
    ChatSDK::_onGetTalkHistoriesResult = [&](const char* text, int) { history = text; };
    ChatSDK::getTalkHistories(room, 10);
    pass(0.3);
    const Value old = parseJson(history);
    // Ten lines are allowed but three exist, the oldest first.
    EXPECT_EQ(old.items().size(), 3u);
    EXPECT_LT(old[0]["time"].asInt64(), old[2]["time"].asInt64());
    EXPECT_FALSE(old[0]["isMe"].asBool(true));

    // Looking for a match does not end the chat.
    join("mine");
    // The escapes are a surrogate pair, two halves of the one character U+1F600, which must come
    // back whole.
    ChatSDK::talkTo(room, R"({"content":"\uD83D\uDE00"})");
    pass(0.3);
    ASSERT_EQ(lines.size(), 1u);
    EXPECT_EQ(lines[0]["content"].asString(), "\U0001F600");

    clear();
    pass(150);
    // In a chat line the content is a text, in a challenge an object with the stake.
    const auto isChallenge = [](const Value& line) { return line["content"].isObject(); };
    const auto challenge = std::find_if(lines.begin(), lines.end(), isChallenge);
    ASSERT_NE(challenge, lines.end());
    EXPECT_EQ((*challenge)["content"]["cost"].asInt(), 1000);
    EXPECT_EQ(count(kHome), "1");
}

TEST_F(LiveRoomsTest, CloudDataHasALifetime) {
    ChatSDK::setCloudData("key", "value", 5000);
    EXPECT_EQ(read("key"), "value");
    // The lifetime of 5000 milliseconds ends within these 5 seconds, and the reply is then null
    // with code 1.
    pass(5);
    EXPECT_EQ(read("key"), "error 1");
}

}  // namespace
