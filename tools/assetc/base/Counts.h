#pragma once

#include <string>

namespace assetc {

// The last of numbers that begin with `first`: itself, or a word like "planes" for as many as the
// game has. False for any other text.
bool readLast(const std::string& text, int first, int& last);

}  // namespace assetc
