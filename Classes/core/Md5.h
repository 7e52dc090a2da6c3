#pragma once

#include <string>

namespace zok {

// The MD5 digest (RFC 1321) of the text's bytes, as 32 lower-case hexadecimal digits.
std::string md5(const std::string& text);

}  // namespace zok
