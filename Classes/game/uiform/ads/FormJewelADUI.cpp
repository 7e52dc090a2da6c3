/*
 * Starts a video offer on its buttons and registers no reward handler here.
 */
#include "game/uiform/ads/FormJewelADUI.h"

namespace zok {

FormJewelADUI::FormJewelADUI(Parameters&& parameters) {
    initWith(std::move(parameters));
    video_.start(this, {"or4", "or9", "or6", "or7"}, {kUfoJewelVideo, "action, video_ufo_adc"});
    closeOnBackKey();
}

}  // namespace zok
