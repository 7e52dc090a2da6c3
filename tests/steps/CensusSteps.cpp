// Steps that look for what the game makes and never lets go.

#include <unistd.h>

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
    std::string living;
    long kilobytes = 0;  // of the process, in memory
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

    long pages = 0, resident = 0;
    std::ifstream("/proc/self/statm") >> pages >> resident;
    census.kilobytes = resident * sysconf(_SC_PAGESIZE) / 1024;
    engine::log("census: %s%ld KB", census.living.c_str(), census.kilobytes);
    return census;
}

Census first;

void expectNoGrowth(Script& script) {
    const Census now = takeCensus();
    expectText(script, now.living, first.living);
    if (now.kilobytes * 100 >= first.kilobytes * 105) script.fail("the process has grown by 5 %");
}

const Steps kSteps{
    {"census", "", [](Script&) { first = takeCensus(); }},
    {"expect census", "", expectNoGrowth},
};

}  // namespace
