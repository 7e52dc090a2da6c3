/*
 * Sends form posts to the rank service and turns its JSON replies into calls of the caller's
 * callback. An operation prepares its fields and a judge and hands both to `request`, which adds a
 * debug line and sends. When the response arrives it is wrapped in a `Reply`; the judge reads
 * that, calls the callback and returns the text for the debug line. The order is `init`, then a
 * successful `login`, then the other operations, because their token needs the user's id.
 */
#include "fightServer/BackendFuntion.h"

#include "engine/base/Clock.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/service/HttpClient.h"
#include "engine/service/Json.h"
#include "engine/service/Settings.h"
#include "zokCore/component/Tools.h"
#include "zokCore/component/server/ServerReply.h"

namespace zok {

namespace {

constexpr int kConnectTimeoutSeconds = 30;
constexpr const char* kExpireSeconds = "2592000";  // 30 days
constexpr int kSuccess = 1;
// Lets `login` tell a refusal by the service from an exchange that simply failed.
constexpr int kRefused = -1;

// Skips an empty callback, so callers may pass none. The forwarding is needed because the list
// callbacks take their vectors as rvalue references; a named argument would not bind to them.
template <class Callback, class... Results>
void tell(const Callback& callback, Results&&... results) {
    if (callback) callback(std::forward<Results>(results)...);
}

// Posts and gets both pass through here, so the limit on the answer's length holds for both. The
// timeout is set on the shared client, not on the request.
void send(HttpRequest request) {
    request.longestAnswer = HttpRequest::kLongestJson;
    HttpClient::get().setConnectTimeout(kConnectTimeoutSeconds);
    HttpClient::get().send(std::move(request));
}

std::vector<RankUserData> readRanks(const Value& data, const std::string& ownId) {
    std::vector<RankUserData> ranks;
    for (const auto& [id, score] : data.members()) {
        // Entries whose score is no number are left out.
        if (!score.isNumber()) continue;
        // The player's own entry is dropped, so a list can be shorter than the range asked for: of
        // 10 entries with the player among them, 9 remain.
        if (id == ownId) {
            engine::log("balabalabalabalabalabalabalabala");
        } else {
            ranks.push_back({id, score.asFloat()});
        }
    }
    return ranks;
}

std::vector<UserData> readTexts(const Value& data) {
    std::vector<UserData> texts;
    for (const auto& [id, text] : data.members()) {
        // Each `UserData` that is returned thus has a text that is not empty.
        if (text.asString().empty()) continue;
        texts.push_back({std::make_shared<const std::string>(id),
                         std::make_shared<const std::string>(text.asString())});
    }
    return texts;
}

std::vector<std::string> readIdsWithoutData(const Value& data) {
    std::vector<std::string> ids;
    for (const auto& [id, text] : data.members()) {
        // Exactly false marks a user without data; other values do not put the id in this list.
        if (text == Value(false)) ids.push_back(id);
    }
    return ids;
}

}  // namespace

// The service's envelope; without any member when the exchange has failed.
struct BackendFuntion::Reply {
    Value envelope;
    std::string errorText;  // the HTTP client's

    bool has(const char* name) const { return cc::hasMember(envelope, name); }
    int status() const { return envelope["status"].asInt(); }
    const std::string& message() const { return envelope["msg"].asString(); }

    // To a request that changes something. A reply that is of no use gives `failed`.
    std::string judgeChange(const char* operation, const char* answered, const char* failed,
                            const Done& callback) const {
        // Without both members the caller gets false and the HTTP client's text. With them the
        // service's message is passed on, and `ok` depends on the status: 1 gives true, while 0
        // gives false with the message. The returned text begins with `answered` in both of these
        // cases.
        if (!isAnswer()) {
            tell(callback, false, errorText);
            return failed + errorText;
        }
        engine::log("%s result: %d %s", operation, status(), message().c_str());
        tell(callback, status() == kSuccess, message());
        return answered + message();
    }
    // Asks whether the service has spoken, not whether it agreed: a refusal with a message is an
    // answer too.
    bool isAnswer() const { return has("status") && has("msg"); }

    // What a pull has brought: the data of a success, else null and why.
    struct Pull {
        // Refers into the envelope of the `Reply`, or to the static null value, so a `Pull` must
        // not be kept longer than its `Reply`.
        const Value& data;
        std::string message, outcome;
    };
    Pull judgePull(const char* succeeded, const char* denied) const {
        // Static because the returned `Pull` refers to it after this method has ended.
        static const Value kNothing;
        // The test depends on the status. A success needs an object as its data but no message;
        // any other status needs a message. So status 1 with a list as data counts as a failed
        // exchange.
        if (status() == kSuccess ? !envelope["data"].isObject() : !isAnswer()) {
            engine::log("pullRankUserData failed %s", errorText.c_str());
            return {kNothing, errorText, "pullRankUserData failed : " + errorText};
        }
        // Both kinds of pull log under this name, the one for stored texts as well.
        engine::log("pullRankUserData result: %d", status());
        if (status() != kSuccess) return {kNothing, message(), denied + message()};
        return {envelope["data"], "", succeeded};
    }
};

// The two ids are sent with each signed request and also hashed into its token, so they have to be
// set before the first request.
void BackendFuntion::init(const std::string& appId, const std::string& uuid, Node* debugNode) {
    appId_ = appId;
    uuid_ = uuid;
    debugList_.showIn(debugNode, 1'000'000);
    inited_ = true;
}

void BackendFuntion::login(const std::string& plat, const std::string& platId,
                           std::function<void(bool, bool)> callback) {
    // The flag changes when the reply arrives, not when this method returns, so signed operations
    // have to wait for the callback.
    if (loggedIn_) return;
    // An empty platform or platform id is sent as a single space, so the field still has a value.
    const auto orSpace = [](const std::string& text) { return text.empty() ? " " : text; };
    // These fields carry no token: the user's id, which a token needs, is what this very request
    // brings.
    const Fields fields = {
        {"app_id", appId_}, {"uuid", uuid_}, {"plat", orSpace(plat)}, {"plat_id", orSpace(platId)}};
    request("User/myid", fields, "logining   ......",
            [this, callback](const Reply& reply) { return judgeLogin(reply, callback); });
}

// Gives the callback one of three pairs: true, false for status 1 with a text as data; false, true
// for status -1 with a message; false, false for all else, such as status 1 with data that is no
// text.
std::string BackendFuntion::judgeLogin(const Reply& reply,
                                       const std::function<void(bool, bool)>& callback) {
    if (!reply.envelope.isNull()) engine::log("Login result: %d", reply.status());
    if (reply.status() == kSuccess && reply.envelope["data"].isString()) {
        // The id and the flag are set before the callback runs, so the callback may already start
        // a signed operation.
        userId_ = reply.envelope["data"].asString();
        loggedIn_ = true;
        tell(callback, true, false);
        engine::log("login success , userID: %s", userId_.c_str());
        return " login success ";
    }
    if (reply.status() == kRefused && reply.has("msg")) {
        tell(callback, false, true);
        engine::log("login msg: %s", reply.message().c_str());
        return "Login failed msg: " + reply.message();
    }
    tell(callback, false, false);
    engine::log("Login failed %s", reply.errorText.c_str());
    return "Login failed : " + reply.errorText;
}

// --- rank lists

void BackendFuntion::postRankScore(const std::string& rankTag, const std::string& rankType,
                                   const std::string& date, float score, Done callback) {
    // Form fields are texts, so the score is written with six decimals: 12.5 becomes "12.500000".
    const Fields fields = signedFor(userId_, {{"rank_tag", rankTag},
                                              {"rank_type", rankType},
                                              {"date", date},
                                              {"score", engine::formatText("%f", score)},
                                              {"expire", kExpireSeconds}});
    // The callback is captured by value because the reply comes after this method has returned.
    const auto judge = [callback](const Reply& reply) {
        // `judgeChange` logs just the usable answers, so a failed exchange is logged here.
        if (!reply.isAnswer()) engine::log("postRankScore failed %s", reply.errorText.c_str());
        return reply.judgeChange("postRankScore", "postRankScore msg : ", "postRankScore failed ",
                                 callback);
    };
    request("Appdata/setRankList", fields, "postRankScore tag:" + rankTag, judge);
}

void BackendFuntion::pullRankUserData(const std::string& rankTag, const std::string& rankType,
                                      const std::string& date, int start, int end, int order,
                                      RanksDone callback) {
    const Fields fields = signedFor(userId_, {{"rank_tag", rankTag},
                                              {"rank_type", rankType},
                                              {"date", date},
                                              {"start", std::to_string(start)},
                                              {"end", std::to_string(end)},
                                              {"order", std::to_string(order)}});
    // Captures `this` because the player's id is needed once more when the reply comes, to leave
    // the player out.
    const auto judge = [this, callback](const Reply& reply) {
        const Reply::Pull pull =
            reply.judgePull("pullRankUserData success  msg : ", "pullRankUserData result  msg : ");
        // The message is empty on success; otherwise it says why there are no ranks.
        tell(callback, readRanks(pull.data, userId_), pull.message);
        return pull.outcome;
    };
    request("Appdata/getRankRange", fields, "pullRankUserData " + rankTag, judge);
}

void BackendFuntion::removeUserFromRank(const std::string& userId, const std::string& rankTag,
                                        const std::string& rankType, const std::string& date,
                                        Done callback) {
    // Signed for the user to be removed, not for the player, so the id in the fields and the one
    // in the token agree. The player still has to be logged in.
    const Fields fields =
        signedFor(userId, {{"rank_tag", rankTag}, {"rank_type", rankType}, {"date", date}});
    const auto judge = [callback](const Reply& reply) {
        return reply.judgeChange("removeUserFromRank", "removeUserFromRank  msg : ",
                                 "removeUserFromRank  failed : ", callback);
    };
    request("Appdata/deleteRankUser", fields, "removeUserFromRank userId:" + userId, judge,
            "removeUserFromRank");
}

// --- stored texts

void BackendFuntion::commitUserData(const std::string& key, const std::string& value,
                                    Done callback) {
    ENGINE_ASSERT(!key.empty(), "commitUserData argument key empty");
    const Fields fields =
        signedFor(userId_, {{"rk", key}, {"rv", value}, {"expire", kExpireSeconds}});
    const auto judge = [callback](const Reply& reply) {
        if (!reply.isAnswer()) engine::log("commitUserData failed %s", reply.errorText.c_str());
        return reply.judgeChange("commitUserData",
                                 "commitUserData  msg : ", "commitUserData failed : ", callback);
    };
    request("Appdata/commit", fields, "commitUserData" + key, judge);
}

void BackendFuntion::pullUserData(const std::string& key, const std::vector<std::string>& userIds,
                                  DataDone callback) {
    ENGINE_ASSERT(!key.empty(), "pullUserData argument key empty");
    ENGINE_ASSERT(!userIds.empty(), "pullUserData argument userIds empty");
    std::string joined;
    // Joins the ids with commas and puts none in front of the first: "a" and "b" give "a,b".
    for (size_t i = 0; i < userIds.size(); ++i) joined += (i > 0 ? "," : "") + userIds[i];

    const auto judge = [callback](const Reply& reply) {
        const Reply::Pull pull =
            reply.judgePull("pullRankUserData success ", "pullRankUserData msg : ");
        tell(callback, readTexts(pull.data), readIdsWithoutData(pull.data), pull.message);
        return pull.outcome;
    };
    // The joined list takes the place of the single user id, so the token is made from the whole
    // text "a,b".
    request("Appdata/get", signedFor(joined, {{"rk", key}}), "pullUserData " + key, judge);
}

// --- transport

std::string BackendFuntion::genToken(const std::string& stamp, const std::string& userId) const {
    ENGINE_ASSERT(inited_ && loggedIn_, "error");
    // The parts are joined without separators, and their order matters: the same parts in another
    // order give another hash.
    return cc::Tools::md5(userId + engine::setting("rankKey") + appId_ + uuid_ + stamp);
}

BackendFuntion::Fields BackendFuntion::signedFor(const std::string& userId,
                                                 const Fields& own) const {
    // Read once and used for both the field and the token. Two readings of the clock could fall
    // into different seconds, and the token would not fit the stamp sent with it.
    const std::string stamp = std::to_string(engine::Clock::seconds());
    Fields fields = {{"app_id", appId_},
                     {"user_id", userId},
                     {"uuid", uuid_},
                     {"stamp", stamp},
                     {"token", genToken(stamp, userId)}};
    // The operation's fields are appended as they are. Nothing merges equal names, so `own` should
    // not repeat one of the common ones.
    fields.insert(fields.end(), own.begin(), own.end());
    return fields;
}

void BackendFuntion::request(const char* path, const Fields& fields, const std::string& label,
                             Judge judge, const char* tag) {
    // Made before sending, so that the handler can capture the number of its line.
    const int line = createDebugLabel(label);
    const auto handler = [this, line, judge](HttpClient*, HttpResponse* response) {
        // The body is parsed just when the exchange succeeded. Otherwise the envelope is null, and
        // the judges take their path for a failure, with `errorText` as the reason.
        const Reply reply{response->succeeded ? engine::parseJson(response->body) : Value(),
                          response->errorText};
        // `judge` runs the caller's callback before the line is ended, so a request started in
        // that callback gets its line while this one is still listed.
        setDebugLabelString(line, judge(reply));
        removeDebugLabel(line);
    };
    // Path and address are joined as they stand. The paths have no leading slash, so the setting
    // has to end with one.
    sendPostRequest(engine::setting("rankService") + path, engine::encodeForm(fields), tag,
                    handler);
}

void BackendFuntion::sendPostRequest(const std::string& url, const std::string& body,
                                     const std::string& tag, Handler handler) {
    ENGINE_ASSERT(!body.empty(), "sendPostRequest lenght <= 0");
    send({url, HttpRequest::Method::Post, body, tag, std::move(handler)});
}

void BackendFuntion::sendGetRequest(const std::string& url, const std::string& tag,
                                    Handler handler) {
    // Goes straight to `send` with an empty body, which `sendPostRequest` would not accept.
    send({url, HttpRequest::Method::Get, "", tag, std::move(handler)});
}

}  // namespace zok
