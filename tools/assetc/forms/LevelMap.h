#pragma once

#include "tools/assetc/animations/Clips.h"

namespace assetc {

// "background/map0.tmx" to "map4.tmx", the pages of the level map, from "level-map.xml". Gives the
// moves of the animation "route", which has three actions for the path behind each level.
WrittenMoves makeLevelMap(Workshop& workshop);

}  // namespace assetc
