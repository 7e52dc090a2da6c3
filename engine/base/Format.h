#pragma once

#include <cstdarg>
#include <string>

namespace engine {

// Prints into a text of whatever length is needed. Text from outside is always an argument, never
// the format.
std::string formatText(const char* format, ...) __attribute__((format(printf, 1, 2)));
std::string formatTextList(const char* format, va_list arguments);

// For formats from outside, which no printf may see. The number takes the place of every "%d", "%i"
// and "%u", also with a sign, a width or a length as in "%+5ld"; "%%" is a percent sign. All else
// stays as it is.
std::string insertNumber(const std::string& format, int number);

}  // namespace engine
