#pragma once

#include "tools/assetc/Workshop.h"

namespace assetc {

// "car.csv", the levels of the merge game, from "merge-game.csv".
void makeMergeGame(Workshop& workshop);

}  // namespace assetc
