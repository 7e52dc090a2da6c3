/*
 * Small helpers without state of their own, for whole files, lists of files and pieces of text.
 * Failure comes back as a plain value, such as false, 0 or an empty list, and it is up to the
 * caller to report it.
 */
#include "tools/assetc/base/Text.h"

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <sstream>

#include "engine/service/Files.h"

namespace assetc {

std::string readText(const std::string& path) {
    return engine::Files::get().readText(path);
}

bool writeText(const std::string& path, const std::string& text) {
    // Flushed before the test, since a full disk may show only when the buffer goes out. The
    // stream is a temporary and already closed when the file is removed.
    if (std::ofstream(path, std::ios::binary) << text << std::flush) return true;
    std::remove(path.c_str());
    return false;
}

std::vector<std::string> filesIn(const std::string& folder, const std::string& ending) {
    std::vector<std::string> result;
    std::error_code missing;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder, missing)) {
        // `extension` includes the dot, so `ending` must be like ".csv".
        if (entry.path().extension() == ending) result.push_back(entry.path().string());
    }
    // A directory is walked in no specified order; sorting makes the result the same on each run.
    std::sort(result.begin(), result.end());
    return result;
}

std::string baseName(const std::string& path) {
    return std::filesystem::path(path).stem().string();
}

std::vector<std::string> wordsOf(const std::string& text) {
    std::istringstream in(text);
    return {std::istream_iterator<std::string>(in), {}};
}

int easeNumber(const std::string& name) {
    int number = 0;
    for (const std::string curve : {"back", "bounce", "circular", "cubic", "elastic", "exponential",
                                    "quadratic", "quartic", "quintic", "sine"}) {
        for (const char* pace : {"In", "InOut", "Out"}) {
            // The number counts up through both lists, so their order is what fixes it: "backIn"
            // is 1, "cubicInOut" is 3 * 3 + 2 = 11 and "sineOut" is 30.
            if (++number, name == curve + pace) return number;
        }
    }
    return 0;
}

std::string withLineBreaks(std::string text) {
    for (size_t at = text.find("\\n"); at != std::string::npos; at = text.find("\\n", at)) {
        text.replace(at, 2, "\n");
    }
    return text;
}

}  // namespace assetc
