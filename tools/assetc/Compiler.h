#pragma once

#include <string>
#include <vector>

#include "tools/assetc/tables/SheetForms.h"

namespace assetc {

// What is wrong with the sources, as "file:line: sentence".
struct Findings {
    std::vector<std::string> problems;  // with none, the output is complete
    // Texts without a translation, which the game shows in English, and translations without a
    // text.
    std::vector<std::string> translations;
};

// Turns the readable sources in one folder into the game's files in another.
Findings compile(const std::string& sources, const std::string& output,
                 const std::vector<SheetForm>& sheets = sheetForms());

}  // namespace assetc
