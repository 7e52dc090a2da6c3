#pragma once

#include "Workbook.h"

namespace assetc {

// Finds what the game would take without a word and then play wrongly: wrong counts, weights that
// do not add up, gaps between ranges.
void checkSheet(const Workbook::Sheet& sheet, Problems& problems);

}  // namespace assetc
