#pragma once

namespace zok {

// The rules of the boss mode. Bosses are numbered from 0; difficulties are 0 normal, 1 hard, 2
// hell.

constexpr int kBossDifficulties = 3;

// The first opens at level 8, the second at 12, and then one every eight levels; -1 before. Who has
// won the last level can fight them all.
int getHighestOpenBoss(int level);
// For the higher one of the player's two top levels.
int getHighestOpenBoss();

bool isBossBeaten(int boss);  // in any difficulty
bool isBossPlayedToday(int boss, int difficulty);
// In percent; 0 once the boss has dropped all its jewels in that difficulty.
int getBossJewelChance(int boss, int difficulty);

// The lowest boss whose reward waits, from the hardest difficulty that has one; or else the highest
// open boss.
int findBossToShow();

// What a beaten boss has brought.
struct BossLoot {
    int coins = 0;
    int jewels = 0;
    int cores = 0;
};
// Draws the loot and stores all that the win changes in one write; its coins and jewels wait.
BossLoot settleBossWin(int boss, int difficulty);

}  // namespace zok
