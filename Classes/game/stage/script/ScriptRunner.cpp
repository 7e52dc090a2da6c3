/*
 * Plays the scripts of the current scene, a sub-script at a time. In each frame it either goes on
 * with the running one or looks through the scripted objects for one whose precondition and
 * conditions hold. The place reached is kept in `progress_`, so a run can stop at a wait or a
 * dialog and go on in a later frame. Scripts influence each other through the shared variables,
 * whose number is set by the configuration. `generation_` grows whenever the scripts or the scene
 * are replaced, which tells loops further up the call stack to stop.
 */
#include "game/stage/script/ScriptRunner.h"

#include "core/DataInputStreamEx.h"
#include "core/SoundManager.h"
#include "core/Tools.h"
#include "engine/base/Lists.h"
#include "engine/base/Log.h"
#include "engine/scene/Scheduler.h"
#include "game/layer/GameLayer.h"
#include "game/layer/GameManager.h"
#include "game/stage/Scene.h"
#include "game/stage/StageObject.h"
#include "game/stage/script/ScriptCommand.h"
#include "game/stage/script/ScriptLanguage.h"
#include "nodes/models/Player.h"
#include "player/GameData.h"
#include "zokCore/component/editorData/SceneDataManager.h"

namespace zok {

namespace {

constexpr float kNearDistance = 32;

DataInputStreamEx streamOf(const Script::Record& record) {
    return {record.data(), static_cast<int>(record.size())};
}

int scriptOf(int object) {
    return the<cc::SceneDataManager>().getObjectBaseInfo(object, field::kScript);
}

bool isNormalLevel() {
    return player().gameMode == GameData::kNormalMode;
}

}  // namespace

// --- loading

void ScriptRunner::loadScriptConfig(const char* file) {
    DataInputStreamEx in(file);
    const int count = std::max(in.readShort(), 0);
    // Kinds start afresh, but `resize` keeps the values of variables that existed before.
    kinds_.assign(count, 0);
    values_.resize(count);
    for (int entry = 0; entry < count; ++entry) {
        const int variable = in.readByte();
        const int kind = in.readByte();
        // Checked before storing, so half an entry at the end of the file is dropped.
        if (in.ranOut()) break;
        if (variable < count) kinds_[variable] = static_cast<int8_t>(kind);
    }
    if (in.ranOut()) engine::log("%s is missing or cut short", file);
}

void ScriptRunner::loadScript(const char* file, int sceneIndex) {
    ++generation_;
    // Damage found here counts as reported, so `endsEarly` doesn't log again for the same file.
    // Loading a whole file allows one message again.
    damageReported_ = !script_.loadScene(file, sceneIndex);
    if (damageReported_) engine::log("%s is missing or damaged for scene %d", file, sceneIndex);
}

bool ScriptRunner::endsEarly(const DataInputStreamEx& record) const {
    if (!record.ranOut()) return false;
    if (!damageReported_) engine::log("A stage script is cut short");
    damageReported_ = true;
    return true;
}

// --- the loop

void ScriptRunner::startLoopWithScene(Scene* scene) {
    ++generation_;
    scene_ = scene;
    scriptedObjects_.clear();
    for (int object = 0; object < the<cc::SceneDataManager>().getObjectCount(); ++object) {
        // -1 marks an object without a script. The list is made once for the scene, which spares
        // `update` a pass over all objects.
        if (scriptOf(object) != -1) scriptedObjects_.push_back(object);
    }
    // Drops a sub-script that was still running, together with its wait, pause and shake values.
    progress_ = {};
    resetLocalVariates();

    // Behind the new scene in the order of the frame.
    pauseLoop();
    resumeLoop();
}

void ScriptRunner::pauseLoop() {
    battleClock().unscheduleUpdateByGameScheduler(static_cast<void*>(this));
}

void ScriptRunner::resumeLoop() {
    Scheduler* scheduler = battleClock().getScheduler();
    if (scheduler) scheduler->scheduleUpdate({this}, 0, [this](float step) { update(step); });
}

void ScriptRunner::update(float) {
    // While one is running, no object is scanned; after its end the search starts again with the
    // next frame.
    if (progress_.running) return runScript();
    if (!scene_) return;

    const unsigned generation = generation_;
    // A command may start another scene and so rebuild `scriptedObjects_` during this loop. The
    // generation is compared first, so the old index isn't used on the new list.
    for (size_t i = 0; generation == generation_ && i < scriptedObjects_.size(); ++i) {
        const int object = scriptedObjects_[i];
        if (scene_->isObjectDoLogic(object) && scanScript(object, false)) runScript();
    }
}

// --- variables

bool ScriptRunner::hasVariable(int variable) const {
    return engine::hasIndex(values_, variable);
}

int ScriptRunner::getSystemVariates(int variable) const {
    // An unknown variable reads as -1, and conditions compare that like any other value: "less
    // than 0" holds for it.
    return hasVariable(variable) ? values_[variable] : -1;
}

void ScriptRunner::setSystemVariates(int variable, short value) {
    if (hasVariable(variable)) values_[variable] = value;
}

void ScriptRunner::resetLocalVariates() {
    for (size_t variable = 0; variable < values_.size(); ++variable) {
        if (kinds_[variable] == script::kLocalKind) values_[variable] = 0;
    }
}

// --- finding a sub-script

bool ScriptRunner::scanScript(int object, bool asked) {
    const int number = scriptOf(object);
    // The first sub-script that fits wins, so their order in the file is their priority.
    for (int subScript = 0; subScript < script_.getSubScriptCount(number); ++subScript) {
        if (preconditionHolds(script_.getSubScriptPreCondition(number, subScript), object, asked) &&
            checkCondition(number, subScript)) {
            setScriptRun(number, subScript);
            return true;
        }
    }
    return false;
}

bool ScriptRunner::preconditionHolds(int precondition, int object, bool asked) const {
    switch (precondition) {
        case script::kPlaneNear:
            return heroIsNear(object);
        case script::kPlaneNotNear:
            return !heroIsNear(object);
        case script::kWhenAsked:
            return asked;
        default:
            // Preconditions without a case of their own, `kNoPrecondition` among them, always hold
            // and leave the decision to the conditions.
            return true;
    }
}

bool ScriptRunner::heroIsNear(int object) const {
    const Player* plane = GameLayer::currentPlayer();
    // Without a plane or a scene nothing is near, so `kPlaneNotNear` holds then.
    if (!plane || !scene_) return false;
    if (scene_->isScriptObject(object)) {
        return scene_->getObjectActiveBox(object).contains(plane->getPosition());
    }
    const Vec2 way = plane->getPosition() - scene_->getObjectPosition(object);
    // Compares squares to spare the root: an offset of (20, 20) gives 800, below 1024, and is
    // near; (32, 0) gives exactly 1024 and isn't.
    return way.x * way.x + way.y * way.y < kNearDistance * kNearDistance;
}

// All conditions have to hold, and a record with a count of 0 holds at once.
bool ScriptRunner::checkCondition(int script, int subScript) const {
    const Script::Record* record = script_.getSubScriptConditions(script, subScript);
    if (!record) return false;

    DataInputStreamEx in = streamOf(*record);
    in.skip(1);  // the precondition
    for (int left = in.readByte(); left > 0; --left) {
        // The size of other condition types isn't known here, so what follows couldn't be found;
        // the sub-script is refused instead.
        if (in.readByte() != script::kVariableCondition) {
            endsEarly(in);
            return false;
        }
        const int variable = in.readShort();
        const int comparison = in.readByte();
        const int value = in.readShort();
        endsEarly(in);
        if (!compareSystemVariates(variable, value, comparison)) return false;
    }
    return true;
}

// `a` is the variable's value and `b` the number from the script. An unknown comparison is false.
bool ScriptRunner::compare(int a, int b, int comparison) {
    switch (comparison) {
        case script::kGreater:
            return a > b;
        case script::kGreaterOrEqual:
            return a >= b;
        case script::kEqual:
            return a == b;
        case script::kLessOrEqual:
            return a <= b;
        case script::kLess:
            return a < b;
        case script::kNotEqual:
            return a != b;
        default:
            return false;
    }
}

bool ScriptRunner::compareSystemVariates(int variable, int value, int comparison) const {
    return compare(getSystemVariates(variable), value, comparison);
}

// --- running it

void ScriptRunner::setScriptRun(int script, int subScript) {
    // A running sub-script is never replaced; the request is dropped.
    if (progress_.running) return;
    progress_.running = true;
    progress_.script = script;
    progress_.subScript = subScript;
    progress_.step = 0;
    // Byte 0 of the record is the number of commands, so the first command starts at 1. The shake
    // halves aren't reset here, so one sub-script can complete a pair that another began.
    progress_.position = 1;
    progress_.wait = 0;
}

void ScriptRunner::runScript() {
    // After a wait of 3 the next three calls only count down, and the fourth goes on with the
    // commands.
    if (progress_.wait > 0) {
        --progress_.wait;
    } else if (!progress_.paused && runScriptCore()) {
        progress_.running = false;
    }
}

bool ScriptRunner::runScriptCore() {
    const Script::Record* record =
        script_.getSubScriptConducts(progress_.script, progress_.subScript);
    if (!record) return true;

    DataInputStreamEx in = streamOf(*record);
    const int count = in.readByte();
    // The stream is new in each call and has just read the count, so it skips to where the last
    // call stopped.
    in.skip(progress_.position - in.getCurPos());
    const unsigned generation = generation_;
    while (progress_.step < count) {
        const ScriptCommand command = ScriptCommand::read(in);
        // A record that is cut short jumps to its last step, so that the loop can't go on reading
        // past the end.
        progress_.step = endsEarly(in) ? count : progress_.step + 1;
        // Step and position are stored before the command runs. After a wait the run then goes on
        // behind it instead of repeating it, and the fresh progress of a scene that the command
        // started isn't overwritten.
        progress_.position = in.getCurPos();

        // A command that has replaced the scene has taken the record with it.
        if (execute(command) || generation != generation_) return false;
    }
    // If the last command waits, the sub-script ends only in the later call that finds no step
    // left.
    return true;
}

// True ends the work of this call and leaves the sub-script running; false goes straight on to the
// next command.
bool ScriptRunner::execute(const ScriptCommand& command) {
    const auto& operands = command.operands;
    switch (command.opcode) {
        case script::kDialog:
            progress_.paused = true;
            return true;
        case script::kSetVariable:
            return assign(operands[0], operands[1], operands[2]);
        case script::kPlayMusic:
            if (isNormalLevel()) SoundManager::playMusic(SoundManager::kOtherBossMusic);
            return false;
        case script::kStopMusic:
            if (isNormalLevel()) SoundManager::setMusicStop();
            return false;
        case script::kShake:
            giveShakeHalf(operands[0], operands[1]);
            return false;
        case script::kWait:
            progress_.wait = operands[0];
            // A wait of 0 doesn't interrupt the run.
            return progress_.wait > 0;
        default:
            return false;
    }
}

// With a value of 3 and an operand of 4, `kAdd` gives 7 and `kTake` gives 4. An unknown mode keeps
// the value, but the change is announced all the same.
bool ScriptRunner::assign(int variable, int mode, int operand) {
    int value = getSystemVariates(variable);
    if (mode == script::kAdd) value += operand;
    if (mode == script::kTake) value = operand;
    if (mode == script::kDraw) value = Tools::nextValue(operand, 0);

    // Both calls get the value cut to 16 bits, so the reaction sees the number that is stored.
    setSystemVariates(variable, static_cast<short>(value));
    return onSystemVariatesChanged(variable, static_cast<short>(value));
}

// A shake needs two commands, one for the length and one for the amplitude, in either order. The
// one that completes the pair starts it.
void ScriptRunner::giveShakeHalf(int selector, int value) {
    if (selector == script::kShakeLength) progress_.shakeFirst = value;
    if (selector == script::kShakeAmplitude) progress_.shakeSecond = value;
    tryShakeScreen();
}

void ScriptRunner::tryShakeScreen() {
    // -1 stands for a half that hasn't been given yet.
    if (progress_.shakeFirst == -1 || progress_.shakeSecond == -1) return;
    if (GameLayer* layer = GameLayer::getCurrent()) {
        layer->setShakeScreen(progress_.shakeFirst, progress_.shakeSecond);
    }
    // Cleared even when there is no layer to shake, so an old half can't pair up with a later one.
    progress_.shakeFirst = progress_.shakeSecond = -1;
}

}  // namespace zok
