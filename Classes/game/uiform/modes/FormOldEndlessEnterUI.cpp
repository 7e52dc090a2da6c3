/*
 * Shows the best wave against the current goal of 12 waves, and starts the box slots once the form
 * has entered.
 */
#include "game/uiform/modes/FormOldEndlessEnterUI.h"

#include "game/uiform/common/BattlePlan.h"
#include "player/GameData.h"

namespace zok {

namespace {

constexpr int kWavesPerGoal = 12;

}  // namespace

void FormOldEndlessEnterUI::onEnter() {
    UICustomBase::onEnter();
    intEndlessUI();
    slots_.start();
}

// Two goals make a stage.
void FormOldEndlessEnterUI::intEndlessUI() {
    onTapPosted("bt2", [this] { close(); });
    onTapPosted("bt1", [] { battlePlan().prepare(BattleChoice::endless()); });

    GameData& data = player();
    const int best = data.highWave();
    if (best > kWavesPerGoal * data.endlessWaveIndex()) data.setEndlessWaveIndex(-1);
    // Read after the call above, so that the labels use the index as it then stands.
    const int goal = data.endlessWaveIndex();
    setText("tb12", best);
    setText("tb9", kWavesPerGoal * goal);
    // Goals 5 and 6 both belong to stage 3.
    setText("tb10", (goal + 1) / 2);
    show("or2", goal % 2 != 0);
    show("or12", goal % 2 == 0);
    // Best wave 30 with goal 3 gives 100 * (30 - 24) / 12 = 50 percent.
    setBar("or5", 100.0f * float(best - kWavesPerGoal * (goal - 1)) / kWavesPerGoal);
}

}  // namespace zok
