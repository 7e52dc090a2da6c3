#pragma once

#include <string>

#include "engine/base/Value.h"

namespace assetc {

// The value as a property list in its XML form, which the engine reads.
std::string propertyListText(const engine::Value& root);

}  // namespace assetc
