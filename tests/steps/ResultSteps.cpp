// Steps that bring a battle to its end, and that ask what the host has been told.

#include <fstream>

#include "engine/scene/Director.h"
#include "engine/service/Files.h"
#include "engine/service/Settings.h"
#include "game/layer/GameLayer.h"
#include "game/layer/GameManager.h"
#include "nodes/models/Player.h"
#include "player/GameData.h"
#include "tests/steps/Steps.h"
#include "tests/support/Shot.h"
#include "zokCore/component/UIManager.h"

namespace {

constexpr int kLongestEnd = 3600;  // frames

// Until a form has come. The battle counts as many enemies and bosses as the step says.
template <bool wins>
void endBattle(Script& script) {
    zok::GameLayer* battle = zok::GameLayer::getCurrent();
    if (!battle) return script.fail("there is no battle");
    // The menu that fades out settles all coins that wait as it goes, also those of this battle.
    runFramesUntil(script, kLongestEnd, [] { return !Director::get().isInTransition(); });
    const auto count = [&] {
        player().battleKillCount = int(script.getNumber(0));
        player().bossesKilled = int(script.getNumber(1));
    };
    count();
    if (wins) battle->declareVictory();
    // A trial flight ends without a form, and its battle goes.
    const auto goesOn = [=] {
        return zok::GameLayer::getCurrent() == battle && !forms().isPopUpFormExit();
    };
    for (int frame = 0; frame < kLongestEnd && goesOn(); ++frame) {
        zok::Player* plane = battle->getPlayer();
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

// The cursor of the coin wheel waits there for the tap.
void holdWheel(Script& script) {
    Node* form = findForm("win1");
    Node* cursor = form ? findNamed(form, "Sprite_cursor") : nullptr;
    if (!cursor) return script.fail("there is no wheel");
    cursor->stopAllActions();
    cursor->setRotation(float(script.getNumber(0)));
}

// Since the last start.
void expectCalls(Script& script) {
    std::ifstream calls(engine::Files::get().writablePath() + "host-calls.txt");
    int count = 0;
    for (std::string call; std::getline(calls, call);) {
        count += call.find(script.getTextFrom(1)) != std::string::npos;
    }
    expectText(script, std::to_string(count), script.getText(0));
}

const Steps kSteps{
    {"win", "ENEMIES BOSSES", endBattle<true>},
    {"crash", "ENEMIES BOSSES", endBattle<false>},
    {"wheel at", "DEGREES", holdWheel},
    {"expect clock", "STATE", expectClock},
    {"expect calls", "N TEXT...", expectCalls},
    {"setting", "NAME VALUE",
     [](Script& script) { engine::changeSetting(script.getText(0), script.getText(1)); }},
};

}  // namespace
