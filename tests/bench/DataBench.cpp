#include "data/RDEndlessBoxData.h"
#include "data/RunDataManager.h"
#include "engine/service/Files.h"
#include "tests/bench/Bench.h"

namespace {

// The whole workbook of the game, and every table on it.
void readDesignData(benchmark::State& state) {
    engine::Files::get().setAssetFolder(COMPILED_ASSETS);
    for (auto _ : state) {
        the<cc::EditorDataManager>().initGameDataWithFile("gamedata.bin");
        the<zok::RunDataManager>().initDatas();
        the<zok::RDEndlessBoxData>().init();
    }
}
FIGURE(readDesignData, "start: reading the design tables", "a frame: 16.7 ms");

}  // namespace
