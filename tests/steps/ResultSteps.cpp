// Steps that bring a battle to its end, and that ask what the host has been told.

#include <fstream>

#include "engine/scene/Director.h"
#include "engine/service/Files.h"
#include "engine/service/Settings.h"
#include "engine/text/Label.h"
#include "game/layer/GameLayer.h"
#include "game/layer/GameManager.h"
#include "nodes/models/Player.h"
#include "player/GameData.h"
#include "tests/steps/Steps.h"
#include "tests/support/Shot.h"
#include "zokCore/component/UIManager.h"

namespace {

constexpr int kLongestEnd = 3600;  // frames

// Until a form has come, or the battle has gone, as a trial flight does. It counts as many enemies
// and bosses as the step says.
template <bool wins>
void endBattle(Script& script) {
    // The menu that fades out settles all coins that wait as it goes, also those of this battle.
    runFramesUntil(script, kLongestEnd, [] { return !Director::get().isInTransition(); });
    if (!zok::GameLayer::getCurrent()) return script.fail("there is no battle");
    const auto count = [&] {
        player().battleKillCount = int(script.getNumber(0));
        player().bossesKilled = int(script.getNumber(1));
    };
    count();
    if (wins) zok::GameLayer::getCurrent()->declareVictory();
    for (int frame = 0; frame < kLongestEnd && !forms().isPopUpFormExit(); ++frame) {
        if (!zok::GameLayer::getCurrent()) return;
        zok::Player* plane = zok::GameLayer::currentPlayer();
        if (!wins && plane && !plane->hasDie()) shootAt(*plane);
        count();
        script.runFrames(1);
    }
    script.runFrames(20);
}

void expectClock(Script& script) {
    expectText(script, zok::battleClock().isPaused() ? "stopped" : "running", script.getText(0));
}

Node* findNamed(Node* node, const std::string& name) {
    if (node->getName() == name) return node;
    for (const auto& child : node->getChildren()) {
        if (Node* found = findNamed(&*child, name)) return found;
    }
    return nullptr;
}

Node* findOnWheel(Script& script, const std::string& name) {
    Node* form = findForm("win1");
    Node* part = form ? findNamed(form, name) : nullptr;
    if (!part) script.fail("there is no wheel");
    return part;
}

// The cursor of the coin wheel waits there for the tap.
void holdWheel(Script& script) {
    Node* cursor = findOnWheel(script, "Sprite_cursor");
    if (!cursor) return;
    cursor->stopAllActions();
    cursor->setRotation(float(script.getNumber(0)));
}

void expectWheel(Script& script) {
    const auto* coins = dynamic_cast<engine::Label*>(findOnWheel(script, "AtlasLabel_num"));
    if (coins) expectText(script, coins->getString(), script.getText(0));
}

void expectCalls(Script& script) {
    expectText(script, std::to_string(countCalls(script.getTextFrom(1))), script.getText(0));
}

const Steps kSteps{
    {"win", "ENEMIES BOSSES", endBattle<true>},
    {"crash", "ENEMIES BOSSES", endBattle<false>},
    {"wheel at", "DEGREES", holdWheel},
    {"expect wheel", "COINS", expectWheel},
    {"expect clock", "STATE", expectClock},
    {"expect calls", "N TEXT...", expectCalls},
    {"setting", "NAME VALUE",
     [](Script& script) { engine::changeSetting(script.getText(0), script.getText(1)); }},
};

}  // namespace

int countCalls(const std::string& text) {
    std::ifstream calls(engine::Files::get().writablePath() + "host-calls.txt");
    int count = 0;
    for (std::string call; std::getline(calls, call);)
        count += call.find(text) != std::string::npos;
    return count;
}
