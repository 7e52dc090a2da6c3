// The client's feedback, notices, lamp texts and mail.

#include "zokCore/component/server/ServerFunction.h"
#include "zokCore/component/server/ServerReply.h"

namespace cc {

namespace {

constexpr int kNoRepliesStatus = -5002;
// These operations log by ReplyRule::kBody, which prints the body straight after this text,
// without a status.
constexpr const char* kNoticeLog = "ProjectOrvex-------------------------------pull notice :";
constexpr const char* kLampLog = "ProjectOrvex-------------------------------pull HrLamp :";
constexpr const char* kMailLog = "ProjectOrvex-------------------------------pull email :";

std::vector<ReplyData> readReplies(const ServerReply& reply) {
    std::vector<ReplyData> replies;
    // kMessageRule counts only 1 as a success, so the callback hears this status as a failure with
    // an empty list.
    if (reply.status == kNoRepliesStatus) return replies;
    // The replies lie one level deeper than notices or mail, in a "data" inside the reply's own
    // data.
    for (const auto& [key, text] : reply.data["data"].members())
        replies.push_back({key, text.asString()});
    return replies;
}

std::vector<AnnouncementData> readNotices(const ServerReply& reply) {
    std::vector<AnnouncementData> notices;
    // A failed reply yields no members, so the callback gets an empty list with its message.
    for (const auto& [key, notice] : reply.membersOnSuccess()) {
        // Only the content is required; a notice without a title or category is still delivered.
        if (!notice["content"].isString()) continue;
        notices.push_back({key, notice["big_title"].asString(), notice["content"].asString(),
                           notice["ncatid"].asString()});
    }
    return notices;
}

std::vector<LampData> readLampTexts(const ServerReply& reply) {
    std::vector<LampData> texts;
    for (const auto& [key, lamp] : reply.membersOnSuccess()) {
        if (lamp["content"].isString()) texts.push_back({key, lamp["content"].asString()});
    }
    return texts;
}

std::vector<EmailData> readMail(const ServerReply& reply) {
    std::vector<EmailData> mail;
    for (const auto& [key, entry] : reply.membersOnSuccess()) {
        // Title and content stand in the nested "emails", sender and goods beside it. No entry is
        // skipped, so mail without goods arrives as well. The goods' members are called
        // "goods_type" and so on, unlike the "g_" of the leaderboards.
        const Value& letter = entry["emails"];
        mail.push_back({key, letter["eTitle"].asString(), entry["efrom"].asString(),
                        letter["eContent"].asString(), readGoods<float>(entry["goods"], "goods_")});
    }
    return mail;
}

}  // namespace

void ServerFunction::postFeedback(const std::string& response, Done callback) {
    askIfConfigured(
        {"api/Response/addResponse", kMessageRule, "feedback"},
        {{"uid", uid}, {"nickname", nickName}, {"version", version}, {"response", response}},
        tell(std::move(callback)));
}

void ServerFunction::pullReply(ListAnswer<ReplyData> callback) {
    askIfConfigured({"api/Response/getResByauid", kMessageRule, "reply"}, {{"uid", uid}},
                    tell(std::move(callback), readReplies));
}

void ServerFunction::notifyServerDeleteFeedback(const std::string& hashKey, Done callback) {
    // The hash key is the key of a ReplyData from pullReply.
    askIfConfigured({"api/Response/delResInfo", kMessageRule, "delete"},
                    {{"hashKey", hashKey}, {"uid", uid}}, tell(std::move(callback)));
}

void ServerFunction::pullAnnouncement(ListAnswer<AnnouncementData> callback) {
    // kNoticeRule has no text for a failed connection, so the callback is not called then. An
    // unreadable body is still reported, as "server error".
    askIfConfigured({"api/Notice/getNotInfo", kNoticeRule, "announcement", kNoticeLog},
                    {languageField()}, tell(std::move(callback), readNotices));
}

void ServerFunction::pullHrLamp(ListAnswer<LampData> callback) {
    askIfConfigured({"api/Hrlamp/getHrLampInfo", kMessageRule, "hrLamp", kLampLog},
                    {languageField()}, tell(std::move(callback), readLampTexts));
}

void ServerFunction::pullEmailData(ListAnswer<EmailData> callback) {
    // This mail and that of pullMultiEmailData share the reader and the log text, but each has its
    // own delete. A key must go back to the delete that belongs to its pull.
    askIfConfigured({"api/Email/getEmailInfo", kMessageRule, "email", kMailLog},
                    {{"uid", uid}, languageField()}, tell(std::move(callback), readMail));
}

void ServerFunction::pullMultiEmailData(ListAnswer<EmailData> callback) {
    askIfConfigured({"api/Email/getMultiEmailInfo", kMessageRule, "email", kMailLog},
                    {{"uid", uid}, languageField()}, tell(std::move(callback), readMail));
}

void ServerFunction::notifyServerDeleteEmail(const std::string& id, Done callback) {
    // The id is the key of an EmailData from pullEmailData.
    askIfConfigured({"api/Email/delEmailInfo", kMessageRule, "delete"}, {{"uid", uid}, {"id", id}},
                    tell(std::move(callback)));
}

void ServerFunction::notifyServerDeleteMultiEmail(const std::string& id, Done callback) {
    // The counterpart for keys from pullMultiEmailData.
    askIfConfigured({"api/Email/delMultiEmailInfo", kMessageRule, "delete"},
                    {{"uid", uid}, {"id", id}}, tell(std::move(callback)));
}

}  // namespace cc
