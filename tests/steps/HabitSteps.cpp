// What a player does again and again, by touches alone. Each of these steps is made of others.

#include <cstdlib>
#include <map>

#include "player/ECOManager.h"
#include "tests/steps/Steps.h"
#include "tests/support/ShownForms.h"
#include "zokCore/component/UIManager.h"
#include "zokCore/component/ui/UICheckBox.h"
#include "zokCore/component/ui/UILabelBase.h"

namespace {

// The map is silent for longest while the stars of a won level fly.
constexpr int kQuietFrames = 320;

// Pop-ups that come unasked, and the button that sends each away.
const std::map<std::string, std::string> kRefusals = {
    {"ads", "bt1"},        {"pvptanban", "close"}, {"appraise", "bt1"},  {"boxtip", "bt1"},
    {"luckybox1", "or46"}, {"newplayer", "bt2"},   {"recommend", "or4"}, {"vipzuan", "bt1"},
};

// False when what lies on top is no offer.
bool declineOffer(Script& script) {
    const auto refusal = kRefusals.find(topFormName());
    if (refusal == kRefusals.end()) return false;
    const auto& [form, button] = *refusal;
    script.perform("wait 30");
    if (forms().getTopPopUpForm() != findForm(form)) return true;  // it has its turn later
    perform(script, {"tap " + form + "/" + button, "wait 30", "expect no " + form});
    return true;
}

void declineOffers(Script& script) {
    for (int quiet = 0; quiet < kQuietFrames && !script.hasFailed(); ++quiet) {
        script.runFramesUnseen(1);
        if (declineOffer(script) || findForm("tan_tips1")) quiet = 0;
    }
}

// From the preparation into the battle, without props. The first box unticks all others.
void launch(Script& script) {
    for (const char* name : {"bt16", "bt6", "bt7", "bt8", "bt9", "bt10"}) {
        const std::string box = std::string("gamein/") + name;
        const auto* found = dynamic_cast<cc::UICheckBox*>(findControl(script, box));
        if (found && found->isChecked()) script.perform("tap " + box);
    }
    perform(script, {"tap gamein/bt11", "wait 5"});
    declineOffer(script);
    script.perform("until scene battle_ui");
}

// To the end of the battle. Who is shot down watches a video to go on.
void fight(Script& script) {
    perform(script, {"fly 20000", "wait 120"});
    if (!findForm("saveme")) return;
    perform(script, {"tap saveme/or3", "until no saveme 200", "wait 5", "fly 20000"});
}

// From a victory back to the map. What it shows is the player's already, and is not paid again.
void collect(Script& script) {
    perform(script, {"until form win1 900", "wait 120"});
    declineOffer(script);
    const auto* total = dynamic_cast<cc::UILabelBase*>(findControl(script, "win1/tb9"));
    if (!total) return;
    if (money().getTempCoinNum() < std::atoi(total->getString().c_str())) {
        return script.fail("the coins are not paid");
    }
    const bool isShort = findControl(script, "win1/or20")->isVisible();
    perform(script, {"note", isShort ? "tap win1/or20" : "tap win1/or16", "wait 5",
                     "expect unchanged allCoins"});
    declineOffer(script);
    script.perform("until scene interface");
}

// "upgrade fire damage damage": from any page of the main menu to the hangar, and back to the map.
void upgrade(Script& script) {
    const std::map<std::string, std::string> buttons = {
        {"fire", "bt3"}, {"damage", "bt4"}, {"dodge", "bt5"}};
    perform(script, {"tab 1", "tap plane1/bt21", "wait 30"});
    for (size_t i = 0; i < script.getArgumentCount(); ++i) {
        const auto button = buttons.find(script.getText(i));
        if (button == buttons.end()) return script.fail("there is no " + script.getText(i));
        perform(script, {"tap level_t_2/" + button->second, "wait 40"});
    }
    perform(script, {"tap level_t_2/bt2", "wait 10", "tab 2"});
}

void clearLevel(Script& script) {
    const std::string level = script.getText(0);
    perform(script,
            {"level " + level, "launch", "fly 260", "shot level-" + level, "fight", "collect",
             "decline", "expect level " + std::to_string(int(script.getNumber(0)) + 1)});
}

const Steps kSteps{
    {"decline", "", declineOffers}, {"launch", "", launch},         {"fight", "", fight},
    {"collect", "", collect},       {"clear", "LEVEL", clearLevel}, {"upgrade", "WHAT...", upgrade},
};

}  // namespace
