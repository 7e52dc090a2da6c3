/*
 * Shows the sums of a finished live match and leaves the battle on a tap.
 */
#include "game/uiform/live/LiveResultForm.h"

#include "core/gameStateM.h"
#include "game/uiform/common/SceneChanges.h"
#include "game/uiform/live/Stake.h"

namespace zok {

void LiveResultForm::initUI(int otherStake, int fee, int total) {
    onTap("bt1", [this] {
        // Off first, so that a second tap can't leave the battle again.
        allowTaps("bt1", false);
        lastResult().returnMark = gameStateM::kFromTitle;
        leaveBattle();
    });

    setText("tb6", otherStake);
    setText("tb8", -fee);
    setText("tb10", total);
    if (Stake::current().isCoin) return;
    hide("tb9");
    show("tb12");
    setState("or6", 1);
}

}  // namespace zok
