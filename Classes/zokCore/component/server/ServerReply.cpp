/*
 * Turns a raw HTTP response into a ServerReply, or into nothing when the caller is not to hear of
 * it. The operation's rule decides at each stage: first the HTTP status, then whether the body is
 * JSON, then whether "status" and "error" are there, and last whether the status is a success. The
 * readers of the other server sources build on the helpers here, which take the backend's loosely
 * typed numbers.
 */
#include "zokCore/component/server/ServerReply.h"

#include <algorithm>
#include <limits>

#include "engine/base/Log.h"
#include "engine/service/HttpClient.h"
#include "engine/service/Json.h"
#include "zokCore/component/Tools.h"

namespace cc {

namespace {

void logReply(const char* line, ReplyRule::Logged logged, const HttpResponse& response) {
    const char* error = response.errorText.c_str();
    switch (logged) {
        case ReplyRule::kStatus:
            return engine::log("%s %d  e: %s", line, response.statusCode, error);
        case ReplyRule::kStatusAndBody:
            return engine::log("%s %d  e: %s d: %s", line, response.statusCode, error,
                               response.textForLog().c_str());
        case ReplyRule::kBody:
            return engine::log("%s%s", line, response.textForLog().c_str());
    }
}

ServerReply failure(const std::string& message) {
    return {false, false, message, 0, {}};
}

}  // namespace

std::optional<ServerReply> ServerReply::judge(const ServerOperation& operation,
                                              const HttpResponse& response) {
    const ReplyRule& rule = operation.rule;
    // Logging comes first, so that replies which are dropped below leave a trace too.
    if (operation.logLine) logReply(operation.logLine, rule.logged, response);

    if (response.statusCode != 200 && !(rule.takesAnySuccess && response.succeeded)) {
        if (!rule.whenFailed) return std::nullopt;
        return failure(rule.whenFailed);
    }
    const std::optional<Value> reply = parse(response.body);
    if (!reply) return failure(rule.whenUnreadable);

    if (!hasMember(*reply, "status") || !hasMember(*reply, "error")) {
        if (rule.incomplete == ReplyRule::kNoAnswer) return std::nullopt;
        // The raw body becomes the message, so the caller sees what came instead.
        if (rule.incomplete == ReplyRule::kFailsWithItsBody) {
            return ServerReply{true, false, response.body, 0, {}};
        }
    }
    // Under kCountsAsEmpty an incomplete reply gets this far. A missing status counts as 0, which
    // is no success, but the data are kept, and getRecordCount relies on that.
    const int status = (*reply)["status"].asInt();
    // A rule with a single success holds it twice.
    const bool ok = status == rule.successes[0] || status == rule.successes[1];
    return ServerReply{true, ok, (*reply)["error"].asString(), status, (*reply)["data"]};
}

std::optional<Value> ServerReply::parse(const std::string& text) {
    int error = 0;
    Value value = engine::parseJson(text, &error);
    if (error != 0) return std::nullopt;
    return value;
}

const Value::Object& ServerReply::membersOnSuccess() const {
    // Static, because the returned reference has to outlive the call.
    static const Value::Object kNone;
    return ok ? data.members() : kNone;
}

bool hasMember(const Value& object, const std::string& name) {
    return std::any_of(object.members().begin(), object.members().end(),
                       [&](const Value::Member& member) { return member.name == name; });
}

int numberInText(const Value& number) {
    return number.isString() ? Tools::toInt(number.asString()) : number.toInt();
}

uint64_t unsignedNumber(const Value& number) {
    if (number.isInt64()) return uint64_t(std::max<int64_t>(number.asInt64(), 0));
    // Whole numbers beyond 63 bits arrive as decimals.
    const double decimal = number.asDouble();
    // Converting a double of 2^64 or more to uint64_t is undefined, so such values are capped
    // first.
    if (decimal >= 0x1p64) return std::numeric_limits<uint64_t>::max();
    return decimal >= 0x1p63 ? uint64_t(decimal) : 0;
}

}  // namespace cc
