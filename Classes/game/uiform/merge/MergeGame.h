#pragma once

#include <optional>
#include <string>
#include <utility>
#include <vector>

class bign;

// The rules of the merge game, on the player's `MergeRecord` and without a screen. What changes a
// slot stores it.
namespace zok::merge {

constexpr int kSlots = 15;
constexpr int kMostFlying = 10;
// What a slot holds instead of a level.
constexpr int kEmpty = -1;
constexpr int kGift = 0;

// --- coins

// "1,234K"
std::string coinText(const bign& coins);
// What is earned is in the store at once.
void grantCoins(const bign& coins);
bool canAfford(const bign& price);
// Takes the price of one plane, which then rises, and parks the plane.
void buy(int level);

// --- slots

int levelAt(int slot);
// Into the first empty slot, which is the answer.
std::optional<int> park(int level);
// For a plane that the player has paid for or earned: without an empty slot it waits for one.
void shopQuickBuy(int level);
// Lets the waiting planes into the empty slots.
void parkWaiting();

// Its gifts count as unopened until each is a plane.
void grantKingBox();
int unopenedKingGifts();
// A yellow one is of a king box. Nothing without one: a cloud save may have changed the slots.
void unwrapGift(int slot, bool yellow);

// --- merging

struct Pair {
    int level;
    int kept;   // the slot of the new plane
    int freed;  // the other one
};

// The highest of the levels and the first place that has it.
std::optional<std::pair<int, int>> findSameAir(const std::vector<int>& levels);
// By slot; planes that cannot rise any more count as empty.
std::vector<int> allParkingAirID();
// The first two planes of the highest level that has two.
std::optional<Pair> findPair();
inline bool isMerge() {
    return findPair().has_value();
}
bool hasTwoOfTopLevel();
// Both planes land. True when the new one has raised the best level, whose bonus is paid then.
bool join(const Pair& pair);

// --- selling

// From the last slot to the first; an empty one is above every plane.
std::vector<int> curParkingSmallestAirID();
// Sells the last of the lowest planes and names its slot. A gift box anywhere prevents it.
std::optional<int> sellLowest();

// --- flying

bool isFlying(int slot);
int runningAirPlaneCount();
// By slot; planes that fly count as empty.
std::vector<int> curParkingBestAirID();
bool isCanTakeOff();
inline bool isTrackFull() {
    return runningAirPlaneCount() >= kMostFlying;
}
// The first of the highest parked planes flies from now on, unless the track is full.
std::optional<int> launchBest();
// As many planes fly as before, but the best ones. Gives their slots, the best first.
std::vector<int> relaunch();

// --- income

bign incomePerSecond();
// Whole seconds count, and none when the clock was set back.
bign lapIncome(int level, double seconds);
// For what has been flown until now. Time away counts from the last such payment on.
void payFlights(const bign& coins);
// Pays for the time away, and gives the seconds that counted: at most an hour, and none for too
// small an income. `offlineCoin` keeps the amount.
int payTimeAway();
bign coinRain();
void grantCoinRain();

}  // namespace zok::merge
