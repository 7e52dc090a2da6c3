// usage: economy   prints what an average player has earned and bought when a level opens to him,
// the least that he must have spent on upgrades for the power that the levels needed, and how his
// own stands to that. Then where the coins of one come from who takes all that is free, and what he
// saves for. Last, what is left to buy for one who always takes the victory dial's video.
#include <cstdio>
#include <optional>
#include <string>

#include "core/Constants.h"
#include "data/RDAirIDData.h"
#include "data/RDStarRewardData.h"
#include "data/StageTables.h"
#include "engine/service/Files.h"
#include "player/GameData.h"
#include "tests/support/AveragePlayer.h"
#include "tests/support/EagerPlayer.h"
#include "tests/support/LoadedPlayer.h"
#include "tests/support/TempFolder.h"

namespace {

void printLevel(const AveragePlayer& average, const AveragePlayer& thrifty) {
    average.lendPlanes();
    const int power = player().planeTotalPower();
    const zok::NormalData& level = the<zok::RDNormalData>().at(average.level);
    const AveragePlayer::Upgrades& first = average.upgrades[0];
    std::printf("%5d %8d %8d %8d %8d %7d %7d %7d %7d/%d/%d %7d %7d %6d %%\n", average.level,
                average.coins.earned, thrifty.coins.spent, average.coins.spent,
                average.coins.left(), average.jewels.earned, average.jewels.spent,
                int(average.planes.count()), first.fire, first.power, first.dodge, power,
                level.attack, 100 * level.attack / power);
}

// What he could pay on the day when a plane's sale opens, if he had not spent it otherwise.
void printSales() {
    const auto& planes = the<zok::RDAirIDData>();
    const auto& rewards = the<zok::RDStarRewardData>();
    std::printf("\n%-12s %8s %8s %12s %10s %10s\n", "sale of", "at level", "price", "free at level",
                "coins left", "jewels");
    for (int reward = 0; reward < rewards.count(); ++reward) {
        const zok::StarGrant& grant = zok::kStarGrants[reward];
        if (grant.kind != zok::StarGrant::Plane) continue;
        const zok::AirData& plane = planes.at(grant.which);
        const auto average = AveragePlayer::at(1 + plane.unlockStars / 3);
        static constexpr const char* kMoney[] = {"?", "coins", "jewels", "debris"};
        std::printf("%-12s %8d %8d %s %5d %10d %10d\n", plane.name.c_str(), average.level,
                    plane.costNum, kMoney[plane.costType & 3],
                    1 + rewards.getDataById(reward).stars / 3, average.coins.left(),
                    average.jewels.left());
    }
}

std::string namePrice(const std::optional<AveragePlayer::Offer>& next) {
    return next ? std::to_string(next->price) : "nothing";
}

// What each source is worth in coins, and what the next upgrade costs.
void printEagerPlayer() {
    std::printf(
        "\nWith all that is free, and boxes for the jewels that no upgrade wants. Jewels and "
        "boxes count as the coins that boxes hold.\n"
        "%5s %8s %7s %8s %7s %7s %8s %8s %7s %6s %8s %7s %7s\n",
        "level", "levels", "pass", "achieved", "gifts", "tasks", "calendar", "battles", "jewels",
        "boxes", "spent", "left", "next");
    EagerPlayer eager;
    for (AveragePlayer& average = eager.average; average.level <= zok::kLastLevel; eager.win()) {
        if (average.level > 21 && average.level % 10 != 0) continue;
        const auto worth = [&](EagerPlayer::Source source) { return eager.income[source].worth(); };
        int jewels = 0;
        for (const EagerPlayer::Income& income : eager.income) jewels += income.jewels;
        std::printf("%5d %8d %7d %8d %7d %7d %8d %6d %% %7d %6d %8d %7d %7s\n", average.level,
                    worth(EagerPlayer::kLevels), worth(EagerPlayer::kPass),
                    worth(EagerPlayer::kAchievements), worth(EagerPlayer::kGift),
                    worth(EagerPlayer::kTasks), worth(EagerPlayer::kCalendar),
                    eager.shareOfBattles(), jewels, eager.openedBoxes, average.coins.spent,
                    average.coins.left(), namePrice(average.findNext(0)).c_str());
    }
}

void printDialPlayer() {
    AveragePlayer average;
    average.dial = 5;
    std::printf(
        "\nWith the victory dial's video after each level, which pays some %d times its coins.\n"
        "%5s %8s %8s %8s %7s\n",
        average.dial, "level", "coins", "spent", "left", "next");
    for (; average.level <= zok::kLastLevel; average.win()) {
        if (average.level % 10 != 0) continue;
        std::printf("%5d %8d %8d %8d %7s\n", average.level, average.coins.earned,
                    average.coins.spent, average.coins.left(),
                    namePrice(average.findNext(0)).c_str());
    }
}

}  // namespace

int main() {
    const TempFolder folder;
    engine::Files::get().setWritablePath(folder.file(""));
    loadPlayerWithTables();

    std::printf("%5s %8s %8s %8s %8s %7s %7s %7s %11s %7s %7s %8s\n", "level", "coins", "least",
                "spent", "left", "jewels", "spent", "planes", "the first", "power", "needed",
                "needed");
    AveragePlayer thrifty;
    for (AveragePlayer average; average.level <= zok::kLastLevel; average.win()) {
        if (average.level <= 20 || average.level % 10 == 0) printLevel(average, thrifty);
        thrifty.winAndSave();
    }
    printSales();
    printEagerPlayer();
    printDialPlayer();
}
