#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

// What the game-services backend tells, as `ServerFunction` hands it on. A `key` is the name under
// which the backend knows the thing; deletes want it back.
namespace cc {

// The language of the backend's texts; the client only passes the number on.
using LanguageID = int32_t;

// Each the type of a good, its id counted from 0, and how many.
template <class Number>
using GoodsTriples = std::vector<std::array<Number, 3>>;

// --- leaderboards

// The period over which a leaderboard counts.
enum class LeaderBoradType { AllTime, Month, Week, Day };

// A moment of the local calendar.
struct Time {
    static Time now();
    // 0 to 53. Weeks begin on Monday; the days before the year's first are week 0.
    int toWeek() const;

    uint16_t year = 0;
    uint8_t month = 0, day = 0;  // from 1
    uint8_t hour = 0, minute = 0, second = 0;
};

struct LeaderBoardData {
    int rank = 0;
    std::string uid;
    std::string countryCode;
    std::string nick;
    std::string extraData;  // JSON
    uint64_t score = 0;
};

// The keys of the maps of rewards.
constexpr int kRewardsByRank = 0;
constexpr int kRewardsByScore = 1;

// A reward that waits for the player.
struct RankIncentive {
    int rankLower = 0;
    int rankCeil = 0;
    std::string misUid;
    int misScore = 0;
    std::string key;
    std::string title;
    std::string content;
    GoodsTriples<float> goods;
};

// A row of a table of rewards.
struct RankIncentiveInfo {
    std::string title;
    std::string description;
    int rankCeil = 0;
    int rankLower = 0;
    uint64_t surTime = 0;
    GoodsTriples<int> goods;
    std::string misUid;
    int misScore = 0;
    bool marked = false;  // the first of several rows by score
};

// --- messages

// An answer to the player's feedback.
struct ReplyData {
    std::string key;
    std::string value;
};

struct AnnouncementData {
    std::string key;
    std::string bigTitle;
    std::string content;
    std::string categoryId;
};

// A line that runs across the screen.
struct LampData {
    std::string key;
    std::string content;
};

struct EmailData {
    std::string key;
    std::string title;
    std::string sender;
    std::string content;
    GoodsTriples<float> goods;
};

// --- activities and codes

// Its id is the backend's own, unlike those of the triples.
struct CDkeyReward {
    int goodsId = 0;
    int goodsNum = 0;
};

struct ActiveData {
    std::string key;
    std::string position;
    int cgid = 0;
    std::string imageUrl;
    std::string saleDate;
    GoodsTriples<int> goods;
};

struct LevelActivityData {
    std::string key;
    std::string proTag;
    GoodsTriples<int> goods;
    uint64_t startTime = 0;
    uint64_t endTime = 0;
};

}  // namespace cc
