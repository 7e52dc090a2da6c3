/*
 * Drives a ServerFunction client against a canned HTTP server and checks both directions: the
 * requests its operations send, and what their callbacks hear for sound, odd and damaged replies.
 * A test sets a reply, calls an operation and then settle, which runs the main-thread queue so
 * that replies are delivered and hands back the requests recorded since the last take. Messages
 * gather in the shared string heard, while decoded data come back through read and readList. Some
 * operations send nothing until the client is configured, so tests of these call configure first.
 */
#include <gmock/gmock.h>

#include <cstdlib>
#include <memory>

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/MainThread.h"
#include "engine/service/Settings.h"
#include "tests/support/CannedServer.h"
#include "zokCore/component/server/ServerFunction.h"

using cc::LeaderBoradType;
using cc::ServerFunction;
using testing::ElementsAre;
using testing::FieldsAre;
using testing::IsEmpty;
using testing::Pair;

namespace {

constexpr double kMarch5th2026 = 1772712000;  // at noon, a Thursday of week 9
constexpr auto kDay = LeaderBoradType::Day;

class ServerFunctionTest : public testing::Test {
protected:
    // The time zone is fixed because period keys follow the local date, and the clock because keys
    // such as 202606 depend on it. The settings give the services different prefixes on one
    // server, so a recorded path shows which of them was used. The last settle throws away
    // whatever construction has sent.
    ServerFunctionTest() {
        setenv("TZ", "UTC", 1);
        tzset();
        engine::Clock::set(kMarch5th2026);
        engine::changeSetting("gameServices", server.address() + "shared/");
        engine::changeSetting("geolocationService", server.address());
        engine::changeSetting("challengeService", server.address() + "other/");
        client = std::make_unique<ServerFunction>();
        settle();
    }

    // Moves the client from the shared/ base to the server's root, so later requests go to /api/
    // instead of /shared/api/. The flag registered is set by hand because an unregistered client
    // sends a registration beside what it stores, which would upset the request counts.
    void configure() {
        client->initConfig("7222", "u77", "zok", "1.2", 6, server.address(), false);
        client->registered = true;
        settle();
    }
    // The replies come, also those to what they start.
    std::vector<std::string> settle() {
        // One round is not enough where a reply starts another request: a country lookup leads to
        // a registration, whose own reply needs a later round.
        for (int i = 0; i < 3; ++i) engine::runMainThreadQueue();
        return server.take();
    }
    // A callback for any operation that tells a message.
    auto note() {
        // The trailing pack swallows whatever data an operation adds after the message, so one
        // lambda fits callbacks of different signatures. It captures the fixture and not the
        // client, and so may still run once the client is destroyed.
        return [this](bool ok, const std::string& message, const auto&...) {
            heard += (ok ? "yes " : "no ") + message;
        };
    }
    // What an operation makes of these data.
    template <class Data, class Call>
    Data read(const std::string& data, Call call, int status = 1) {
        // The data are pasted in as raw JSON, so a caller passes an object, a list, a quoted
        // string or null. The callback's verdict is ignored below, which lets a test look at the
        // data that come with a status other than 1.
        server.answer(
            "", R"({"error":"","status":)" + std::to_string(status) + ",\"data\":" + data + "}");
        Data result;
        // Tells an empty answer from none at all: user data of null come back as "", which equals
        // the untouched result.
        bool answered = false;
        call([&](bool, const std::string&, const Data& got) {
            result = got;
            answered = true;
        });
        // Must run before the return, since the callback holds references to the two locals above.
        settle();
        EXPECT_TRUE(answered);
        return result;
    }
    // Record is deduced from the member function passed in, so callers need no template argument.
    template <class Record>
    std::vector<Record> readList(void (ServerFunction::*pull)(ServerFunction::ListAnswer<Record>),
                                 const std::string& data, int status = 1) {
        return read<std::vector<Record>>(
            data, [&](auto callback) { (*client.*pull)(callback); }, status);
    }

    // Declared before the client and therefore destroyed after it.
    CannedServer server;
    // A pointer, so that a test can end the client while replies are still waiting.
    std::unique_ptr<ServerFunction> client;
    std::string heard;
};

// Runs one table twice, first with a fresh client and then with a configured one. The callbacks
// are all null, so this also covers replies that nobody listens to.
TEST_F(ServerFunctionTest, SendsEachOperationAsTheBackendKnowsIt) {
    ServerFunction& c = *client;
    // The day key is the year and one more than the day of the month, so 5 March 2026 gives
    // 202606.
    const std::string day = R"(type={"day":"202606"})";
    const struct {
        std::function<void()> call;
        bool needsConfiguration;
        // The path after api/, then a space and the body. The score of 5000000000 in the table
        // does not fit into 32 bits and must arrive whole.
        std::string request;
    } cases[] = {
        {[&] { c.registerUserInfo(nullptr); }, false,
         R"(Index/setUserInfo?appid=7222 uinfo={"countryCode":"WW","nick":"zok"}&uid=u77)"},
        {[&] { c.postUserDefaultData(R"({"a":"b=c d"})", nullptr); }, true,
         R"(Index/setUserData?appid=7222 uid=u77&udata={"a":"b=c d"})"},
        {[&] { c.pullUserDefaultData(nullptr); }, true, "Index/getUserData?appid=7222 uid=u77"},
        {[&] { c.getServerTimeRange(nullptr); }, false, "gamefile/getTimeRange?appid=7222"},
        {[&] { c.postRankScore(5000000000, "top", kDay, nullptr, true, false); }, true,
         R"(Index/setRaktype?appid=7222 uid=u77&tag=top&score=5000000000&uinfo={"countryCode":"WW","nick":"zok","extraData":null}&)" +
             day},
        {[&] { c.pullRankData("top", kDay, 3, 12, nullptr); }, true,
         "Index/getUserRakInfo?appid=7222 uid=u77&tag=top&" + day + "&start=3&end=12"},
        {[&] { c.pullRankDataByAround("top", kDay, 8, nullptr); }, true,
         "Index/getAroundUserRakInfo?appid=7222 uid=u77&tag=top&" + day + "&length=8"},
        {[&] { c.getRecordCount(kDay, "top", nullptr); }, false,
         "Index/getRecordCount?appid=7222 tag=top&" + day},
        {[&] { c.pullRankIncentive("top", kDay, nullptr); }, false,
         "Section/getAwardByuid?appid=7222 uid=u77&tag=top&lid=6&type=day"},
        {[&] { c.pullRankIncentiveConfig("top", kDay, nullptr); }, false,
         "Section/getAllrs?appid=7222 tag=top&lid=6&" + day},
        {[&] { c.notifyServerDeleteRankIncentive("top", kDay, "k", nullptr); }, false,
         "Section/delAwardBykey?appid=7222 uid=u77&tag=top&" + day + "&key=k"},
        {[&] { c.postChallengeResult("top", kDay, "a", "b", "c", "d", nullptr); }, false,
         "Revenge/fuchou?appid=7222 tag=top&" + day + "&suid=a&suinfo=b&fuid=c&fuinfo=d"},
        {[&] { c.postFeedback("fun", nullptr); }, true,
         "Response/addResponse?appid=7222 uid=u77&nickname=zok&version=1.2&response=fun"},
        {[&] { c.pullReply(nullptr); }, true, "Response/getResByauid?appid=7222 uid=u77"},
        {[&] { c.notifyServerDeleteFeedback("h", nullptr); }, true,
         "Response/delResInfo?appid=7222 hashKey=h&uid=u77"},
        {[&] { c.pullAnnouncement(nullptr); }, true, "Notice/getNotInfo?appid=7222 lid=6"},
        {[&] { c.pullHrLamp(nullptr); }, true, "Hrlamp/getHrLampInfo?appid=7222 lid=6"},
        {[&] { c.pullEmailData(nullptr); }, true, "Email/getEmailInfo?appid=7222 uid=u77&lid=6"},
        {[&] { c.pullMultiEmailData(nullptr); }, true,
         "Email/getMultiEmailInfo?appid=7222 uid=u77&lid=6"},
        {[&] { c.notifyServerDeleteEmail("m", nullptr); }, true,
         "Email/delEmailInfo?appid=7222 uid=u77&id=m"},
        {[&] { c.notifyServerDeleteMultiEmail("m", nullptr); }, true,
         "Email/delMultiEmailInfo?appid=7222 uid=u77&id=m"},
        {[&] { c.sumbitCDkey("GIFT", nullptr); }, false,
         "Redcode/authRedCode &appid=7222&uid=u77&redcode=GIFT"},
        {[&] { c.pullActiveInfo(nullptr); }, true, "Active/getActiveInfo?appid=7222 lid=6"},
        {[&] { c.pullLevelActivityData(nullptr); }, true, "Acttg/getActtgInfo?appid=7222"},
    };
    for (const auto& each : cases) {
        each.call();
        const auto requests = settle();
        // Without configuration an operation either stays silent or sends exactly one request to
        // the shared service. Only the prefix is checked in the next line, because appid and uid
        // are still empty here.
        EXPECT_THAT(requests, testing::SizeIs(each.needsConfiguration ? 0 : 1)) << each.request;
        EXPECT_THAT(requests, testing::Each(testing::StartsWith("POST /shared/api/")));
    }

    configure();
    server.answer("", R"({"status":1,"error":""})");
    for (const auto& each : cases) {
        each.call();
        EXPECT_THAT(settle(), ElementsAre("POST /api/" + each.request));
    }
    // Kept out of the table because they break its pattern: the first stays with the challenge
    // service even after configure, and the second is a GET without appid or body.
    c.pullChallengeRank("top", kDay, nullptr);
    c.getServerTime(nullptr);
    EXPECT_THAT(settle(),
                ElementsAre("POST /other/api/Revenge/getRev?appid=7222 uid=u77&tag=top&" + day,
                            "GET /api/index/gettime"));
}

TEST_F(ServerFunctionTest, WhatThePlayerTypesCannotBreakARequest) {
    // In the typed code & + and % are escaped, so that it cannot add a field of its own or change
    // when decoded. The = may stay, as it stands inside a value. The client is not configured yet,
    // hence the empty appid and uid.
    client->sumbitCDkey("A&uid=1+2%", nullptr);
    EXPECT_THAT(
        settle(),
        ElementsAre("POST /shared/api/Redcode/authRedCode &appid=&uid=&redcode=A%26uid=1%2B2%25"));

    configure();
    // The name is escaped twice: first for JSON, which puts a backslash before the quote and the
    // backslash, then for the form body, which turns & into %26. extraData goes in as it is, since
    // it is JSON already and not a string to be quoted.
    client->nickName = "é\"&\\";
    client->extraData = R"({"a": 1})";
    client->postRankScore(7, "top", LeaderBoradType::AllTime, nullptr, false, true);
    EXPECT_THAT(
        settle(),
        ElementsAre(testing::EndsWith(
            R"("nick":"é\"%26\\","extraData":{"a": 1}}&type={"allrak":"allrak"}&iscover=0)")));
}

TEST_F(ServerFunctionTest, JudgesSoundAndDamagedRepliesByTheirOperation) {
    configure();
    // These operations differ in what they take for success and in how they report trouble. Their
    // order here is the order of the fields in each expected string.
    const std::function<void()> calls[] = {
        [&] { client->pullEmailData(note()); },
        [&] { client->pullAnnouncement(note()); },
        [&] { client->postUserDefaultData("{}", note()); },
        [&] { client->registerUserInfo(note()); },
        [&] { client->pullRankData("top", kDay, 1, 2, note()); },
        [&] { client->pullRankIncentiveConfig("top", kDay, note()); },
        [&] { client->sumbitCDkey("X", note()); },
    };
    const auto ok = [](const char* body) { return HttpServer::answer(body); };
    const std::string fine = R"({"status":1,"error":"m"})";
    // What each of the calls hears; nothing stands for no answer.
    const char* failed =
        "no connection timeout||no connect timeout|no connect timeout|no connect timeout|no "
        "network error|no network error|";
    const char* unreadable =
        "no server error|no server error|no server error|no server error|no server error|no parse "
        "error|no parse error|";
    // Success is status 1 for six of the calls and 200 for sumbitCDkey; registerUserInfo also
    // takes -1003. The status must be a number, so "1" fails everywhere. Without an error field
    // some calls stay silent and two hand back the whole body as the message. A body padded by 2
    // MiB of spaces counts as a failed transfer although its JSON is sound, and only pullRankData
    // accepts HTTP 201.
    const std::pair<std::string, const char*> cases[] = {
        {ok(fine.c_str()), "yes m|yes m|yes m|yes m|yes m|yes m|no m|"},
        {ok(R"({"status":200,"error":"m"})"), "no m|no m|no m|no m|no m|no m|yes m|"},
        {ok(R"({"status":-1003,"error":"m"})"), "no m|no m|no m|yes m|no m|no m|no m|"},
        {ok(R"({"status":"1","error":7,"data":7})"), "no |no |no |no |no |no |no |"},
        {ok(R"({"status":1,"error":null,"data":[1,[],null]})"),
         "yes |yes |yes |yes |yes |yes |no |"},
        {ok(R"({"status":1})"), R"(||no {"status":1}|no {"status":1}||yes |no |)"},
        {ok("[1]"), "||no [1]|no [1]||no |no |"},
        {ok(R"({"status":1,"err)"), unreadable},
        {ok(""), unreadable},
        {HttpServer::answer(fine, "500 Broken"), failed},
        {HttpServer::answer(fine + std::string(2 << 20, ' ')), failed},
        {"HTTP/1.1 200 OK\r\nContent-Length: 900\r\n\r\n" + fine, failed},
        {HttpServer::answer(fine, "201 Created"),
         "no connection timeout||no connect timeout|no connect timeout|yes m|no network error|no "
         "network error|"},
    };
    for (const auto& [reply, outcomes] : cases) {
        server.answerRaw("", reply);
        heard.clear();
        for (const auto& call : calls) {
            call();
            settle();
            // Closes the field of this call, so that a silent one still shows as an empty place
            // between two bars.
            heard += '|';
        }
        // The message is cut because one of the replies is over 2 MiB long.
        EXPECT_EQ(heard, outcomes) << reply.substr(0, 200);
    }
}

TEST_F(ServerFunctionTest, RepliesThatOutliveTheClientDoNoHarm) {
    server.answer("json/", R"({"countryCode":"DE"})");
    server.answer("", R"({"status":1,"error":"late"})");
    client->initConfig("7222", "u77", "zok", "1.2", 6, server.address(), true);
    client->pullUserDefaultData(note());
    // Drops the requests made so far without running the queue, so their replies are still
    // undelivered when the client is destroyed. The caller's callback is heard nevertheless, but
    // the country reply must not start a registration.
    server.take();
    client.reset();
    EXPECT_THAT(settle(), IsEmpty()) << "no registration follows";
    EXPECT_EQ(heard, "yes late");
}

TEST_F(ServerFunctionTest, LearnsTheCountryAndThenRegisters) {
    // A lookup that brings no usable country leaves WW and still registers, except when the JSON
    // breaks off in the middle. The good reply stands last because the country is not reset
    // between cases, and an earlier DE could hide a wrong result.
    const struct {
        const char *body, *status, *country;
        bool registers;
    } cases[] = {
        {R"({"countryCode":"DE"})", "404 Not Found", "WW", true},
        {"", "200 OK", "WW", true},
        {"[1]", "200 OK", "WW", true},
        {R"({"countryCode":49})", "200 OK", "WW", true},
        {R"({"countryCode":"D)", "200 OK", "WW", false},
        {R"({"countryCode":"DE"})", "200 OK", "DE", true},
    };
    for (const auto& each : cases) {
        server.answer("json/", each.body, each.status);
        client->getCountryCode(&client->countryCode, true);
        // Two requests are the lookup and the registration after it, one is the lookup alone.
        EXPECT_EQ(settle().size(), each.registers ? 2u : 1u) << each.body;
        EXPECT_EQ(client->countryCode, each.country) << each.body;
    }
    EXPECT_FALSE(client->registered) << "the backend has refused";
}

TEST_F(ServerFunctionTest, RegistersBesideWhatItStoresUntilThatHasWorked) {
    const engine::LogCapture log;
    // With -1003 registerUserInfo tells its caller yes, yet the direct call below leaves
    // registered false.
    server.answer("", R"({"status":-1003,"error":""})");
    client->initConfig("7222", "u77", "zok", "1.2", 6, server.address(), false);
    client->registerUserInfo(nullptr);
    settle();
    EXPECT_FALSE(client->registered);
    // The first store sends a registration beside itself, making two requests. Once that has been
    // answered, the second store goes out alone.
    for (const size_t requests : {2u, 1u}) {
        client->postUserDefaultData("{}", nullptr);
        EXPECT_EQ(settle().size(), requests);
    }
    EXPECT_EQ(log.count("ServerFunction  postUserDefaultData 200  e: "), 2);
    EXPECT_EQ(log.count("ServerFunction__ appid:7222"), 1);
    EXPECT_EQ(log.count("u77"), 0) << "the id opens the cloud save";
}

TEST_F(ServerFunctionTest, HandsUserDataBackAsJson) {
    configure();
    const auto pull = [&](auto callback) { client->pullUserDefaultData(callback); };
    // The text is written anew from the parsed value: spaces vanish, but b stays before a. Status
    // 0 does not hold the data back.
    EXPECT_EQ(read<std::string>(R"({"b": 1, "a": "x"})", pull, 0), R"({"b":1,"a":"x"})");
    EXPECT_EQ(read<std::string>(R"("text")", pull), R"("text")");
    EXPECT_EQ(read<std::string>("null", pull), "");
}

TEST_F(ServerFunctionTest, ReadsTimesAndCounts) {
    // One body is given to three operations, each of which reads it in its own way. A bare number
    // is a time, but the range callback is then not called. {"status":1} turns the range on, and a
    // count is taken from data even with status 0; otherwise it is -1.
    const struct {
        const char *body, *status, *outcome;
    } cases[] = {
        {"5000000000", "200 OK", "time 5000000000, count no -1"},
        {"5000000000", "500 Broken", "time 0, range 0, count no -1"},
        {"soon", "200 OK", "time 0, range 0, count no -1"},
        {R"({"status":1})", "200 OK", "time 0, range 1, count no -1"},
        {R"({"status":0,"data":{"count":42}})", "200 OK", "time 0, range 0, count yes 42"},
    };
    for (const auto& each : cases) {
        server.answer("", each.body, each.status);
        heard.clear();
        client->getServerTime([&](unsigned long time) { heard += "time " + std::to_string(time); });
        client->getServerTimeRange([&](bool on) { heard += ", range " + std::to_string(on); });
        client->getRecordCount(kDay, "top", [&](bool ok, int count) {
            heard += (ok ? ", count yes " : ", count no ") + std::to_string(count);
        });
        // All three calls are made before this one settle, so the outcome also fixes the order in
        // which their replies are heard.
        settle();
        EXPECT_EQ(heard, each.outcome);
    }
}

TEST_F(ServerFunctionTest, NamesPeriodsByTheLocalDate) {
    // Weeks start on Monday: Sunday 4 January is in week 01 and the next day in week 02. The day
    // key leaves out the month, so 31 March gives 202632.
    const struct {
        double time;
        LeaderBoradType type;
        const char* key;
    } cases[] = {
        {kMarch5th2026, LeaderBoradType::Month, R"({"month":"202603"})"},
        {kMarch5th2026, LeaderBoradType::Week, R"({"week":"202610"})"},
        {kMarch5th2026 - 60 * 86400, LeaderBoradType::Week,
         R"({"week":"202601"})"},  // first Sunday
        {kMarch5th2026 - 59 * 86400, LeaderBoradType::Week, R"({"week":"202602"})"},
        {kMarch5th2026 + 26 * 86400, kDay, R"({"day":"202632"})"},
    };
    for (const auto& each : cases) {
        engine::Clock::set(each.time);
        EXPECT_EQ(ServerFunction::getExData(each.type), each.key);
    }
}

TEST_F(ServerFunctionTest, ReadsLeaderboardsAndChallengers) {
    configure();
    // Items that are not objects are skipped, so five give four entries. 16777217 is 2^24 + 1,
    // which a float cannot hold, so it shows that scores keep their precision. 99.9 is cut to 99,
    // a negative score or a number in quotes becomes 0, and a broken "i" only empties the fields
    // taken from it.
    const auto entries = read<std::vector<cc::LeaderBoardData>>(
        R"([{"r":3,"u":"ann","s":16777217,"i":"{\"countryCode\":\"DE\",\"nick\":\"A\",\"extraData\":{\"p\": 2}}"},
            7, {"r":4,"u":42,"s":99.9,"i":"{broken"}, {"r":"5","s":-8}, {"s":"12"}])",
        [&](auto callback) { client->pullRankDataByAround("top", kDay, 4, callback); }, 0);
    EXPECT_THAT(entries,
                ElementsAre(FieldsAre(3, "ann", "DE", "A", R"({"p":2})", 16777217),
                            FieldsAre(4, "42", "", "", "", 99), FieldsAre(0, "0", "", "", "", 0),
                            FieldsAre(0, "0", "", "", "", 0)));

    // Here a fuid that is a number becomes an empty string, unlike "u" above, where 42 is read as
    // "42".
    const auto challengers = read<std::vector<std::pair<std::string, std::string>>>(
        R"([{"fuid":"bo","fuinfo":"x"},null,{"fuid":5}])",
        [&](auto callback) { client->pullChallengeRank("top", kDay, callback); });
    EXPECT_THAT(challengers, ElementsAre(Pair("bo", "x"), Pair("", "")));
}

TEST_F(ServerFunctionTest, ReadsRewards) {
    // Numbers in quotes are read as numbers here. The goods id comes out one lower: "2", "1", "30"
    // become 2, 0, 30.
    const std::string award =
        R"({"rs_lower":"4","rs_ceil":"9","mis_uid":"m","mis_score":70,"goods":[{"g_type":"2","g_id":"1","g_num":"30"}]})";
    // Key 0 stands for the rank group and key 1 for the score group. An award of false adds
    // nothing, so key 0 is missing altogether.
    const auto waiting = read<ServerFunction::Rewards<cc::RankIncentive>>(
        R"({"rankawak":{"x":{"award":false}},"scorekawak":{"k":{"rs_title":"T","rs_desc":"D","award":)" +
            award + "}}}",
        [&](auto callback) { client->pullRankIncentive("top", kDay, callback); });
    EXPECT_THAT(waiting,
                ElementsAre(Pair(1, ElementsAre(FieldsAre(4, 9, "m", 70, "k", "T", "D",
                                                          ElementsAre(ElementsAre(2, 0, 30)))))));

    using Tables = ServerFunction::Rewards<cc::RankIncentiveInfo>;
    const auto pull = [&](auto callback) {
        client->pullRankIncentiveConfig("top", kDay, callback);
    };
    // In these tables both keys exist even if one group was not sent. The bounds come in the other
    // order than above, 9 before 4, and the stray 3 among the levels is skipped.
    EXPECT_THAT(
        read<Tables>(
            R"({"rankLevelInfo":{"g":{"rs_title":"T","rs_desc":"D","sur_time":5000000000,"rs_level":[3,)" +
                award + "]}}}",
            pull),
        ElementsAre(
            Pair(0, ElementsAre(FieldsAre("T", "D", 9, 4, 5000000000,
                                          ElementsAre(ElementsAre(2, 0, 30)), "m", 70, false))),
            Pair(1, IsEmpty())));

    // Writes the score rows as one string, with * after a marked row. The rows come out reversed,
    // and the first of them is marked only if there are others: A, B, C give C*BA, but A alone
    // stays plain.
    const auto byScore = [&](const std::string& rows) {
        std::string order;
        Tables tables = read<Tables>(R"({"scoreLevelInfo":{"g":{"rs_level":)" + rows + "}}}", pull);
        for (const auto& row : tables[1]) order += row.misUid + (row.marked ? "*" : "");
        return order;
    };
    EXPECT_EQ(byScore(R"([{"mis_uid":"A"},{"mis_uid":"B"},{"mis_uid":"C"}])"), "C*BA");
    EXPECT_EQ(byScore(R"([{"mis_uid":"A"}])"), "A");
}

TEST_F(ServerFunctionTest, ReadsMessages) {
    configure();
    const char* replies = R"({"data":{"z":"thanks","a":"soon"}})";
    // Replies keep the order of the server, z before a, and are accepted with status 0 as well;
    // -5002 gives an empty list.
    EXPECT_THAT(readList(&ServerFunction::pullReply, replies, 0),
                ElementsAre(FieldsAre("z", "thanks"), FieldsAre("a", "soon")));
    EXPECT_THAT(readList(&ServerFunction::pullReply, replies, -5002), IsEmpty());

    const char* notices =
        R"({"a":{"big_title":"T","content":"C","ncatid":"7"},"b":{"content":5},"c":{"content":"D","ncatid":7}})";
    // The key of an entry becomes its id. An entry whose content is not a string is dropped,
    // whereas a missing title or a numeric ncatid just turns into an empty string.
    EXPECT_THAT(readList(&ServerFunction::pullAnnouncement, notices),
                ElementsAre(FieldsAre("a", "T", "C", "7"), FieldsAre("c", "", "D", "")));
    EXPECT_THAT(readList(&ServerFunction::pullAnnouncement, notices, 0), IsEmpty());
    EXPECT_THAT(readList(&ServerFunction::pullHrLamp, notices),
                ElementsAre(FieldsAre("a", "C"), FieldsAre("c", "D")));

    const char* mail = R"({"a":{"emails":{"eTitle":"T","eContent":"C"},"efrom":"F","goods":{}},
                           "b":{"goods":[{"goods_type":"3","goods_id":"9","goods_num":"100"}]}})";
    // Goods that are an object instead of a list count as none, and a mail without texts is kept
    // with empty ones. The goods id 9 becomes 8.
    EXPECT_THAT(readList(&ServerFunction::pullMultiEmailData, mail),
                ElementsAre(FieldsAre("a", "T", "F", "C", IsEmpty()),
                            FieldsAre("b", "", "", "", ElementsAre(ElementsAre(3, 8, 100)))));
}

TEST_F(ServerFunctionTest, ReadsCodesAndActivities) {
    configure();
    // Ids and amounts may be strings or numbers, and unlike other goods the id is kept as sent.
    // Status 1 is no success for this operation, yet the rewards are still handed over.
    const auto rewards = read<std::vector<cc::CDkeyReward>>(
        R"([{"goods_id":"9","goods_num":"500"},"x",{"goods_id":4,"goods_num":100000.0}])",
        [&](auto callback) { client->sumbitCDkey("X", callback); });
    EXPECT_THAT(rewards, ElementsAre(FieldsAre(9, 500), FieldsAre(4, 100000)));

    const char* activities =
        R"({"a":{"position":false},"b":{"stime":"12"},"c":{"position":"top","cgid":"12","imgurl":"I","saedate":"S",
        "pro_tag":"P","stime":5000000000,"etime":77,"goods":[{"goods_type":"2","goods_id":"1","goods_num":"5"}]}})";
    const auto goods = ElementsAre(ElementsAre(2, 0, 5));
    // Only an entry with a string as position is taken here, while the level activities below take
    // all three and read a time in quotes as 0.
    EXPECT_THAT(readList(&ServerFunction::pullActiveInfo, activities),
                ElementsAre(FieldsAre("c", "top", 12, "I", "S", goods)));
    EXPECT_THAT(
        readList(&ServerFunction::pullLevelActivityData, activities),
        ElementsAre(FieldsAre("a", "", IsEmpty(), 0, 0), FieldsAre("b", "", IsEmpty(), 0, 0),
                    FieldsAre("c", "P", goods, 5000000000, 77)));
}

}  // namespace
