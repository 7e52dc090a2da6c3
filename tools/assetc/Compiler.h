#pragma once

#include <string>
#include <vector>

#include "tools/assetc/tables/SheetForms.h"

namespace assetc {

// Whether the tables of translations must hold exactly the texts that are shown.
enum class Translated { Wholly, InPart };

// Turns the readable sources in one folder into the game's files in another. Gives the problems as
// "file:line: sentence"; with none, the output is complete.
std::vector<std::string> compile(const std::string& sources, const std::string& output,
                                 const std::vector<SheetForm>& sheets = sheetForms(),
                                 Translated translated = Translated::Wholly);

}  // namespace assetc
