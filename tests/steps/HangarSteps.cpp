// Steps that ask what the hangar has sent into the battle.

#include "game/layer/GameLayer.h"
#include "nodes/models/Player.h"
#include "tests/steps/Steps.h"

using zok::Player;

namespace {

// The question is a template argument, so that each use becomes a plain function of the script, as
// the step table takes it.
template <int (*ask)(Player&)>
void expectOfPlane(Script& script) {
    Player* plane = zok::GameLayer::currentPlayer();
    if (!plane) return script.fail("no plane is flying");
    expectText(script, std::to_string(ask(*plane)), script.getText(0));
}

int planeId(Player& plane) {
    return plane.getPlaneId();
}

// Each comparison counts as 0 or 1, so the sum runs from 0 to 2 and either side may be the empty
// one.
int wingmanCount(Player& plane) {
    return (plane.getLeftWingman() != nullptr) + (plane.getRightWingman() != nullptr);
}

const Steps kSteps{
    {"expect flying", "PLANE", expectOfPlane<planeId>},
    {"expect escorts", "COUNT", expectOfPlane<wingmanCount>},
};

}  // namespace
