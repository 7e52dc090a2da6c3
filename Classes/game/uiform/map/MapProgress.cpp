/*
 * Works out from the player data which level and star reward the map shows; recountStars also
 * writes the corrected stars back.
 */
#include "game/uiform/map/MapProgress.h"

#include <algorithm>

#include "data/RDStarRewardData.h"
#include "player/ECOManager.h"
#include "player/GameData.h"

namespace zok {

int progressLevel() {
    return player().heroModeActive ? player().heroLevel() : player().topLevel();
}

int getShownLevel() {
    return std::min(player().highestLevel(), kLastLevel);
}

bool canSwitchMaps() {
    constexpr int kSwitchAbove = 30;
    return player().highestLevel() > kSwitchAbove;
}

void recountStars() {
    money().plusStars(kStarsPerLevel * (player().topLevel() - 1) - money().stars());
    money().save(SAVE_STAR);
}

StarProgress StarProgress::at(int stars) {
    const auto& rewards = the<RDStarRewardData>();
    int next = rewards.getIndexByStarNumber(stars);
    if (next < 0) next = rewards.count() - 1;

    const int needed = rewards.at(next).stars;
    const int before = next > 0 ? rewards.at(next - 1).stars : 0;
    const bool reached = stars >= needed;
    // If the next reward needs 25 stars and the one before it 10, 16 stars make 100 * 6 / 15 = 40
    // percent.
    const float percent =
        reached ? 100 : 100.0f * float(stars - before) / float(std::max(needed - before, 1));
    // The index equals the number of rewards before this one, and reached adds this one.
    return {next, needed, percent, next + reached - rewards.getStarRewardGetedCount()};
}

}  // namespace zok
