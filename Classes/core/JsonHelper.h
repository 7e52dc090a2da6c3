#pragma once

#include <cstdlib>
#include <string>

#include "engine/base/Numbers.h"
#include "engine/base/Value.h"

namespace zok {

// Reads JSON values that must be texts. False, and `out` stays, for any other kind.
struct JsonHelper {
    static bool read_name(const engine::Value& value, std::string& out) {
        if (value.isString()) out = value.asString();
        return value.isString();
    }

    // The text must begin with a decimal number.
    static bool read_name(const engine::Value& value, int& out) {
        const char* text = value.asString().c_str();
        char* end = nullptr;
        const long number = std::strtol(text, &end, 10);
        if (end != text) out = engine::toBoundedInt(double(number));
        return end != text;
    }
};

}  // namespace zok
