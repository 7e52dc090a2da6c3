/*
 * Checks the live match: the JSON record a player publishes and reads, the cloud texts exchanged
 * with a rival, and the robots that stand in for one. Most tests call the ChatSDK result handlers
 * by hand, so the order of answers is under their control. The LiveRecordTest cases use the
 * JavaHost fixture instead and let time pass between a request and its answer. The room, the
 * player and the scheduler are shared objects, so a test first sets the state it depends on.
 */
#include <gmock/gmock.h>

#include <set>

#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scheduler.h"
#include "engine/service/Json.h"
#include "fightServer/PVEDataManager.h"
#include "fightServer/PVPManager.h"
#include "fightServer/PlayerNames.h"
#include "player/GameData.h"
#include "tests/support/JavaHost.h"
#include "tests/support/LoadedPlayer.h"
#include "zokCore/component/zoksdk/ChatSDK.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace {

using testing::ElementsAre;

// Starts a fresh local match and gives the opponent, whose id is the second in userIds. It is a
// reference into the room's own users, so callers see each refresh change it; a copy would stay as
// it was created. The mode must be set before the users are made.
PvpUserInfo& meetRobot(int mode) {
    PVPManager& room = liveRoom();
    room.resetPvpData();
    room.opponentMode = mode;
    room.creatPvpUserInfoMapInLocal();
    return room.users.at(room.userIds.at(1));
}

TEST(PVPManagerTest, ReadsItsOwnRecordAndDistrustsOthers) {
    loadPlayerWithTables();
    // The quotes in the name must be escaped in the record and come back whole.
    rankedPvp().setUserName("A \"da\"");
    player().battleScore = 990;
    player().setCurWave(4);
    player().curWaveSubCount = 17;
    player().battleLifeCount = 2;
    player().liveReady = true;
    const std::string text = liveRoom().createJson();
    EXPECT_EQ(text, R"({"id":"A \"da\"","power":2250,"country":"WW","picture":"","score":990,)"
                    R"("planeID":0,"isDie":false,"curWave":4,"curWaveUseTime":17,"lifeCount":2,)"
                    R"("isReady":true})");
    const PvpUserInfo own = liveRoom().parseJson(text.c_str());
    EXPECT_EQ(std::tie(own.power, own.score, own.curWave, own.curWaveUseTime, own.lifeCount),
              std::make_tuple(2250, 990, 4, 17, 2));
    EXPECT_TRUE(own.isReady);

    // A value of the wrong type or range falls back to its default: 1 is not true, 5 is no name,
    // and planes 99 and -1 become 0. A name inside the picture's own JSON replaces the id unless
    // it is empty. In the last row the closing brace is missing, so not even plane 3 is taken.
    const std::tuple<const char*, std::string, int, bool> cases[] = {
        {R"({"id":"x","planeID":13,"isDie":true})", "x", 13, true},
        {R"({"id":5,"planeID":99,"isDie":1})", "", 0, false},
        {R"({"id":"x","planeID":-1,"picture":"{\"name\":\"Bo\"}"})", "Bo", 0, false},
        {R"({"id":"x","picture":"{\"name\":\"\"}"})", "x", 0, false},
        {R"({"id":"x","planeID":3)", "", 0, false},
    };
    for (const auto& [record, id, plane, isDie] : cases) {
        const PvpUserInfo user = liveRoom().parseJson(record);
        EXPECT_EQ(std::tie(user.id, user.planeID, user.isDie), std::tie(id, plane, isDie))
            << record;
    }
}

TEST(PVPManagerTest, TheRecordTellsTheMatchInARoomOnly) {
    loadPlayerWithTables();
    liveRoom().beginVisit();
    liveRoom().rivalsVisit = 50;
    const PvpUserInfo own = liveRoom().parseJson(liveRoom().createJson().c_str());
    EXPECT_EQ(own.visit, liveRoom().visit);
    EXPECT_EQ(own.rivalsVisit, 50);

    liveRoom().resetPvpData();
    // "isit" matches both "visit" and "rivalsVisit", whatever the case of the V.
    EXPECT_THAT(liveRoom().createJson(), testing::Not(testing::HasSubstr("isit")));
}

TEST(PVPManagerTest, LaterRecordsNameTheLastVictoriesAlsoInTheNextRun) {
    loadPlayerWithTables();
    for (int victory = 0; victory < 20; ++victory) {
        // The number must be set before tellDefeat(), which notes the victory over that visit.
        // These numbers need more than 32 bits, yet stay below 2^53, so a double still holds them
        // exactly.
        liveRoom().rivalsVisit = 1717416000001000 + victory;
        liveRoom().tellDefeat("rival");
    }
    // Reading the stored state again stands for the next run. The victories ending in 1018 and
    // 1019 must survive both this and the reset, while the list keeps within its size.
    liveRoom().load();
    liveRoom().resetPvpData();
    liveRoom().beginVisit();
    const PvpUserInfo own = liveRoom().parseJson(liveRoom().createJson().c_str());
    EXPECT_TRUE(own.hasBeaten(1717416000001019));
    EXPECT_TRUE(own.hasBeaten(1717416000001018));
    EXPECT_LT(own.beatenVisits.size(), 100);
}

// Each was asked about before the answers come.
TEST(PVPManagerTest, AnAnswerAboutOneTextIsNoneAboutAnother) {
    loadPlayerWithTables();
    std::string done;
    // Makes a handler that takes whatever arguments it is given and adds one letter, so the final
    // text shows who was answered and in which order.
    const auto note = [&](const char* text) { return [&done, text](auto...) { done += text; }; };
    liveRoom().setCloudData("record", "{}", note("r"), 1);
    liveRoom().setCloudData("stake", "{}", note("s"), 1);
    liveRoom().getCloudData("his", note("h"));
    liveRoom().getCloudData("own", note("o"));
    ChatSDK::_onSetCloudDataResult("record", "{}", 0, ChatSDK::kSuccess);
    ChatSDK::_onSetCloudDataResult(nullptr, nullptr, 0, 1);
    ChatSDK::_onSetCloudDataResult("stake", "{}", 0, ChatSDK::kSuccess);
    ChatSDK::_onGetCloudDataResult("his", R"({"id":"x"})", ChatSDK::kSuccess);
    // No "o", since nothing was answered about "own", though it was asked for last.
    EXPECT_EQ(done, "rsh");
}

TEST(PVPManagerTest, OnlyARecordAndTheWordOfADefeatAreTexts) {
    const std::pair<const char*, bool> kTexts[] = {
        {"lost", true}, {R"({"id":"x"})", true}, {"", false},   {"null", false},
        {"0", false},   {R"("")", false},        {"[]", false}, {"{}", false},
    };
    // A handler is called only for a text that counts: the word itself or an object with something
    // in it. Valid JSON such as 0, an empty list or an empty object is treated as no text.
    for (const auto& [text, isOne] : kTexts) {
        bool isHeard = false;
        liveRoom().getCloudData("key", [&](auto...) { isHeard = true; });
        ChatSDK::_onGetCloudDataResult("key", text, ChatSDK::kSuccess);
        EXPECT_EQ(isHeard, isOne) << text;
    }
    // Where only the word can stand, a service may tell in a record of its own that nothing does.
    const std::string key = liveRoom().ownDefeatKey();
    for (const char* text : {"lost", R"({"code":404})"}) {
        bool isHeard = false;
        liveRoom().getCloudData(key.c_str(), [&](auto...) { isHeard = true; });
        ChatSDK::_onGetCloudDataResult(key.c_str(), text, ChatSDK::kSuccess);
        // Wrapped in a string so that the contents are compared, not the pointers.
        EXPECT_EQ(isHeard, text == std::string("lost")) << text;
    }
}

TEST(PVPManagerTest, TheWordOfADefeatIsSentAgainButNotForEver) {
    loadPlayerWithTables();
    // Takes the result handler away and lets the seconds run one by one. Sending puts a handler
    // back, so finding one afterwards means that something was sent in that time.
    const auto isSentWithin = [](int seconds) {
        ChatSDK::_onSetCloudDataResult = nullptr;
        for (; seconds > 0; --seconds) engine::Director::get().getScheduler()->tick(1);
        return bool(ChatSDK::_onSetCloudDataResult);
    };
    liveRoom().rivalsVisit = 0;  // a game without numbers looks for none
    liveRoom().tellDefeat("rival");
    EXPECT_FALSE(isSentWithin(5));

    liveRoom().rivalsVisit = 50;
    liveRoom().tellDefeat("rival");
    EXPECT_TRUE(isSentWithin(5));
    // Uses up the remaining tries; the answer is of no interest here. After them the scheduler
    // must stay quiet.
    isSentWithin(PVPManager::kTriesToTell * PVPManager::kSecondsPerTry);
    EXPECT_FALSE(isSentWithin(5));
}

TEST(PVPManagerTest, ARobotHasANameOfItsOwnAndWaitsForTheFirstWave) {
    loadPlayerWithTables();
    // The same seed before both draws makes the robot's first draw the very name the player
    // already has. Users are found by id, so equal names would make the two one.
    std::srand(5);
    rankedPvp().setUserName(zok::drawPlayerName());
    std::srand(5);
    const PvpUserInfo& robot = meetRobot(PVPManager::kHardRobot);
    EXPECT_FALSE(robot.isSelf);
    EXPECT_NEAR(robot.power, 2250, 200);

    liveRoom().refreshPvpUserInfoMapInLocal();
    EXPECT_EQ(robot.curWaveUseTime, 0);
    player().setCurWave(2);
    liveRoom().refreshPvpUserInfoMapInLocal();
    // The robot's clock stood still at the first refresh, and counts one second for each refresh
    // once the player is in a wave.
    EXPECT_EQ(robot.curWaveUseTime, 1);
    EXPECT_EQ(liveRoom().localUser.curWave, 2);
}

TEST(PVPManagerTest, RobotsKeepTheirPaceAndOnlyEasyOnesAreLost) {
    struct Case {
        int mode, lateWait;
        std::set<int> planes;
        bool isLost;
    };
    const Case cases[] = {{PVPManager::kEasyRobot, 35, {0, 3, 4, 5}, true},
                          {PVPManager::kHardRobot, 25, {0, 6, 7, 8, 10, 11}, false}};
    loadPlayerWithTables();
    // A fixed seed makes the matches repeat, so the exact shortest waits expected below do not
    // depend on luck.
    engine::seedRandom(3);
    for (const Case& c : cases) {
        std::set<int> planes, waits[2];
        for (int match = 0; match < 100; ++match) {
            const PvpUserInfo& robot = meetRobot(c.mode);
            player().setCurWave(1);
            for (int second = 0; second < 2000; ++second) {
                // A copy, because the refresh changes the robot in place and the wait has to be
                // read from the state before it.
                const PvpUserInfo before = robot;
                liveRoom().refreshPvpUserInfoMapInLocal();
                planes.insert(robot.planeID);
                if (robot.curWave == before.curWave || before.isDie) continue;
                // The first set takes waves up to 3, the second the later ones. The refresh that
                // ends a wave is a second too: a robot at 14 before it has waited 15.
                waits[before.curWave > 3].insert(before.curWaveUseTime + 1);
            }
            EXPECT_EQ(robot.isDie, c.isLost);
            EXPECT_EQ(robot.lifeCount, c.isLost ? 0 : 3);
        }
        EXPECT_EQ(planes, c.planes);
        // Sets are sorted, so the first entry is the shortest wait and the last the longest. Early
        // waves take 15 to 25 seconds; later ones 35 to 45 for easy robots and 25 to 35 for hard
        // ones.
        EXPECT_EQ(*waits[0].begin(), 15);
        EXPECT_LE(*waits[0].rbegin(), 25);
        EXPECT_EQ(*waits[1].begin(), c.lateWait);
        EXPECT_LE(*waits[1].rbegin(), c.lateWait + 10);
    }
}

using LiveRecordTest = JavaHost;

TEST_F(LiveRecordTest, TheWordOfADefeatIsStoredOnceTheNetworkIsBack) {
    loadPlayerWithTables();
    ZokSDK::getConfig(11);
    pass(1);
    liveRoom().rivalsVisit = 50;
    set("network", "off");
    liveRoom().tellDefeat("rival");
    pass(1);
    set("network", "on");
    // A single long tick makes the next try due. It must come after the network is back, or that
    // try would be lost as well.
    engine::Director::get().getScheduler()->tick(PVPManager::kSecondsPerTry);
    pass(1);
    std::string word;
    // The key is made of the rival's name, "_lost_" and the number of the rival's visit, here 50.
    liveRoom().getCloudData("rival_lost_50", [&](auto, const char* value) { word = value; });
    pass(1);
    EXPECT_EQ(word, "lost");
}

TEST_F(LiveRecordTest, IsPublishedWithoutTheAccountsIdAndTakenBack) {
    loadPlayerWithTables();
    ZokSDK::getConfig(11);
    ZokSDK::login();
    pass(1);
    const std::string account = engine::parseJson(ZokSDK::me())["id"].asString();
    const std::string client = ChatSDK::getClientId();
    // Reads the record back. The first pass lets earlier requests finish, the second lets the
    // answer arrive; the text stays empty if nothing that counts is stored.
    const auto published = [&] {
        std::string record;
        pass(1);
        liveRoom().getCloudData(client.c_str(), [&](auto, const char* value) { record = value; });
        pass(1);
        return record;
    };

    // Set up before the record is sent, so that it also sees what is logged while sending.
    const engine::LogCapture log;
    liveRoom().setCloudData(client.c_str(), liveRoom().createJson().c_str(), nullptr,
                            PVPManager::kRecordLifetime);
    liveRoom().clearPvpDataAndLeaveRoom();  // live rooms are not open yet
    const std::string record = published();
    EXPECT_EQ(liveRoom().parseJson(record.c_str()).id, "Captain");
    EXPECT_THAT(record, testing::HasSubstr("portraits"));
    EXPECT_THAT(record, testing::Not(testing::HasSubstr(account)));
    EXPECT_EQ(log.count(account) + log.count("portraits"), 0);

    player().livePvp = true;
    liveRoom().clearPvpDataAndLeaveRoom();
    // With live matches open, leaving the room takes the record back, so the same key now gives
    // nothing.
    EXPECT_EQ(published(), "");
}

}  // namespace
