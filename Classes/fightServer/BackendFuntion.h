#pragma once

#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "core/EngineNames.h"
#include "fightServer/RequestList.h"

namespace zok {

// A place in a rank list.
struct RankUserData {
    std::string userId;
    float score = 0;
};

// What a user has stored under a key.
struct UserData {
    std::shared_ptr<const std::string> userId;
    std::shared_ptr<const std::string> value;
};

// The client of the rank service, which keeps lists of scores and some texts for each user. Its
// address is the setting "rankService", the key that signs requests the setting "rankKey". Reached
// through `cc::SingletonT`; main thread only.
//
// Every request ends in one call of its callback, unless that is empty. The message is the
// service's, or the HTTP client's when there was no usable reply. Nothing is retried.
class BackendFuntion {
public:
    using Handler = std::function<void(HttpClient*, HttpResponse*)>;
    using Done = std::function<void(bool ok, const std::string& message)>;
    using RanksDone = std::function<void(std::vector<RankUserData>&&, const std::string& message)>;
    using DataDone =
        std::function<void(std::vector<UserData>&&, std::vector<std::string>&& idsWithoutData,
                           const std::string& message)>;

    // Requests are shown in `debugNode` as long as it lives; it may be null.
    void init(const std::string& appId, const std::string& uuid, Node* debugNode);
    // Does nothing, and calls nobody, when logged in already.
    void login(const std::string& plat, const std::string& platId,
               std::function<void(bool success, bool refused)> callback);
    bool isLoggedIn() const { return loggedIn_; }
    const std::string& getUserId() const { return userId_; }

    // --- rank lists, each named by tag, type and date

    void postRankScore(const std::string& rankTag, const std::string& rankType,
                       const std::string& date, float score, Done callback);
    // In the service's order, without the player.
    void pullRankUserData(const std::string& rankTag, const std::string& rankType,
                          const std::string& date, int start, int end, int order,
                          RanksDone callback);
    void removeUserFromRank(const std::string& userId, const std::string& rankTag,
                            const std::string& rankType, const std::string& date, Done callback);

    // --- stored texts

    void commitUserData(const std::string& key, const std::string& value, Done callback);
    void pullUserData(const std::string& key, const std::vector<std::string>& userIds,
                      DataDone callback);

    // --- transport

    // What proves that a request comes from the game. Never log it.
    std::string genToken(const std::string& stamp) const { return genToken(stamp, userId_); }
    std::string genToken(const std::string& stamp, const std::string& userId) const;
    void sendPostRequest(const std::string& url, const std::string& body, const std::string& tag,
                         Handler handler);
    void sendGetRequest(const std::string& url, const std::string& tag, Handler handler);

    // --- the requests on the screen; see `RequestList`

    int createDebugLabel(const std::string& text) { return debugList_.add(text); }
    void setDebugLabelString(int id, const std::string& text) { debugList_.setText(id, text); }
    void removeDebugLabel(int id) { debugList_.end(id); }
    void resetDebugUiNode(Node* node) { debugList_.showIn(node, 100'000); }

private:
    using Fields = std::vector<std::pair<const char*, std::string>>;
    struct Reply;
    // Calls the operation's callback, and gives the outcome for the debug label.
    using Judge = std::function<std::string(const Reply&)>;

    Fields signedFor(const std::string& userId, const Fields& own) const;
    void request(const char* path, const Fields& fields, const std::string& label, Judge judge,
                 const char* tag = "");
    std::string judgeLogin(const Reply& reply, const std::function<void(bool, bool)>& callback);

    bool inited_ = false;
    bool loggedIn_ = false;
    std::string appId_;
    std::string uuid_;
    std::string userId_;
    RequestList debugList_;
};

}  // namespace zok
