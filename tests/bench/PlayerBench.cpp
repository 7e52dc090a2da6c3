/*
 * Measures reading and changing the player's saved progress: a full load, single counters, coins,
 * and the merge game's save and price. Each benchmark prepares its data first and measures just
 * the calls that the game would make.
 */
#include "core/EngineNames.h"
#include "engine/service/Files.h"
#include "engine/service/KeyValueStore.h"
#include "player/ECOManager.h"
#include "player/GameData.h"
#include "player/WingmanManager.h"
#include "tests/bench/Bench.h"
#include "zokCore/component/SingletonT.h"

namespace {

void loadPlayer(benchmark::State& state) {
    GameData data;
    {
        // Holds the store while the many keys are set; the block ends the hold before loading is
        // measured.
        const KeyValueStore::Hold together;
        for (int level = 1; level <= zok::kLastLevel; ++level) data.setIsPassLevelMode(level, 0);
        for (int plane = 0; plane < zok::kPlaneCount; ++plane) data.setPowerLevel(plane, 10);
    }
    measure(state, [&] { data.load(); });
}
FIGURE(loadPlayer, "the player's data of 700 keys", "1 ms");

void beatEnemy(benchmark::State& state) {
    GameData data;
    data.load();
    measure(state, [&] {
        data.setAccBeatEnemyCount();
        data.setKillEnemyCount(1);
    });
}
// The real time, since the processor's time would leave out any waiting while the data is stored.
FIGURE(beatEnemy, "the saved counters of one beaten enemy", "0.1 ms")->UseRealTime();

void winDebris(benchmark::State& state) {
    GameData data;
    data.load();
    measure(state, [&] { data.setTitanDebrisCount(1); });
}
FIGURE(winDebris, "a masked counter, stored with its mask", "0.1 ms")->UseRealTime();

void earnCoin(benchmark::State& state) {
    // The money manager is given no data of its own to work on, so the shared player is loaded in
    // place of a local one.
    player().load();
    ECOManager money;
    measure(state, [&] { money.plusCoin(1); });
}
FIGURE(earnCoin, "one coin change", "0.1 ms")->UseRealTime();

void saveMergeGame(benchmark::State& state) {
    WingmanManager game;
    measure(state, [&] {
        // A coin more before each save, so that no save meets unchanged data.
        game.addWingmanCoin(1);
        game.save(SAVE_PARKING_ALL);
    });
}
FIGURE(saveMergeGame, "one full save of the merge game", "0.2 ms")->UseRealTime();

void askPrice(benchmark::State& state) {
    engine::Files::get().setAssetFolder(COMPILED_ASSETS);
    WingmanManager game;
    game.load();
    // Set after load(), which could otherwise replace the counts.
    game.smallAirBuyCount.unsaved().fill(200);
    measure(state, [&] { game.bugGoldPriceAdd(35); });
}
FIGURE(askPrice, "the price of a plane bought 200 times", "1 ms");

}  // namespace
