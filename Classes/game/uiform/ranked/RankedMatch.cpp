/*
 * Carries a ranked match from the draw of opponents to its result, with `rankedPvp()` as the
 * shared state. Opponents are drawn, then the player is added as the last of the list, and the
 * final scores decide the place. The result has to be recorded while the player's record still
 * ends with the last checkpoint; only afterwards may the final score be appended. The data card
 * then goes the other way and works the factors out from the stored scores.
 */
#include "game/uiform/ranked/RankedMatch.h"

#include <algorithm>
#include <cmath>
#include <functional>

#include "core/Tools.h"
#include "engine/base/Lists.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/service/Json.h"
#include "engine/service/KeyValueStore.h"
#include "fightServer/fakePvpManager.h"
#include "game/uiform/ranked/PvpChest.h"
#include "player/GameData.h"
#include "zokCore/component/Tools.h"

namespace zok::ranked {

namespace {

constexpr size_t kLowPool = 10;
// Until so many matches are flown, the record tells an even win rate.
constexpr int kMatchesForRate = 10;

// No hit gives 1.5, and five give 1.
double hitFactor(int hits) {
    return 1.5 - 0.1 * hits;
}

float finishFactor(int position) {
    // The position counts from 0: the first gets 1.5, the sixth 1.
    return static_cast<float>(1.6 - 0.1 * (position + 1));
}

float powerFactor(int power) {
    return static_cast<float>(1 + power / 30000.0);
}

float divideOrOne(float score, double divisor) {
    return divisor == 0 ? 1 : static_cast<float>(score / divisor);
}

float snapHitFactor(float factor) {
    // The limits lie halfway between two tenths, so this rounds to the nearest: 1.37 becomes 1.4.
    // From 1.05 down the factor is 1.
    constexpr std::pair<double, float> kSteps[] = {
        {1.45, 1.5f}, {1.35, 1.4f}, {1.25, 1.3f}, {1.15, 1.2f}, {1.05, 1.1f}};
    for (const auto& [above, snapped] : kSteps) {
        if (factor > above) return snapped;
    }
    return 1;
}

int getScore(const UserInfo& user, int entry) {
    return engine::valueAt(user.score, entry);
}

// The two lowest tiers cannot be lost again.
void loseStar() {
    const std::vector<int> rank = rankedPvp().getPvpRank();
    const bool isProtected = (rank[0] == 1 || rank[0] == 2) && rank[1] == 0;
    if (!isProtected) rankedPvp().plusPvpStar(-1);
}

void countWin(int place) {
    PVEDataManager& pvp = rankedPvp();
    pvp.plusPvpStar(1);
    pvp.setPvpWinCount(1);
    pvp.setPvp3Win(1);
    // The rank is read after the star was added, so a win that lifts the player into a new tier
    // earns that tier's reward.
    if (!pvp.rankRewardBits(pvp.pvpRank())) pvp.setRankReward(pvp.pvpRank());
    if (place == 1) pvp.setPvp1stCount();
}

}  // namespace

// --- before the battle

void drawOpponents() {
    PVEDataManager& pvp = rankedPvp();
    // Draws from a copy. Each one drawn leaves it and cannot come twice, while `opponents` stays
    // whole until those who were met are retired.
    auto& candidates = pvp.candidatePool = pvp.opponents;
    pvp.matchOpponents.clear();
    while (pvp.matchOpponents.size() < PVEDataManager::kOpponents && !candidates.empty()) {
        Tools::initRandomSeed();
        const auto drawn = candidates.begin() + Tools::nextValue(int(candidates.size()), 0);
        pvp.matchOpponents.push_back(*drawn);
        candidates.erase(drawn);
    }
}

void completeMatchList() {
    PVEDataManager& pvp = rankedPvp();
    pvp.matchScores.clear();
    for (const auto& opponent : pvp.matchOpponents) {
        // The last entry of a finisher's record is the final score, so the size less 1 is the
        // number of checkpoints.
        if (opponent->die != 0) pvp.matchScores.push_back(int(opponent->score.size()) - 1);
    }
    pvp.matchOpponents.push_back(pvp.selfInfo);
}

void retireOpponents() {
    PVEDataManager& pvp = rankedPvp();
    auto& pool = pvp.opponents;
    // At rank 0 the pool is emptied, which makes the size check below load a new one after every
    // match.
    if (pvp.pvpRank() == 0) pool.clear();
    for (const auto& met : pvp.matchOpponents) {
        pool.erase(std::remove(pool.begin(), pool.end(), met), pool.end());
    }
    if (pool.size() < kLowPool) the<FakePvpManager>().reloadUserData(nullptr);
}

// --- scores

int Factors::afterHit(int raw) const {
    return engine::toBoundedInt(hit * float(raw));
}

int Factors::afterFinish(int raw) const {
    return engine::toBoundedInt(finish * float(raw) * hit);
}

int Factors::afterPower(int raw) const {
    return engine::toBoundedInt(finish * float(raw) * hit * power);
}

std::string Factors::getPowerText() const {
    return cc::Tools::toString(power).substr(0, 4);
}

Factors takeOwnFactors() {
    PVEDataManager& pvp = rankedPvp();
    Factors factors;
    factors.power = powerFactor(player().planeTotalPower());
    factors.hit = static_cast<float>(hitFactor(pvp.matchDeathCount));
    // Without a finish the factor stays at 1, and the list of finishers is left alone.
    if (!pvp.matchRunning || !pvp.selfInfo) return factors;

    std::vector<int>& finishers = pvp.matchScores;
    // The player's record has no final score yet, so its full size compares with the others' size
    // less 1. Each call adds this entry again, so call it once per match.
    const int own = int(pvp.selfInfo->score.size());
    finishers.push_back(own);
    std::sort(finishers.begin(), finishers.end(), std::greater<>());
    // Finds the first equal entry, so a tie gets the better position: with 7, 5, 5 and an own 5,
    // the position is 1 and the factor 1.4.
    factors.finish =
        finishFactor(int(std::find(finishers.begin(), finishers.end(), own) - finishers.begin()));
    return factors;
}

Factors estimateFactors(int row) {
    const PVEDataManager& pvp = rankedPvp();
    const UserInfo& user = *pvp.matchOpponents[row];
    const bool isOwn = &user == pvp.selfInfo.get();
    const auto total = float(getLastScore(user));

    Factors factors;
    factors.power = powerFactor(user.power);
    // The final score is the one before it times power, finish and hit. Once two factors are
    // known, the third is a quotient: 1000 with power 1.1 and finish 1.5 makes 1650, so a final
    // 2310 means a hit factor of 1.4.
    const float powered = factors.power * float(getScoreBeforeLast(user));
    if (isOwn && pvp.matchRunning) {
        // The player's hits are known, so here the finish is the quotient. For an opponent who
        // finished, the row in the standings stands in for the finishing position.
        factors.finish = divideOrOne(total, powered * hitFactor(pvp.matchDeathCount));
    } else if (!isOwn && user.die != 0) {
        factors.finish = finishFactor(row);
    }
    factors.hit = snapHitFactor(divideOrOne(total, powered * factors.finish));
    // Up to the next tenth, but not for a rounding error.
    factors.finish = std::ceil(factors.finish * 10 - 0.001f) / 10;
    return factors;
}

int getLastScore(const UserInfo& user) {
    return getScore(user, int(user.score.size()) - 1);
}

int getScoreBeforeLast(const UserInfo& user) {
    return getScore(user, int(user.score.size()) - 2);
}

int getCheckpointScore(const UserInfo& user, int checkpoint) {
    // Stops at the entry before the final score: a record of 4 scores gives entry 2 for checkpoint
    // 2 and for every later one.
    return getScore(user, std::min(checkpoint, int(user.score.size()) - 2));
}

// --- after it

PVEDataManager::Users getFinalStandings(int ownScore) {
    const auto getFinalScore = [ownScore](const auto& user) {
        // The player's record does not hold the final score yet, so it is passed in.
        return user == rankedPvp().selfInfo ? ownScore : getLastScore(*user);
    };
    PVEDataManager::Users users = rankedPvp().matchOpponents;
    ENGINE_ASSERT(users.size() == kPilots, "error");
    // Stable, so equal scores keep the order of the match list.
    std::stable_sort(users.begin(), users.end(), [&](const auto& a, const auto& b) {
        return getFinalScore(a) > getFinalScore(b);
    });
    return users;
}

void rankByFinalScores(int ownScore) {
    PVEDataManager& pvp = rankedPvp();
    pvp.matchOpponents = getFinalStandings(ownScore);
    if (pvp.selfInfo) pvp.selfInfo->score.push_back(ownScore);
}

int findOwnPlace(const PVEDataManager::Users& standings) {
    const auto own = std::find(standings.begin(), standings.end(), rankedPvp().selfInfo);
    return own == standings.end() ? 0 : int(own - standings.begin()) + 1;
}

void countMatch(int place) {
    PVEDataManager& pvp = rankedPvp();
    const KeyValueStore::Hold together;
    // Clears the mark that `settleLeftMatch()` looks for; otherwise this match would cost another
    // star there.
    pvp.setPvpExit(false);
    pvp.setPvpTotalCount(1);
    pvp.lastPlace = place;
    // Place 0, a player who is not in the list, counts as a match but changes neither stars nor
    // wins.
    if (isWin(place)) {
        countWin(place);
    } else if (place > 0) {
        // The negated count is passed as a change, which brings the run of wins back to 0.
        pvp.setPvp3Win(-pvp.pvp3Win());
        loseStar();
    }
}

MatchResult MatchResult::record() {
    const KeyValueStore::Hold together;
    PVEDataManager& pvp = rankedPvp();
    MatchResult result;
    result.score = pvp.selfInfo ? getLastScore(*pvp.selfInfo) : 0;
    result.factors = takeOwnFactors();
    result.finished = pvp.matchRunning;
    // The place comes from a sorted copy. It must be counted before the chest is drawn, because
    // the chest reads the new rank and `lastPlace`.
    countMatch(findOwnPlace(getFinalStandings(result.factors.afterPower(result.score))));
    Tools::initRandomSeed();
    // Stored, so that the form can later show the same chest that is granted here.
    pvp.chestRoll = Tools::nextValue(100, 0);
    PvpChest::ofLastMatch().grant();
    player().setGameEndCount(false, 1);
    return result;
}

void settleLeftMatch() {
    if (!rankedPvp().pvpExit()) return;
    const KeyValueStore::Hold together;
    loseStar();
    rankedPvp().setPvpExit(false);
    rankedPvp().setPvpTotalCount(1);
}

std::string writeOwnRecord(bool finished) {
    const PVEDataManager& pvp = rankedPvp();
    const UserInfo own = pvp.selfInfo ? *pvp.selfInfo : UserInfo();
    std::string scores;
    // Joins the scores with slashes: 100, 250 and 400 become "100/250/400".
    for (const int score : own.score) scores += (scores.empty() ? "" : "/") + std::to_string(score);
    return engine::toJson(Value::Object{
        {"id", own.id},
        {"power", own.power},
        {"country", own.country},
        {"picture", own.picture},
        {"proProp", own.proProp},
        {"score", scores},
        {"planeID", own.planeID},
        {"die", int(finished)},
        {"rate", pvp.pvpTotalCount() < kMatchesForRate ? 50.0f : pvp.getPvpWinRate()},
    });
}

}  // namespace zok::ranked
