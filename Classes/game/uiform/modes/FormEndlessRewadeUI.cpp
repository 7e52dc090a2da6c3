/*
 * Turns the current endless stage into a number of boxes, shows it and hands it to the setter of
 * that kind of box.
 */
#include "game/uiform/modes/FormEndlessRewadeUI.h"

#include "player/GameData.h"

namespace zok {

FormEndlessRewadeUI::FormEndlessRewadeUI(Parameters&& parameters) {
    initWith(std::move(parameters));
    const int stage = player().endlessWaveIndex();
    const bool isEpic = stage % 2 == 0;
    // Stages 5 and 6 both give 3 boxes: 2 + 1 and 3 + 0.
    const int boxes = stage / 2 + stage % 2;
    show("or6", isEpic);
    show("or8", !isEpic);
    setText("tb3", boxes);
    isEpic ? player().setEpicBoxCount(boxes) : player().setNormalBoxCount(boxes);
}

}  // namespace zok
