/*
 * Explores the game by replaying lists of script steps, and compares one tap on a button with
 * several quick ones. The list of ways starts with fixed beginnings and grows whenever a tap or a
 * scroll shows a target whose name is not in tapped_. Every replay goes through go, which first
 * restores the saved state, the time and the random seeds, so that two outcomes can differ only by
 * the taps, or by what the host remembers. Faults are logged as they are found and counted, and
 * the script fails at the end of play.
 */
#include "tests/steps/Sweep.h"

#include <algorithm>
#include <cstdlib>
#include <sstream>

#include "core/gameStateM.h"
#include "core/startup/scene/MainMenuScene.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/scene/Director.h"
#include "game/uiform/front/FormMainMenuUI.h"
#include "tests/support/Sortie.h"
#include "zokCore/component/UIManager.h"
#include "zokCore/component/ui/UIDynamicCheckBoxGroup.h"

using cc::UIBase;

namespace {

// From the map of the main menu.
const char* const kBeginnings[] = {
    "wait 60;",
    "tab 0; wait 60;",
    "tab 1; wait 60;",
    "tab 3; wait 60;",
    "tab 4; wait 60;",
    "sortie level 25; wait 90; win 30 1; wait 60;",
    "sortie level 25; wait 90; crash 30 0; wait 60;",
    "sortie boss 3; wait 90; win 30 1; wait 60;",
    "sortie boss 3; wait 90; crash 30 0; wait 60;",
    "sortie endless 0; wait 90; crash 30 0; wait 60;",
    "sortie activity 0; wait 90; crash 30 0; wait 60;",
    "sortie ranked 0; wait 90; crash 30 0; wait 60;",
    "sortie live 0; wait 90; crash 30 0; wait 60;",
};

// Shows the next buttons of a list, if there is one.
const char* const kScroll = "drag 240 620 240 260 15; wait 60;";
// The leading semicolon ends the "tap X Y" before it, since go splits a way at semicolons.
const char* const kUntilFormsRest = "; wait 150;";

// From the first tap on.
constexpr int kWatchedFrames = 200;
// Both ends are possible. Even four taps at the longest pause begin their last press at frame 42,
// which leaves most of the watched frames for its effects.
constexpr int kShortestPause = 6, kLongestPause = 14;

// The screen with its page, and what is open on it. A notice goes by itself.
std::string describePlace() {
    // The text serves only for comparing: the form's name, the number of the tab where there are
    // tabs, then the open pop-ups in the order of the parent's children.
    const UIBase* screen = forms().getRunningForm(0);
    std::string place = screen ? screen->getFormName() : "no form";
    const auto* tabs = zok::FormMainMenuUI::findTabs();
    if (tabs) place += std::to_string(tabs->getCurLayerIndex());
    if (!forms().isPopUpFormExit()) return place;
    for (const auto& child : forms().getTopPopUpForm()->getParent()->getChildren()) {
        const auto* popUp = dynamic_cast<const UIBase*>(&*child);
        if (!popUp || !forms().isPopUp(popUp) || popUp->getFormName() == "tan_tips1") continue;
        place += ", " + popUp->getFormName();
    }
    return place;
}

// As scripts have it.
std::string placeOf(const Target& target) {
    // Scripts count the height from the top, the world from the bottom: in a view 800 high, a
    // target at y 200 is written as 600.
    const float height = Director::get().getVisibleSize().height;
    return engine::formatText("%.0f %.0f", target.place.x, height - target.place.y);
}

}  // namespace

// Takes a random way each time, so the seed decides which places a short run gets to see.
void Sweep::play(int places) {
    ways_.assign(std::begin(kBeginnings), std::end(kBeginnings));
    for (; places > 0 && !ways_.empty() && !script_.hasFailed(); --places) {
        std::swap(ways_[random_() % ways_.size()], ways_.back());
        // The way is taken out of the list before it is used, because sweep and judge append to
        // ways_, and that may move its elements in memory.
        const Way way = std::move(ways_.back());
        ways_.pop_back();
        sweep(way);
    }
    engine::log("the sweep has tapped %zu buttons; %zu ways are left", tapped_.size(),
                ways_.size());
    if (faults_ > 0) script_.fail(std::to_string(faults_) + " quick taps did what nobody had seen");
}

// Buttons are told apart by name alone, so one that was met on another way is not judged again
// here.
void Sweep::sweep(const Way& way) {
    go(way);
    std::vector<Target> targets = findTargets();
    const auto isOld = [this](const Target& target) { return tapped_.count(target.name) > 0; };
    targets.erase(std::remove_if(targets.begin(), targets.end(), isOld), targets.end());
    // A button of "quit" would end the run.
    if (targets.empty() || forms().isPopUpFormExit("quit")) return;
    engine::log("the sweep comes to %s", describePlace().c_str());

    // All names are noted before the first is judged. Otherwise isAnythingNew would count the
    // neighbours on this same form as new and append ways that lead nowhere else.
    for (const Target& target : targets) tapped_.insert(target.name);
    for (const Target& target : targets) judge(way, target);
    go(way + kScroll);
    if (isAnythingNew()) ways_.push_back(way + kScroll);
}

// Compares one tap with two to four at a random pause. Both runs use the same pause, so they are
// watched at the same moments.
void Sweep::judge(const Way& way, const Target& target) {
    const int times = 2 + int(random_() % 3);
    const int pause = kShortestPause + int(random_() % (kLongestPause - kShortestPause + 1));
    const Outcome once = tap(way, target, 1, pause);
    // Has to come before the next tap: it looks at the screen as the single tap left it, and the
    // next go replaces that.
    if (isAnythingNew()) ways_.push_back(way + "tap " + placeOf(target) + kUntilFormsRest);
    // All taps are meant for a button that stays. But nobody pays real money twice at once.
    if (once.stays && once.payments == 0) return;

    const Outcome more = tap(way, target, times, pause);
    const std::string fault = describeFault(once, more);
    // The host remembers what has happened before, so one tap may do the same by now.
    if (fault.empty() || describeFault(tap(way, target, 1, pause), more).empty()) return;
    // Reached only if a fresh single tap still differs from the quick ones.
    ++faults_;
    engine::log("%s, tapped %d times every %d frames:%s\n    %s", target.name.c_str(), times, pause,
                fault.c_str(), (way + "tap " + placeOf(target)).c_str());
}

// Empty when more taps have done the same as one.
std::string Sweep::describeFault(const Outcome& once, const Outcome& more) {
    std::string fault;
    for (const auto& [name, amount] : once.purse) {
        // Only a loss counts, so quick taps that earn more are no fault. With 100 left after one
        // tap and 40 after three, the text gets "-60" and the name. Both purses must hold the same
        // names, as at() throws for a missing one.
        const int change = more.purse.at(name) - amount;
        if (change < 0) fault += " " + std::to_string(change) + " " + name;
    }
    if (more.payments > once.payments) fault += " another payment";
    if (more.place != once.place) fault += " " + more.place + " instead of " + once.place;
    return fault;
}

// Each time from the same state.
void Sweep::go(const Way& way) {
    // The order matters: the battle is left and open answers get their time before the state is
    // brought back, or they could still change it afterwards. The menu is created last, from the
    // restored state.
    leaveBattle();  // or whatever else is shown
    // The host may still have something to answer.
    script_.skipTime(60);
    script_.runFramesUnseen(2);
    // A negative step: if the sweep began at second 500 and it is now 740, time moves by -240, so
    // each replay starts at the same time.
    script_.skipTime(beginning_ - script_.getTime());
    start_.bringBack();
    zok::lastResult() = {};
    engine::seedRandom(1);
    std::srand(1);
    Director::get().replaceScene(zok::MainMenuScene::create());
    runFramesUntil(script_, 60, [] { return !Director::get().isSceneChanging(); });
    script_.perform("calm");

    std::istringstream steps(way);
    for (std::string step; std::getline(steps, step, ';');) script_.perform(step);
}

// Replays the way, then presses at every pause-th frame and lifts one frame later, until the taps
// are used up. With a pause of 6 and three taps, it presses at frames 0, 6 and 12 and lifts at 1,
// 7 and 13.
Sweep::Outcome Sweep::tap(const Way& way, const Target& target, int times, int pause) {
    go(way);
    Outcome outcome;
    const int paidBefore = countCalls("pay(");
    const auto whatLiesThere = [&] { return describePlace() + targetAt(target.place); };
    const std::string before = whatLiesThere();
    for (int frame = 0; frame < kWatchedFrames; ++frame) {
        // This is the moment at which a second press would come. The button stays if the same
        // forms are open then and the same name lies under the finger.
        if (frame == pause && whatLiesThere() != before) outcome.stays = false;
        // More taps must not change what is drawn for the first.
        engine::seedRandom(unsigned(frame));
        std::srand(unsigned(frame));
        const bool isTapping = frame / pause < times;
        if (isTapping && frame % pause == 0) {
            script_.perform("press " + placeOf(target));
        } else if (isTapping && frame % pause == 1) {
            script_.perform("lift");
        } else {
            script_.runFramesUnseen(1);
        }
    }
    outcome.place = describePlace();
    outcome.purse = countQuantities();
    // The calls are counted since the start of the game, so only the difference belongs to this
    // tap.
    outcome.payments = countCalls("pay(") - paidBefore;
    return outcome;
}

// Asks about what is on the screen now, so callers must first bring the game to the place they
// mean.
bool Sweep::isAnythingNew() const {
    const std::vector<Target> targets = findTargets();
    return std::any_of(targets.begin(), targets.end(),
                       [this](const Target& target) { return tapped_.count(target.name) == 0; });
}

namespace {

void sweepButtons(Script& script) {
    Sweep(script, unsigned(script.getNumber(0))).play(int(script.getNumber(1)));
}

const Steps kSteps{{"sweep", "SEED PLACES", sweepButtons}};

}  // namespace
