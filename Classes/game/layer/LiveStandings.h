#pragma once

#include "engine/base/Lifetime.h"

namespace zok {

class BattleHud;
class GameLayer;

// The live match on the HUD, against a real player in the cloud or a robot. Who gets through more
// waves wins; when the one in front is out, the other has 45 seconds to overtake. Two who are lost
// level both win. A member of the battle layer, whose `doGameEndLogic` it calls at the end.
class LiveStandings {
public:
    LiveStandings(GameLayer& layer, BattleHud& hud) : layer_(layer), hud_(hud) {}

    // The whole start of the match, but for the music and the pause button.
    void start();
    // Every frame of the battle.
    void update();
    // The player's own run has stopped.
    void pvpGameOver();

    bool isOver() const { return over_; }
    bool hasWon() const { return won_; }

    void initPvpUserRank();
    // Every second: exchanges the two records and shows them.
    void refreshPvpRank();
    // Decides the match while the player's plane lives. The loser may have heard it before, by the
    // word of his defeat that the winner has stored.
    void monitorPvpIsEnd();
    void countDownPvpEndTime(float);

    // Without an opponent both are true.
    static bool otherPlayerIsOver();
    static bool otherPlayerIsExceed();
    // With 6, whether the opponent is more than 6 waves ahead; with -6, behind.
    static bool otherPlayerDiff(int waves);

private:
    void exchangeRecords();
    void showAndJudge();
    void tellRivalOfDefeat();
    bool planeIsDead() const;
    void startCountdown(bool wonWhenItRunsOut);
    void decide(bool won);

    GameLayer& layer_;
    BattleHud& hud_;
    int frames_ = 0;
    int secondsLeft_ = 45;
    int silence_ = 0;  // seconds since the rooms' last answer
    bool countingDown_ = false;
    bool won_ = false;  // before the decision: what the countdown brings
    bool over_ = false;
    engine::Lifetime life_;  // the cloud answers late
};

}  // namespace zok
