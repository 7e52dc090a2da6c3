/*
 * Runs the ranking client against a canned service and checks the requests it sends, what its
 * callbacks hear and what its on-screen list shows. A test sets a reply for an operation, makes
 * the call and then lets the service finish and name what was asked. Apart from the login itself,
 * the request tests log in first, because the signature contains the user's id. The clock and the
 * key are fixed, so signatures can be worked out here as well.
 */
#include <gmock/gmock.h>

#include "engine/base/Clock.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/text/Label.h"
#include "engine/widget/ListView.h"
#include "fightServer/BackendFuntion.h"
#include "tests/support/CannedService.h"
#include "tests/support/LiveScene.h"
#include "zokCore/component/Tools.h"

namespace zok {
namespace {

using testing::ElementsAre;
using Texts = std::vector<std::string>;

class BackendFuntionTest : public LiveScene {
protected:
    BackendFuntionTest() {
        engine::changeSetting("rankKey", "secret");
        // The fraction shows that the stamp is cut off and not rounded: requests carry 1700000000.
        engine::Clock::set(1700000000.9);
        client.init("7222", "phone", nullptr);
    }

    // The last call sees the login through, so the user's id is known to what follows and the
    // login is not in the next list of requests.
    void logIn() {
        service.answer("myid", R"({"status":1,"data":"77"})");
        client.login("", "", nullptr);
        service.asked();
    }
    // Joins the user's id, the key, the app id, the device id and the stamp without separators, in
    // this order. Another order gives another token.
    static std::string tokenOf(const std::string& user) {
        return cc::Tools::md5(user + "secret7222phone1700000000");
    }
    static std::string signature(const std::string& user) {
        return "app_id=7222&user_id=" + user +
               "&uuid=phone&stamp=1700000000&token=" + tokenOf(user);
    }

    CannedService service{"rankService", {"User/", "Appdata/"}};
    BackendFuntion client;
};

TEST_F(BackendFuntionTest, LogsInOnlyWithAnId) {
    const std::pair<const char*, const char*> cases[] = {
        {R"({"status":1})", "failed"},
        {R"({"status":1,"data":77})", "failed"},
        {R"({"status":"1","data":"77"})", "failed"},
        {R"({"status":1,"data":"77)", "failed"},
        {R"({"status":0,"msg":"later"})", "failed"},
        {R"({"status":-1})", "failed"},
        {R"({"status":-1,"msg":"banned"})", "refused"},
        {R"({"status":1,"data":"77"})", "ok"},
    };
    for (const auto& [reply, outcome] : cases) {
        Texts heard;
        service.answer("myid", reply);
        client.login("", "", [&](bool ok, bool refused) {
            heard.push_back(ok ? "ok" : refused ? "refused" : "failed");
        });
        service.asked();
        EXPECT_THAT(heard, ElementsAre(outcome)) << reply;
    }
    EXPECT_EQ(service.lastBody("myid"), "app_id=7222&uuid=phone&plat= &plat_id= ");
    EXPECT_EQ(client.getUserId(), "77");

    // Neither a request nor a call of the handler follows once the client is logged in.
    client.login("", "", [](bool, bool) { ADD_FAILURE(); });
    EXPECT_THAT(service.asked(), ElementsAre());
}

TEST_F(BackendFuntionTest, SignsItsRequestsAndKeepsThatOutOfTheLog) {
    // Made before the login, so that this request is searched for the key and the token too.
    const engine::LogCapture log;
    logIn();
    client.postRankScore("tag", "all", "201907", 12.5f, nullptr);
    client.pullRankUserData("tag", "all", "201907", 3, 4, 1, nullptr);
    client.removeUserFromRank("9", "tag", "all", "201907", nullptr);
    client.commitUserData("key", R"({"id":"a&b=c+d 5%"})", nullptr);
    client.pullUserData("key", {"4", "5", "6"}, nullptr);
    service.asked();

    const std::string list = "&rank_tag=tag&rank_type=all&date=201907";
    EXPECT_EQ(service.lastBody("setRankList"),
              signature("77") + list + "&score=12.500000&expire=2592000");
    EXPECT_EQ(service.lastBody("getRankRange"), signature("77") + list + "&start=3&end=4&order=1");
    // Removing someone else is signed with that person's id, not with the player's own; a pull is
    // signed in the same way with the whole list of ids.
    EXPECT_EQ(service.lastBody("deleteRankUser"), signature("9") + list);
    EXPECT_EQ(service.lastBody("commit"),
              signature("77") + R"(&rk=key&rv={"id":"a%26b=c%2Bd 5%25"}&expire=2592000)");
    EXPECT_EQ(service.lastBody("get"), signature("4,5,6") + "&rk=key");
    EXPECT_EQ(log.count("secret") + log.count(tokenOf("77")), 0);
}

TEST_F(BackendFuntionTest, AnswersOnceWhateverComesBack) {
    // One reply is given to three operations, and the other texts are what each of them should
    // make of it: success and message for a commit, scores and message for a ranking, and records,
    // ids without a record and message for a pull.
    struct Case {
        const char *reply, *change, *ranks, *texts;
        const char* status = "200 OK";
    };
    const Case cases[] = {
        {R"({"status":1,"msg":"fine","data":{"9":2.5,"8":"x","77":4,"7":false,"6":"","5":1}})",
         "1|fine", "9=2.5 5=1 |", "8=x -7 |"},
        {R"({"status":1,"data":{"9":3}})", "0|", "9=3 |", "|"},
        {R"({"status":1,"msg":"fine","data":[1]})", "1|fine", "|", "|"},
        {R"({"status":0,"msg":"no","data":{"9":3,"8":"x"}})", "0|no", "|no", "|no"},
        {R"({"status":"1","msg":7,"data":{"9":3,"8":"x"}})", "0|", "|", "|"},
        {R"({"msg":"no"})", "0|", "|", "|"},
        {R"({"status":1,"msg":"fine","data":{"9":3,"8":"x)", "0|", "|", "|"},
        {"[1]", "0|", "|", "|"},
        {"", "0|", "|", "|"},
        {R"({"status":1,"msg":"fine","data":{"9":3}})", "0|status 500", "|status 500",
         "|status 500", "500 Broken"},
    };
    logIn();
    for (const Case& c : cases) {
        for (auto operation : {"commit", "getRankRange", "get"}) {
            service.answer(operation, c.reply, c.status);
        }
        Texts heard;
        client.commitUserData("key", "text", [&](bool ok, const std::string& message) {
            heard.push_back(std::to_string(ok) + "|" + message);
        });
        client.pullRankUserData("t", "a", "d", 1, 1, 1, [&](auto&& ranks, auto& message) {
            std::string text;
            for (auto& [id, score] : ranks) text += engine::formatText("%s=%g ", id.c_str(), score);
            heard.push_back(text + "|" + message);
        });
        client.pullUserData("key", {"8"}, [&](auto&& records, auto&& without, auto& message) {
            std::string text;
            for (auto& [id, value] : records) text += *id + "=" + *value + " ";
            for (auto& id : without) text += "-" + id + " ";
            heard.push_back(text + "|" + message);
        });
        service.asked();
        // Exactly three entries in the order of the calls: each handler is called once, even for a
        // reply that cannot be read.
        EXPECT_THAT(heard, ElementsAre(c.change, c.ranks, c.texts)) << c.reply;
    }
}

TEST_F(BackendFuntionTest, RefusesRepliesOfMoreThanTwoMegabytes) {
    const std::string reply = R"({"status":1,"data":{"8":"x"}})";
    logIn();
    std::vector<size_t> found;
    // The spaces at the end leave the JSON valid, so only the length differs. 2 << 20 is 2097152
    // bytes and still accepted; with one more the handler is called without records.
    for (const size_t length : {2 << 20, (2 << 20) + 1}) {
        service.answer("get", reply + std::string(length - reply.size(), ' '));
        client.pullUserData(
            "key", {"8"}, [&](auto&& records, auto&&, auto&) { found.push_back(records.size()); });
        service.asked();
    }
    EXPECT_THAT(found, ElementsAre(1, 0));
}

TEST_F(BackendFuntionTest, ShowsRequestsAsLongAsItsNodeLives) {
    // Without a node to show it in, no line is made and the answer is -1.
    EXPECT_EQ(client.createDebugLabel("unseen"), -1);
    Node* node = Node::create();
    scene->addChild(node);
    client.resetDebugUiNode(node);
    // Relies on how the client builds its display: the list is the first child of the node's first
    // child, and each line starts with its label. The casts are unchecked, so a change there has
    // to be followed here.
    const auto* list = static_cast<ListView*>(node->getChildren()[0]->getChildren()[0].get());
    const auto firstLine = [&] {
        return static_cast<engine::Label*>(list->getItem(0)->getChildren()[0].get())->getString();
    };

    service.answer("myid", R"({"status":-1,"msg":"banned"})");
    client.login("", "", nullptr);
    EXPECT_EQ(firstLine(), "logining   ......");
    // The line changes to the outcome and goes away by itself between 115 and 125 frames later.
    frames(115);
    EXPECT_EQ(firstLine(), "Login failed msg: banned");
    frames(10);
    EXPECT_EQ(list->getItemCount(), 0);

    bool answered = false;
    client.login("", "", [&](bool, bool) { answered = true; });
    // The display goes while a request is under way. The login must still be answered, and no line
    // may be written to the list that is gone.
    node->removeFromParent();
    frames();
    EXPECT_TRUE(answered);
    EXPECT_EQ(client.createDebugLabel("late"), -1);
}

}  // namespace
}  // namespace zok
