// Steps that start a battle and play it.

#include "core/GameState.h"
#include "game/layer/GameLayer.h"
#include "nodes/models/Player.h"
#include "player/GameData.h"
#include "tests/steps/Steps.h"
#include "tests/support/Pilot.h"
#include "tests/support/Sortie.h"
#include "zokCore/component/GameStateManager.h"

namespace {

// "sortie boss 3", without the menus. The game must have loaded.
void beginSortie(Script& script) {
    // The whole table below is built before the mode is known, so this number goes into the level
    // and the boss sortie even when the script asks for "endless".
    const int index = int(script.getNumber(1));
    const std::pair<const char*, Sortie> sorties[] = {
        {"level", Sortie::level(index)}, {"boss", Sortie::boss(index)},
        {"endless", Sortie::endless()},  {"activity", Sortie::activity()},
        {"ranked", Sortie::ranked()},    {"live", Sortie::live()}};
    for (const auto& [name, sortie] : sorties) {
        if (script.getText(0) != name) continue;
        // Asked only once the mode is known, so a misspelt mode is reported as such even during a
        // battle.
        if (zok::GameLayer::getCurrent()) return script.fail("a battle is under way");
        prepareSortie(sortie);
        the<cc::GameStateManager>().setGameState(zok::kGameState, false, nullptr);
        return script.runFrames(1);
    }
    // Reached only when no name matched, as each match returns.
    script.fail("there is no mode " + script.getText(0));
}

// "take bomb": for the next sortie.
void takeProp(Script& script) {
    const char* const props[] = {"power", "superpower", "life", "bomb", "shield"};
    for (int prop = 0; prop < int(std::size(props)); ++prop) {
        // The place in the list is the number handed on, so "bomb" gives 3. Another order of the
        // names would choose other props.
        if (script.getText(0) == props[prop]) return player().setPropType(prop, true);
    }
    script.fail("there is no prop " + script.getText(0));
}

// Until the battle ends, a pop-up opens or the frames are over.
void fly(Script& script) {
    if (!zok::GameLayer::getCurrent()) return script.fail("there is no battle");
    Pilot pilot;
    // The end is looked for before each frame, so a battle that is already done is not steered at
    // all.
    for (int left = int(script.getNumber(0)); left > 0 && !Pilot::isDone(); --left) {
        pilot.steer();
        script.runFramesUnseen(1);
    }
    script.runFrames(1);  // for a picture
}

void expectBattle(Script& script) {
    const zok::GameLayer* layer = zok::GameLayer::getCurrent();
    zok::Player* plane = zok::GameLayer::currentPlayer();
    // The order counts: the layer is touched only when there is a plane, and a plane that has died
    // is "running" until the layer has ended.
    const char* state = !plane               ? "none"
                        : !layer->hasEnded() ? "running"
                        : plane->hasDie()    ? "lost"
                                             : "won";
    expectText(script, state, script.getText(0));
}

// The second text names the arguments, which are counted from 0: in "sortie boss 3" the text 0 is
// "boss" and the number 1 is 3.
const Steps kSteps{
    {"sortie", "MODE NUMBER", beginSortie},
    {"take", "PROP", takeProp},
    {"fly", "FRAMES", fly},
    {"expect battle", "STATE", expectBattle},
};

}  // namespace
