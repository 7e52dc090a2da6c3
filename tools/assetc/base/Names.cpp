/*
 * Keeps a table of names and numbers for each kind and reports names that are empty, double or
 * unknown. A problem does not stop anything: the first entry stays, and a failed search goes on
 * with 0.
 */
#include "tools/assetc/base/Names.h"

#include <algorithm>

namespace assetc {

void Names::add(const std::string& kind, const std::string& name, int number, const Place& place) {
    if (name.empty()) {
        problems_.add(place, "a " + kind + " has no name");
    } else if (!numbers_[kind].emplace(name, number).second) {
        problems_.add(place, "there are two of the " + kind + " \"" + name + "\"");
    }
}

int Names::find(const std::string& kind, const std::string& name, const Place& place) {
    const int number = ifKnown(kind, name);
    // Numbers below zero mean unknown, so a name added with one would never be found.
    if (number >= 0) return number;
    problems_.add(place, "there is no " + kind + " \"" + name + "\"");
    return 0;
}

int Names::ifKnown(const std::string& kind, const std::string& name) const {
    const auto names = numbers_.find(kind);
    if (names == numbers_.end()) return -1;
    const auto found = names->second.find(name);
    return found == names->second.end() ? -1 : found->second;
}

std::vector<std::string> Names::all(const std::string& kind) const {
    std::vector<std::pair<int, std::string>> sorted;
    const auto names = numbers_.find(kind);
    if (names != numbers_.end()) {
        for (const auto& [name, number] : names->second) sorted.emplace_back(number, name);
    }
    // Pairs sort by number first, and names with equal numbers follow the alphabet.
    std::sort(sorted.begin(), sorted.end());
    std::vector<std::string> result;
    for (auto& entry : sorted) result.push_back(std::move(entry.second));
    return result;
}

}  // namespace assetc
