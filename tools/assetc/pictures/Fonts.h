#pragma once

#include "tools/assetc/Workshop.h"

namespace assetc {

// The fonts of "fonts/fonts.csv": TrueType fonts are taken from the installed ones; a bitmap font
// ("numbers.fnt") is drawn after its pattern ("numbers.svg"), one picture for each character.
void makeFonts(Workshop& workshop);

}  // namespace assetc
