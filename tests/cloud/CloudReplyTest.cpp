/*
 * Checks how CloudReply::judge sorts what came back for a cloud save and how it reads the values
 * inside. The tests hand it a success flag and the data as raw JSON text. They then look at the
 * kind and, for a usable record, at what it holds once it is written out again. No service, scene
 * or player is needed.
 */
#include <gtest/gtest.h>

#include "cloud/CloudReply.h"
#include "core/EngineNames.h"
#include "engine/base/Value.h"
#include "engine/service/Json.h"

namespace zok {
namespace {

TEST(CloudReplyTest, TellsARecordFromNoCopyAndFromWhatNobodyCanRead) {
    const struct {
        const char* data;
        CloudReply::Kind kind;
    } cases[] = {
        {"", CloudReply::kNoCopy},
        {"null", CloudReply::kNoCopy},
        {"false", CloudReply::kNoCopy},
        {"0", CloudReply::kNoCopy},
        {"[]", CloudReply::kNoCopy},
        {R"("")", CloudReply::kNoCopy},
        {R"("0")", CloudReply::kNoCopy},
        {R"("null")", CloudReply::kNoCopy},
        {R"(" { } ")", CloudReply::kNoCopy},
        {R"({"UD_gameEndC":9})", CloudReply::kRecord},
        {R"("{\"UD_gameEndC\":9}")", CloudReply::kRecord},
        {"7", CloudReply::kNoRecord},
        {R"("busy")", CloudReply::kNoRecord},
        {R"({"busy":true})", CloudReply::kNoRecord},
        {R"([{"UD_gameEndC":9}])", CloudReply::kNoRecord},
        {R"("{\"UD_gameEndC\":9,\"UD_Coi")", CloudReply::kNoRecord},
    };
    // A failed request outranks its data, so even a complete record counts as refused then. In the
    // last row the outer string is valid JSON, but the record inside it breaks off in the middle
    // of a key.
    for (const auto& [data, kind] : cases) {
        EXPECT_EQ(CloudReply::judge(true, data).kind, kind) << data;
        EXPECT_EQ(CloudReply::judge(false, data).kind, CloudReply::kRefused) << data;
    }
}

// The value that the record has then, or "" when nobody may take it over.
TEST(CloudReplyTest, TakesAValueInAnyFormThatMeansTheSame) {
    // Each row has the key, the raw JSON put behind it and the value read. One bad value costs the
    // whole record: 2147483648 is one more than an int holds, and 1e46 has 47 digits where star
    // rewards have 46. Neither is cut down to fit.
    const char* const cases[][3] = {
        {"UD_CoinC", "22.0", "22"},
        {"UD_CoinC", R"(" 2.2e1")", "22"},
        {"UD_CoinC", R"("-5")", "-5"},
        {"UD_CoinC", R"("22 coins")", ""},
        {"UD_CoinC", "1.5", ""},
        {"UD_CoinC", "2147483648", ""},
        {"UD_CoinC", "true", ""},
        {"UD_CoinC", "[22]", ""},
        {"UD_TopLevelID", "null", "1"},
        {"UD_TopLevelID", R"(" ")", "1"},
        {"unlockAirS_3", "1.0", "true"},
        {"unlockAirS_3", R"("1")", "true"},
        {"unlockAirS_3", R"("True")", "true"},
        {"unlockAirS_3", R"("0")", "false"},
        {"unlockAirS_3", "2", ""},
        {"UD_boxTime", R"("1699999000.5")", "1699999000.5"},
        {"UD_boxTime", R"("soon")", ""},
        {"UD_parkData", R"("1,2,3")", R"("1,2,3")"},
        {"UD_parkData", "4", ""},
        {"UD_cirCoinC", "123456789012345678", R"("123456789012345678")"},
        {"UD_cirCoinC", R"("1.5e+20")", R"("150000000000000000000")"},
        {"UD_cirCoinC", R"("many")", ""},
        {"UD_cirCoinC", "{}", ""},
        {"UD_starReward", "110", R"("0000000000000000000000000000000000000000000110")"},
        {"UD_starReward", "22", ""},
        {"UD_starReward", "1.1", ""},
        {"UD_starReward", "true", ""},
        {"UD_starReward", "1e46", ""},
    };
    for (const auto& [key, value, read] : cases) {
        // The battle count makes the text a record, so that a refusal can only come from the value
        // under test.
        const std::string data = R"({"UD_gameEndC":9,")" + std::string(key) + "\":" + value + "}";
        const CloudReply reply = CloudReply::judge(true, data);
        const bool isRecord = reply.kind == CloudReply::kRecord;
        const Value record = engine::parseJson(reply.record.toJson());
        EXPECT_EQ(isRecord ? engine::toJson(record[key]) : "", read) << data;
    }
}

// Its first 15 digits are exact. Behind them, the first five rewards are two planes, a wingman, a
// plane, another wingman, and coins.
TEST(CloudReplyTest, OfStarRewardsThatWereShortenedOnlyWhatThePlayerLacksIsStillToBeHad) {
    // Each number has 20 digits. 26 zeros pad it to 46, the next 15 digits are taken as they
    // stand, and the last five come out as 10110. The third form is written out in full and ends
    // in 11111, yet gets the same result: its tail is not believed either.
    const std::string owned = R"({"wMUnlockS_0":true,"unlockAirS_1":true,"unlockAirS_3":true,)";
    for (const char* number :
         {"1.0111111111111111e+19", R"("1.0111111111111111E+19")", "10111111111111111111"}) {
        const CloudReply reply =
            CloudReply::judge(true, owned + R"("UD_starReward":)" + number + "}");
        EXPECT_EQ(reply.record.starRewards, std::string(26, '0') + "101111111111111" + "10110")
            << number;
    }
}

}  // namespace
}  // namespace zok
