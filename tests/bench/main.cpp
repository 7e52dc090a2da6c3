/*
 * Runs the registered benchmarks and prints a table of their best runs. The library hands finished
 * runs to the reporter in batches; it keeps one run for each benchmark and prints when the library
 * says that all is over. The replaced operator new counts allocations for the whole program, and
 * the benchmarks can read that count.
 */
#include <atomic>
#include <cstdio>
#include <cstdlib>
#include <map>
#include <new>
#include <string>

#include "engine/service/Files.h"
#include "tests/bench/Bench.h"
#include "tests/support/TempFolder.h"

namespace {

// Set up at compile time, so that allocations made by static objects before main() find it ready.
std::atomic<size_t> allocations{0};

// One line a figure, with its best run, in the order of the sources; the runs come mixed.
class Table : public benchmark::BenchmarkReporter {
public:
    bool ReportContext(const Context&) override { return true; }

    void ReportRuns(const std::vector<Run>& runs) override {
        for (const Run& run : runs) {
            if (run.run_type != Run::RT_Iteration) continue;
            // Inserts only the first run of a family; later ones find the run that is kept. Times
            // of 3.1, 2.4 and 2.8 leave 2.4.
            Run& best = lines_.try_emplace(run.family_index, run).first->second;
            if (!failureOf(best).empty()) continue;
            // A failure replaces even a faster sound run, and by the line above it is never
            // replaced itself.
            if (!failureOf(run).empty() || timeOf(run) < timeOf(best)) best = run;
        }
    }

    void Finalize() override {
        std::printf("%-78s %10s %12s\n", "the best of all runs", "ms", "allocations");
        for (const auto& [index, run] : lines_) {
            std::printf("%-78s", run.run_name.function_name.c_str());
            if (const std::string failure = failureOf(run); !failure.empty()) {
                std::printf(" %s\n", failure.c_str());
                continue;
            }
            std::printf(" %10.3f", timeOf(run));
            const auto counted = run.counters.find("allocations");
            if (counted != run.counters.end()) std::printf(" %12.0f", counted->second.value);
            std::printf("%s%s\n", run.report_label.empty() ? "" : " ", run.report_label.c_str());
        }
    }

private:
    // Empty when the run was sound. The library's versions have two names for it.
    template <typename AnyRun>
    static auto failureOf(const AnyRun& run) -> decltype(run.error_message) {
        return run.error_message;
    }
    // Whichever member the library's Run lacks, its overload drops out, so one of the two remains
    // to be called.
    template <typename AnyRun>
    static auto failureOf(const AnyRun& run) -> decltype(run.skip_message) {
        return run.skip_message;
    }

    static double timeOf(const Run& run) {
        // The library names a time type only for benchmarks that ask for real or manual time; the
        // others are judged by CPU time.
        const bool wallClock = !run.run_name.time_type.empty();
        return wallClock ? run.GetAdjustedRealTime() : run.GetAdjustedCPUTime();
    }

    std::map<int64_t, Run> lines_;
};

}  // namespace

// The count is never set back, so a caller has to take the difference of two readings.
size_t countAllocations() {
    return allocations;
}

void* operator new(size_t size) {
    ++allocations;
    if (void* memory = std::malloc(size)) return memory;
    throw std::bad_alloc();
}

void operator delete(void* memory) noexcept {
    std::free(memory);
}

void operator delete(void* memory, size_t) noexcept {
    std::free(memory);
}

int main(int argc, char** argv) {
    // Never the player's.
    const TempFolder folder;
    engine::Files::get().setWritablePath(folder.file(""));

    benchmark::Initialize(&argc, argv);
    Table table;
    // The library returns how many benchmarks ran, so a filter that matches none gives exit code
    // 1.
    return benchmark::RunSpecifiedBenchmarks(&table) == 0;  // mistyped
}
