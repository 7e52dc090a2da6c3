// A player who never stops: battles of every kind, each reached and left through the menus.

#include <GLES2/gl2.h>

#include <sstream>

#include "engine/base/Log.h"
#include "engine/scene/Director.h"
#include "tests/steps/Steps.h"
#include "zokCore/component/UIManager.h"

namespace {

// Steps, with ";" between them. "$" stands for a level, another one each time.
const std::string kToLevel = "tab 2; level $; tap gamein/bt11; until scene battle_ui; ";
const std::string kToBoss =
    "tab 4; tap events/bt2; wait 30; turn bosses; tap boss/bt10; wait 30; tap gamein/bt11;"
    "until scene battle_ui; ";
const std::string kToHub = "tab 4; tap events/bt3; until form newpvpzjm 10; wait 30; dismiss above newpvpzjm; ";
const std::string kToLiveMatch = kToHub +
    "tap newpvpzjm/or10; wait 30; tap pvpjieshao/bt1; wait 30; tap pvp_1v1/bt1; wait 40;"
    "tap pvp_yz/bt1; until form battle_ui 2400; wait 60; ";
const std::string kFightToTheEnd = "fly 300; fly 300; fly 300; fly 30000";

struct Outing {
    std::string battle;
    const char* visit;  // afterwards
};

const char* const kHangar = "tab 1; tap plane1/bt21; wait 40; tap level_t_2/bt2; wait 30";
const char* const kMergeGame =
    "tab 2; tap battle/bt7; wait 60; dismiss above wingman; tap wingman/or20; tap wingman/or20;"
    "tap wingman/or12; wait 300; dismiss above wingman; key back; until no wingman 30";
const char* const kShop = "tab 0; wait 30; reveal shop1/or84; tap shop1/or84; until form get_ban 300; wait 40";

const Outing kRound[] = {
    {kToLevel + kFightToTheEnd, kHangar},
    {kToLevel + "fly 600; crash 9 0; tap saveme/or2; wait 5; fly 300; crash 20 0", kShop},
    {kToBoss + kFightToTheEnd, kMergeGame},
    {"tab 4; tap events/bt1; wait 30; tap gamein/bt11; until scene battle_ui; fly 900; fly 900;"
     "crash 50 0", "tab 4; tap events/or46; wait 20; tap boxdaoshu/or49; wait 5"},
    {kToHub + "tap newpvpzjm/or9; wait 30; tap pvp_zhu/bt1; wait 40; tap gamein/bt11; until form battle_ui 900;" +
         kFightToTheEnd, kHangar},
    {kToLevel + "fly 600; tap battle_ui/bt1; wait 30; tap pause/bt2", kShop},
    {"host strength weak; " + kToLiveMatch + kFightToTheEnd, kMergeGame},
    {kToBoss + "fly 900; crash 9 0", kHangar},
    {"host strength strong; " + kToLiveMatch + kFightToTheEnd, "later 86400; wait 5; tab 4; tap events/or46; until form endlesbox 5; wait 240"},
    {kToLevel + kFightToTheEnd, "tab 2"},
};

// Where a player taps who wants to get back to the menu. Other forms go by themselves.
const std::pair<const char*, const char*> kWaysOn[] = {
    {"saveme", "bt1"},    {"savemezuan", "bt1"}, {"sssupport", "bt1"},  {"lose", "or13"},
    {"win1", "or16"},     {"luckybox1", "or46"}, {"getitem", "bt1"},    {"bosswin", "or2"},
    {"bosslose", "or4"},  {"endleswin1", "or9"}, {"pvp_end", "or27"},   {"pvpdate", "or4"},
    {"pvp_updown", "or6"}, {"pvp_xiang1", "or8"}, {"newpvpwin", "bt1"}, {"newpvplose", "bt1"},
};

int battlesPlayed = 0;

// A frame is drawn after each step.
bool performAll(Script& script, const std::string& steps) {
    constexpr int kLevels = 250, kStride = 37;
    const int level = 5 + battlesPlayed * kStride % kLevels;
    std::istringstream lines(steps);
    for (std::string line; std::getline(lines, line, ';');) {
        if (line.back() == '$') line.replace(line.size() - 1, 1, std::to_string(level));
        if (!script.perform(line)) {
            engine::log("in battle %d, at:%s", battlesPlayed + 1, line.c_str());
            script.saveShot("failed");
            return false;
        }
        script.runFrameDrawn();
        glFinish();  // without a display nobody else waits for the picture
    }
    return true;
}

bool returnToMenu(Script& script) {
    constexpr int kMostTries = 60;
    for (int tries = 0; tries < kMostTries; ++tries) {
        if (findForm("interface")) return performAll(script, "until scene interface; wait 60; calm");
        const cc::UIBase* top = forms().getTopPopUpForm();
        for (const auto& [form, control] : kWaysOn) {
            if (!top || top->getFormName() != form) continue;
            const cc::UIBase* button = findControl(script, std::string(form) + "/" + control);
            if (!button) return false;
            const Rect box = button->getTouchRectInWorldTransform();
            script.tap({box.midX(), Director::get().getVisibleSize().height - box.midY()});
            break;
        }
        performAll(script, "wait 45");
    }
    return performAll(script, "expect form interface");
}

// "soak 20 3": twenty battles, of the first three kinds in turn.
void soak(Script& script) {
    const auto kinds = size_t(script.getNumber(1));
    if (kinds < 1 || kinds > std::size(kRound)) return script.fail("there are not so many kinds");
    for (int left = int(script.getNumber(0)); left > 0; --left, ++battlesPlayed) {
        const Outing& outing = kRound[size_t(battlesPlayed) % kinds];
        if (!performAll(script, outing.battle) || !returnToMenu(script)) return;
        if (!performAll(script, outing.visit) || !performAll(script, "calm")) return;
    }
}

// To one that has not been fought today.
void turnBosses(Script& script) {
    const Node* back = findControl(script, "boss/bt1");
    while (back && back->isVisible() && script.perform("tap boss/bt1")) continue;
    for (int turns = battlesPlayed * 7 % 33; turns > 0; --turns) script.perform("tap boss/bt3");
}

void dismissAbove(Script& script) {
    if (!script.perform("expect form " + script.getText(0))) return;
    while (forms().getTopPopUpForm() != findForm(script.getText(0))) forms().removePopUpForm();
    script.runFrames(1);
}

const Steps kSteps{
    {"soak", "BATTLES KINDS", soak},
    {"turn bosses", "", turnBosses},
    {"dismiss above", "FORM", dismissAbove},
};

}  // namespace
