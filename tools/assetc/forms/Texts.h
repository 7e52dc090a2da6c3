#pragma once

#include <string>
#include <utility>
#include <vector>

#include "tools/assetc/Workshop.h"

namespace assetc {

// The translations: the tables in "texts/" have a row for each text, and a column for each
// language. `design` are the texts of the design tables; other keys belong to forms and code.
void makeTexts(Workshop& workshop, const std::vector<std::pair<std::string, Place>>& design);

// After all other steps: every text that is shown has one row with all its translations, and every
// row a text. Only those of "code.csv" need none, since the game's code writes them. Gives what is
// not so.
std::vector<std::string> checkTexts(Workshop& workshop,
                                    const std::vector<std::pair<std::string, Place>>& design);

}  // namespace assetc
