/*
 * Books a finished endless run in one go: record() turns the waves into coins and perhaps a box,
 * puts the box into a slot if one is empty, and returns what the result form shows.
 */
#include "game/uiform/modes/EndlessRun.h"

#include <algorithm>
#include <climits>
#include <cmath>
#include <utility>

#include "engine/service/KeyValueStore.h"
#include "player/ECOManager.h"
#include "player/EndlessManager.h"
#include "player/GameData.h"

namespace zok {

namespace {

EndlessBoxes::BoxType findBox(int waves) {
    // The first run earns a box, however short it was.
    constexpr int kLeastFirstWaves = 5;
    auto& table = the<RDEndlessBoxData>();
    const bool isFirst = player().isFirstEndLessBox();
    // A first run of 2 waves counts as 5, one of 9 stays 9.
    table.addBox(isFirst ? std::max(waves, kLeastFirstWaves) : waves);
    if (isFirst) player().setIsFirstEndLessBox(false);
    // Takes the pending box and clears it, so that the same box is not handed out again after the
    // next run.
    return std::exchange(table.pendingBox, EndlessBoxes::kNone);
}

}  // namespace

int EndlessRun::getCoinsFor(int waves) {
    constexpr double kFirstWave = 16, kGrowth = 1.04;
    // The sum of a geometric series: 2 waves give 16 + 16.64, cut to 32. Clamping comes before the
    // cast, since a huge power would not fit an integer.
    const double coins = kFirstWave * (1 - std::pow(kGrowth, waves)) / (1 - kGrowth);
    return int(std::clamp<double>(coins, 0, INT_MAX));
}

EndlessRun EndlessRun::record() {
    const engine::KeyValueStore::Hold together;
    EndlessRun run;
    run.waves = player().curWave;
    run.coins = getCoinsFor(run.waves);
    money().plusTempCoinNum(run.coins);
    run.box = findBox(run.waves);
    run.hasRoom = run.box != EndlessBoxes::kNone && EndlessBoxes::place(run.box);
    player().setHighWave(run.waves);
    the<EndlessManager>().advanceRail();
    player().setGameEndCount(false, 1);
    return run;
}

}  // namespace zok
