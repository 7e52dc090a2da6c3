#pragma once

#include <cstdarg>
#include <string>

namespace engine {

// Prints into a text of whatever length is needed. Text from outside is always an argument, never
// the format.
std::string formatText(const char* format, ...) __attribute__((format(printf, 1, 2)));
std::string formatTextList(const char* format, va_list arguments);

}  // namespace engine
