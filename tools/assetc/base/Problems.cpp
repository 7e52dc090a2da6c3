/*
 * Turns complaints into lines of text and stores them through `addLine`, the one place that takes
 * the lock and changes the list. Reading the lines takes no lock, so it belongs after the
 * reporting threads are done.
 */
#include "tools/assetc/base/Problems.h"

#include <algorithm>
#include <filesystem>

namespace assetc {

void Problems::add(const Place& place, const std::string& sentence) {
    std::string line = place.file;
    if (place.line > 0) line += ":" + std::to_string(place.line);
    line += ": " + sentence;
    addLine(line);
}

void Problems::addUnwritten(const std::string& path) {
    // The folder stands in for the file, so the next file of that folder gives the same line,
    // which `addLine` drops.
    add({std::filesystem::path(path).parent_path().string(), 0},
        "has files that cannot be written");
}

void Problems::add(const Problems& others) {
    for (const std::string& line : others.lines_) addLine(line);
}

void Problems::addLine(const std::string& line) {
    const std::lock_guard<std::mutex> hold(lock_);
    if (std::find(lines_.begin(), lines_.end(), line) == lines_.end()) lines_.push_back(line);
}

}  // namespace assetc
