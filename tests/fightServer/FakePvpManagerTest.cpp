/*
 * Checks how FakePvpManager gathers opponents through a chain of requests: log in, post the
 * player's level, fetch ids from the ranking, then fetch the records of those ids. A step starts
 * when the one before has succeeded, and a step without a canned reply fails. That is how the
 * tests stop the chain at a chosen place and go on with a new load. Opponents arrive through a
 * callback set in the fixture, and the outcome of a load through the one passed to it.
 */
#include <gmock/gmock.h>

#include "fightServer/fakePvpManager.h"
#include "tests/support/CannedService.h"
#include "tests/support/LiveScene.h"

namespace zok {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

constexpr const char* kLoggedIn = R"({"status":1,"data":"77"})";
constexpr const char* kDone = R"({"status":1,"msg":""})";
// Six ids, but 77 is the player's own after the login, so five opponents remain.
constexpr const char* kFiveOthers = R"({"status":1,"data":{"5":0,"4":0,"77":0,"3":0,"2":0,"1":0}})";
// The ids 4 and 2 are in the ranking but have no record, which the service marks with false.
constexpr const char* kThreeRecords =
    R"({"status":1,"data":{"5":"e","4":false,"3":"c","2":false,"1":"a"}})";

class FakePvpManagerTest : public LiveScene {
protected:
    FakePvpManagerTest() {
        // The test takes the records it is handed, and the manager still has to hold the same ones
        // afterwards.
        manager.opponentsCallback = [this](auto&& records) { opponents = std::move(records); };
    }
    // The numbers are the player's fight score, win rate and level, in this order, as the posted
    // scores show.
    void start() { manager.init("7222", "phone", 2250, 40, 3, ""); }
    void reload() {
        manager.reloadUserData([this](bool ok) { reports.push_back(ok); });
    }
    void answerAll() {
        service.answer("myid", kLoggedIn);
        service.answer("setRankList", kDone);
        service.answer("getRankRange", kFiveOthers);
        service.answer("get", kThreeRecords);
    }

    CannedService service{"rankService", {"User/", "Appdata/"}};
    FakePvpManager manager;
    std::vector<std::string> opponents;
    std::vector<bool> reports;
};

TEST_F(FakePvpManagerTest, LoadsAtTheStartAndDropsWhoHasNoRecord) {
    answerAll();
    start();
    // A load asked for while one is running starts no second chain, and its callback is not
    // called.
    reload();  // while the login runs
    // The two removals at the end are for the ids 4 and 2, in the order of the ranking.
    EXPECT_THAT(service.asked(), ElementsAre("myid", "setRankList", "getRankRange", "get",
                                             "deleteRankUser", "deleteRankUser"));
    EXPECT_THAT(service.lastBody("setRankList"),
                HasSubstr("rank_tag=ltest201906&rank_type=allrak&date=201907&score=3.000000"));
    EXPECT_THAT(service.lastBody("getRankRange"), HasSubstr("start=250&end=250&order=1"));
    EXPECT_THAT(service.lastBody("get"), HasSubstr("user_id=5,4,3,2,1&"));
    EXPECT_THAT(service.lastBody("get"), HasSubstr("rk=UserData"));
    EXPECT_THAT(service.lastBody("deleteRankUser"), HasSubstr("user_id=2&"));
    EXPECT_THAT(opponents, ElementsAre("e", "c", "a"));
    EXPECT_EQ(*manager.getPreLoadData(), opponents);
    EXPECT_THAT(reports, ElementsAre());
}

TEST_F(FakePvpManagerTest, EachFailureIsReportedAndTheNextLoadGoesOnFromThere) {
    // A reply added to those already given, the requests the next load then makes, and the state
    // it ends in. Replies stay in force, so each row gets a little further.
    struct Step {
        const char *operation, *reply;
        std::vector<std::string> asked;
        FakePvpManager::State state;
    };
    const Step steps[] = {
        {"myid", R"({"status":-1,"msg":""})", {"myid"}, FakePvpManager::kRefused},
        {"myid", kLoggedIn, {"myid", "setRankList"}, FakePvpManager::kFailed},
        {"setRankList", kDone, {"setRankList", "getRankRange"}, FakePvpManager::kFailed},
        {"getRankRange",
         R"({"status":1,"data":{"4":0,"77":0,"3":0,"2":0,"1":0}})",
         {"getRankRange"},
         FakePvpManager::kFailed},
        {"getRankRange", kFiveOthers, {"getRankRange", "get"}, FakePvpManager::kFailed},
        {"get", R"({"status":1,"data":{"1":"a"}})", {"getRankRange", "get"}, FakePvpManager::kIdle},
    };
    start();
    service.asked();
    for (const Step& step : steps) {
        SCOPED_TRACE(step.reply);
        // Looked at before the new load: none of the failures so far may have delivered opponents.
        EXPECT_THAT(opponents, ElementsAre());
        reports.clear();
        service.answer(step.operation, step.reply);
        reload();
        EXPECT_EQ(service.asked(), step.asked);
        EXPECT_EQ(manager.getState(), step.state);
        EXPECT_THAT(reports, ElementsAre(step.state == FakePvpManager::kIdle));
    }
    EXPECT_THAT(opponents, ElementsAre("a"));
}

TEST_F(FakePvpManagerTest, ShowsItsRequestsToDevelopersOnly) {
    // The scene is the same in both rounds, so the one that expects no child has to come first.
    for (const char* code : {"", "everything"}) {
        engine::changeSetting("developerCode", code);
        start();
        EXPECT_EQ(scene->getChildrenCount(), *code ? 1u : 0u);
    }
}

TEST_F(FakePvpManagerTest, WhoHearsOfAFailureMayTryAgainAtOnce) {
    start();
    service.asked();
    // The new load starts from inside the report of the failed one. The manager must have finished
    // with the old load by then, or it would take the new one for a second load and ignore it.
    manager.reloadUserData([&](bool) {
        answerAll();
        reload();
    });
    service.asked();
    EXPECT_THAT(reports, ElementsAre(true));
}

TEST_F(FakePvpManagerTest, PostsThePlayersOwnAfterTheLogin) {
    // Before the start nothing can be posted: the call says so and no request goes out.
    EXPECT_FALSE(manager.commitUserData("early"));
    EXPECT_THAT(service.asked(), ElementsAre());
    answerAll();
    start();
    service.asked();

    EXPECT_TRUE(manager.commitUserData("flight"));
    EXPECT_THAT(service.lastBody("commit"), HasSubstr("rk=UserData&rv=flight"));
    manager.commitFightScore(nullptr);
    // The equals sign keeps this apart from the tags with a w or an l in front, which hold the win
    // rate and the level.
    EXPECT_THAT(service.lastBody("setRankList"), testing::ContainsRegex("=test2.*score=2250.0"));
    manager.commitWinRate(nullptr);
    EXPECT_THAT(service.lastBody("setRankList"), testing::ContainsRegex("=wtest2.*score=40.0"));
    // Lets the posts finish, so that the manager knows the win rate was accepted before it is
    // posted again.
    service.asked();

    // The same win rate needs no second request: the handler hears of success at once, and the
    // list below holds only the new level.
    manager.commitWinRate([&](bool ok) { reports.push_back(ok); });
    EXPECT_THAT(reports, ElementsAre(true));
    manager.reCommitLevelInt(4, nullptr);
    EXPECT_THAT(service.asked(), ElementsAre("setRankList"));
    EXPECT_THAT(service.lastBody("setRankList"), testing::ContainsRegex("=ltest2.*score=4.0"));
}

}  // namespace
}  // namespace zok
