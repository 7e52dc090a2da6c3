#pragma once

#include <functional>
#include <initializer_list>
#include <map>
#include <string>
#include <utility>

#include "engine/app/Script.h"

namespace cc {
class UIBase;
}

using engine::Script;

// A file of this folder makes one of these, and scripts know its steps.
struct Steps {
    Steps(std::initializer_list<Script::Step> steps) {
        for (const Script::Step& step : steps) Script::addStep(step);
    }
};

// What must hold after each step of any script.
struct Check {
    explicit Check(std::function<void(Script&)> check) { Script::addCheck(std::move(check)); }
};

// For a step that is made of others.
inline void perform(Script& script, std::initializer_list<std::string> lines) {
    for (const std::string& line : lines) script.perform(line);
}

// Fails the step, and says what was found, unless the two are alike.
inline void expectText(Script& script, const std::string& found, const std::string& wanted) {
    if (found != wanted) script.fail("found \"" + found + "\" instead of \"" + wanted + "\"");
}

// Runs at most so many frames. Whether it holds then.
template <class Condition>
bool runFramesUntil(Script& script, int frames, const Condition& holds) {
    for (; frames > 0 && !holds(); --frames) script.runFrames(1);
    return holds();
}

void tapInWorld(Script& script, engine::Vec2 point);
// The middle of its touch area, in the world.
engine::Vec2 middleOf(const cc::UIBase& control);

// A pop-up, a screen or a page of one; null when it is not there.
cc::UIBase* findForm(const std::string& name);
// "setting/bt1", or "box/or3/2/bt1" for "bt1" in the second "or3" from the top. Null, and the step
// has failed, when there is none.
cc::UIBase* findControl(Script& script, const std::string& path);

// What "expect NAME N" can ask of the player, by name.
std::map<std::string, int> countQuantities();

// Calls to the host since the start that hold this text.
int countCalls(const std::string& text);
