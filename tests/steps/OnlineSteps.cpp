// Steps about what the remote services bring.

#include "fightServer/PVEDataManager.h"
#include "platform/abManager.h"
#include "player/GameData.h"
#include "tests/steps/Steps.h"

namespace {

// Asks for the number held at this moment and doesn't wait, so a script must let the opponents
// arrive first.
void expectOpponents(Script& script) {
    expectText(script, std::to_string(rankedPvp().opponents.size()), script.getText(0));
}

void expectLiveRooms(Script& script) {
    expectText(script, player().livePvp ? "open" : "closed", script.getText(0));
}

// "newest" sets the version in memory, in place of an answer from the service.
const Steps kSteps{
    {"newest", "VERSION",
     [](Script& script) { remoteSwitches().cur_version = int(script.getNumber(0)); }},
    {"expect opponents", "N", expectOpponents},
    {"expect rooms", "STATE", expectLiveRooms},
};

}  // namespace
