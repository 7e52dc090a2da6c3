#include "game/uiform/live/FormNewPvpWin.h"

#include "game/uiform/live/Stake.h"
#include "player/ECOManager.h"

namespace zok {

FormNewPvpWin::FormNewPvpWin(Parameters&& parameters) {
    initWith(std::move(parameters));
    const Stake stake = Stake::current();
    stake.isCoin ? money().plusTempCoinNum(stake.prize()) : money().plusTempJewelNum(stake.prize());
    setText("tb4", stake.cost);
    initUI(stake.cost, stake.fee(), stake.prize());
}

}  // namespace zok
