#pragma once

#include <functional>
#include <memory>
#include <random>
#include <string>
#include <vector>

#include "fightServer/BackendFuntion.h"

namespace zok {

// Finds the opponents of ranked matches, which are other players' recorded flights. A load logs in
// to the rank service, posts the player's tier, asks who is ranked around the player and fetches
// their records; the next one leaves out the first two steps once they have succeeded. Reached
// through `cc::SingletonT`; main thread only.
class FakePvpManager {
public:
    using Done = std::function<void(bool ok)>;
    enum State { kIdle, kRequesting, kFailed, kRefused };

    FakePvpManager();

    // Starts the first load. An empty key stands for "UserData". Where the setting "developerCode"
    // is there, the running scene shows the requests.
    void init(const std::string& appId, const std::string& uuid, float fightScore, float winRate,
              float levelInt, const std::string& userDataKey);
    // With the ids that the host has.
    void init(float fightScore, float winRate, float levelInt);
    // Gets the records of each load that has succeeded.
    std::function<void(std::vector<std::string>&& records)> opponentsCallback;

    // The callback hears the outcome in a later frame. While a request runs, nothing happens and
    // it is never called.
    void reloadUserData(Done&& callback);
    State getState() const { return state_; }
    bool isLoggedIn() const { return loggedIn_; }
    // The records of the last load that has succeeded.
    std::vector<std::string>* getPreLoadData() { return &preLoadData_; }

    // --- the steps of a load; each goes on with the next

    void login();
    void loadPvpData(int count);
    // As if the player were the only one ranked.
    void loadSelfData() { loadPreloadUserData({backend_.getUserId()}); }

    // --- what the others get to see of the player

    // False, and nothing is sent, before the login.
    bool commitUserData(const std::string& record);
    // These post a score once in a run,
    void commitFightScore(Done callback) { commit(fightScore_, std::move(callback)); }
    void commitWinRate(Done callback) { commit(winRate_, std::move(callback)); }
    void commitLevelInt(Done callback) { commit(level_, std::move(callback)); }
    // and these a new one in any case.
    void reCommitFightScore(float power, Done done) { reCommit(fightScore_, power, done); }
    void reCommitWinRate(float percent, Done done) { reCommit(winRate_, percent, done); }
    void reCommitLevelInt(float tier, Done done) { reCommit(level_, tier, done); }

    // --- helpers

    enum TaskStatus { kTaskRunning, kTaskFailed, kTaskSucceeded };
    using Statuses = std::vector<std::shared_ptr<TaskStatus>>;
    // Starts all tasks; `done` is called when the last of them has called its callback.
    static Statuses waitTaskComplete(const std::vector<std::function<void(Done)>>& tasks,
                                     std::function<void(const Statuses&)> done);
    void setDebugNode(Node* node) { backend_.resetDebugUiNode(node); }
    // A copy of one that is seeded once in a run, so every call draws the same numbers.
    static std::mt19937 getRandomEngine();

private:
    // The player's score in one rank list.
    struct Score {
        const char* tag;
        const char* logName;
        float value = 0;
        bool committed = false;
    };

    void commit(Score& score, Done callback);
    void reCommit(Score& score, float value, Done callback);
    void post(Score& score, Done callback);

    void commitLevelAndLoad();
    void checkAndLoadPreLoadUserData();
    void loadPreloadUserData(const std::vector<std::string>& ids);
    void handOver(const std::vector<UserData>& records);
    void fail(State state = kFailed);
    void callReloadCallback(bool ok);

    BackendFuntion& backend_;
    State state_ = kIdle;
    bool loggedIn_ = false;
    std::string userDataKey_;
    Score fightScore_{"test201906", "reCommitFightScore"};
    Score winRate_{"wtest201906", "reCommitWinRate"};
    Score level_{"ltest201906", "reCommitLevelInt"};  // opponents come from this list
    std::vector<RankUserData> rankUsers_;
    std::vector<std::string> preLoadData_;
    Done reloadCallback_;
};

}  // namespace zok
