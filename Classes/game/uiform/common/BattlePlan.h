#pragma once

#include "zokCore/component/SingletonT.h"

namespace zok {

// Which battle is meant, and where the menu opens after it.
struct BattleChoice {
    static BattleChoice level(int level);  // 0 is a trial flight
    static BattleChoice boss(int boss, int difficulty);
    static BattleChoice endless();
    static BattleChoice rankedMatch();
    static BattleChoice liveMatch();

    // What the player's data say now.
    static BattleChoice getCurrent();
    void install() const;

    int mode;
    int levelIndex;
    int bossIndex;
    int bossDifficulty;
    int matchKind;
    bool returnsToEvents;
};

// The one place that prepares a battle, whoever asks for it: the map, a task, the events, a retry,
// the hangar, a match. What was chosen holds until the menu has read it after the battle. Without
// a battle everything is as it was before.
class BattlePlan {
public:
    enum Stage { kNoPreparation, kPreparing, kTakingOff };

    // Opens the preparation, unless there is one or a battle is taking off. It holds the fee.
    void prepare(const BattleChoice& choice, int fee = 0);
    // The preparation leads on to its battle. False when it has done so, or has been left.
    bool takeOff();
    Stage getStage() const { return stage_; }

    // For battles without a preparation. They have no props, and bring their spare lives.
    void skipPreparation(const BattleChoice& choice, int lives = 0);
    // The same battle again with that plane and one spare life more. Props that the lost attempt
    // has not used can still be used, except those that count from the start.
    void repeatWithSupport(int plane);

    // The player gets back what the preparation holds.
    void abandon();
    // Called by the battle's own scene. Only now a boss has been fought today.
    void begin();

private:
    Stage stage_ = kNoPreparation;
    BattleChoice before_{};  // the preparation; holds until the battle begins
};

inline BattlePlan& battlePlan() {
    return the<BattlePlan>();
}

}  // namespace zok
