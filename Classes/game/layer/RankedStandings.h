#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/EngineNames.h"

struct UserInfo;

namespace cc {
class UIBase;
}

namespace zok {

class BattleHud;
class GameLayer;

// The ranked match on the HUD: three minutes of the wall clock against the recorded scores of five
// others, in six rows that are sorted anew every three seconds. A member of the battle layer.
class RankedStandings {
public:
    RankedStandings(GameLayer& layer, BattleHud& hud) : layer_(layer), hud_(hud) {}

    // The whole start of the match, but for the music and the pause button.
    void start();
    // Every frame of the battle.
    void update();
    // The match has ended: the clock stops and the rows slide out.
    void stop();

    void showTime();
    // Every second; ends the battle when the time is up.
    void refreshTime(float);

    void initOppRank();
    // `step` counts the sortings from 0.
    void refreshRank(int step);
    int getStep() const { return step_; }
    // The first control of the rows on the HUD, and how many there are.
    static constexpr int kFirstRow = 45, kRows = 6;
    // To the left and back, and only to the left.
    void inAction();
    void outAction();
    // How a row turns over when it is filled anew, each a little after the one above.
    static Action* createRowTurn(int row);

private:
    void hideEmptyRows();
    void turnRow(int row);
    void fillRow(int row, const UserInfo& user, int step);
    void addRowMark(int row, const char* name, int tag, int z);
    void showFlag(int row, const std::string& country);

    GameLayer& layer_;
    BattleHud& hud_;
    bool blinkPending_ = true;
    int64_t clockStart_ = 0;  // seconds since 1970
    int frames_ = 0;
    int step_ = 0;                   // of the last sorting
    std::vector<cc::UIBase*> rows_;  // of the HUD; null for one that it lacks
};

}  // namespace zok
