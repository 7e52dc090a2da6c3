#pragma once

#include <string>
#include <vector>

namespace engine {

// The installed fonts that the game writes with where its own have no glyph, the preferred one
// first. Together they have Latin, Chinese, Korean and Japanese.
const std::vector<std::string>& systemFonts();

}  // namespace engine
