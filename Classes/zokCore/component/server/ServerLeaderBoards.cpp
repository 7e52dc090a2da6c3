// The client's leaderboards, their rewards, and the challenges.

#include <algorithm>
#include <ctime>

#include "engine/base/Clock.h"
#include "engine/service/HttpClient.h"
#include "engine/service/Json.h"
#include "engine/service/Settings.h"
#include "zokCore/component/Tools.h"
#include "zokCore/component/server/ServerFunction.h"
#include "zokCore/component/server/ServerReply.h"

namespace cc {

namespace {

// The names are indexed by the enum's value, so their order has to follow LeaderBoradType, and a
// new period needs a name here, or the lookup reads past the end.
const char* periodName(LeaderBoradType type) {
    constexpr const char* kNames[] = {"allrak", "month", "week", "day"};
    return kNames[size_t(type)];
}

// The backend's weeks and days are one ahead of the calendar's, and its days know no month.
int periodNumber(LeaderBoradType type, const Time& today) {
    // The month goes out as it is, since Time already counts months from 1.
    if (type == LeaderBoradType::Month) return today.month;
    // On the 31st the day becomes 32, and in week 0, before the year's first Monday, the week
    // becomes 1.
    return (type == LeaderBoradType::Week ? today.toWeek() : today.day) + 1;
}

// Without its fraction.
uint64_t readScore(const Value& score) {
    const double decimal = score.asDouble();
    // A score such as 1234.75 becomes 1234 here; unsignedNumber would make it 0, since it takes
    // decimals only from 2^63 on. Whole, negative and larger scores are left to it, so -5 becomes
    // 0 and anything from 2^64 on becomes the largest uint64_t.
    if (!score.isInt64() && decimal > 0 && decimal < 0x1p63) return uint64_t(decimal);
    return unsignedNumber(score);
}

LeaderBoardData readEntry(const Value& entry) {
    const Value& id = entry["u"];
    // The user's info is JSON packed in a text, as postRankScore sends it in "uinfo", so it needs
    // a parse of its own.
    const Value user = engine::parseJson(entry["i"].asString());
    LeaderBoardData data;
    data.rank = entry["r"].asInt();
    // The id may come as a text or as a number; callers get a text either way.
    data.uid = id.isString() ? id.asString() : std::to_string(id.asInt64());
    data.countryCode = user["countryCode"].asString();
    data.nick = user["nick"].asString();
    // postRankScore writes null when there are no extra data. Skipping it leaves the field empty,
    // where the text "null" would look like data.
    if (!user["extraData"].isNull()) data.extraData = engine::toJson(user["extraData"]);
    data.score = readScore(entry["s"]);
    return data;
}

std::vector<LeaderBoardData> readEntries(const ServerReply& reply) {
    std::vector<LeaderBoardData> entries;
    for (const Value& entry : reply.data.items()) {
        // The status is not asked here; the callback gets it beside the list. Elements that are no
        // objects are dropped, so the list can be shorter than the array.
        if (entry.isObject()) entries.push_back(readEntry(entry));
    }
    return entries;
}

// What a waiting reward and a row of a table have in common.
template <class Number, class Reward>
void readAward(const Value& award, Reward& reward) {
    // The fields are set by name, so both reward structs must keep these names. The ranks may come
    // as texts or numbers. Number is the type of the goods, whose members are called "g_type",
    // "g_id" and "g_num" here.
    reward.rankLower = numberInText(award["rs_lower"]);
    reward.rankCeil = numberInText(award["rs_ceil"]);
    reward.misUid = award["mis_uid"].asString();
    reward.misScore = award["mis_score"].asInt();
    reward.goods = readGoods<Number>(award["goods"], "g_");
}

// Title and description stand in the entry itself, while ranks and goods stand in its nested
// "award".
std::vector<RankIncentive> readWaitingRewards(const Value& entries) {
    std::vector<RankIncentive> rewards;
    for (const auto& [key, entry] : entries.members()) {
        // This check comes before emplace_back, so that an entry without an award leaves no
        // half-filled reward behind.
        if (!entry["award"].isObject()) continue;
        RankIncentive& reward = rewards.emplace_back();
        // The member's name is the only handle on the reward; notifyServerDeleteRankIncentive
        // sends it back to delete it.
        reward.key = key;
        reward.title = entry["rs_title"].asString();
        reward.content = entry["rs_desc"].asString();
        readAward<float>(entry["award"], reward);
    }
    return rewards;
}

// Flattens groups of levels into one list and repeats the group's title, description and time in
// each row. Two groups of three levels give six rows, and a group without levels gives none.
std::vector<RankIncentiveInfo> readRewardTable(const Value& groups) {
    std::vector<RankIncentiveInfo> rows;
    for (const Value::Member& group : groups.members()) {
        for (const Value& level : group.value["rs_level"].items()) {
            if (!level.isObject()) continue;
            RankIncentiveInfo& row = rows.emplace_back();
            row.title = group.value["rs_title"].asString();
            row.description = group.value["rs_desc"].asString();
            row.surTime = unsignedNumber(group.value["sur_time"]);
            readAward<int>(level, row);
        }
    }
    return rows;
}

// A kind without rewards is left out.
template <class Reward>
ServerFunction::Rewards<Reward> toRewards(std::vector<Reward> byRank, std::vector<Reward> byScore) {
    ServerFunction::Rewards<Reward> rewards;
    // An empty list gets no key at all, so callers must look a kind up before they read it.
    if (!byRank.empty()) rewards[kRewardsByRank] = std::move(byRank);
    if (!byScore.empty()) rewards[kRewardsByScore] = std::move(byScore);
    return rewards;
}

ServerFunction::Rewards<RankIncentiveInfo> readRewardTables(const ServerReply& reply) {
    // Without a readable reply the map has no keys. After one that arrived, kRewardsByScore is
    // there even if its list is empty.
    if (!reply.arrived) return {};
    auto tables = toRewards(readRewardTable(reply.data["rankLevelInfo"]),
                            readRewardTable(reply.data["scoreLevelInfo"]));
    // This one is there even without rows.
    std::vector<RankIncentiveInfo>& byScore = tables[kRewardsByScore];
    // The rows by score are turned round, and the one that came last is marked as the new first:
    // levels A, B, C become C, B, A with C marked. A single row stays unmarked.
    if (byScore.size() > 1) {
        std::reverse(byScore.begin(), byScore.end());
        byScore.front().marked = true;
    }
    return tables;
}

}  // namespace

// --- periods

Time Time::now() {
    const std::tm local = engine::Clock::localTime();
    // std::tm counts years from 1900 and months from 0; toWeek takes both offsets off again.
    return {uint16_t(local.tm_year + 1900), uint8_t(local.tm_mon + 1), uint8_t(local.tm_mday),
            uint8_t(local.tm_hour),         uint8_t(local.tm_min),     uint8_t(local.tm_sec)};
}

int Time::toWeek() const {
    std::tm date{};
    date.tm_year = year - 1900;
    date.tm_mon = month - 1;
    date.tm_mday = day;
    date.tm_hour = hour;
    date.tm_min = minute;
    date.tm_sec = second;
    // Fills in the days of the week and of the year; without a zone, summer time moves no date.
    timegm(&date);
    char week[4] = "";
    // "%W" is worked out from the days of the week and of the year, so timegm has to run first. 1
    // January 2024, a Monday, gives "01"; 1 January 2023, a Sunday, gives "00". Two digits and the
    // closing null fit the buffer.
    std::strftime(week, sizeof week, "%W", &date);
    return Tools::toInt(week);
}

// Builds the "type" field that names a board and its current period. In March 2024 a month gives
// {"month":"202403"}; on 1 January 2024, in week 1, a week gives {"week":"202402"}. All time has
// no number and gives {"allrak":"allrak"}.
std::string ServerFunction::getExData(LeaderBoradType type) {
    // The clock is read once, so that year and period belong to the same moment even at midnight.
    const Time today = Time::now();
    const std::string period =
        type == LeaderBoradType::AllTime
            ? periodName(type)
            : engine::formatText("%d%02d", today.year, periodNumber(type, today));
    return engine::toJson(Value::Object{{periodName(type), period}});
}

// --- scores

void ServerFunction::postRankScore(unsigned long score, const std::string& tag,
                                   LeaderBoradType type, Done callback, bool cover,
                                   bool sendCover) {
    // The extra data are JSON already, and go before the closing brace as they are.
    std::string userInfo = engine::toJson(getUserInfo());
    // {"nick":"A"} becomes {"nick":"A","extraData":null} when there are no extra data. The
    // inserted text starts with a comma, so the user info must be an object with at least one
    // member, and extraData must be valid JSON.
    userInfo.insert(userInfo.size() - 1,
                    ",\"extraData\":" + (extraData.empty() ? "null" : extraData));

    Fields fields{{"uid", uid},
                  {"tag", tag},
                  {"score", std::to_string(score)},
                  {"uinfo", userInfo},
                  {"type", getExData(type)}};
    // Without sendCover the field is left out altogether, and the value of cover has no effect.
    if (sendCover) fields.emplace_back("iscover", cover ? "1" : "0");
    storeForUser(
        {"api/Index/setRaktype", kStoreRule, "registUser", "ServerFunction     postRankScore"},
        fields, std::move(callback));
}

void ServerFunction::pullRankData(const std::string& tag, LeaderBoradType type, int start, int end,
                                  ListAnswer<LeaderBoardData> callback) {
    // The range goes out unchecked. Under kFetchRule a reply that lacks "status" or "error" is
    // dropped, so the callback must not be counted on to run.
    askIfConfigured({"api/Index/getUserRakInfo", kFetchRule, tag, "ServerFunction pullRankData"},
                    {{"uid", uid},
                     {"tag", tag},
                     {"type", getExData(type)},
                     {"start", std::to_string(start)},
                     {"end", std::to_string(end)}},
                    tell(std::move(callback), readEntries));
}

void ServerFunction::pullRankDataByAround(const std::string& tag, LeaderBoradType type, int length,
                                          ListAnswer<LeaderBoardData> callback) {
    // Sends a length in place of a range and no position of its own; the entries are read as in
    // pullRankData.
    askIfConfigured(
        {"api/Index/getAroundUserRakInfo", kFetchRule, tag, "ServerFunction pullRankDataByAround"},
        {{"uid", uid}, {"tag", tag}, {"type", getExData(type)}, {"length", std::to_string(length)}},
        tell(std::move(callback), readEntries));
}

void ServerFunction::getRecordCount(LeaderBoradType type, const std::string& tag,
                                    std::function<void(bool, int)> callback) {
    // The backend's status does not matter here.
    ask({"api/Index/getRecordCount", kRewardRule}, {{"tag", tag}, {"type", getExData(type)}},
        [callback](const ServerReply& reply) {
            // Success means that a count came. A count of 0 gives true and 0, while a failed
            // connection, which carries no data, gives false and -1.
            const bool ok = hasMember(reply.data, "count");
            if (callback) callback(ok, ok ? reply.data["count"].asInt() : -1);
        });
}

// --- rewards

void ServerFunction::pullRankIncentive(const std::string& tag, LeaderBoradType type,
                                       Answer<Rewards<RankIncentive>> callback) {
    const auto read = [](const ServerReply& reply) {
        // Rewards by rank and by score come as two separate objects, each keyed by the reward's
        // key.
        return toRewards(readWaitingRewards(reply.data["rankawak"]),
                         readWaitingRewards(reply.data["scorekawak"]));
    };
    // The type is the bare name, such as "week", without the year and number that getExData adds.
    ask({"api/Section/getAwardByuid", kRewardRule},
        {{"uid", uid}, {"tag", tag}, languageField(), {"type", periodName(type)}},
        tell(std::move(callback), read));
}

void ServerFunction::pullRankIncentiveConfig(const std::string& tag, LeaderBoradType type,
                                             Answer<Rewards<RankIncentiveInfo>> callback) {
    // No uid goes along, as the table does not depend on the player; the language does, for the
    // titles and descriptions.
    ask({"api/Section/getAllrs", kRewardRule},
        {{"tag", tag}, languageField(), {"type", getExData(type)}},
        tell(std::move(callback), readRewardTables));
}

void ServerFunction::notifyServerDeleteRankIncentive(const std::string& tag, LeaderBoradType type,
                                                     const std::string& key, Done callback) {
    // The key is the one that pullRankIncentive delivered in RankIncentive.
    ask({"api/Section/delAwardBykey", kRewardRule},
        {{"uid", uid}, {"tag", tag}, {"type", getExData(type)}, {"key", key}},
        tell(std::move(callback)));
}

// --- challenges

void ServerFunction::postChallengeResult(const std::string& tag, LeaderBoradType type,
                                         const std::string& suid, const std::string& suinfo,
                                         const std::string& fuid, const std::string& fuinfo,
                                         Done callback) {
    // Both sides of the challenge come from the caller; the client's own uid is not added.
    ask({"api/Revenge/fuchou", kRewardRule},
        {{"tag", tag},
         {"type", getExData(type)},
         {"suid", suid},
         {"suinfo", suinfo},
         {"fuid", fuid},
         {"fuinfo", fuinfo}},
        tell(std::move(callback)));
}

void ServerFunction::pullChallengeRank(const std::string& tag, LeaderBoradType type,
                                       ListAnswer<std::pair<std::string, std::string>> callback) {
    const auto read = [](const ServerReply& reply) {
        std::vector<std::pair<std::string, std::string>> challengers;
        for (const Value& one : reply.data.items()) {
            // The info is handed on as the text it came in, without a parse.
            if (one.isObject())
                challengers.emplace_back(one["fuid"].asString(), one["fuinfo"].asString());
        }
        return challengers;
    };
    const ServerOperation operation{"api/Revenge/getRev", kRewardRule};
    // Challenges are fetched from a service with an address of its own, so the address and the
    // form are put together here and not by ask.
    askAt(addressOf(engine::setting("challengeService"), operation.path), operation,
          engine::encodeForm({{"uid", uid}, {"tag", tag}, {"type", getExData(type)}}),
          tell(std::move(callback), read));
}

}  // namespace cc
