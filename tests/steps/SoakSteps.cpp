// A player who never stops: battles of every kind, each reached and left through the menus.

#include <GLES2/gl2.h>

#include <map>
#include <sstream>

#include "core/Constants.h"
#include "engine/base/Log.h"
#include "tests/steps/Steps.h"
#include "tests/support/ShownForms.h"
#include "zokCore/component/UIManager.h"

namespace {

// Steps, each ended by ";".
using Way = std::string;

const Way kStart = "wait 30; tap gamein/bt11; until form battle_ui 900; until scene battle_ui;";
// On a new day its gift opens there first.
const Way kToMap = "tab 2; wait 2; dismiss;";
// Ways are joined by +, so without its last ";" a way would run into the first step of the next.
// Those used here must be defined above, as strings of one file are initialised in order.
const Way kToLevel = kToMap + "next level;" + kStart;
const Way kToBoss = "tab 4; tap events/bt2; wait 30; next boss; tap boss/bt10;" + kStart;
const Way kToEndless = "tab 4; tap events/bt1;" + kStart;
// Closes what has opened over newpvpzjm, but keeps that form itself.
const Way kToHub = "tab 4; tap events/bt3; wait 40; dismiss above newpvpzjm;";
const Way kToRankedMatch = kToHub + "tap newpvpzjm/or9; wait 30; tap pvp_zhu/bt1;" + kStart;
const Way kToLiveMatch = kToHub +
                         "tap newpvpzjm/or10; wait 30; tap pvpjieshao/bt1; wait 30;"
                         "tap pvp_1v1/bt1; wait 40; tap pvp_yz/bt1; until form battle_ui 2400;"
                         "wait 60;";

const Way kFight = "fly 300; fly 300; fly 300; fly 30000;";
const Way kUseProps =
    "fly 240; tap battle_ui/or6; fly 60; tap battle_ui/or7; wait 200; tap battle_ui/or16; fly 100;";
// "crash" sets the number of enemies rather than adding to it, so the battle ends with 20, not 29.
const Way kDieTwice = "crash 9 0; tap saveme/or2; wait 5; fly 300; crash 20 0;";
const Way kPauseAndQuit =
    "fly 300; tap battle_ui/bt1; wait 30; tap pause/or7; wait 240; fly 300; tap battle_ui/bt1;"
    "wait 30; tap pause/bt2;";

const Way kHangar = "tab 1; tap plane1/bt21; wait 40; tap level_t_2/bt2; wait 30;";
const Way kShop =
    "tab 0; wait 30; reveal shop1/or84; tap shop1/or84; until form get_ban 300; wait 40;";
const Way kMergeGame =
    kToMap +
    "tap battle/bt7; wait 60; dismiss above wingman; tap wingman/or20; tap wingman/or20;"
    "tap wingman/or12; wait 300; dismiss above wingman; key back; until no wingman 30;";
const Way kUnlockBox = "tab 4; tap events/or46; wait 20; tap boxdaoshu/or49; wait 5;";
// Counts on kUnlockBox, which comes in the fourth outing while this comes in the ninth. A soak of
// fewer than nine kinds doesn't get here.
const Way kOpenBoxNextDay =
    "later 86400; wait 5; tab 4; tap events/or46; until form endlesbox 5; wait 240;";

// soak() returns to the menu between the two ways, so both can start from its tabs. Kinds are
// taken from the top, so the order decides what a short round covers.
const struct Outing {
    Way battle, visitAfterwards;
} kRound[] = {
    {kToLevel + kFight, kHangar},
    {kToLevel + kUseProps + kDieTwice, kShop},
    {kToBoss + kFight, kMergeGame},
    {kToEndless + "fly 900; fly 900; crash 50 0;", kUnlockBox},
    {kToRankedMatch + kFight, kHangar},
    {kToLevel + kPauseAndQuit, kShop},
    {"host strength weak;" + kToLiveMatch + kFight, kMergeGame},
    {kToBoss + "fly 600; crash 9 0;", kHangar},
    {"host strength strong;" + kToLiveMatch + kFight, kOpenBoxNextDay},
    {kToLevel + kFight, ""},
};

// What a player taps to get from a battle back to the menu. Other forms go by themselves.
const std::map<std::string, std::string> kWaysOn = {
    {"saveme", "bt1"},     {"savemezuan", "bt1"}, {"sssupport", "bt1"}, {"lose", "or13"},
    {"win1", "or16"},      {"luckybox1", "or46"}, {"getitem", "bt1"},   {"bosswin", "or2"},
    {"bosslose", "or4"},   {"endleswin1", "or9"}, {"pvp_end", "or27"},  {"pvpdate", "or4"},
    {"pvp_updown", "or6"}, {"pvp_xiang1", "or8"}, {"newpvpwin", "bt1"}, {"newpvplose", "bt1"},
};

// Counts finished outings and goes on from one "soak" step to the next, so a second one continues
// the round. chooseNextLevel() derives its level from it.
int battlesPlayed = 0;

// Draws a frame after each step.
bool go(Script& script, const Way& way) {
    std::istringstream steps(way);
    for (std::string step; std::getline(steps, step, ';');) {
        script.perform(step);
        // The first failed step ends the way, as the later ones build on the screen it should have
        // reached. The log adds 1 because the current battle isn't counted yet.
        if (script.hasFailed()) {
            engine::log("that was \"%s\" around battle %d", step.c_str(), battlesPlayed + 1);
            return false;
        }
        script.runFrameDrawn();
        glFinish();  // without a display nobody else waits for the picture
    }
    return true;
}

// Also where the button is yet to come, or will not.
void tapWayOn(Script& script) {
    const auto way = kWaysOn.find(topFormName());
    // A form that isn't listed gets no tap; returnToMenu() waits and looks again.
    if (way == kWaysOn.end()) return;
    const cc::UIBase* button = findControl(script, way->first + "/" + way->second);
    if (button) tapInWorld(script, middleOf(*button));
}

bool returnToMenu(Script& script) {
    constexpr int kMostTries = 60;
    // The form on top is looked up anew in each try, so the results of a battle may come in any
    // order and number.
    for (int tries = 0; tries < kMostTries && !findForm("interface"); ++tries) {
        tapWayOn(script);
        if (!go(script, "wait 45;")) return false;
    }
    // Running out of tries is no failure in itself; it becomes one here, where the menu is
    // expected.
    return go(script, "expect form interface; until scene interface; wait 60; calm;");
}

// "soak 20 3": twenty battles, of the first three kinds in turn.
void soak(Script& script) {
    const int kinds = int(script.getNumber(1));
    // Also keeps the remainder in soak() from dividing by 0 and the index within kRound.
    if (kinds < 1 || kinds > int(std::size(kRound))) return script.fail("no such number of kinds");
    for (int left = int(script.getNumber(0)); left > 0; --left, ++battlesPlayed) {
        // With 3 kinds the battles 0, 1, 2, 3 take the rows 0, 1, 2, 0.
        const Outing& outing = kRound[battlesPlayed % kinds];
        if (!go(script, outing.battle) || !returnToMenu(script)) return;
        if (!go(script, outing.visitAfterwards + "calm;")) return;
    }
}

// All over the map, but for the first levels, which know no defeat.
void chooseNextLevel(Script& script) {
    constexpr int kFirst = 5, kLevels = 250, kStride = 37;
    // The remainder is taken before kFirst is added: battle 0 gives level 5, battle 1 gives 42,
    // battle 7 gives 5 + 259 % 250 = 14. 37 and 250 have no common factor, so all levels from 5 to
    // 254 come once before one returns.
    script.perform("level " + std::to_string(kFirst + battlesPlayed * kStride % kLevels));
}

// Each can be fought once a day in each difficulty.
void chooseNextBoss(Script& script) {
    // The stride reaches all bosses as long as 7 doesn't divide their number.
    constexpr int kBosses = zok::kBossCount, kStride = 7;
    static int fought = 0;
    // Goes back until the button hides, so that the turns below count from a known end of the row.
    const Node* back = findControl(script, "boss/bt1");
    while (!script.hasFailed() && back->isVisible()) script.perform("tap boss/bt1");
    // Must precede the next line, which raises the count. That line adds one turn of difficulty
    // for each full round of bosses.
    for (int turns = fought * kStride % kBosses; turns > 0; --turns) script.perform("tap boss/bt3");
    for (int turns = fought++ / kBosses; turns > 0; --turns) script.perform("tap boss/bt4");
}

void dismissAbove(Script& script) {
    const cc::UIBase* form = forms().findPopUp(script.getText(0));
    // Without this the loop below would have no form to stop at.
    if (!form) return script.fail("the pop-up is not open");
    while (forms().getTopPopUpForm() != form) forms().removePopUpForm();
    script.runFrames(1);
}

// The last three serve the ways above, which reach them by name through perform().
const Steps kSteps{
    {"soak", "BATTLES KINDS", soak},
    {"next level", "", chooseNextLevel},
    {"next boss", "", chooseNextBoss},
    {"dismiss above", "FORM", dismissAbove},
};

}  // namespace
