/*
 * Shows the current stake as lost and fills the shared result with zeros.
 */
#include "game/uiform/live/FormNewPvpLose.h"

#include "game/uiform/live/Stake.h"

namespace zok {

FormNewPvpLose::FormNewPvpLose(Parameters&& parameters) {
    initWith(std::move(parameters));
    setText("tb5", Stake::current().cost);
    initUI(0, 0, 0);
}

}  // namespace zok
