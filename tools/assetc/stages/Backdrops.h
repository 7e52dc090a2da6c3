#pragma once

#include "tools/assetc/Workshop.h"

namespace assetc {

// "map/maps.bin": the layers that scroll behind a battle.
void makeBackdrops(Workshop& workshop);

}  // namespace assetc
