#pragma once

#include "tools/assetc/Workshop.h"

namespace assetc {

// The three atlases with every sprite frame of the game, and the pictures that are files.
void makePictures(Workshop& workshop);

}  // namespace assetc
