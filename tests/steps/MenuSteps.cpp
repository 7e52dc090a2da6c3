// Steps that lead into the main menu, turn its pages and follow tutorials.

#include "core/gameStateM.h"
#include "engine/scene/Director.h"
#include "tests/steps/Steps.h"
#include "tests/support/ShownForms.h"
#include "zokCore/component/UIManager.h"
#include "zokCore/component/teach/TeachManager.h"
#include "zokCore/component/teach/TeachStep.h"
#include "zokCore/component/teach/UITeachLayerBase.h"
#include "zokCore/component/ui/UIDynamicCheckBoxGroup.h"

namespace {

// Counted in frames, 20 seconds at 60 frames a second. runUntil() gives up after this many.
constexpr int kLongestWait = 1200;
constexpr int kTurningFrames = 40;
// findHole() reports nothing for a step younger than this, so followHand() doesn't tap in vain.
constexpr int kDeafFrames = 61;  // of a tutorial's step

// The condition is asked before the first frame, so one that holds already costs no waiting, and
// once more after the loop, so one that comes with the last frame still counts. The frame at the
// end runs after the answer has been taken: a caller that needs the condition afterwards must ask
// again.
template <class Condition>
bool runUntil(Script& script, const Condition& holds, const std::string& otherwise) {
    for (int frame = 0; frame < kLongestWait && !holds(); ++frame) script.runFramesUnseen(1);
    const bool hasCome = holds();
    if (!hasCome) script.fail(otherwise);
    script.runFrames(1);  // for a picture
    return hasCome;
}

// The form alone is not enough. The transition must be over too, or the next step would act in the
// middle of it.
bool waitForScene(Script& script, const std::string& form) {
    return runUntil(
        script, [&] { return findForm(form) && !Director::get().isInTransition(); },
        "\"" + form + "\" does not come");
}

void dropPopUps(Script& script) {
    removeAllPopUps();
    script.runFrames(1);
}

// Pop-ups go before the tap, so that none lies over the button of the cover.
void enterMenu(Script& script) {
    if (!waitForScene(script, "cover")) return;
    dropPopUps(script);
    tapInWorld(script, findControl(script, "cover/bt2")->convertToWorldSpace({}));
    waitForScene(script, "interface");
}

// Null also when the control is of another type, so callers check before they use it.
cc::UIDynamicCheckBoxGroup* findTabs(Script& script) {
    return dynamic_cast<cc::UIDynamicCheckBoxGroup*>(findControl(script, "interface/or5"));
}

void tapTab(Script& script) {
    const cc::UIDynamicCheckBoxGroup* tabs = findTabs(script);
    if (!tabs) return;
    // The selected one is wider, but every tab covers the middle of its fifth of the bar.
    const Rect bar = tabs->getTouchRectInWorldTransform();
    // Tab 2 gives (2 + 0.5) / 5 = 0.5, the middle of the bar; tabs 0 and 4 give 0.1 and 0.9.
    const float share = (float(script.getNumber(0)) + 0.5f) / 5;
    tapInWorld(script, {bar.minX() + bar.size.width * share, bar.midY()});
    script.runFrames(kTurningFrames);
}

void expectPage(Script& script) {
    if (const auto* tabs = findTabs(script)) {
        expectText(script, std::to_string(tabs->getCurLayerIndex()), script.getText(0));
    }
}

// While nothing runs the index is not looked at, so "until tutorial none" waits for the end of a
// tutorial.
std::string runningTutorial() {
    return tutorials().isRunning() ? std::to_string(tutorials().teachIndex()) : "none";
}

void waitForTutorial(Script& script) {
    runUntil(
        script, [&] { return runningTutorial() == script.getText(0); }, "it does not come to that");
}

// Null until the step shows where to tap, and hears taps.
const Node* findHole() {
    const cc::UITeachLayerBase* layer = tutorials().teachLayer();
    if (!layer || layer->stepFrames() < kDeafFrames) return nullptr;
    const Node* hole = layer->stencilNode()->getChildByTag(cc::TeachStep::kShape);
    return hole && hole->isVisible() ? hole : nullptr;
}

void followHand(Script& script) {
    // runUntil() runs one more frame after the hole has come, in which it may go again. Hence the
    // second question, which leaves without a failure.
    if (!runUntil(script, findHole, "no tutorial shows where to tap") || !findHole()) return;
    if (script.getArgumentCount() > 0) script.saveShot(script.getText(0));
    tapInWorld(script, findHole()->convertToWorldSpace({}));
    script.runFrames(2);
    // A step that follows is only a few frames old here, below kDeafFrames, so a hole that is
    // found belongs to the step that was tapped.
    if (findHole()) script.fail("the step stays");
}

// "follow" has two rows because its picture is optional; followHand() tells them apart by the
// number of arguments.
const Steps kSteps{
    {"menu", "", enterMenu},
    {"until scene", "FORM", [](Script& script) { waitForScene(script, script.getText(0)); }},
    {"result", "LEVEL", [](Script& script) { zok::lastResult().level = int(script.getNumber(0)); }},
    {"dismiss", "", dropPopUps},
    {"tab", "N", tapTab},
    {"expect page", "N", expectPage},
    {"tutorial", "N",
     [](Script& script) { tutorials().runTeachByIndex(int(script.getNumber(0))); }},
    {"follow", "", followHand},
    {"follow", "SHOT", followHand},
    {"until tutorial", "N", waitForTutorial},
    {"expect tutorial", "N",
     [](Script& script) { expectText(script, runningTutorial(), script.getText(0)); }},
};

}  // namespace
