// Steps that look for what the game makes and never lets go.

#include <malloc.h>
#include <unistd.h>

#include <algorithm>
#include <fstream>
#include <map>

#include "engine/action/Action.h"
#include "engine/base/Log.h"
#include "engine/draw/Texture.h"
#include "engine/input/Event.h"
#include "engine/scene/Node.h"
#include "engine/scene/Scheduler.h"
#include "tests/steps/Steps.h"

namespace {

struct Census {
    // The counts as one text, such as "12 nodes, 3 actions, ", so that one comparison covers every
    // kind and a failure shows them all.
    std::string living;
    long kilobytes = 0;  // of the process, in memory
    // The game fetches memory ahead, so this can grow while the other stays.
    long kilobytesInUse = 0;
};

Census takeCensus() {
    const std::pair<const char*, int> kinds[] = {
        {"nodes", engine::Node::countLiving()},
        {"actions", engine::Action::countLiving()},
        {"textures", engine::Texture::countLiving()},
        {"listeners", engine::EventListener::countLiving()},
        {"timers", engine::Scheduler::countJobs()}};
    Census census;
    for (const auto& [name, count] : kinds)
        census.living += std::to_string(count) + " " + name + ", ";

    // The file counts in pages, the total first and then what is resident; only the second is
    // used. 25000 pages of 4096 bytes make 100000 KB.
    long pages = 0, resident = 0;
    std::ifstream("/proc/self/statm") >> pages >> resident;
    census.kilobytes = resident * sysconf(_SC_PAGESIZE) / 1024;
    // Large blocks are mapped on their own and missing from uordblks, so hblkhd is added.
    const struct mallinfo2 heap = mallinfo2();
    census.kilobytesInUse = long((heap.uordblks + heap.hblkhd) / 1024);
    engine::log("census: %s%ld KB, of the heap %ld KB in use", census.living.c_str(),
                census.kilobytes, census.kilobytesInUse);
    return census;
}

// Kept between steps: "census" writes the first, "expect census" the last, and "expect growth"
// reads both.
Census first, last;

void expectCensus(Script& script) {
    last = takeCensus();
    expectText(script, last.living, first.living);
}

// Between the two censuses.
void expectGrowthBelow(Script& script) {
    // The worse of the two counts, though as a share of the first resident size: from 100000 KB,
    // 3000 more resident and 5000 more in use make 5 %.
    const long growth =
        std::max(last.kilobytes - first.kilobytes, last.kilobytesInUse - first.kilobytesInUse);
    const double percent = 100.0 * double(growth) / double(first.kilobytes);
    engine::log("census: the process has grown by %.1f %%", percent);
    // Written as a negation so that it also fails on 0/0, which is what comes out when no census
    // was taken.
    if (!(percent < script.getNumber(0))) script.fail("that is too much");
}

const Steps kSteps{
    {"census", "", [](Script&) { first = takeCensus(); }},
    {"expect census", "", expectCensus},
    {"expect growth", "PERCENT", expectGrowthBelow},
};

}  // namespace
