// The ways into a live match, by touches alone. Each of these steps is made of others.

#include "tests/steps/Steps.h"

namespace {

// Coins, and 10 jewels.
const std::map<std::string, std::string> kStakes = {
    {"1000", "bt1"}, {"3000", "bt2"}, {"10000", "bt3"}, {"10", "bt4"}};

// From the main menu to where the matches are.
void enterHub(Script& script) {
    // Each tap needs the form before it, so the steps wait for the form by name and then 30 frames
    // more.
    perform(script, {"calm", "tab 4", "tap events/bt3", "until form newpvpzjm 10", "wait 30"});
}

// The way that all kinds of match share. Only the last button differs: "bt1" to search, "bt2" to
// open a room, "bt3" to visit one.
void chooseKind(Script& script, const std::string& button) {
    perform(script,
            {"tap newpvpzjm/or10", "until form pvpjieshao 5", "wait 30", "tap pvpjieshao/bt1",
             "until form pvp_1v1 5", "wait 30", "tap pvp_1v1/" + button, "wait 40"});
}

void chooseStake(Script& script) {
    // Compared as text, not as a number, so "1000" is found and "01000" is not.
    const auto stake = kStakes.find(script.getText(0));
    if (stake == kStakes.end()) return script.fail("there is no such stake");
    perform(script, {"tap pvp_yz/" + stake->second, "until form newpvp1 5"});
}

void searchMatch(Script& script) {
    chooseKind(script, "bt1");
    // Reads argument 0 of the step that calls it, so the stake must stay the first argument of
    // each such step.
    chooseStake(script);
}

void openRoom(Script& script) {
    chooseKind(script, "bt2");
    chooseStake(script);
}

void visitRoom(Script& script) {
    chooseKind(script, "bt3");
    perform(script, {"type pvp_room/or7 " + script.getText(0), "tap pvp_room/bt1"});
}

void enterChat(Script& script) {
    perform(script, {"tap newpvpzjm/chat", "wait 60", "expect hidden legion/or26"});
}

void challenge(Script& script) {
    // Taps inside the chat, so "chat" has to come before this step.
    perform(script, {"tap chat_room/bt1", "wait 40"});
    chooseStake(script);
}

const Steps kSteps{
    {"hub", "", enterHub},       {"search", "STAKE", searchMatch},
    {"room", "STAKE", openRoom}, {"visit", "ROOM", visitRoom},
    {"chat", "", enterChat},     {"challenge", "STAKE", challenge},
};

}  // namespace
