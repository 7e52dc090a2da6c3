#pragma once

#include "tools/assetc/Workshop.h"

namespace assetc {

// Files that the game reads as they are written: everything under "files/", with the names that
// stand in them checked.
void makeFiles(Workshop& workshop);

// "required.csv" lists what the game's code asks for by name. Anything that is missing would be
// missing without a word, so it is a problem here.
void checkRequired(Workshop& workshop);

}  // namespace assetc
