#pragma once

#include <atomic>
#include <cstddef>
#include <thread>
#include <vector>

namespace assetc {

// Calls work(0) to work(count - 1) on every core and waits for all of them.
template <class Work>
void inParallel(size_t count, const Work& work) {
    std::atomic<size_t> next{0};
    const auto run = [&] {
        for (size_t i = next++; i < count; i = next++) work(i);
    };
    std::vector<std::thread> threads;
    for (unsigned i = 1; i < std::thread::hardware_concurrency() && i < count; ++i) {
        threads.emplace_back(run);
    }
    run();
    for (std::thread& thread : threads) thread.join();
}

}  // namespace assetc
