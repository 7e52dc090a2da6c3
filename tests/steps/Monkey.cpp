/*
 * Plays the game at random through fingers, the back key, the clock and commands to the host.
 * play() repeats act(), which either flies the plane or draws one habit by its share. Frames pass
 * through runFrames(), which compares the place after each of them with the one before and counts
 * in framesInPlace_ how long it has stayed the same. Once that count exceeds kPatience,
 * findsAWayOn() searches systematically, and the run fails if this doesn't help. The choices made
 * here draw on one seeded generator, so an added or moved draw changes what a given seed plays.
 */
#include "tests/steps/Monkey.h"

#include "engine/app/MainLoop.h"
#include "engine/base/Log.h"
#include "engine/scene/Scene.h"
#include "engine/service/Java.h"
#include "game/layer/GameLayer.h"
#include "player/ECOManager.h"
#include "player/GameData.h"
#include "tests/steps/Targets.h"
#include "tests/support/Finger.h"
#include "tests/support/Pilot.h"
#include "zokCore/component/UIManager.h"
#include "zokCore/component/teach/TeachManager.h"

using cc::UIBase;

namespace {

constexpr int kPatience = 30 * 60;  // frames

// The usual answer of each stands there more often.
const std::vector<std::vector<const char*>> kHostSettings = {
    {"network", "on", "on", "on", "off"},
    {"video", "ready", "ready", "none"},
    {"videoResult", "ok", "ok", "failed"},
    {"interstitial", "ready", "none"},
    {"payResult", "ok", "ok", "failed"},
    {"loginResult", "ok", "ok", "failed"},
    {"opponent", "joining", "waiting", "absent"},
    {"strength", "even", "weak", "strong"},
    {"chat", "ok", "ok", "failed"},
    {"services", "ok", "ok", "ok", "failing", "garbage"},
    {"webView", "close"},
};

Rect screen() {
    return {{}, Director::get().getWinSize()};
}

// The layer may still stand when the pilot is done; from then on the habits take over from fly().
bool isFlying() {
    return zok::GameLayer::getCurrent() && !Pilot::isDone();
}

}  // namespace

// The number is a total for this monkey, not a number of further taps, since taps_ is never reset.
// Flights, waits and the back key don't count, so there can be far more rounds than taps, and a
// double tap can overshoot by one.
bool Monkey::play(int taps) {
    while (taps_ < taps) {
        act();
        if (money().getCoin() < 0 || money().getJewel() < 0) {
            script_.fail("a balance is below 0");
            return false;
        }
        if (framesInPlace_ > kPatience && !findsAWayOn()) {
            script_.fail("stuck after " + std::to_string(taps_) + " taps at " + place_);
            return false;
        }
    }
    return true;
}

void Monkey::act() {
    stayInGame();
    // Half of the rounds in flight go to the habits below, so the controls of a battle are tapped
    // too.
    if (isFlying() && below(2) == 0) return fly();

    static constexpr std::pair<int, void (Monkey::*)()> kHabits[] = {
        {480, &Monkey::tapControl},    {120, &Monkey::tapControlTwice},
        {80, &Monkey::tapTwoControls}, {100, &Monkey::tapAnywhere},
        {70, &Monkey::drag},           {40, &Monkey::pressBack},
        {8, &Monkey::leaveAndReturn},  {15, &Monkey::changeHost},
        {7, &Monkey::moveClock},       {80, &Monkey::wait}};
    // The shares add up to 1000, so each draw finds a habit. 650 less 480 is 170, less 120 is 50,
    // less 80 is below 0: tapTwoControls. If the sum were smaller, the highest draws would do
    // nothing.
    int draw = below(1000);
    for (const auto& [share, habit] : kHabits) {
        if ((draw -= share) >= 0) continue;
        (this->*habit)();
        break;
    }
    // One round in four leaves a single frame before the next, the others 0 to 19.
    runFrames(below(4) == 0 ? 1 : below(20));
}

// --- habits

void Monkey::tapControl() {
    Finger finger;
    finger.press(chooseTarget());
    runFrames(below(3));
    finger.lift();
    ++taps_;
}

void Monkey::tapControlTwice() {
    // Chosen once, so the second tap hits the same spot even if the first has changed what stands
    // there. In two cases of three no frame passes between them.
    const Vec2 place = chooseTarget();
    tap(place);
    runFrames(below(3) / 2);
    tap(place);
}

void Monkey::tapTwoControls() {
    // No frame passes between the taps, but the second target is looked up after the first tap.
    tap(chooseTarget());
    tap(chooseTarget());
}

void Monkey::tapAnywhere() {
    tap(anywhere());
}

void Monkey::drag() {
    const Vec2 from = below(2) ? chooseTarget() : anywhere();
    const Vec2 way = (below(2) ? chooseTarget() : anywhere()) - from;
    // At least 1, as the way is divided by it.
    const int frames = 1 + below(10);
    Finger finger;
    finger.press(from);
    for (int i = 0; i < frames; ++i) {
        finger.moveBy(way / float(frames));
        runFrames(1);
    }
    // One drag in ten ends as a cancelled touch.
    below(10) ? finger.lift() : finger.cancel();
    ++taps_;
}

void Monkey::pressBack() {
    // Anywhere else it asks the host to end the game.
    if (!forms().isPopUpFormExit() && !zok::GameLayer::getCurrent()) return;
    for (const bool down : {true, false}) {
        Director::get().getEventDispatcher()->dispatchKey(engine::key::kBack, down);
    }
}

void Monkey::leaveAndReturn() {
    script_.getLoop().enterBackground();
    // The time passes while the game is in the background, so it finds the gap on its return.
    script_.skipTime(below(120));
    script_.getLoop().enterForeground();
}

void Monkey::changeHost() {
    const auto& setting = kHostSettings[size_t(below(int(kHostSettings.size())))];
    // Entry 0 is the name, so a row of five draws from 1 to 4, and "webView" can only draw
    // "close".
    const std::string value = setting[size_t(1 + below(int(setting.size()) - 1))];
    engine::JavaMethod("quorva/host/Host", "command").askBool({std::string(setting[0]), value});
}

void Monkey::moveClock() {
    constexpr int kSpans[] = {60, 600, 3600, 8 * 3600, 86400, 3 * 86400};
    script_.skipTime(kSpans[below(int(std::size(kSpans)))]);
}

void Monkey::wait() {
    runFrames(below(90));
}

void Monkey::fly() {
    Pilot pilot;
    // One flight in three goes without steering.
    const bool steers = below(3) > 0;
    for (int left = below(600); left > 0 && isFlying(); --left) {
        if (steers) pilot.steer();
        runFrames(1);
    }
}

// --- fingers

Vec2 Monkey::chooseTarget() {
    const std::vector<Target> targets = findTargets();
    if (const UIBase* top = forms().getTopPopUpForm()) formsSeen_.insert(top->getFormName());
    for (const Target& target : targets) {
        formsSeen_.insert(target.name.substr(0, target.name.find('/')));
    }
    // Must come before the draw: a distribution without weights yields 0, and there would be no
    // target 0.
    if (targets.empty()) return anywhere();

    std::vector<double> weights;
    // An untouched control weighs 1/3, one with 9 taps 1/12, a quarter of that. No weight reaches
    // 0, so a control never drops out.
    for (const Target& target : targets) weights.push_back(1.0 / (3 + tapsOn_[target.name]));
    const Target& chosen =
        targets[std::discrete_distribution<size_t>(weights.begin(), weights.end())(random_)];
    ++tapsOn_[chosen.name];
    return chosen.place;
}

Vec2 Monkey::anywhere() {
    const float x = float(below(int(screen().size.width)));
    return {x, float(below(int(screen().size.height)))};
}

void Monkey::tap(Vec2 place) {
    // "quit" may have opened since the last frame, for instance through the first of two taps.
    stayInGame();
    Finger().tap(place);
    ++taps_;
}

void Monkey::runFrames(int count) {
    for (int i = 0; i < count; ++i) {
        script_.runFramesUnseen(1);
        stayInGame();
        const std::string now = describePlace();
        framesInPlace_ = now == place_ ? framesInPlace_ + 1 : 0;
        place_ = now;
    }
}

// The button of "quit" would end the run.
void Monkey::stayInGame() {
    if (!forms().isPopUpFormExit("quit")) return;
    // Noted before it goes, as chooseTarget() may never get to see it.
    formsSeen_.insert("quit");
    forms().removePopUpFormByName("quit");
}

// --- being stuck

std::string Monkey::describePlace() const {
    const UIBase* top = forms().getTopPopUpForm();
    const UIBase* screen = forms().getRunningForm(0);
    // A notice goes by itself, and leads nowhere.
    if (top && top->getFormName() == "tan_tips1") return place_;
    // A change in this text restarts the count of frames in place. The progress of a battle is not
    // part of it, so a long flight counts as standing still.
    return (screen ? screen->getFormName() : "no form") + ", " +
           (top ? top->getFormName() : "no pop-up") + ", tutorial " +
           std::to_string(tutorials().teachIndex()) + " step " +
           std::to_string(tutorials().stepIndex());
}

// Chance has failed, so it tries everything in turn, with a host that answers.
bool Monkey::findsAWayOn() {
    for (const auto& setting : kHostSettings) {
        engine::JavaMethod("quorva/host/Host", "command")
            .askBool({std::string(setting[0]), std::string(setting[1])});
    }
    std::vector<Vec2> places;
    for (const Target& target : findTargets()) places.push_back(target.place);
    for (float y = 15; y < screen().size.height; y += 30) {
        for (float x = 15; x < screen().size.width; x += 30) places.emplace_back(x, y);
    }

    // runFrames() sets the count to 0 as soon as the place changes. It is above kPatience on
    // entry, so a lower one means that something has led on.
    const auto hasMoved = [this] { return framesInPlace_ <= kPatience; };
    pressBack();
    runFrames(30);
    for (size_t i = 0; i < places.size() && !hasMoved(); ++i) {
        Finger().tap(places[i]);
        runFrames(10);
    }
    // Some battles have no way out but their end. A live match ends up to 45 s after the plane.
    constexpr int kLongestBattle = 10 * 60 * 60;
    while (!hasMoved() && isFlying() && framesInPlace_ < kLongestBattle) fly();
    // Asked once, before the wait: 60 * 60 frames are a minute, which covers those 45 s.
    const bool isWaitingForRival = zok::GameLayer::getCurrent() && player().livePvp;
    for (int i = 0; i < 60 * 60 && isWaitingForRival && !hasMoved(); ++i) runFrames(1);
    return hasMoved();
}

namespace {

void letMonkeyPlay(Script& script) {
    Monkey monkey(script, unsigned(script.getNumber(0)));
    // The result isn't needed: play() has failed the script itself, and the forms seen are logged
    // either way.
    monkey.play(int(script.getNumber(1)));

    std::string seen;
    for (const std::string& form : monkey.getFormsSeen()) seen += " " + form;
    engine::log("the monkey saw:%s", seen.c_str());
    if (!script.getLoop().getOptions().shotFolder.empty()) script.saveShot("monkey");
}

const Steps kSteps{{"monkey", "SEED TAPS", letMonkeyPlay}};

}  // namespace
