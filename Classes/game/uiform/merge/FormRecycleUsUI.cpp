/*
 * Passes the player's consent on as a refresh; FormWingmanUI does the selling.
 */
#include "game/uiform/merge/FormRecycleUsUI.h"

namespace zok {

FormRecycleUsUI::FormRecycleUsUI(Parameters&& parameters) {
    initWith(std::move(parameters));
    onTap("or2", [] { broadcastPosted("zhuanqRecycle"); });
}

}  // namespace zok
