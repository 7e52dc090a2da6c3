/*
 * Plays the cloud save through logins, battles, lost requests and second devices, against a canned
 * service that notes each request. A login registers the user, pulls the copy and then either
 * pushes the local save or leaves a question for the player; a battle that ends goes the same way
 * again. What decides is whether the device recognises the copy as its own, not just who has more
 * battles. The tests change what the cloud holds between the steps and check which requests went
 * out. Clock, player and stored keys carry over from step to step, so the order within a test
 * matters.
 */
#include <gmock/gmock.h>

#include "cloud/DataServerManager.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/service/KeyValueStore.h"
#include "platform/ADs.h"
#include "player/ECOManager.h"
#include "player/GameData.h"
#include "tests/support/CannedService.h"
#include "tests/support/ChoiceForm.h"
#include "tests/support/HostedScene.h"
#include "tests/support/LoadedPlayer.h"

namespace zok {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

// The player has five battles.
class DataServerManagerTest : public HostedScene {
protected:
    // These are the numbers that the copies in the tests are measured against: a local save has 5
    // battles and the time 1700000000 until a test changes that. Sending succeeds by default,
    // while getUserData has no answer yet, so a test that gets as far as a pull must first say
    // what the cloud holds.
    DataServerManagerTest() {
        engine::Clock::set(1700000000);
        loadPlayerWithTables();
        player().setGameEndCount(true, 5);
        service.answer("setUserInfo", R"({"status":1,"error":""})");
        service.answer("setUserData", R"({"status":1,"error":""})");
        ChoiceForm::registerIn(scene.get());
    }

    // The text goes into the reply unquoted, so it has to be JSON itself; "null" stands for an
    // account without a copy.
    void cloudHolds(const std::string& data) {
        service.answer("getUserData", R"({"status":1,"error":"","data":)" + data + "}");
    }
    void cloudHolds(int battles, int time) {
        cloudHolds(R"({"UD_gameEndC":)" + std::to_string(battles) + R"(,"UD_time":)" +
                   std::to_string(time) + "}");
    }
    void logIn(const std::string& account) {
        startLoggedIn(account);
        cloudSave().followLogin();
        cloudSave().loadingServeData();
    }
    // Only the manager is replaced. The player and the key-value store stay, so whatever the next
    // manager knows about earlier uploads and answers must have been stored. Requests are settled
    // and the question is closed while the old manager still exists.
    void startNextRun() {
        service.asked();
        removeQuestion();
        delete DataServerManager::_instance;
    }
    void removeQuestion() {
        forms().removePopUpForm();
        frames(2);
    }
    // Answers the question in favour of this device. Whether that sends anything depends on what
    // was waiting: an upload that was asked for goes out now, but after a mere look() nothing
    // does.
    void keep() {
        cloudSave().askWhichToKeep();
        cloudSave().keepLocal();
        removeQuestion();
    }

    // asked() hands over the requests since its last call and forgets them, so a second check sees
    // only what is new. Replies under way have arrived by then too, which is why some tests call
    // it and ignore the result. A request that fails counts as pushed here, since it was sent.
    bool hasPushed() { return testing::Value(service.asked(), Contains("setUserData")); }
    // Earlier requests are dropped first, or the push of a login would pass for that of the
    // battle. With false, the count goes up by the number given, so each call leaves the player
    // one battle further: two calls make 7 out of 5.
    bool battlePushes() {
        service.asked();
        player().setGameEndCount(false, 1);
        return hasPushed();
    }

    CannedService service{"cloudService", {"api/Index/"}};
};

// Without a user neither a battle nor a direct upload reaches the service. Registration is
// remembered for the account, so the second login starts with the pull, and the account's name
// must not get into the log.
TEST_F(DataServerManagerTest, PushesOnlyBetweenALoginAndALogout) {
    const engine::LogCapture log;
    cloudHolds("null");
    EXPECT_FALSE(battlePushes());
    cloudSave().syncLocalToCloud(nullptr);
    EXPECT_THAT(service.asked(), ElementsAre());

    logIn("account7");
    EXPECT_TRUE(hasPushed());
    EXPECT_EQ(service.lastBody("setUserInfo"),
              R"(uinfo={"countryCode":"DE","nick":"zok"}&uid=account7)");
    EXPECT_TRUE(battlePushes());
    EXPECT_EQ(service.lastBody("setUserData"),
              "uid=account7&udata=" + cloudSave().buildUserDefaultInfoJson());

    ADs::PlayerLoginOut();
    EXPECT_FALSE(battlePushes());
    logIn("account7");
    EXPECT_EQ(service.asked().at(0), "getUserData") << "the user is registered";
    EXPECT_TRUE(battlePushes());
    EXPECT_EQ(log.count("account7"), 0);
}

// followLogin() is left out on purpose, and the logout goes past ADs: the battle itself has to ask
// the host who is logged in, each time.
TEST_F(DataServerManagerTest, GoesByWhatTheHostSaysOfTheLogin) {
    cloudHolds("null");
    startLoggedIn("account7");
    EXPECT_TRUE(battlePushes()) << "the login was in an earlier run";
    EXPECT_THAT(service.lastBody("setUserData"), HasSubstr("uid=account7&"));
    ZokSDK::logout();
    EXPECT_FALSE(battlePushes()) << "it was ended elsewhere";
}

TEST_F(DataServerManagerTest, OverwritesOnlyACopyThatWasReadAndIsNotAhead) {
    // The first and the sixth reply differ only in the empty error: with it, missing data means
    // that there is no copy, without it the reply counts as unreadable. The third copy has fewer
    // battles and an earlier time than the local save and is still left alone, as it matches
    // nothing that this device has sent.
    const std::pair<const char*, bool> cases[] = {
        {R"({"status":1,"error":""})", true},
        {R"({"status":1,"error":"","data":{"UD_gameEndC":5,"UD_time":1700000000}})", true},
        {R"({"status":1,"error":"","data":{"UD_gameEndC":4,"UD_time":1600000000}})", false},
        {R"({"status":1,"error":"","data":{"UD_gameEndC":9)", false},
        {R"({"status":0,"error":"busy"})", false},
        {R"({"status":1})", false},
        {"", false},
    };
    startLoggedIn("account7");
    cloudSave().followLogin();
    for (const auto& [reply, overwrites] : cases) {
        SCOPED_TRACE(reply);
        // The battle at the end of each pass makes it 6, which would no longer fit the 5 in the
        // second row.
        player().gameEndCount = 5;
        service.answer("getUserData", reply);
        cloudSave().loadingServeData();
        EXPECT_EQ(hasPushed(), overwrites);
        EXPECT_EQ(battlePushes(), overwrites);
    }
}

// Data that is no record blocks the automatic uploads but not one that the player starts. The
// second pass shows that this also holds for an account this device has already uploaded to.
TEST_F(DataServerManagerTest, OnlyThePlayerHimselfReplacesWhatIsNoRecord) {
    for (const char* data : {"7", R"({"busy":true,"UD_time":"soon"})"}) {
        cloudHolds(data);
        logIn("account7");
        EXPECT_FALSE(battlePushes()) << data;
        EXPECT_FALSE(cloudSave().hasQuestion()) << "to load it would take all from the player";
        bool uploaded = false;
        cloudSave().syncLocalToCloud([&](bool ok, const std::string&) { uploaded = ok; });
        EXPECT_TRUE(hasPushed() && uploaded) << data;
    }
}

// Registration comes before the pull, so when it fails nothing else is asked, and it must not be
// noted as done.
TEST_F(DataServerManagerTest, AFailedRegistrationIsTriedAgainAtTheNextLogin) {
    service.fail("setUserInfo");
    for (int login = 0; login < 2; ++login) {
        logIn("account7");
        EXPECT_THAT(service.asked(), ElementsAre("setUserInfo"));
    }
    EXPECT_FALSE(battlePushes());
}

TEST_F(DataServerManagerTest, OffersACopyWithMoreBattles) {
    cloudHolds(R"({"UD_gameEndC":6,"UD_time":1600000000,"UD_CoinC":777,"achievementCount19":8})");
    logIn("account7");
    EXPECT_FALSE(hasPushed());
    cloudSave().askWhichToKeep();
    // The local time comes first, the cloud's second. Up to here the copy is only offered, so the
    // coins must not have changed.
    EXPECT_THAT(ChoiceForm::shownTimes, ElementsAre(1700000000, 1600000000));
    EXPECT_NE(money().getCoin(), 777);

    int told = 0;
    forms().registerUIRefreshFunctionWithName(DataServerManager::kAdoptedRefresh,
                                              forms().getTopPopUpForm(), [&] { ++told; });
    cloudSave().syncCloudToLocal();
    EXPECT_EQ(told, 1);
    EXPECT_EQ(money().getCoin(), 777);
    EXPECT_TRUE(hasPushed());
    // Adopting the copy sends it straight back, so the upload must carry its 6 battles instead of
    // the local 5, and the achievement count has to survive the way through the player's data.
    EXPECT_THAT(service.lastBody("setUserData"), HasSubstr(R"("UD_gameEndC":6,)"));
    EXPECT_THAT(service.lastBody("setUserData"), HasSubstr(R"("achievementCount19":8})"));
}

// --- another device goes on with the same account

TEST_F(DataServerManagerTest, TheMenuOnlyLooks) {
    cloudHolds("null");
    startLoggedIn("account7");
    // Before a login or lookOnce() has run, look() leaves both host and service alone. lookOnce()
    // registers and pulls but sends no save, even though the cloud is empty; after that only
    // look() pulls again.
    cloudSave().look();
    EXPECT_EQ(called("isLogin"), 0) << "the host takes it for the sign that the game is ready";
    EXPECT_THAT(service.asked(), ElementsAre());
    cloudSave().lookOnce();
    EXPECT_THAT(service.asked(), ElementsAre("setUserInfo", "getUserData"));
    EXPECT_TRUE(battlePushes());

    cloudHolds(60, 1600000000);
    cloudSave().lookOnce();
    EXPECT_THAT(service.asked(), ElementsAre()) << "the copy is known in this run";
    cloudSave().look();
    EXPECT_THAT(service.asked(), ElementsAre("getUserData"));
    EXPECT_TRUE(cloudSave().hasQuestion());
}

TEST_F(DataServerManagerTest, ACopyThatHasGoneOnStaysUntilThePlayerAnswers) {
    cloudHolds("null");
    logIn("account7");
    // Just one battle, like the one that ends here.
    cloudHolds(6, 1600000000);
    // This battle brings the player to 6 as well, and the next to 7. Neither a tie nor a lead
    // allows the upload, because the copy is not the one this device sent at the login.
    EXPECT_FALSE(battlePushes());
    EXPECT_TRUE(cloudSave().hasQuestion());
    EXPECT_FALSE(battlePushes()) << "seven by now";
    startNextRun();
    cloudSave().lookOnce();
    EXPECT_FALSE(hasPushed());
    EXPECT_TRUE(cloudSave().hasQuestion());
}

TEST_F(DataServerManagerTest, ANewerCopyOfAnotherPhoneStaysHoweverFewBattlesItHas) {
    cloudHolds("null");
    logIn("account7");
    EXPECT_TRUE(hasPushed());
    cloudHolds(5, 1700000000);
    service.fail("setUserData");
    engine::Clock::set(1700000040);
    // The save sent at 1700000040 is lost, so the cloud still holds the one from 1700000000. The
    // device has to know both: the one it tried to send and the one before it. A time of
    // 1700000060 fits neither, and three battles against eight do not make that copy harmless.
    EXPECT_TRUE(battlePushes()) << "the copy is its own";
    service.answer("setUserData", R"({"status":1,"error":""})");
    EXPECT_TRUE(battlePushes()) << "and still there";

    cloudHolds(3, 1700000060);
    EXPECT_FALSE(battlePushes());
    EXPECT_TRUE(cloudSave().hasQuestion());

    // The same after that copy was taken, and could not be sent back.
    service.fail("setUserData");
    cloudSave().syncCloudToLocal();
    EXPECT_TRUE(hasPushed());
    cloudHolds(2, 1700000090);
    EXPECT_FALSE(battlePushes());
    EXPECT_TRUE(cloudSave().hasQuestion());
}

// As older versions left it: nothing says when the copy was saved.
TEST_F(DataServerManagerTest, ACopyFromBeforeTheMomentsWereNotedStaysKnownWhenAnUploadIsLost) {
    KeyValueStore::get().setBool("id_account7_registered", true);
    startLoggedIn("account7");
    cloudHolds(5, 1600000000);
    service.fail("setUserData");
    // The copy has the same 5 battles as the player. The first upload fails, and without a noted
    // time the second must still not take the unchanged copy for a stranger's.
    EXPECT_TRUE(battlePushes());
    EXPECT_TRUE(battlePushes());
    EXPECT_FALSE(cloudSave().hasQuestion());
}

TEST_F(DataServerManagerTest, AnUploadLooksWhatAnotherPhoneHasSavedMeanwhile) {
    cloudHolds("null");
    logIn("account7");
    service.asked();
    cloudHolds(3, 1700000060);
    // The pause matters: an upload right after a pull goes out without another one, and would miss
    // what the other phone has saved.
    engine::Clock::set(double(engine::Clock::seconds() + 120));
    cloudSave().syncLocalToCloud(nullptr);
    EXPECT_FALSE(hasPushed());
    keep();
    EXPECT_TRUE(hasPushed()) << "the player has asked for it";

    // He thinks about it for an evening, in which the other phone plays on.
    cloudHolds(4, 1700000300);
    engine::Clock::set(1700000400);
    cloudSave().syncLocalToCloud(nullptr);
    service.asked();
    cloudSave().askWhichToKeep();
    cloudHolds(6, 1700009000);
    engine::Clock::set(1700009999);
    // The answer was given about the copy with 4 battles, but by now there is one with 6. It
    // therefore does not count for that one: the upload is held back and a new question comes up,
    // which the next keep() settles.
    cloudSave().keepLocal();
    EXPECT_FALSE(hasPushed());
    removeQuestion();
    EXPECT_TRUE(cloudSave().hasQuestion()) << "the upload would wait for good";
    keep();
    EXPECT_TRUE(hasPushed());
}

TEST_F(DataServerManagerTest, ADeviceThatOnlyTakesTheSaveIsNoReasonToAsk) {
    player().setBattlePassLevel(4);
    cloudHolds("null");
    logIn("account7");
    EXPECT_TRUE(hasPushed());
    // Makes what another device sends back after it has just loaded this save: only the time and
    // the battle pass level differ, and the level is 4 here so that the reset is a real change.
    // Both must be ignored when records are compared, or the player is asked about his own
    // progress.
    const auto sendBackLater = [this](StorageDataKit copy, int time) {
        copy.time = time;
        copy.battlePassLevel = 0;  // a new month has begun there
        cloudHolds(copy.toJson());
        engine::Clock::set(time + 5000);
    };
    const StorageDataKit first = cloudSave().getLocalUserInfo();
    // The local save moves on, so the copy no longer equals it. It can only be recognised by
    // comparing it with what was sent earlier.
    money().plusCoin(30);
    sendBackLater(first, 1700000050);
    cloudSave().look();
    service.asked();
    EXPECT_FALSE(cloudSave().hasQuestion());

    // The same with the upload before a lost one, and with one whose reply was lost.
    service.fail("setUserData");
    EXPECT_TRUE(battlePushes());
    const StorageDataKit second = cloudSave().getLocalUserInfo();
    // After a lost upload either save may be in the cloud, so both have to be known, in a later
    // run too.
    for (const StorageDataKit& copy : {first, second}) {
        money().plusCoin(30);
        sendBackLater(copy, int(engine::Clock::seconds()) + 50);
        startNextRun();
        cloudSave().lookOnce();
        service.asked();
        EXPECT_FALSE(cloudSave().hasQuestion()) << copy.gameEndCount;
    }
}

TEST_F(DataServerManagerTest, NobodyHasToChooseBetweenEqualSaves) {
    // The account is new here, which would normally raise the question, but the copy differs from
    // the local save in nothing but its time.
    const std::string record = cloudSave().buildUserDefaultInfoJson();
    engine::Clock::set(1700009999);
    cloudHolds(record);
    logIn("account7");
    EXPECT_TRUE(hasPushed());

    // Nor between one and what has become of it, also when another account has got that meanwhile.
    cloudHolds("null");
    logIn("sibling");
    EXPECT_TRUE(hasPushed());
    // The 30 coins make the save differ from the copy, yet it has grown out of it, so nothing is
    // lost by overwriting. The sibling's upload in between must not wipe out what is known about
    // account7.
    money().plusCoin(30);
    cloudHolds(record);
    logIn("account7");
    EXPECT_TRUE(hasPushed());
}

TEST_F(DataServerManagerTest, AnUploadBehindOneThatFailedLooksAgain) {
    cloudHolds("null");
    logIn("account7");
    service.asked();
    service.fail("setUserData");
    // The login has just pulled, so this upload skips that step and fails. The next one trusts
    // nothing from before and starts again with the registration.
    cloudSave().syncLocalToCloud(nullptr);
    EXPECT_THAT(service.asked(), ElementsAre("setUserData"));
    cloudSave().syncLocalToCloud(nullptr);
    EXPECT_THAT(service.asked(), ElementsAre("setUserInfo", "getUserData", "setUserData"))
        << "the service may have forgotten him";
}

TEST_F(DataServerManagerTest, WhoKeepsHisProgressIsNotAskedAfterEveryBattle) {
    cloudHolds("null");
    logIn("account7");
    cloudHolds(60, 1600000000);
    cloudSave().look();
    service.asked();
    keep();
    EXPECT_FALSE(hasPushed()) << "that is left to the next battle";
    cloudSave().look();
    service.asked();
    EXPECT_FALSE(cloudSave().hasQuestion()) << "he has answered";
    cloudSave().loadingServeData();
    service.asked();
    EXPECT_TRUE(cloudSave().hasQuestion()) << "only the panel asks about it again";
    keep();

    startNextRun();
    cloudSave().lookOnce();
    service.asked();
    EXPECT_FALSE(cloudSave().hasQuestion());
    EXPECT_TRUE(battlePushes()) << "the answer holds in a later run";

    // Another device goes on with every battle.
    cloudHolds(70, 1600007777);
    EXPECT_FALSE(battlePushes());
    EXPECT_TRUE(cloudSave().hasQuestion());
    keep();
    cloudHolds(71, 1600009999);
    EXPECT_FALSE(battlePushes());
    EXPECT_FALSE(cloudSave().hasQuestion());
    cloudSave().look();
    service.asked();
    EXPECT_TRUE(cloudSave().hasQuestion()) << "or a game that is left open would save no more";
    startNextRun();
    cloudSave().lookOnce();
    service.asked();
    EXPECT_TRUE(cloudSave().hasQuestion());
}

TEST_F(DataServerManagerTest, ABattleIsSavedAlsoWhenTheGameComesBackMeanwhile) {
    cloudHolds("null");
    logIn("account7");
    service.asked();
    // The battle's upload is still under way when look() is called. It must go out, and only once,
    // so the second look() sends nothing.
    player().setGameEndCount(false, 1);
    cloudSave().look();
    EXPECT_TRUE(hasPushed());
    cloudSave().look();
    EXPECT_FALSE(hasPushed());

    // The same when there was no network behind the battle.
    for (const char* operation : {"getUserData", "setUserData"}) {
        service.fail(operation);
        battlePushes();
        service.answer(operation, R"({"status":1,"error":""})");
        // Normally lookOnce() asks nothing when the copy is known. The battle whose save got lost
        // is still owed, and that makes it send.
        cloudSave().lookOnce();
        EXPECT_TRUE(hasPushed()) << operation;
    }
}

// --- several accounts on one device

TEST_F(DataServerManagerTest, AsksAboutAnyCopyOfAnAccountThatIsNewHereUntilThereIsAnAnswer) {
    cloudHolds(2, 1600000000);
    for (int login = 0; login < 2; ++login) {
        logIn("sibling");
        EXPECT_FALSE(battlePushes());
        ADs::PlayerLoginOut();
    }
    logIn("sibling");
    service.asked();
    keep();
    EXPECT_TRUE(battlePushes());
    ADs::PlayerLoginOut();
    // The loop has added two battles and the one after the answer a third, so 5 has become 8. This
    // is the device's own last upload, and it needs no question.
    cloudHolds(8, 1700000000);
    logIn("sibling");
    EXPECT_TRUE(hasPushed()) << "it is this device's by now";
}

TEST_F(DataServerManagerTest, AsksAgainWhenTheProgressHasBeenSomebodyElsesMeanwhile) {
    cloudHolds("null");
    logIn("owner");
    service.asked();
    cloudHolds(2, 1600000000);
    logIn("sibling");
    service.asked();
    cloudSave().syncCloudToLocal();
    EXPECT_TRUE(hasPushed());

    // The owner's account is known here, but the progress on the device now comes from the
    // sibling's copy. Being known is therefore not enough: the save must also descend from this
    // account.
    cloudHolds(1, 1600009999);
    logIn("owner");
    EXPECT_FALSE(hasPushed()) << "it would replace the owner's save with the sibling's";
    keep();
    EXPECT_TRUE(battlePushes());
}

// --- what is slow or fails

TEST_F(DataServerManagerTest, AnUploadWaitsForTheAnswerAndFailsWhenTheCopyCannotBeRead) {
    // Collects the results in order: each upload is answered exactly once. One that meets a
    // question stays unanswered until the player decides, the pull fails or the user logs out.
    std::vector<bool> answers;
    const auto upload = [&] {
        cloudSave().syncLocalToCloud([&](bool ok, const std::string&) { answers.push_back(ok); });
    };
    cloudHolds(60, 1600000000);
    logIn("account7");
    upload();
    EXPECT_FALSE(hasPushed());
    EXPECT_THAT(answers, ElementsAre());

    // The network is not there yet when the game comes back.
    service.fail("getUserData");
    cloudSave().look();
    EXPECT_FALSE(hasPushed());
    upload();
    EXPECT_FALSE(hasPushed());
    EXPECT_THAT(answers, ElementsAre(false, false));
    service.answer("getUserData", R"({"status":1})");  // the client says nothing about that
    upload();
    EXPECT_FALSE(hasPushed());
    EXPECT_THAT(answers, ElementsAre(false, false, false));

    cloudHolds(60, 1600000000);
    upload();
    EXPECT_FALSE(hasPushed());
    keep();
    EXPECT_TRUE(hasPushed());
    EXPECT_THAT(answers, ElementsAre(false, false, false, true));

    cloudSave().loadingServeData();  // its pull is under way
    upload();
    ADs::PlayerLoginOut();
    EXPECT_THAT(answers, ElementsAre(false, false, false, true, false));
}

TEST_F(DataServerManagerTest, KnowsWhatItHasSentWhenTheGameEndedBeforeTheReply) {
    cloudHolds(60, 1600000000);
    logIn("account7");
    service.asked();
    keep();
    service.fail("setUserData");
    EXPECT_TRUE(battlePushes());

    // These are the numbers of the upload whose reply never came: 5 battles and one more, at an
    // unchanged clock. The device must note what it sends before the reply, or the next run would
    // ask about its own save.
    cloudHolds(6, 1700000000);
    startNextRun();
    cloudSave().lookOnce();
    service.asked();
    EXPECT_FALSE(cloudSave().hasQuestion());
}

TEST_F(DataServerManagerTest, TheNextBattleTriesAgainWhatHasFailedAtTheLogin) {
    service.fail("setUserInfo");
    logIn("account7");
    // A battle goes through registration, pull and push and stops at the first that fails. Each
    // repair gets it one step further, until the empty cloud lets it send.
    EXPECT_FALSE(battlePushes());
    service.answer("setUserInfo", R"({"status":1,"error":""})");
    service.answer("getUserData", R"({"status":1})");
    EXPECT_FALSE(battlePushes());
    cloudHolds("null");
    EXPECT_TRUE(battlePushes());
}

TEST_F(DataServerManagerTest, ALateReplySaysNothingAboutTheNextUser) {
    cloudHolds("null");
    logIn("first");
    service.asked();
    cloudSave().loadingServeData();  // its pull is under way
    service.fail("getUserData");
    // The pull for the first user would report an empty cloud. Taken for the second one's, whose
    // own pull fails, it would allow an upload over a copy that nobody has read.
    logIn("second");
    EXPECT_THAT(service.asked(), Not(Contains("setUserData")));
    EXPECT_FALSE(battlePushes());

    cloudSave().syncCloudToLocal();
    EXPECT_EQ(player().gameEndCount(), 6) << "there is no copy to take";
}

TEST_F(DataServerManagerTest, ALateReplyToAnUploadMakesNobodyElseTheOwner) {
    cloudHolds("null");
    logIn("first");
    service.asked();
    cloudSave().syncLocalToCloud({});  // at once
    // The user changes before the reply is in. The progress was sent for the first, so he has to
    // be stored as its owner.
    cloudSave().setUserId("second");
    EXPECT_TRUE(hasPushed());
    EXPECT_EQ(KeyValueStore::get().getString("cloudSaveOwner", ""), "first");
}

}  // namespace
}  // namespace zok
