/*
 * Checks that the cloud save copes with services that answer in odd ways, refuse users or are
 * busy. A test sets the habits of the simulated cloud, logs in, fights battles or plants a record
 * as if from another phone, and then compares what the cloud holds with the player. Requests are
 * answered through the main thread's queue, so each helper that starts one runs that queue before
 * it returns. The clock is set by hand and only moves forward.
 */
#include <gtest/gtest.h>

#include "cloud/DataServerManager.h"
#include "engine/base/Clock.h"
#include "engine/base/MainThread.h"
#include "platform/ADs.h"
#include "player/ECOManager.h"
#include "player/GameData.h"
#include "tests/support/CloudService.h"
#include "tests/support/HostedScene.h"
#include "tests/support/LoadedPlayer.h"

namespace zok {
namespace {

// A player with 30 battles, whose cloud has habits of its own.
class CloudHabitsTest : public HostedScene {
protected:
    CloudHabitsTest() {
        engine::Clock::set(1700000000);
        loadPlayerWithTables();
        player().gameEndCount = 30;
        player().setTopLevel(20);
    }

    // The host has to know the account before the cloud save is told to follow it and to load its
    // data.
    void logIn(const std::string& account) {
        startLoggedIn(account);
        cloudSave().followLogin();
        cloudSave().loadingServeData();
        hearAll();
    }
    // Wins a level, and gives the one that the cloud knows then.
    int levelSavedByBattle(const std::string& account) {
        engine::Clock::set(double(engine::Clock::seconds() + 120));
        player().setTopLevel(player().topLevel() + 1);
        player().setGameEndCount(false, 1);
        hearAll();
        // An account without a record gets an empty one here, which parses to the first values of
        // a new player.
        return StorageDataKit::parse(cloud.records[account]).topLevel;
    }
    // Another phone saves it, and this one looks.
    void saveElsewhere(const std::string& account, StorageDataKit record) {
        engine::Clock::set(double(engine::Clock::seconds() + 60));
        record.time = int(engine::Clock::seconds());
        // Written straight into the simulated cloud, so it arrives even while the cloud is busy or
        // refuses users.
        cloud.records[account] = record.toJson();
        cloud.users.insert(account);
        cloudSave().look();
        hearAll();
    }
    static void hearAll() {
        // Several rounds, so that an answer which queues another step has that step run too.
        for (int frame = 0; frame < 20; ++frame) engine::runMainThreadQueue();
    }

    CloudService cloud;
};

TEST_F(CloudHabitsTest, InWhateverFormItComesASaveIsKnownAgainAndCanBeTakenOver) {
    // Services that leave out what is 0 make another one of it.
    player().setFindBossIndex(0);
    for (const auto& [form, give] : CloudService::kForms) {
        SCOPED_TRACE(form);
        // The number of users grows with each form, so each one begins with an account that the
        // cloud has not seen.
        const std::string account = "account" + std::to_string(cloud.users.size());
        cloud.form = form;
        logIn(account);
        const int level = levelSavedByBattle(account);
        EXPECT_EQ(level, player().topLevel());

        // A phone that has only taken it over sends it back.
        const StorageDataKit own = cloudSave().getLocalUserInfo();
        // The phone has moved on by 30 coins when its own earlier save comes back with a newer
        // time. That must not count as a foreign save, or the player would be asked for nothing.
        money().plusCoin(30);
        saveElsewhere(account, own);
        EXPECT_FALSE(cloudSave().hasQuestion());

        // Differs from the phone's save in level, coins, merge coins and battles, so that it is a
        // foreign one and raises the question.
        StorageDataKit other = own;
        other.topLevel = level + 20;
        other.coins = 9000 + level;
        other.mergeCoins = "123456789012345678";
        other.gameEndCount = 12;
        saveElsewhere(account, other);
        ASSERT_TRUE(cloudSave().hasQuestion());
        cloudSave().syncCloudToLocal();
        hearAll();
        EXPECT_EQ(cloudSave().getLocalUserInfo().getFingerprint(), other.getFingerprint());
        // One more than the adopted level, since the battle wins a level. In the first form the
        // phone goes from 20 to 21, takes over 41 and saves 42.
        EXPECT_EQ(levelSavedByBattle(account), level + 21);
    }
}

TEST_F(CloudHabitsTest, AnyWordForNoCopyMakesTheFirstOne) {
    // The cloud may say that it has no copy with a bare 0 or with the word null in quotes. Neither
    // may be taken for a save that stands in the way of the first upload.
    for (const char* none : {"0", R"("null")"}) {
        const std::string account = "account" + std::to_string(cloud.users.size());
        cloud.none = none;
        logIn(account);
        EXPECT_EQ(levelSavedByBattle(account), player().topLevel()) << none;
    }
}

// Also in the next run, where it refuses to do that twice, and where only the storing is refused.
TEST_F(CloudHabitsTest, AUserWhomTheCloudHasForgottenIsRegisteredAgain) {
    logIn("account7");
    // The two bits give the four combinations of both habits; 3 has them together.
    for (const int habits : {0, 1, 2, 3}) {
        cloud.refusesKnownUsers = habits & 1;
        cloud.readsForStrangers = habits & 2;
        for (const bool isNextRun : {false, true}) {
            // Forgets the users but leaves their records, so the phone still believes that it is
            // registered.
            cloud.users.clear();
            levelSavedByBattle("account7");  // is refused
            // Stands for a restart: what the manager held in memory is gone, and the next battle
            // has to manage with what was stored.
            if (isNextRun) delete DataServerManager::_instance;
            EXPECT_EQ(levelSavedByBattle("account7"), player().topLevel()) << habits;
        }

        cloud.isBusy = true;
        // The battle's level does not arrive while the cloud is busy; the next battle after that
        // brings the phone's current level.
        EXPECT_LT(levelSavedByBattle("account7"), player().topLevel());
        cloud.isBusy = false;
        EXPECT_EQ(levelSavedByBattle("account7"), player().topLevel());
    }
}

TEST_F(CloudHabitsTest, ASecondPhoneIsOfferedTheSaveWhereKnownUsersAreRefused) {
    cloud.refusesKnownUsers = true;
    StorageDataKit other = cloudSave().getLocalUserInfo();
    other.topLevel = 140;
    saveElsewhere("account7", other);
    logIn("account7");
    EXPECT_TRUE(cloudSave().hasQuestion());
    // The battle lifts the phone to level 21, but while the question is open it must not overwrite
    // the 140.
    EXPECT_EQ(levelSavedByBattle("account7"), 140);
}

TEST_F(CloudHabitsTest, ABusyCloudLosesNothing) {
    StorageDataKit other = cloudSave().getLocalUserInfo();
    other.topLevel = 140;
    cloud.isBusy = true;
    saveElsewhere("account7", other);
    logIn("account7");
    for (int battle = 0; battle < 3; ++battle) EXPECT_EQ(levelSavedByBattle("account7"), 140);
    // Starts as true, so that the test also fails when the callback never comes.
    bool isSaved = true;
    cloudSave().syncLocalToCloud([&](bool ok, const std::string&) { isSaved = ok; });
    hearAll();
    EXPECT_FALSE(isSaved);
    cloud.isBusy = false;
    EXPECT_EQ(levelSavedByBattle("account7"), 140);
    EXPECT_TRUE(cloudSave().hasQuestion());
}

// The five uploads are one before any login, one after a login was followed that the host does not
// have, one for each account and one after logging out. Levels 20 and 21 mark which upload reached
// which account, and 22 must reach none. No login is followed before the third and fourth, so the
// account has to be asked of the host at the time of the upload.
TEST_F(CloudHabitsTest, AnUploadGoesToTheAccountThatTheHostKnowsByThenAndToNobodyWithoutOne) {
    std::vector<bool> uploads;
    const auto upload = [&] {
        cloudSave().syncLocalToCloud([&](bool ok, const std::string&) { uploads.push_back(ok); });
        hearAll();
    };
    upload();
    cloudSave().followLogin();
    cloudSave().loadingServeData();
    upload();
    startLoggedIn("account7");
    upload();
    player().setTopLevel(21);
    startLoggedIn("sibling");
    upload();
    ADs::PlayerLoginOut();
    player().setTopLevel(22);
    upload();
    EXPECT_EQ(uploads, (std::vector<bool>{false, false, true, true, false}));
    EXPECT_EQ(cloud.records.size(), 2);
    EXPECT_EQ(StorageDataKit::parse(cloud.records["account7"]).topLevel, 20);
    EXPECT_EQ(StorageDataKit::parse(cloud.records["sibling"]).topLevel, 21);
}

}  // namespace
}  // namespace zok
