#pragma once

#include "tools/assetc/Workshop.h"

namespace assetc {

// "map/maps.bin": the layers that scroll behind a battle. Those of a sky have names of two kinds,
// for the scripts that bring it: they are a `kSkyLayer`, and a `layerOfSky`.
void makeBackdrops(Workshop& workshop);

constexpr char kSkyLayer[] = "layer of a sky";
std::string layerOfSky(const std::string& sky);

}  // namespace assetc
