/*
 * Runs a chain of asynchronous requests in which the reply to one step starts the next, until
 * `handOver` stores the records or `fail` ends the chain. `state_` is shared by loads and score
 * posts, and `reloadUserData` turns callers away while it is `kRequesting`. The level score ties
 * the steps together: it has to be posted before the ranking around it is pulled. Outcomes go to
 * the reload callback through the main thread's queue, not from inside the step that produced
 * them.
 */
#include "fightServer/fakePvpManager.h"

#include <algorithm>
#include <utility>

#include "engine/base/Log.h"
#include "engine/base/MainThread.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/service/Settings.h"
#include "fightServer/PVEDataManager.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace zok {

namespace {

constexpr const char* kDefaultUserDataKey = "UserData";
constexpr const char* kRankType = "allrak";
constexpr const char* kRankDate = "201907";
constexpr int kPullCount = 500;

}  // namespace

FakePvpManager::FakePvpManager()
    : backend_(the<BackendFuntion>()), userDataKey_(kDefaultUserDataKey) {}

void FakePvpManager::init(const std::string& appId, const std::string& uuid, float fightScore,
                          float winRate, float levelInt, const std::string& userDataKey) {
    userDataKey_ = userDataKey.empty() ? kDefaultUserDataKey : userDataKey;
    // The key and the scores are set before `login`, which goes straight on to post the level when
    // the client is already logged in.
    fightScore_.value = fightScore;
    winRate_.value = winRate;
    level_.value = levelInt;
    const bool isForDeveloper = !engine::setting("developerCode").empty();
    backend_.init(appId, uuid, isForDeveloper ? Director::get().getRunningScene() : nullptr);
    login();
}

void FakePvpManager::init(float fightScore, float winRate, float levelInt) {
    const std::string appId = ZokSDK::getConfig(1);
    init(appId, ZokSDK::getConfig(11), fightScore, winRate, levelInt, "");
}

void FakePvpManager::reloadUserData(Done&& callback) {
    if (state_ == kRequesting) return;
    // An empty callback does not replace one that is still stored.
    if (callback) reloadCallback_ = std::move(callback);
    loggedIn_ ? commitLevelAndLoad() : login();
}

// --- the steps of a load

void FakePvpManager::login() {
    state_ = kRequesting;
    const auto goOn = [this](bool ok, bool refused) {
        engine::log("FakePvpManager login %d", ok);
        // Only `state_` tells a refused login from another failure; the reload callback hears
        // false for both.
        if (!ok) return fail(refused ? kRefused : kFailed);
        state_ = kIdle;
        loggedIn_ = true;
        commitLevelAndLoad();
    };
    // The client would not answer a second login.
    backend_.isLoggedIn() ? goOn(true, false) : backend_.login("", "", goOn);
}

void FakePvpManager::commitLevelAndLoad() {
    // When the level was posted earlier in this run, `commit` answers at once and the load goes
    // straight on to the ranking.
    const auto commitLevel = [this](Done done) { commitLevelInt(std::move(done)); };
    waitTaskComplete({commitLevel}, [this](const Statuses&) {
        level_.committed ? loadPvpData(kPullCount) : fail();
    });
}

void FakePvpManager::loadPvpData(int count) {
    state_ = kRequesting;
    rankUsers_.clear();
    const auto goOn = [this](std::vector<RankUserData>&& users, const std::string& message) {
        engine::log("pullRankUserData data count : %d, msg : %s", int(users.size()),
                    message.c_str());
        rankUsers_ = std::move(users);
        checkAndLoadPreLoadUserData();
    };
    // Half of the count, rounded up, is asked for on each side: 500 gives 250 and 250, while 501
    // gives 251 and 251, one more than the count.
    const int eachSide = count - count / 2;
    backend_.pullRankUserData(level_.tag, kRankType, kRankDate, eachSide, eachSide, 1, goOn);
}

void FakePvpManager::checkAndLoadPreLoadUserData() {
    // Too few ranked users end the load here, before any record is asked for.
    if (rankUsers_.size() < PVEDataManager::kOpponents) return fail();
    std::vector<std::string> ids;
    for (const RankUserData& user : rankUsers_) ids.push_back(user.userId);
    loadPreloadUserData(ids);
}

void FakePvpManager::loadPreloadUserData(const std::vector<std::string>& ids) {
    state_ = kRequesting;
    const auto goOn = [this](std::vector<UserData>&& records,
                             std::vector<std::string>&& idsWithoutData, const std::string&) {
        if (records.empty()) {
            fail();
        } else {
            // The records move into the closure, because the reply's own list is gone when the
            // main thread gets to it. Until `handOver` runs the state stays `kRequesting`, so a
            // reload that is asked for in between is ignored.
            engine::postToMainThread([this, records = std::move(records)] { handOver(records); });
        }
        // Users without a record are taken off the level list whether or not the load succeeded,
        // so that later pulls need not spend places on them. Nobody waits for the outcome.
        for (const std::string& id : idsWithoutData) {
            backend_.removeUserFromRank(id, level_.tag, kRankType, kRankDate, nullptr);
        }
    };
    backend_.pullUserData(userDataKey_, ids, goOn);
}

void FakePvpManager::handOver(const std::vector<UserData>& records) {
    // The state is idle before the callbacks run, so that they can start the next load.
    state_ = kIdle;
    preLoadData_.clear();
    for (const UserData& record : records) preLoadData_.push_back(*record.value);
    // The callback may move its argument away, so it gets a copy and `getPreLoadData` still has
    // the records.
    if (opponentsCallback) opponentsCallback(std::vector<std::string>(preLoadData_));
    callReloadCallback(true);
}

void FakePvpManager::fail(State state) {
    state_ = state;
    callReloadCallback(false);
}

void FakePvpManager::callReloadCallback(bool ok) {
    engine::postToMainThread([this, ok] {
        // Moved out first: it may ask for the next load.
        if (reloadCallback_) std::exchange(reloadCallback_, nullptr)(ok);
    });
}

// --- the player's own

bool FakePvpManager::commitUserData(const std::string& record) {
    // This leaves `state_` alone and can run beside a load. True means only that the record was
    // sent; the reply is just logged.
    if (!loggedIn_) return false;
    backend_.commitUserData(userDataKey_, record, [](bool, const std::string& message) {
        engine::log("FakePvpManager::commitUserData msg :%s", message.c_str());
    });
    return true;
}

void FakePvpManager::commit(Score& score, Done callback) {
    // After a success the callback is called with true before this returns. After a failed first
    // post the flag is still false, so the next call tries again.
    if (!score.committed) return post(score, std::move(callback));
    if (callback) callback(true);
}

void FakePvpManager::reCommit(Score& score, float value, Done callback) {
    ENGINE_ASSERT(loggedIn_, "error ,must login");
    // The new value stays even if the post fails, so a later `commit` that still has to post sends
    // this one.
    score.value = value;
    post(score, std::move(callback));
}

void FakePvpManager::post(Score& score, Done callback) {
    state_ = kRequesting;
    // The reference to the score outlives this call because the scores are members of this object.
    const auto goOn = [this, &score, callback](bool ok, const std::string& message) {
        engine::log("FakePvpManager %s %d %s", score.logName, ok, message.c_str());
        if (ok) score.committed = true;
        state_ = ok ? kIdle : kFailed;
        if (callback) callback(ok);
    };
    backend_.postRankScore(score.tag, kRankType, kRankDate, score.value, goOn);
}

// --- helpers

FakePvpManager::Statuses FakePvpManager::waitTaskComplete(
    const std::vector<std::function<void(Done)>>& tasks,
    std::function<void(const Statuses&)> done) {
    Statuses statuses(tasks.size());
    // All statuses are set to running before the first task starts, since a task may call back at
    // once. The copies in the closures share the same status objects, so each callback sees the
    // results of the others.
    for (auto& status : statuses) status = std::make_shared<TaskStatus>(kTaskRunning);

    for (size_t i = 0; i < tasks.size(); ++i) {
        tasks[i]([statuses, i, done](bool ok) {
            *statuses[i] = ok ? kTaskSucceeded : kTaskFailed;
            const auto runs = [](const auto& status) { return *status == kTaskRunning; };
            // With two tasks, a first success leaves one succeeded and one running, and `done`
            // waits; when the second fails none is running, and `done` gets both results. It can
            // be called before this function returns, and with no tasks it is not called.
            if (done && std::none_of(statuses.begin(), statuses.end(), runs)) done(statuses);
        });
    }
    return statuses;
}

std::mt19937 FakePvpManager::getRandomEngine() {
    static const std::mt19937 seeded(std::random_device("/dev/urandom")());
    return seeded;
}

}  // namespace zok
