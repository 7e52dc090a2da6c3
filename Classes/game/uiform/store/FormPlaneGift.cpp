/*
 * Puts the look and the name of the player's gift plane into the form, or leaves the layout as it
 * is when the id is negative.
 */
#include "game/uiform/store/FormPlaneGift.h"

#include "data/RDAirIDData.h"
#include "game/uiform/common/PlaneLooks.h"
#include "player/GameData.h"

namespace zok {

FormPlaneGift::FormPlaneGift(Parameters&& parameters) {
    initWith(std::move(parameters));
    const int plane = player().planeGiftId();
    if (plane < 0) return;
    addTo("or1", createPlainLook(plane));
    setText("tb1", the<RDAirIDData>().getPlaneName(plane));
}

}  // namespace zok
