#pragma once

#include <cstdint>
#include <string>
#include <unordered_map>

#include "engine/base/Value.h"

namespace engine {

// Of whole numbers, decimals and texts; in a set of changes, null removes a key.
using StoredValues = std::unordered_map<std::string, Value>;

// What a file of the key-value store holds after so many flushes.
struct StoreState {
    StoredValues values;
    int64_t flushes = 0;
};

}  // namespace engine
