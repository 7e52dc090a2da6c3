#pragma once

#include "tools/assetc/Workshop.h"

namespace assetc {

// "map/maps.bin": the layers that scroll behind a battle. Those of a sky have names of the kind
// `layerOfSky`, for the script that brings it.
void makeBackdrops(Workshop& workshop);

std::string layerOfSky(const std::string& sky);

}  // namespace assetc
