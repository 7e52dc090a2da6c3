/*
 * Keeps the player's ranked record and picks the opponents of the next match. Texts of other
 * players go through readPlayer and the fairness test in paraData, and the robots of a bundled
 * file replace them when too few remain. Both kinds pass through readUser, which turns a record
 * down as a whole if a field is missing or of the wrong type.
 */
#include "fightServer/PVEDataManager.h"

#include <algorithm>
#include <iterator>

#include "core/Constants.h"
#include "engine/base/Log.h"
#include "engine/service/Files.h"
#include "engine/service/Json.h"
#include "engine/service/KeyValueStore.h"
#include "fightServer/PlayerNames.h"
#include "player/GameData.h"
#include "zokCore/component/Tools.h"
#include "zokCore/component/UIManager.h"

namespace {

// The index is the tier and the value the stars at which it begins. The first value must stay 0,
// for it ends the search in getPvpRank before the index falls below the array.
constexpr int kFirstStarOfTier[] = {0, 1, 5, 9, 13, 18, 23};
static_assert(std::size(kFirstStarOfTier) == zok::kTierCount);
// Of so many records at the end of a reply any will do, as long as opponents are missing.
constexpr size_t kLastResort = 10;

// What players' records and robots have in common. Null when something of it is missing.
std::shared_ptr<UserInfo> readUser(const Value& record, int plane) {
    for (const char* text : {"id", "country", "picture", "proProp", "score"}) {
        if (!record[text].isString()) return nullptr;
    }
    if (!record["power"].isInt() || !record["die"].isInt() || !zok::isPlane(plane)) return nullptr;

    auto user = std::make_shared<UserInfo>();
    user->id = record["id"].asString();
    user->power = record["power"].asInt();
    user->country = record["country"].asString();
    user->picture = record["picture"].asString();
    user->proProp = record["proProp"].asString();
    user->score = cc::Tools::toInts(cc::Tools::split(record["score"].asString(), "/"));
    user->planeID = plane;
    user->die = record["die"].asInt();
    return user;
}

std::shared_ptr<UserInfo> readPlayer(const std::string& text, float ownRate) {
    int error = 0;
    const Value record = engine::parseJson(text, &error);
    if (error != 0) engine::log("paraData error");
    auto user = readUser(record, record["planeID"].asInt(-1));
    if (!user) return nullptr;
    user->id = zok::shortenName(user->id);
    // A record without a rate takes the player's own, so it passes the rate test in paraData and
    // is judged by its power alone.
    user->rate = record["rate"].asFloat(ownRate);
    return user;
}

std::shared_ptr<UserInfo> readRobot(const Value& record) {
    // The robots' file writes planeID as text, while players' records write it as a number.
    if (!record["planeID"].isString()) return nullptr;
    auto robot = readUser(record, cc::Tools::toInt(record["planeID"].asString()));
    if (robot && robot->id.empty()) robot->id = zok::drawPlayerName();
    return robot;
}

bool isWithin(float value, float middle, float reach) {
    return value >= middle - reach && value <= middle + reach;
}

}  // namespace

void PVEDataManager::load() {
    SavedRecord::load();
    createRandomName();
}

void PVEDataManager::createRandomName() {
    if (!userName().empty()) return;
    const KeyValueStore::Hold together;
    setUserName(zok::drawPlayerName());
    player().setNewUserLog(true);
}

void PVEDataManager::plusPvpStar(int delta) {
    const KeyValueStore::Hold together;
    // The stars never fall below 0 here, and the rank is derived from them right after. Code that
    // sets pvpStar directly would leave the old rank standing.
    pvpStar = std::max(0, zok::boundedSum(pvpStar(), delta));
    pvpRank = getPvpRank()[0];
}

std::vector<int> PVEDataManager::getPvpRank() const {
    const int stars = std::max(0, pvpStar());
    // Goes down from the top tier to the first that the stars reach: 10 stars pass over 23, 18 and
    // 13, stop at 9 and give {3, 1}.
    int tier = zok::kTierCount - 1;
    while (stars < kFirstStarOfTier[tier]) --tier;
    return {tier, stars - kFirstStarOfTier[tier]};
}

void PVEDataManager::setPvpWinCount(int more) {
    pvpWinCount = more == 0 ? 0 : zok::boundedSum(pvpWinCount(), more);
}

void PVEDataManager::setPvpTotalCount(int more) {
    pvpTotalCount = more == 0 ? 0 : zok::boundedSum(pvpTotalCount(), more);
}

float PVEDataManager::getPvpWinRate() const {
    if (pvpTotalCount() == 0) return 0;
    // Divides in double, for whole numbers would turn 3 wins of 4 into 0 instead of 75.
    return static_cast<float>(double(pvpWinCount()) / pvpTotalCount() * 100);
}

void PVEDataManager::plusPvpCoin(int delta) {
    pvpCoin += delta;
    forms().callUIRefreshFunctionsWithName("updatePvpCoinUI", true);
}

void PVEDataManager::resetPvpCoin() {
    pvpCoin.unsaved() = 0;
    // Adding 0 leaves the amount alone but still refreshes the form that shows it.
    plusPvpCoin(0);
}

void PVEDataManager::paraData(std::vector<std::string>&& records) {
    const float rate = getPvpWinRate();
    const auto power = static_cast<float>(player().planeTotalPower());
    opponents.clear();
    for (size_t i = 0; i < records.size(); ++i) {
        auto user = readPlayer(records[i], rate);
        if (!user) continue;
        // With 30 records the last ten begin at index 20. From there on an unfair one is taken
        // too, but only while the list holds fewer than five. Fair ones are always taken, so the
        // list may grow beyond five.
        const bool isNeeded = opponents.size() < kOpponents && records.size() - i <= kLastResort;
        // For a power of 1000 and a rate of 50 this admits 800 to 1200 and 45 to 55, limits
        // included.
        const bool isFair = isWithin(static_cast<float>(user->power), power, power / 5) &&
                            isWithin(user->rate, rate, 5);
        if (isNeeded || isFair) opponents.push_back(std::move(user));
    }
    // Robots do not fill up the list but replace it. The few players found stay only if the
    // robots' file cannot be read as an object, since the list is cleared after that check.
    if (opponents.size() < kOpponents) paraDataLocal();
}

void PVEDataManager::paraDataLocal() {
    int error = 0;
    const Value robots = engine::parseJson(engine::Files::get().readText("123.json"), &error);
    if (error != 0) engine::log("123.json is missing or no JSON text: error %d", error);
    if (!robots.isObject()) return;

    opponents.clear();
    for (int number = 1; number <= zok::kRobotCount; ++number) {
        if (auto robot = readRobot(robots[std::to_string(number)])) opponents.push_back(robot);
    }
}
