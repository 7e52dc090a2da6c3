#pragma once

#include <string>

#include "engine/base/Value.h"

namespace engine {

// Reads a JSON text. Null when it is none; `errorCode` then gets the parser's code, else 0.
// Texts come from servers, the host and other players, so nesting deeper than 100 levels counts
// as unparsable. Test kinds with the value's `is` and `as` functions, which do not convert.
Value parseJson(const std::string& text, int* errorCode = nullptr);

// The compact text, members in their order.
std::string toJson(const Value& value);

}  // namespace engine
