#pragma once

#include <functional>
#include <map>
#include <string>
#include <utility>
#include <vector>

#include "core/EngineNames.h"
#include "engine/base/Lifetime.h"
#include "zokCore/component/SingletonT.h"
#include "zokCore/component/server/ServerRecords.h"

namespace cc {

struct ServerOperation;
struct ServerReply;

// The client of the game-services backend. The shared one, `the<ServerFunction>()`, is never
// configured and serves for the country, codes and pictures; the cloud save has one of its own.
//
// Every call sends one request, and nothing is tried again. A callback may be empty. It is called
// in a later frame and at most once: some failures are not reported at all, see `ReplyRule`, and
// neither is a call that needs a configuration which the client lacks.
class ServerFunction {
public:
    // The message is the backend's, or says what went wrong on the way.
    using Done = std::function<void(bool ok, const std::string& message)>;
    template <class Data>
    using Answer = std::function<void(bool ok, const std::string& message, const Data& data)>;
    template <class Record>
    using ListAnswer = Answer<std::vector<Record>>;
    // By `kRewardsByRank` and `kRewardsByScore`.
    template <class Record>
    using Rewards = std::map<int, std::vector<Record>>;
    using ResponseHandler = std::function<void(HttpClient*, HttpResponse*)>;
    using Listener = std::function<void(const ServerReply&)>;

    // Asks for the country.
    ServerFunction();
    ServerFunction(const ServerFunction&) = delete;
    ServerFunction& operator=(const ServerFunction&) = delete;

    // --- the user

    void initConfig(const std::string& appId, const std::string& uid, const std::string& nickName,
                    const std::string& version, LanguageID languageId, const std::string& baseUrl,
                    bool autoRegister);
    // The target must live as long as the client. It stays as it is when the look-up fails.
    void getCountryCode(std::string* target, bool registerAfter);
    void registerUserInfo(Done callback);
    // Only this one sets `registered`.
    void registerUserInfo();
    // This one tells a refusal from no answer.
    void askToRegister(Listener listener);

    // Both need a configuration. The data come back as JSON; empty when there are none.
    void postUserDefaultData(const std::string& data, Done callback);
    void pullUserDefaultData(Answer<std::string> callback);

    // --- the server

    // 0 when it does not tell.
    void getServerTime(std::function<void(unsigned long seconds)> callback);
    void getServerTimeRange(std::function<void(bool on)> callback);
    // Downloads every time, and keeps the texture in the cache under its address. Null for none.
    void cacheImage(const std::string& url, std::function<void(Texture*)> callback);

    // --- leaderboards, each named by a tag. The first three need a configuration.

    // `cover` lets a lower score replace a higher one, and is sent only with `sendCover`.
    void postRankScore(unsigned long score, const std::string& tag, LeaderBoradType type,
                       Done callback, bool cover, bool sendCover);
    void pullRankData(const std::string& tag, LeaderBoradType type, int start, int end,
                      ListAnswer<LeaderBoardData> callback);
    void pullRankDataByAround(const std::string& tag, LeaderBoradType type, int length,
                              ListAnswer<LeaderBoardData> callback);
    // The count is -1 after a failure.
    void getRecordCount(LeaderBoradType type, const std::string& tag,
                        std::function<void(bool ok, int count)> callback);

    void pullRankIncentive(const std::string& tag, LeaderBoradType type,
                           Answer<Rewards<RankIncentive>> callback);
    void pullRankIncentiveConfig(const std::string& tag, LeaderBoradType type,
                                 Answer<Rewards<RankIncentiveInfo>> callback);
    void notifyServerDeleteRankIncentive(const std::string& tag, LeaderBoradType type,
                                         const std::string& key, Done callback);

    void postChallengeResult(const std::string& tag, LeaderBoradType type, const std::string& suid,
                             const std::string& suinfo, const std::string& fuid,
                             const std::string& fuinfo, Done callback);
    // Each challenger's id and user info.
    void pullChallengeRank(const std::string& tag, LeaderBoradType type,
                           ListAnswer<std::pair<std::string, std::string>> callback);

    // How the backend is told the period that today lies in: {"month":"202603"}.
    static std::string getExData(LeaderBoradType type);

    // --- messages. All need a configuration.

    void postFeedback(const std::string& response, Done callback);
    void pullReply(ListAnswer<ReplyData> callback);
    void notifyServerDeleteFeedback(const std::string& hashKey, Done callback);
    void pullAnnouncement(ListAnswer<AnnouncementData> callback);
    void pullHrLamp(ListAnswer<LampData> callback);
    void pullEmailData(ListAnswer<EmailData> callback);
    void pullMultiEmailData(ListAnswer<EmailData> callback);
    void notifyServerDeleteEmail(const std::string& id, Done callback);
    void notifyServerDeleteMultiEmail(const std::string& id, Done callback);

    // --- codes and activities. The activities need a configuration.

    // The rewards come whatever the outcome; to grant them is the caller's matter.
    void sumbitCDkey(const std::string& code, ListAnswer<CDkeyReward> callback);
    void pullActiveInfo(ListAnswer<ActiveData> callback);
    void pullLevelActivityData(ListAnswer<LevelActivityData> callback);

    // --- plain requests

    static void sendPostRequest(const std::string& url, const char* body, int length,
                                const std::string& tag, ResponseHandler handler);
    static void sendGetRequest(const std::string& url, const std::string& tag,
                               ResponseHandler handler);

    std::string baseUrl;  // ends in "/"
    std::string appId;
    std::string uid;  // opens the user's data: never log it
    std::string nickName;
    std::string version;
    LanguageID languageId = 4;
    std::string countryCode = "WW";
    bool configured = false;
    bool registered = false;
    std::string extraData;  // any JSON value; goes out with every score

private:
    using Fields = std::vector<std::pair<const char*, std::string>>;

    std::string addressOf(const std::string& base, const char* path) const;
    // With the country and the nick name.
    Value getUserInfo() const;
    Fields::value_type languageField() const { return {"lid", std::to_string(languageId)}; }

    static void askAt(const std::string& address, const ServerOperation& operation,
                      const std::string& body, Listener listener);
    void ask(const ServerOperation& operation, const Fields& fields, Listener listener) const;
    void askIfConfigured(const ServerOperation& operation, const Fields& fields,
                         Listener listener) const;
    // What is stored belongs to a user, who is registered beside it where need be.
    void storeForUser(const ServerOperation& operation, const Fields& fields, Done callback);

    // Replies that would change the client ask it first.
    engine::Lifetime life_;
};

}  // namespace cc
