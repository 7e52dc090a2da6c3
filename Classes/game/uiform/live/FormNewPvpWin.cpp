/*
 * Shows the stake and hands its cost, fee and prize to the shared result.
 */
#include "game/uiform/live/FormNewPvpWin.h"

#include "game/uiform/live/Stake.h"

namespace zok {

FormNewPvpWin::FormNewPvpWin(Parameters&& parameters) {
    initWith(std::move(parameters));
    const Stake stake = Stake::current();
    setText("tb4", stake.cost);
    initUI(stake.cost, stake.fee(), stake.prize());
}

}  // namespace zok
