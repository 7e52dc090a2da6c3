/*
 * Plays random histories of two phones, two accounts and a moody cloud, and checks after each step
 * that no save was replaced by one that does not continue it, unless its player had declined it.
 * There is one live player and one store, so a phone that is put away is kept as a copy and
 * exchanged by take(). Saves are recognised by their coins, which come from a counter, and the
 * parents noted in fight() tell what continues what. At the end the cloud is well-behaved again
 * and both phones must get their battles saved.
 */
#include <gtest/gtest.h>

#include <array>
#include <map>
#include <random>
#include <set>

#include "cloud/LocalProgress.h"
#include "engine/base/Clock.h"
#include "engine/base/MainThread.h"
#include "engine/service/KeyValueStore.h"
#include "platform/ADs.h"
#include "player/ECOManager.h"
#include "player/GameData.h"
#include "tests/support/ChoiceForm.h"
#include "tests/support/CloudService.h"
#include "tests/support/HostedScene.h"
#include "tests/support/LoadedPlayer.h"

namespace zok {
namespace {

const std::string kAccounts[] = {"account7", "sibling"};

// What the cloud save notes on a phone.
std::vector<std::string> noteKeys() {
    // A key that is missing here would stay in the store when the phones change, and one phone
    // would act on the other's note.
    std::vector<std::string> keys = {"cloudSaveOwner", "cloudSaveKnown", "cloudSaveKnownContent",
                                     "cloudSaveSent", "cloudSaveSentContent"};
    for (const std::string& account : kAccounts) {
        for (const char* what : {"_registered", "_refused"}) keys.push_back("id_" + account + what);
    }
    return keys;
}

// Two phones share two accounts, and the cloud changes its habits. Each battle leaves a number of
// its own as the player's coins, by which every save is known.
class CloudHistoriesTest : public HostedScene {
protected:
    struct Phone {
        StorageDataKit progress;
        std::map<std::string, std::string> notes;  // of the cloud save, in the player's store
        std::string account;                       // empty while nobody is logged in
        std::set<int> declined;                    // saves that its player does not want
    };

    CloudHistoriesTest() {
        engine::Clock::set(1700000000);
        loadPlayerWithTables();
        ChoiceForm::registerIn(scene.get());
    }

    void play(unsigned seed) {
        // The steps depend on the seed, so a history that fails can be played again by its number.
        random_.seed(seed);
        cloud.users.clear();
        cloud.records.clear();
        befriendCloud();
        phones_ = {};
        // Otherwise take() would write the progress left by the previous history into a phone that
        // has just been emptied.
        phone_ = nullptr;
        for (Phone& phone : phones_) {
            phone.progress = recordProgress();
            phone.progress.gameEndCount = draw(40);
            // The counter goes on from history to history, so no two saves share a number.
            phone.progress.coins = ++lastSave_;
            for (char& taken : phone.progress.starRewards) taken = draw(4) == 0 ? '0' : '1';
        }
        take(phones_[0]);
        for (int step = 0; step < 40 && !HasFailure(); ++step) {
            // A copy, since the step may change the records that it is compared with.
            const auto before = cloud.records;
            doSomething();
            for (const auto& [account, record] : before) {
                const int old = saveOf(record), now = saveOf(cloud.records[account]);
                // An unchanged record passes too, since a save continues itself.
                EXPECT_TRUE(continues(now, old) || phone_->declined.count(old))
                    << "step " << step << " replaces " << old << " by " << now;
            }
        }
        befriendCloud();
        for (Phone& phone : phones_) expectThatBattlesAreSaved(phone);
    }

private:
    // From 0 to count - 1. A plain remainder gives the same steps with each standard library,
    // which its distributions do not promise.
    int draw(int count) { return int(random_() % unsigned(count)); }
    static int saveOf(const std::string& record) { return StorageDataKit::parse(record).coins; }
    // Whether one save has come from the other.
    bool continues(int save, int earlier) const {
        while (save > earlier) save = parents_.count(save) ? parents_.at(save) : 0;
        // A parent has a lower number than its child, so the walk may stop at or below the earlier
        // save. If 1005 came from 1003 and that from 1001, then 1005 continues 1003 but not 1002,
        // as the walk ends at 1001. A save without a parent ends at 0.
        return save == earlier;
    }

    void doSomething() {
        engine::Clock::set(double(engine::Clock::seconds() + 1 + draw(400)));
        // Of twelve equal chances four are a battle and two an answer; the other six things have
        // one each.
        switch (draw(12)) {
            case 0:
                // May draw the phone that is already in hand, which then is put away and started
                // again.
                return take(phones_[size_t(draw(2))]);
            case 1:
                return logIn(draw(4) == 0 ? "" : kAccounts[size_t(draw(2))]);
            case 2:
                return restart();
            case 3:
                cloudSave().look();
                return hearAll();
            case 4:
                cloudSave().syncLocalToCloud(nullptr);
                return hearAll();
            case 5:
            case 6:
                return answer();
            case 7:
                return changeCloud();
            default:
                return fight();
        }
    }

    void befriendCloud() {
        cloud.form = "an object";
        cloud.isBusy = cloud.refusesKnownUsers = cloud.readsForStrangers = false;
        cloud.silent.clear();
    }
    void changeCloud() {
        cloud.form =
            std::next(CloudService::kForms.begin(), draw(int(CloudService::kForms.size())))->first;
        cloud.isBusy = draw(4) == 0;
        cloud.refusesKnownUsers = draw(2) == 0;
        cloud.readsForStrangers = draw(2) == 0;
        // Forgets the users but not their records, so a phone meets its old save as a stranger.
        if (draw(4) == 0) cloud.users.clear();
        cloud.silent.clear();
        for (const char* operation : {"setUserInfo", "getUserData", "setUserData"}) {
            if (draw(6) == 0) cloud.silent.insert(operation);
        }
    }

    void fight() {
        const int before = money().getCoin();
        money().takeOver(++lastSave_, 0);
        // The coins before the battle are the number of the save that this one continues, be it
        // the phone's own or one taken over from the cloud.
        parents_[lastSave_] = before;
        player().setGameEndCount(false, 1);
        hearAll();
    }
    void answer() {
        if (!cloudSave().hasQuestion()) return;
        cloudSave().askWhichToKeep();
        if (draw(2) == 0) {
            cloudSave().syncCloudToLocal();
        } else {
            // Noted before keepLocal(), since after that the record may be replaced and its number
            // could no longer be read.
            phone_->declined.insert(saveOf(cloud.records[phone_->account]));
            cloudSave().keepLocal();
        }
        forms().removePopUpForm();
        frames(2);
        hearAll();
    }
    void restart() {
        delete DataServerManager::_instance;
        cloudSave().lookOnce();
        hearAll();
    }
    void logIn(const std::string& account) {
        phone_->account = account;
        if (account.empty()) return ADs::PlayerLoginOut();
        startLoggedIn(account);
        cloudSave().followLogin();
        cloudSave().loadingServeData();
        hearAll();
    }

    // The other phone is put away, and this one started.
    void take(Phone& phone) {
        KeyValueStore& store = KeyValueStore::get();
        // Marks a key that the store does not have, so that it can be told from one with an empty
        // text.
        const std::string none = "none";
        if (phone_) {
            phone_->progress = recordProgress();
            for (const std::string& key : noteKeys()) {
                phone_->notes[key] = store.getString(key, none);
            }
        }
        phone_ = &phone;
        // Nobody is logged in while progress and notes are exchanged, so that neither is mixed
        // with the account of the phone before.
        ADs::PlayerLoginOut();
        adoptProgress(phone.progress);
        for (const std::string& key : noteKeys()) {
            const auto note = phone.notes.find(key);
            const bool isNoted = note != phone.notes.end() && note->second != none;
            // Removing matters as much as setting: a note of the other phone must not remain where
            // this one has none.
            isNoted ? store.setString(key, note->second) : store.remove(key);
        }
        // Comes before the restart, whose look at the cloud needs the account.
        if (!phone.account.empty()) startLoggedIn(phone.account);
        restart();
    }

    void expectThatBattlesAreSaved(Phone& phone) {
        take(phone);
        if (phone.account.empty()) return;
        for (int battle = 0; battle < 3; ++battle) {
            engine::Clock::set(double(engine::Clock::seconds() + 100));
            // An open question holds uploads back, so it is answered before each battle.
            answer();
            fight();
        }
        EXPECT_EQ(saveOf(cloud.records[phone.account]), money().getCoin());
    }
    static void hearAll() {
        for (int frame = 0; frame < 20; ++frame) engine::runMainThreadQueue();
    }

    CloudService cloud;
    std::mt19937 random_;
    std::array<Phone, 2> phones_;
    Phone* phone_ = nullptr;  // in the player's hand
    // Not reset by play(). The first history gives its two phones 1001 and 1002.
    int lastSave_ = 1000;
    std::map<int, int> parents_;  // of each save, the one that it continues
};

// With --gtest_shuffle they are others in each run, and with --gtest_repeat=20 beside it many more.
TEST_F(CloudHistoriesTest, NoSaveIsReplacedUnaskedAndEachIsStoredInTheEnd) {
    constexpr unsigned kHistories = 20;
    const int run = GTEST_FLAG_GET(shuffle) ? testing::UnitTest::GetInstance()->random_seed() : 0;
    // Without shuffling the seeds are 0 to 19; a random seed of 7 gives 140 to 159. Repeated runs
    // raise that seed by one, so their histories do not overlap.
    const unsigned first = kHistories * unsigned(run);
    for (unsigned seed = first; seed < first + kHistories && !HasFailure(); ++seed) {
        SCOPED_TRACE("history " + std::to_string(seed));
        play(seed);
    }
}

}  // namespace
}  // namespace zok
