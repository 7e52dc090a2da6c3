/*
 * Plays a text file in place of a player. load turns each line into a step with its arguments, and
 * play runs the steps in order, each followed by the added checks. Frames go through runFrames,
 * which moves the clock along with them, so that a run does not depend on real time. Steps and
 * checks stand in tables shared by all scripts; a step must be added before load, which looks the
 * names up. A failure is only noted in failed_, and play stops once the step and its checks are
 * through.
 */
#include "engine/app/Script.h"

#include <algorithm>
#include <cctype>
#include <cstdlib>
#include <fstream>
#include <iterator>
#include <sstream>
#include <utility>

#include "engine/app/MainLoop.h"
#include "engine/app/Window.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/draw/Image.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/View.h"
#include "engine/input/EventDispatcher.h"
#include "engine/scene/Director.h"

namespace engine {

namespace {

using Words = std::vector<std::string>;

Words splitWords(const std::string& line) {
    // Without a '#', find gives npos and substr takes the whole line.
    std::istringstream words(line.substr(0, line.find('#')));
    return {std::istream_iterator<std::string>(words), {}};
}

View& view() {
    return *Director::get().getView();
}

// Scripts count in design units from the top left.
Vec2 viewPoint(Script& script, size_t argument) {
    return {script.getNumber(argument), script.getNumber(argument + 1)};
}

void drag(Script& script) {
    script.press(viewPoint(script, 0));
    script.slide(viewPoint(script, 2), int(script.getNumber(4)));
    script.lift();
}

void pressKey(Script& script) {
    const std::string& name = script.getText(0);
    int key = key::kBack;
    if (name.size() == 1 && std::isdigit(name[0])) {
        key = key::kDigit0 + name[0] - '0';
    } else if (name != "back") {
        return script.fail("there is no key \"" + name + "\"");
    }
    EventDispatcher& dispatcher = *Director::get().getEventDispatcher();
    // Press and release each get a frame of their own, so that the game sees the key held for one
    // frame.
    dispatcher.dispatchKey(key, true);
    script.runFrames(1);
    dispatcher.dispatchKey(key, false);
    script.runFrames(1);
}

void changeSize(Script& script) {
    script.getLoop().getWindow().setSize({script.getNumber(0), script.getNumber(1)});
    script.getLoop().fitViewToWindow();
    script.runFrames(1);
}

std::vector<Script::Step>& steps() {
    // Made at the first call, so addStep works however early it comes, and never destroyed. A name
    // may have two words, as "look away" does.
    static auto* table = new std::vector<Script::Step>{
        {"wait", "FRAMES", [](Script& script) { script.runFrames(int(script.getNumber(0))); }},
        {"tap", "X Y", [](Script& script) { script.tap(viewPoint(script, 0)); }},
        {"drag", "X1 Y1 X2 Y2 FRAMES", drag},
        {"press", "X Y", [](Script& script) { script.press(viewPoint(script, 0)); }},
        {"slide", "X Y FRAMES",
         [](Script& script) { script.slide(viewPoint(script, 0), int(script.getNumber(2))); }},
        {"lift", "", [](Script& script) { script.lift(); }},
        {"finger", "NUMBER", [](Script& script) { script.chooseFinger(int(script.getNumber(0))); }},
        {"key", "NAME", pressKey},
        {"shot", "NAME", [](Script& script) { script.saveShot(script.getText(0)); }},
        {"size", "WIDTH HEIGHT", changeSize},
        {"background", "", [](Script& script) { script.getLoop().enterBackground(); }},
        {"foreground", "", [](Script& script) { script.getLoop().enterForeground(); }},
        {"look away", "", [](Script& script) { script.getLoop().loseFocus(); }},
        {"look back", "", [](Script& script) { script.getLoop().regainFocus(); }},
    };
    return *table;
}

std::vector<std::function<void(Script&)>>& checks() {
    static auto* table = new std::vector<std::function<void(Script&)>>;
    return *table;
}

// What follows the step's name in the line; nothing when the line begins otherwise.
std::optional<Words> argumentsFor(const Script::Step& step, const Words& line) {
    const Words name = splitWords(step.name);
    // The name is compared word by word, and all of its words must be there: "look" alone matches
    // neither "look away" nor "look back".
    if (line.size() < name.size() || !std::equal(name.begin(), name.end(), line.begin())) return {};
    return Words(line.begin() + name.size(), line.end());
}

bool takes(const Script::Step& step, size_t argumentCount) {
    const size_t named = splitWords(step.arguments).size();
    // The "..." counts as a word of its own but may stand for nothing: "NAME ..." makes two words
    // and takes one argument or more.
    const bool repeats = step.arguments.find("...") != std::string::npos;
    return repeats ? argumentCount + 1 >= named : argumentCount == named;
}

// Several steps may share a name and differ in how much follows.
const Script::Step* findStep(const Words& line) {
    const Script::Step* found = nullptr;
    for (const Script::Step& step : steps()) {
        const auto arguments = argumentsFor(step, line);
        if (!arguments) continue;
        // Kept even when the number of arguments is wrong, so that parse can say what the step
        // expects. The search goes on, because a later step of the same name may fit.
        found = &step;
        if (takes(step, arguments->size())) break;
    }
    return found;
}

}  // namespace

void Script::addStep(Step step) {
    steps().push_back(std::move(step));
}

void Script::addCheck(std::function<void(Script&)> check) {
    checks().push_back(std::move(check));
}

bool Script::load(const std::string& file) {
    file_ = file;
    std::ifstream text(file);
    bool sound = true;

    std::string content;
    for (int number = 1; std::getline(text, content); ++number) {
        // Blank lines and pure comments are skipped but still counted, so that the numbers in
        // messages are those of the file.
        if (splitWords(content).empty()) continue;
        if (const std::optional<Line> line = parse(number, content)) {
            lines_.push_back(*line);
        } else {
            // Reading goes on, so that one run reports every wrong line.
            sound = false;
        }
    }
    // A folder can be opened, but not read.
    if (!text.eof()) log("%s: cannot read the script", file.c_str());
    return sound && text.eof();
}

std::optional<Script::Line> Script::parse(int number, const std::string& text) const {
    const Words words = splitWords(text);
    const Step* step = findStep(words);
    const Words arguments = step ? *argumentsFor(*step, words) : Words();
    if (step && takes(*step, arguments.size())) return Line{number, *step, arguments};

    const std::string expected = step ? step->name + " " + step->arguments : "a known step";
    log("%s:%d: expected %s: %s", file_.c_str(), number, expected.c_str(), text.c_str());
    return {};
}

Size Script::getFrameSize(Size otherwise) const {
    // Asked before the window exists and before play sets current_, so getNumber cannot be used
    // here.
    if (lines_.empty() || lines_[0].step.name != "size") return otherwise;
    const std::vector<std::string>& arguments = lines_[0].arguments;
    return {std::strtof(arguments[0].c_str(), nullptr), std::strtof(arguments[1].c_str(), nullptr)};
}

bool Script::play(MainLoop& loop) {
    loop_ = &loop;
    // prepareScript has already set the clock later by this delay; the script's own time has to
    // include it too.
    skipped_ = loop.getOptions().scriptDelay;
    for (const Line& line : lines_) {
        current_ = &line;
        // Lets the steps draw just the frame that is needed: with "wait 60" before a "shot", only
        // the 60th is drawn, and without the shot none is.
        shotFollows_ = current_ != &lines_.back() && (current_ + 1)->step.name == "shot";
        if (Director::get().isEnding()) {
            fail("the game has ended");
        } else {
            line.step.run(*this);
            for (const auto& check : checks()) check(*this);
        }
        if (failed_) return false;
    }
    return true;
}

void Script::perform(const std::string& text) {
    if (failed_) return;
    const std::optional<Line> line = parse(current_->number, text);
    if (!line) return fail("it is made of a line that is no step");

    // The new line is local, so current_ must point back to the outer one before this returns. It
    // carries the outer line's number, which makes messages name a place in the script's file.
    // shotFollows_ stays that of the outer line.
    const Line* const outer = std::exchange(current_, &*line);
    line->step.run(*this);
    current_ = outer;
}

void Script::runFrames(int count) {
    runFrames(count, shotFollows_);
}

void Script::runFrames(int count, bool drawsLast) {
    for (int i = 0; i < count && !Director::get().isEnding(); ++i) {
        ++frames_;
        // Set before the frame runs, so that the game reads this frame's time during it.
        Clock::set(kFirstMoment + getTime());
        // Only the last one can be looked at.
        isDrawn_ = drawsLast && i + 1 == count;
        Director::get().getRenderer()->setWindowDrawn(isDrawn_);
        loop_->runFrame(1 / 60.0f);
    }
}

void Script::skipTime(double seconds) {
    skipped_ += seconds;
    Clock::set(kFirstMoment + getTime());
}

void Script::press(Vec2 point) {
    // Remembered for each finger, because lift and slide are not told where it is.
    fingerPlaces_[finger_] = point;
    view().touchBegin(finger_, view().viewToFrame(point));
    runFrames(1);
}

void Script::slide(Vec2 to, int frames) {
    Vec2& place = fingerPlaces_[finger_];
    // A copy, since place changes in the loop. Counting from 1 lets the last move land on the
    // target: from x 0 to 100 in 4 frames, the finger goes to 25, 50, 75 and 100. With 0 frames it
    // does not move.
    const Vec2 from = place;
    for (int i = 1; i <= frames; ++i) {
        place = from.lerp(to, float(i) / float(frames));
        view().touchMove(finger_, view().viewToFrame(place));
        runFrames(1);
    }
}

void Script::lift() {
    view().touchEnd(finger_, view().viewToFrame(fingerPlaces_[finger_]));
    runFrames(1);
}

void Script::tap(Vec2 point) {
    press(point);
    lift();
}

Image Script::takePicture() {
    // If the last frame was not drawn, there is no picture of it to read, and one more frame has
    // to run. That moves the game on by a sixtieth of a second, which shotFollows_ avoids for a
    // plain "shot" line.
    if (!isDrawn_) runFrames(1, true);
    return loop_->getWindow().readPicture();
}

void Script::saveShot(const std::string& name) {
    savePicture(name, takePicture());
}

void Script::savePicture(const std::string& name, const Image& picture) {
    const std::string& folder = loop_->getOptions().shotFolder;
    if (folder.empty()) return fail("no folder is given for pictures");
    const std::string path = folder + "/" + name + ".png";
    if (!picture.savePng(path)) fail("cannot write " + path);
}

const std::string& Script::getText(size_t argument) const {
    return current_->arguments[argument];
}

std::string Script::getTextFrom(size_t argument) const {
    std::string text;
    for (size_t i = argument; i < getArgumentCount(); ++i) {
        // The words are joined with single spaces, however they were spaced in the file.
        text += (i > argument ? " " : "") + getText(i);
    }
    return text;
}

float Script::getNumber(size_t argument) {
    const std::string& text = getText(argument);
    char* end = nullptr;
    const float number = std::strtof(text.c_str(), &end);
    // strtof stops at the first character it cannot use: "12px" leaves end at the "p" and fails.
    // The caller still gets 12 and runs on, as fail does not interrupt it.
    if (*end) fail(text + " is no number");
    return number;
}

void Script::fail(const std::string& reason) {
    // Only the first reason is logged, since later ones may merely follow from it.
    if (!failed_) {
        log("%s:%d: %s: %s", file_.c_str(), current_->number, current_->step.name.c_str(),
            reason.c_str());
    }
    failed_ = true;
}

}  // namespace engine
