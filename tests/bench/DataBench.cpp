#include "data/RDEndlessBoxData.h"
#include "data/RunDataManager.h"
#include "engine/service/Files.h"
#include "tests/bench/Bench.h"

namespace {

// The whole workbook of the game, and every table on it.
void readDesignData(benchmark::State& state) {
    engine::Files::get().setAssetFolder(COMPILED_ASSETS);
    for (auto _ : state) {
        cc::SingletonT<cc::EditorDataManager>::getInstance().initGameDataWithFile("gamedata.bin");
        cc::SingletonT<zok::RunDataManager>::getInstance().initDatas();
        cc::SingletonT<zok::RDEndlessBoxData>::getInstance().init();
    }
}
BENCHMARK(readDesignData)->Unit(benchmark::kMillisecond);

}  // namespace
