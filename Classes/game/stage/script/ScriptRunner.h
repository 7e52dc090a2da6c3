#pragma once

#include <cstdint>
#include <vector>

#include "core/EngineNames.h"
#include "engine/base/Ref.h"
#include "game/stage/script/Script.h"
#include "zokCore/component/SingletonT.h"

namespace zok {

class DataInputStreamEx;
class Scene;
struct ScriptCommand;

// Plays the stage scripts of the current scene, one sub-script at a time, on the battle clock.
// While none runs it looks in every frame for one whose conditions hold, among the objects that the
// scene has made active. Scripts act on the battle by setting the variables 4 to 29.
//
// The variables last as long as the process; only the local ones begin anew with each scene. What
// the battle makes of them stands in a file of its own.
class ScriptRunner : public Ref, public cc::SingletonT<ScriptRunner> {
public:
    // The number of variables and their kinds. Once, before any battle.
    void loadScriptConfig(const char* file);

    // --- for each scene, in this order. A running command may be what calls them.

    void loadScript(const char* file, int sceneIndex);
    // The scene is only looked at, until the next one or `pauseLoop`.
    void startLoopWithScene(Scene* scene);

    void pauseLoop();
    void resumeLoop();
    // The runner knows only the battle's scheduler.
    virtual void setScheduler(Scheduler*) {}
    virtual void update(float);

    // --- variables. One that does not exist reads -1 and cannot be written.

    int getSystemVariates(int variable) const;
    // Without what the battle would make of it.
    void setSystemVariates(int variable, short value);
    void resetLocalVariates();
    // What the battle makes of it. True when the sub-script must stop for this frame.
    bool onSystemVariatesChanged(int variable, short value);

    // --- finding a sub-script

    // Starts the object's first sub-script that may run, unless one is running, and tells whether
    // there was such a one. `asked` lets in those that never start on their own.
    bool scanScript(int object, bool asked);
    bool heroIsNear(int object) const;
    bool checkCondition(int script, int subScript) const;
    // From 0 on: >, >=, ==, <=, <, !=.
    static bool compare(int a, int b, int comparison);
    bool compareSystemVariates(int variable, int value, int comparison) const;

    // --- running it

    // Nothing happens while another one runs.
    void setScriptRun(int script, int subScript);
    // One frame of it.
    void runScript();
    // Commands until one suspends it (false) or it has ended (true).
    bool runScriptCore();
    // Shakes once both halves of a shake have been given.
    void tryShakeScreen();

    const Script& getScript() const { return script_; }
    bool isRunning() const { return progress_.running; }
    // Until the next scene.
    bool isPaused() const { return progress_.paused; }

private:
    // All that a scene begins anew.
    struct Progress {
        bool running = false;
        bool paused = false;
        int script = -1;
        int subScript = -1;
        int step = 0;      // commands done
        int position = 1;  // of the next one in its record
        int wait = 0;      // frames
        int shakeFirst = -1;
        int shakeSecond = -1;
    };

    bool hasVariable(int variable) const;
    bool preconditionHolds(int precondition, int object, bool asked) const;
    // True when the sub-script must stop for this frame.
    bool execute(const ScriptCommand& command);
    bool assign(int variable, int mode, int operand);
    void giveShakeHalf(int selector, int value);
    // Whether a record has ended too early; says so once for each scene.
    bool endsEarly(const DataInputStreamEx& record) const;

    std::vector<int8_t> kinds_;
    std::vector<int16_t> values_;
    Scene* scene_ = nullptr;
    Script script_;
    std::vector<int> scriptedObjects_;
    Progress progress_;
    mutable bool damageReported_ = false;
    unsigned generation_ = 0;  // another one whenever the scripts are replaced or begin anew
};

}  // namespace zok
