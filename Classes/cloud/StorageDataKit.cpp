#include "cloud/StorageDataKit.h"

#include <algorithm>
#include <cctype>
#include <climits>
#include <cmath>
#include <cstdlib>
#include <iterator>
#include <type_traits>

#include "data/RDStarRewardData.h"
#include "engine/base/Checksum.h"
#include "engine/base/Clock.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/service/Json.h"
#include "player/record/PlaneUpgrade.h"

namespace zok {

namespace {

using engine::formatText;
using Kit = StorageDataKit;

// Of a whole number; most are counts.
struct Range {
    int lowest = 0, highest = INT_MAX;
};

// Of both maps. Who has won the last level stands behind it.
constexpr Range kTopLevels{1, kLastLevel + 1};
// Beyond what can be flown, and small enough for the waves of a goal to be counted.
constexpr Range kEndlessGoals{1, 1'000'000};
constexpr int kSignInCounter = 14;

template <class Record, class Visit>
void forEachHangarKey(Record& record, const Visit& visit) {
    for (int i = 0; i < kPlaneCount; ++i) {
        auto& plane = record.planes[i];
        visit(formatText("propAirC_%d", i), plane.shipCount);
        visit(formatText("unlockAirS_%d", i), plane.unlocked);
        visit(formatText("levelLimit_%d", i), plane.levelLimit, Range{3, kLastFireLevel});
        visit(formatText("powerLevel_%d", i), plane.powerLevel, Range{0, kLastPowerLevel});
        visit(formatText("dodgeLevel_%d", i), plane.dodgeLevel, Range{0, kLastDodgeLevel});
        visit(formatText("advanceLevel_%d", i), plane.advanceLevel, Range{0, kLastAdvance});
    }
    for (int i = 0; i < Kit::kWingmen; ++i) {
        auto& wingman = record.wingmen[i];
        visit(formatText("wMUnlockS_%d", i), wingman.unlocked);
        visit(formatText("wMLevelL_%d", i), wingman.levelLimit, Range{1, 11});
        visit(formatText("wMCount_%d", i), wingman.levelCount);
    }
}

template <class Record, class Visit>
void forEachBossKey(Record& record, const Visit& visit) {
    visit("UD_bossI", record.bossIndex, Range{-1, kBossCount - 1});
    for (int i = 0; i < kBossCount; ++i) {
        auto& boss = record.bosses[i];
        visit(formatText("gBossRew_%d", i), boss.rewardTaken);
        for (int difficulty = 0; difficulty < Kit::kDifficulties; ++difficulty) {
            visit(formatText("pBoss_%d_%d", i, difficulty), boss.passed[difficulty]);
            visit(formatText("gBossJ_%d_%d", i, difficulty), boss.jewels[difficulty]);
        }
    }
}

template <class Record, class Visit>
void forEachAchievementKey(Record& record, const Visit& visit) {
    for (int level = 0; level < kAchievementLevels; ++level) {
        for (int type = 0; type < kAchievementCount; ++type) {
            visit(formatText("achievement_%d_%d", level, type), record.achievements[level][type]);
        }
    }
    for (int i = 0; i < Kit::kCounters; ++i) {
        const Range range = i < Kit::kDifficulties ? kTopLevels
                            : i == kSignInCounter  ? Range{0, kSignInDays}
                                                   : Range{};
        visit(formatText("achievementCount%d", i), record.counters[i], range);
    }
}

// The keys in the order of the text, each with its field and, where it is no count, its range.
template <class Record, class Visit>
void forEachKey(Record& record, const Visit& visit) {
    visit("UD_TopLevelID", record.topLevel, kTopLevels);
    visit("UD_HeroTopLevelID", record.heroTopLevel, kTopLevels);
    visit("UD_CoinC", record.coins);
    visit("UD_JewelC", record.jewels);
    visit("UD_desireC", record.titanDebris);
    visit("UD_norBoxC", record.normalBoxes);
    visit("UD_epicBoxC", record.epicBoxes);
    visit("UD_cirBestID", record.bestMergePlane, Range{0, kMergeLevels});
    for (int i = 0; i < Kit::kProps; ++i) visit(formatText("Item_%d", i), record.props[i]);
    forEachHangarKey(record, visit);
    visit("UD_cirCoinC", record.mergeCoins);
    visit("UD_endlHighW", record.endlessHighWave);
    visit("UD_endlWI", record.endlessWaveIndex, kEndlessGoals);
    forEachBossKey(record, visit);
    visit("UD_time", record.time);
    visit("UD_parkData", record.parking);
    visit("UD_gameEndC", record.gameEndCount);
    visit("UD_pvpCoinC", record.pvpCoins);
    visit("UD_pvpStarC", record.pvpStars);
    visit("UD_pvpWinC", record.pvpWins);
    visit("UD_pvpTotalC", record.pvpMatches);
    visit("UD_fragment1C", record.fragments[0]);
    visit("UD_fragment2C", record.fragments[1]);
    visit("UD_fragment3C", record.fragments[2]);
    visit("UD_boxStatus", record.boxStatus);
    visit("UD_boxTime", record.boxTime);
    visit("UD_inLineBoxId", record.queuedBox, Range{-1, 3});
    for (int i = 0; i < Kit::kBattlePassRewards; ++i) {
        visit(formatText("btpsReward_%d", i), record.battlePassTaken[i]);
    }
    visit("UD_battlePassKillNumber", record.battlePassKills);
    visit("UD_battleLevel", record.battlePassLevel, Range{0, Kit::kBattlePassRewards / 2});
    visit("UD_fragment4C", record.fragments[3]);
    visit("UD_starReward", record.starRewards);
    forEachAchievementKey(record, visit);
}

void take(const Value& value, int& field) {
    field = value.asInt(field);
}
void take(const Value& value, bool& field) {
    field = value.asBool(field);
}
void take(const Value& value, double& field) {
    field = value.asDouble(field);
}
void take(const Value& value, std::string& field) {
    field = value.asString();
}

// --- values that may have come in another form. False for one that means none of its kind.

bool read(const Value& value, int& field) {
    field = value.toInt();
    return value.isNumber() && field == value.asDouble();
}
bool read(const Value& value, bool& field) {
    field = value.asBool(value.asDouble() == 1);
    return value.isBool() || value.asDouble(2) == field;
}
bool read(const Value& value, double& field) {
    field = value.asDouble();
    return value.isNumber();
}
bool read(const Value& value, std::string& field) {
    field = value.asString();
    return value.isString();
}

bool hasOnly(const char* characters, const std::string& text) {
    return text.find_first_not_of(characters) == std::string::npos;
}

bool isBlank(const Value& value) {
    const std::string& text = value.asString();
    return value.isNull() || (value.isString() && (text == "null" || hasOnly(" ", text)));
}

// The number in "22", and the flag in "True".
Value takeOutOfText(const Value& value) {
    if (!value.isString()) return value;
    std::string text = value.asString();
    for (char& letter : text) letter = char(std::tolower(static_cast<unsigned char>(letter)));
    return engine::parseJson(text);
}

template <class Field>
bool readAnyForm(const Value& value, Field& field) {
    if (isBlank(value)) return true;
    return read(std::is_same_v<Field, std::string> ? value : takeOutOfText(value), field);
}

// The merge game's coins are a text of digits, of which a service may make 1.5e+20.
Value asDigits(const Value& coins) {
    if (isBlank(coins)) return coins;
    const std::string text = coins.toString("none");
    if (hasOnly("0123456789", text)) return text;
    const Value number = engine::parseJson(text);
    return number.isNumber() ? Value(formatText("%.0f", number.asDouble())) : Value(false);
}

// Of a text of digits that has become a number, these are exact.
constexpr size_t kExactDigits = 15;
// Stands for each digit behind them while the record is read.
constexpr char kLostDigit = '?';

std::string digitsOf(double wholeNumber) {
    std::string digits = formatText("%.*e", int(kExactDigits) - 1, wholeNumber);
    const size_t exponent = digits.find('e');
    const int size = 1 + std::atoi(digits.c_str() + exponent + 1);
    digits.resize(exponent);
    digits.erase(1, 1);  // the decimal point
    digits.resize(size_t(std::max(size, 0)), kLostDigit);
    return digits;
}

// The star rewards are a text of bits, which has lost its first zeros when it comes as a number.
Value asBits(const Value& rewards) {
    if (isBlank(rewards)) return rewards;
    std::string bits = rewards.toString("none");
    const double number = engine::parseJson(bits).asDouble(NAN);
    const bool isWhole = std::fmod(number, 1) == 0;  // false without a number
    if (!hasOnly("01", bits) && isWhole) bits = digitsOf(number);
    if (bits.size() > std::size(kStarGrants) || !hasOnly("01?", bits)) return rewards;
    return std::string(std::size(kStarGrants) - bits.size(), '0') + bits;
}

bool hasGrant(const Kit& record, const StarGrant& grant) {
    if (grant.kind == StarGrant::Wingman) return record.wingmen[grant.which].unlocked;
    for (int plane = 0; plane < kPlaneCount; ++plane) {
        if (grant.givesPlane(plane) && !record.planes[plane].unlocked) return false;
    }
    return true;
}

// The lost digits are those of the first rewards. Who has later ones has taken these too, unless he
// lacks what they give.
void findLostRewards(Kit& record) {
    const size_t count = std::min(record.starRewards.size(), std::size(kStarGrants));
    for (size_t reward = 0; reward < count; ++reward) {
        char& digit = record.starRewards.rbegin()[ptrdiff_t(reward)];
        if (digit == kLostDigit) digit = hasGrant(record, kStarGrants[reward]) ? '1' : '0';
    }
}

// No player earns more, and every sum would have to work through all its digits.
bool isAmount(const std::string& text) {
    return !text.empty() && text.size() <= 100 && hasOnly("0123456789", text);
}

}  // namespace

StorageDataKit StorageDataKit::parse(const std::string& text) {
    int error = 0;
    const Value object = engine::parseJson(text, &error);
    if (!object.isObject()) engine::log("Parse StorageDataKit Error: %d", error);

    StorageDataKit record;
    forEachKey(record,
               [&](const std::string& key, auto& field, Range = {}) { take(object[key], field); });
    return record;
}

std::optional<StorageDataKit> StorageDataKit::parseLoosely(const std::string& text) {
    Value object = engine::parseJson(text);
    object.set("UD_cirCoinC", asDigits(object["UD_cirCoinC"]));
    object.set("UD_starReward", asBits(object["UD_starReward"]));
    StorageDataKit record;
    bool isSound = true;
    forEachKey(record, [&](const std::string& key, auto& field, Range = {}) {
        isSound = readAnyForm(object[key], field) && isSound;
    });
    const bool isEmpty = record.toJson() == StorageDataKit().toJson();
    if (!isSound || isEmpty) return std::nullopt;
    findLostRewards(record);
    return record;
}

std::string StorageDataKit::toJson() const {
    Value::Object members;
    forEachKey(*this, [&](const std::string& key, const auto& field, Range = {}) {
        members.push_back({key, field});
    });
    return engine::toJson(std::move(members));
}

std::string StorageDataKit::getFingerprint() const {
    StorageDataKit content = *this;
    content.time = 0;
    content.battlePassTaken = {};
    content.battlePassKills = content.battlePassLevel = 0;
    // Both mean the first boss, and some services leave out what is 0.
    if (content.bossIndex == 0) content.bossIndex = StorageDataKit().bossIndex;
    // Those that make a number of a text of digits keep only the first.
    for (std::string* digits : {&content.mergeCoins, &content.starRewards}) {
        const size_t first = std::min(digits->find_first_not_of('0'), digits->size());
        for (size_t i = first + kExactDigits; i < digits->size(); ++i) (*digits)[i] = '0';
    }
    return std::to_string(engine::checksumOfBytes(content.toJson()));
}

StorageDataKit StorageDataKit::withinRanges() const {
    StorageDataKit record = *this;
    forEachKey(record, [](const std::string&, auto& field, [[maybe_unused]] Range range = {}) {
        if constexpr (std::is_same_v<decltype(field), int&>) {
            field = std::clamp(field, range.lowest, range.highest);
        }
    });
    if (!isAmount(mergeCoins)) record.mergeCoins = "0";
    // The other device's clock may be somewhat ahead.
    constexpr double kDay = 86400;
    record.boxTime = std::clamp(boxTime, 0.0, engine::Clock::secondsWithFraction() + kDay);
    return record;
}

}  // namespace zok
