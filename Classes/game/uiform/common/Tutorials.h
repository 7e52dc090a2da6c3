#pragma once

#include "zokCore/component/teach/TeachManager.h"

namespace zok {

// Unless the player has seen it: ends the tutorial that runs, and with the next frame starts this
// one. It counts as seen when he has taken its first step.
void showTutorialOnce(int tutorial);
// The same without the mark, for a tutorial that counts as seen only when its level is won.
void showTutorialUntilMarked(int tutorial);

}  // namespace zok
