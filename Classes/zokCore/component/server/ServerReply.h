#pragma once

#include <functional>
#include <optional>
#include <string>

#include "core/EngineNames.h"
#include "engine/base/Value.h"
#include "zokCore/component/server/ServerRecords.h"

namespace cc {

// How the replies of one family of the backend's operations are judged.
struct ReplyRule {
    // What becomes of a reply that lacks "status" or "error".
    enum Incomplete { kNoAnswer, kFailsWithItsBody, kCountsAsEmpty };
    enum Logged { kStatus, kStatusAndBody, kBody };

    const char* whenFailed;  // null: nobody is told
    const char* whenUnreadable;
    Incomplete incomplete;
    Logged logged;                       // for an operation that has a log line
    bool takesAnySuccess = false;        // of HTTP, not only 200
    std::array<int, 2> successes{1, 1};  // of the backend
};

// Feedback, lamp texts, mail and activities; then the notices, which fail without a word.
inline constexpr ReplyRule kMessageRule{"connection timeout", "server error", ReplyRule::kNoAnswer,
                                        ReplyRule::kBody};
inline constexpr ReplyRule kNoticeRule{nullptr, "server error", ReplyRule::kNoAnswer,
                                       ReplyRule::kBody};
// Scores and user data that are stored; then the registration, where -1003 is a user who is known.
inline constexpr ReplyRule kStoreRule{"connect timeout", "server error",
                                      ReplyRule::kFailsWithItsBody, ReplyRule::kStatus};
inline constexpr ReplyRule kRegisterRule{
    "connect timeout",         "server error", ReplyRule::kFailsWithItsBody,
    ReplyRule::kStatusAndBody, false,          {1, -1003}};
// Scores and user data that are read.
inline constexpr ReplyRule kFetchRule{"connect timeout", "server error", ReplyRule::kNoAnswer,
                                      ReplyRule::kStatus, true};
// Rewards and challenges; then the codes.
inline constexpr ReplyRule kRewardRule{"network error", "parse error", ReplyRule::kCountsAsEmpty,
                                       ReplyRule::kStatus};
inline constexpr ReplyRule kRedeemRule{"network error",    "parse error", ReplyRule::kCountsAsEmpty,
                                       ReplyRule::kStatus, false,         {200, 200}};

// One thing that the backend can be asked.
struct ServerOperation {
    const char* path;
    const ReplyRule& rule;
    std::string tag = "";
    const char* logLine = nullptr;  // its beginning
};

// A reply that was judged.
struct ServerReply {
    // Logs it, too. Nothing when the caller is not to hear of it.
    static std::optional<ServerReply> judge(const ServerOperation& operation,
                                            const HttpResponse& response);
    // Nothing when the text is no JSON.
    static std::optional<Value> parse(const std::string& text);

    // Empty unless it is a success.
    const Value::Object& membersOnSuccess() const;

    bool arrived = false;  // and could be read; else the message is the client's own
    bool ok = false;
    std::string message;
    int status = 0;
    Value data;
};

// Passes the outcome on to a callback, which may be empty.
template <class Callback>
std::function<void(const ServerReply&)> tell(Callback callback) {
    return [callback = std::move(callback)](const ServerReply& reply) {
        if (callback) callback(reply.ok, reply.message);
    };
}

// The same with what `read` makes of the reply.
template <class Callback, class Reader>
std::function<void(const ServerReply&)> tell(Callback callback, Reader read) {
    return [callback = std::move(callback), read](const ServerReply& reply) {
        if (callback) callback(reply.ok, reply.message, read(reply));
    };
}

// --- the backend's values. One of the wrong kind counts as 0.

// A member that is null is there, too.
bool hasMember(const Value& object, const std::string& name);
// A whole number that comes as a text, or as it is.
int numberInText(const Value& number);
// A whole number that is not negative.
uint64_t unsignedNumber(const Value& number);

// An array of objects whose members are named `prefix` + "type", "id" and "num".
template <class Number>
GoodsTriples<Number> readGoods(const Value& array, const std::string& prefix) {
    GoodsTriples<Number> goods;
    for (const Value& good : array.items()) {
        if (!good.isObject()) continue;
        // The backend counts ids from 1.
        goods.push_back({Number(numberInText(good[prefix + "type"])),
                         Number(int64_t(numberInText(good[prefix + "id"])) - 1),
                         Number(numberInText(good[prefix + "num"]))});
    }
    return goods;
}

}  // namespace cc
