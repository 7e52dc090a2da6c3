#pragma once

#include <string>
#include <string_view>

namespace engine {

// The characters of UTF-8 text. Broken sequences are skipped.
std::u32string fromUtf8(std::string_view text);
// What of them can be written: tabs are blanks, and of other controls only the line feed counts.
std::u32string printableFromUtf8(std::string_view text);
std::string toUtf8(std::u32string_view text);

// For systems that write their texts in UTF-16. What is broken becomes U+FFFD, so they see that
// something was there.
std::u16string toUtf16(std::string_view text);
std::string fromUtf16(std::u16string_view text);

}  // namespace engine
