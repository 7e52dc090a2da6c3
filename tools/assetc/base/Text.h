#pragma once

#include <charconv>
#include <string>
#include <vector>

namespace assetc {

// The whole file; empty when it is missing.
std::string readText(const std::string& path);
// False when it cannot be written, as on a full disk; then nothing half-written stays.
bool writeText(const std::string& path, const std::string& text);
// The paths of the files with that ending, sorted; also those of folders inside.
std::vector<std::string> filesIn(const std::string& folder, const std::string& ending);
// "sheets/planes.csv" -> "planes"
std::string baseName(const std::string& path);
// What stands between spaces.
std::vector<std::string> wordsOf(const std::string& text);

// Whether all of the text is a number; `base` as for `std::from_chars`.
template <class Number, class... Base>
bool readAll(const std::string& text, Number& number, Base... base) {
    const char* end = text.data() + text.size();
    const auto result = std::from_chars(text.data(), end, number, base...);
    return result.ec == std::errc() && result.ptr == end;
}

// The number of "sineOut" and the like, as particles and paths count them from 1; 0 for none.
int easeNumber(const std::string& name);

// With a line break for each "\n".
std::string withLineBreaks(std::string text);

}  // namespace assetc
