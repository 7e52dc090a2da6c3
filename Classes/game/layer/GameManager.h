#pragma once

#include "core/EngineNames.h"
#include "engine/base/Ref.h"
#include "zokCore/component/SingletonT.h"

namespace zok {

// The battle clock: a scheduler and an action manager of the battle's own, which the engine's main
// scheduler drives. To pause the battle is to stop driving them; the backdrop, skeletons and forms
// go on. Reached through `battleClock()`; main thread only.
class GameManager {
public:
    GameManager();
    ~GameManager();

    // Once, before any battle object exists. The clock runs from then on.
    void init();

    // From now on the node's update, timers and actions go by the battle clock; not its children's.
    void registerNodeUseCustomSchedulerAndActionManager(Node* node);
    // For what is no node. Null before `init`.
    Scheduler* getScheduler() const { return battleScheduler_.get(); }
    ActionManager* getActionManager() const { return battleActions_.get(); }

    // Pauses do not nest: one resume ends any number of them.
    void pauseAllGameAction();
    void resumeAllGameAction();
    bool isPaused() const { return paused_; }

    // How often the whole game is drawn while the battle runs, 60 times a second unless a boss
    // dies. What shows during a pause goes at full speed.
    void setFrameRate(int framesPerSecond);

    void runActionByGameActionManager(Node* node, Action* action);
    void runActionByKodoActionManager(Node* node, Action* action);  // goes on during a pause
    void unscheduleUpdateByGameScheduler(Node* node);
    void unscheduleUpdateByGameScheduler(void* target);
    // Ends every action, update and timer of the battle.
    void clearWhenQuitGameScene();

    // Counts a frame, also during a pause.
    void update(float);

    // Half of what the visible area has more than the 480 x 854 that battles are designed for.
    Size offset;
    int frameCounter = 0;
    // One more every 60 frames. A battle begins at 0.
    int battleSeconds = 0;

private:
    void driveActions();
    void applyFrameRate() const;

    RefPtr<Scheduler> battleScheduler_;
    RefPtr<Scheduler> mainScheduler_;
    RefPtr<ActionManager> battleActions_;
    RefPtr<ActionManager> mainActions_;
    bool paused_ = false;
    int frameRate_ = 60;
};

inline GameManager& battleClock() {
    return the<GameManager>();
}

}  // namespace zok
