/*
 * Runs property scripts on a node. setScriptEnv supplies the groups; each execute then advances
 * the frame counter of every group and goes through its scripts in order. A script whose
 * conditions hold sets its property at once or starts an easing action for it. Positions in
 * scripts are in design points and are shifted to the screen both when compared and when set.
 */
#include "game/bullet/ScriptHolder.h"

#include <algorithm>

#include "engine/scene/Director.h"
#include "game/layer/GameManager.h"
#include "player/GameData.h"

namespace zok {

namespace {

// Set at once as y, it stands for the upper edge of the window.
constexpr float kTopOfDesign = 854;
// An eased change of it to less than 0 raises the trigger flag instead.
constexpr short kTriggerProp = 8;

// Scripts are written for 480 x 854 points, which lie in the middle of what is seen. What is below
// them stays as far below the lower edge.
float onScreen(short prop, float value) {
    if (prop == ScriptHolder::kX) return value + battleClock().offset.width;
    if (prop != ScriptHolder::kY) return value;
    const float offset = battleClock().offset.height;
    // With an offset of 50, a y of 100 becomes 150 and -20 becomes -70.
    return value < 0 ? value - offset : value + offset;
}

void raiseTriggerFlag(int object) {
    auto& flags = player().triggerFlags;
    // A negative number turns into a huge index, so the one comparison below rejects it too.
    const auto index = static_cast<size_t>(object);
    if (index < flags.size()) flags[index] = true;
}

}  // namespace

ScriptHolder::ScriptHolder() {
    battleClock().registerNodeUseCustomSchedulerAndActionManager(this);
}

void ScriptHolder::setScriptEnv(int count, const BulletScriptGroupM* groups) {
    // Only the pointer is kept: the groups must outlive their use here. The counters start again
    // at 0, one for each group.
    scriptGroups_ = groups;
    frameCounters_.assign(static_cast<size_t>(std::max(count, 0)), 0);
}

void ScriptHolder::resetScriptRuntime() {
    std::fill(frameCounters_.begin(), frameCounters_.end(), 0);
}

void ScriptHolder::resetScriptFrame(int value) {
    for (int group = 0; hasScriptGroup(group); ++group) {
        setProp(group, kFrame, static_cast<float>(value), Vec2());
    }
}

bool ScriptHolder::checkProp(int scriptGroup, short prop, char op, float value) {
    const float current = getProp(scriptGroup, prop);
    // The current value is a place on the screen, so the limit has to be shifted the same way
    // before the two are compared. An unknown operator counts as not fulfilled.
    const float limit = onScreen(prop, value);
    switch (op) {
        case BulletScriptM::kGreater:
            return current > limit;
        case BulletScriptM::kEqual:
            return current == limit;
        case BulletScriptM::kLess:
            return current < limit;
        default:
            return false;
    }
}

void ScriptHolder::execute() {
    for (int group = 0; hasScriptGroup(group); ++group) {
        // Counted before the conditions are tested, so the first pass after setScriptEnv sees
        // frame 1, not 0.
        ++frameCounters_[static_cast<size_t>(group)];
        for (const BulletScriptM& script : scriptGroups_[group].scripts) {
            // Tested right before each script, so a value that an earlier script has just set
            // already counts for the later ones.
            if (!holds(group, script)) continue;
            if (script.ease == BulletScriptM::kAtOnce) {
                setAtOnce(group, script);
            } else {
                startEasing(group, script);
            }
        }
    }
}

bool ScriptHolder::holds(int scriptGroup, const BulletScriptM& script) {
    // A script without conditions passes, and so runs in every frame.
    return std::all_of(script.conditions.begin(), script.conditions.end(), [&](const auto& test) {
        return checkProp(scriptGroup, test.prop, static_cast<char>(test.op), test.value);
    });
}

void ScriptHolder::setAtOnce(int scriptGroup, const BulletScriptM& script) {
    // In a window 960 high with an offset of 53, onScreen would turn 854 into 907; the special
    // case gives 960, the real edge.
    const bool isTop = script.prop == kY && script.value == kTopOfDesign;
    const float value =
        isTop ? Director::get().getWinSize().height : onScreen(script.prop, script.value);
    setProp(scriptGroup, script.prop, value, Vec2());
}

void ScriptHolder::startEasing(int scriptGroup, const BulletScriptM& script) {
    if (script.prop == kTriggerProp && script.value < 0) return raiseTriggerFlag(getObjID());
    // While an action with this tag runs, no new easing starts; values set at once and the trigger
    // flag still get through.
    if (getActionByTag(kKamikazeTag)) return;

    const float target = findTarget(scriptGroup, script);
    // The property number serves as the tag, so a new easing replaces the one running on the same
    // property, even if another group started it.
    stopActionByTag(script.prop);
    auto* easing = PropEasing::create(script.frames, scriptGroup, script.prop, target, script.ease);
    easing->setTag(script.prop);
    runAction(easing);
    easing->step(0);
}

float ScriptHolder::findTarget(int scriptGroup, const BulletScriptM& script) {
    switch (script.kind) {
        case BulletScriptM::kAbsolute:
            return onScreen(script.prop, script.value);
        case BulletScriptM::kAdd:
            // The current value already contains the screen offset, so a relative change must not
            // add it again: from a y of 150, adding 20 gives 170.
            return getProp(scriptGroup, script.prop) + script.value;
        case BulletScriptM::kSubtract:
            return getProp(scriptGroup, script.prop) - script.value;
        default:
            return script.value;
    }
}

float ScriptHolder::getCommonProp(int scriptGroup, short prop) const {
    if (prop == kX) return getPositionX();
    if (prop == kY) return getPositionY();
    // An unknown property or a missing group reads as 0, and setCommonProp ignores them in the
    // same way.
    if (prop != kFrame || !hasScriptGroup(scriptGroup)) return 0;
    return static_cast<float>(frameCounters_[static_cast<size_t>(scriptGroup)]);
}

void ScriptHolder::setCommonProp(int scriptGroup, short prop, float value) {
    if (prop == kX) return setPositionX(value);
    if (prop == kY) return setPositionY(value);
    if (prop != kFrame || !hasScriptGroup(scriptGroup)) return;
    // The counter holds whole frames, so 2.9 is stored as 2.
    frameCounters_[static_cast<size_t>(scriptGroup)] = static_cast<int>(value);
}

}  // namespace zok
