// Steps that ask what the remote services have brought.

#include "fightServer/PVEDataManager.h"
#include "player/GameData.h"
#include "tests/steps/Steps.h"

namespace {

void expectOpponents(Script& script) {
    expectText(script, std::to_string(rankedPvp().opponents.size()), script.getText(0));
}

void expectLiveRooms(Script& script) {
    expectText(script, player().livePvp ? "open" : "closed", script.getText(0));
}

const Steps kSteps{
    {"expect opponents", "N", expectOpponents},
    {"expect rooms", "STATE", expectLiveRooms},
};

}  // namespace
