#pragma once

#include <string>

#include "fightServer/PVEDataManager.h"

// The rules of a ranked match, from its fee to the player's statistics. They work on `rankedPvp()`.
namespace zok::ranked {

constexpr int kFee = 1000;  // coins
constexpr int kPilots = 6;

inline bool isWin(int place) {
    return place >= 1 && place <= 3;
}

// --- before the battle

// Five different ones of the pool become the match list. Draws within one second are alike.
void drawOpponents();
// Notes when those of them finished who did, and adds the player as the last.
void completeMatchList();
// Those who were met are not drawn again; a pool that runs low is loaded anew.
void retireOpponents();

// --- scores

// What the score of the last checkpoint is multiplied with.
struct Factors {
    float hit = 1;
    float finish = 1;
    float power = 1;

    // The score with the first, the first two and all three of them.
    int afterHit(int raw) const;
    int afterFinish(int raw) const;
    int afterPower(int raw) const;
    // Its first four characters.
    std::string getPowerText() const;
};

// Those of the player's flight. A player who has finished joins the list of finishers.
Factors takeOwnFactors();
// What the data card makes of the scores in a row of the final standings; the row must exist.
Factors estimateFactors(int row);

// A score that a record lacks is 0.
int getLastScore(const UserInfo& user);
int getScoreBeforeLast(const UserInfo& user);
// What the standings showed of an opponent at a checkpoint, which is never the final score.
int getCheckpointScore(const UserInfo& user, int checkpoint);

// --- after it

// The match list as the final scores order it. The list itself stays as the battle has left it.
PVEDataManager::Users getFinalStandings(int ownScore);
// Appends the player's final score, and orders the match list so.
void rankByFinalScores(int ownScore);
// The player's place, from 1; 0 when the player is not in the list.
int findOwnPlace(const PVEDataManager::Users& standings = rankedPvp().matchOpponents);
void countMatch(int place);

// What a match has brought.
struct MatchResult {
    // Of the one that has just ended: all that decides the place is known. Counts it and grants its
    // chest, in one write.
    static MatchResult record();

    int score = 0;  // of the last checkpoint
    Factors factors;
    bool finished = false;  // the player has flown to the end of the stage
};

// One that was left before its result costs a star like a defeat.
void settleLeftMatch();
// The player's flight, as others get it from the rank service.
std::string writeOwnRecord(bool finished);

}  // namespace zok::ranked
