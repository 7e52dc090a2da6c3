#pragma once

#include <string>

#include "engine/base/Value.h"

namespace engine {

// Reads a property list in its XML form. Null when the file is missing or holds none, so that a
// caller can tell that from an empty dictionary; reading either one gives nothing. Editors write
// numbers as texts, so read values with the `to` functions, which convert.
Value readPropertyList(const std::string& file);
Value parsePropertyList(const std::string& text);

}  // namespace engine
