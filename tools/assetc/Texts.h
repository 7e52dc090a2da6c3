#pragma once

#include <utility>
#include <vector>

#include "Workshop.h"

namespace assetc {

// The translations: "texts/cn.json" and its like, from the English text to that of the language.
// `design` are the texts of the design tables; other keys belong to forms and code.
void makeTexts(Workshop& workshop, const std::vector<std::pair<std::string, Place>>& design);

}  // namespace assetc
