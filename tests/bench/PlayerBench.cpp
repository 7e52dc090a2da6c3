#include "core/EngineNames.h"
#include "engine/service/KeyValueStore.h"
#include "player/GameData.h"
#include "tests/bench/Bench.h"

namespace {

void loadPlayer(benchmark::State& state) {
    GameData data;
    {
        const KeyValueStore::Hold together;
        for (int level = 1; level <= 260; ++level) data.setIsPassLevelMode(level, 0);
        for (int plane = 0; plane < 14; ++plane) data.setPowerLevel(plane, 10);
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
FIGURE(beatEnemy, "the saved counters of one beaten enemy", "0.1 ms")->UseRealTime();

void winDebris(benchmark::State& state) {
    GameData data;
    data.load();
    measure(state, [&] { data.setTitanDebrisCount(1); });
}
FIGURE(winDebris, "a masked counter, stored with its mask", "0.1 ms")->UseRealTime();

}  // namespace
