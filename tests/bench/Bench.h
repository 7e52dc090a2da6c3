#pragma once

#include <benchmark/benchmark.h>

#include <cstddef>

// A figure of `./bench`: a function that measures something, what it is, and the goal.
//
//   void manyCoins(benchmark::State& state) {
//       GameData data;                       // not measured
//       measure(state, [&] { data.addCoin(1); });
//   }
//   FIGURE(manyCoins, "one coin change", "0.01 ms");
#define FIGURE(function, what, goal) \
    BENCHMARK(function)->Name(what " (" goal ")")->Unit(benchmark::kMillisecond)

// How often this process has allocated memory.
size_t countAllocations();

// Measures calls of `function`, and how often one allocates. The first call is not counted: what
// it makes may be kept.
template <class Function>
void measure(benchmark::State& state, Function function) {
    function();
    const size_t before = countAllocations();
    for (auto _ : state) function();
    state.counters["allocations"] =
        double(countAllocations() - before) / double(state.iterations());
}
