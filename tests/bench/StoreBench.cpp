#include <string>
#include <vector>

#include "engine/service/KeyValueStore.h"
#include "tests/bench/Bench.h"
#include "tests/support/TempFolder.h"

using engine::KeyValueStore;

namespace {

// As many keys as the game has, in a store that has seen some use.
void flushOften(benchmark::State& state) {
    const TempFolder folder;
    KeyValueStore store(folder.file("progress.db"));
    std::vector<std::string> keys;
    for (int i = 0; i < 700; ++i) {
        keys.push_back("some counter " + std::to_string(i));
        store.setInt(keys.back(), i);
    }

    int value = 0;
    measure(state, [&] {
        ++value;
        for (size_t i = 0; i < 300; ++i) {
            store.setInt(keys[i * 2], value);
            store.flush();
        }
    });
}
FIGURE(flushOften, "300 small flushes of the player's progress", "a frame: 16.7 ms")->UseRealTime();

}  // namespace
