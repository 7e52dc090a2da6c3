/*
 * Shows a single draw on one card, then asks the lucky box to restart its idle animation on a tap.
 */
#include "game/uiform/merge/Form1DrawBoxUI.h"

namespace zok {

Form1DrawBoxUI::Form1DrawBoxUI(Parameters&& parameters) {
    initWith(std::move(parameters));
    initRewardInfo({{"or4", "or10", "or8", "or9"}}, 0.5f);
    initUIInfo();
}

void Form1DrawBoxUI::initUIInfo() {
    onTap("or2", [] { broadcastPosted("LuckyBoxSpine"); });
}

}  // namespace zok
