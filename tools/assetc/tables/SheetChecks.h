#pragma once

#include "tools/assetc/tables/Workbook.h"

namespace assetc {

// Finds what the game would take without a word and then play wrongly: wrong counts, weights that
// do not add up, gaps between ranges.
void checkSheet(const Workbook::Sheet& sheet, Problems& problems);
// A plane that the stars give away must be for sale before that, or nobody would buy it.
void checkSales(const std::vector<Workbook::Sheet>& sheets, Problems& problems);
// One draw from 0 to 99 decides among the rewards of a chest's prize.
void checkChests(const std::vector<Workbook::Sheet>& sheets, Problems& problems);

}  // namespace assetc
