#pragma once

#include <string>

#include "fightServer/PVPManager.h"
#include "player/BattleRun.h"

// Battles without the menus, for tests, benchmarks and scripts. All need a view.

// What the menus decide before a battle.
struct Sortie {
    using Mode = zok::BattleRun::GameMode;

    static Sortie level(int level, int difficulty = 0) {
        return {zok::BattleRun::kNormalMode, level, difficulty};
    }
    static Sortie boss(int boss, int difficulty = 0) {
        return {zok::BattleRun::kBossMode, boss, difficulty};
    }
    static Sortie endless() { return {zok::BattleRun::kEndlessMode}; }
    static Sortie activity() { return {zok::BattleRun::kActivityMode}; }
    // Against five robots.
    static Sortie ranked() { return {zok::BattleRun::kPvpMode}; }
    // Against an easy robot.
    static Sortie live() { return {zok::BattleRun::kPvpMode, PVPManager::kLiveMatch}; }

    Sortie with(int planeId, int spareLives = 0) const {
        return {mode, index, difficulty, planeId, spareLives};
    }

    Mode mode = zok::BattleRun::kNormalMode;
    int index = 0;  // of the level or the boss; the kind of a match
    int difficulty = 0;
    int plane = 0;
    int lives = 0;  // spare ones
};

// Frames of 1/60 s, with which the wall clock goes on.
void passFrames(int count);

// Runs the preload with the compiled assets in that folder. Once in a process.
void loadGame(const std::string& assets);
// No lesson holds a battle back or protects the plane any more.
void finishTutorials();

// Writes into the player's data what the menus would have.
void prepareSortie(const Sortie& sortie);
// Leaves the battle that runs, and shows a new one at once, without a fade. The same seed gives
// the same battle.
void startBattle(const Sortie& sortie, unsigned seed = 1);
// As the forms do it, to an empty scene.
void leaveBattle();
