#pragma once

#include <map>
#include <string>
#include <vector>

#include "tools/assetc/base/Problems.h"

namespace assetc {

// What the sources call by name, and the numbers that the game's files hold instead. Every look-up
// of the compiler goes through here, so an unknown name is always reported the same way.
class Names {
public:
    explicit Names(Problems& problems) : problems_(problems) {}

    // `kind` is a word that reads well in a sentence: "wave", "goods", "scene".
    // The same name twice is a problem.
    void add(const std::string& kind, const std::string& name, int number, const Place& place);

    // The number, or 0 and a problem at `place`.
    int find(const std::string& kind, const std::string& name, const Place& place);
    // The number, or -1 without a word.
    int ifKnown(const std::string& kind, const std::string& name) const;
    // All names of a kind in the order of their numbers.
    std::vector<std::string> all(const std::string& kind) const;

private:
    Problems& problems_;
    std::map<std::string, std::map<std::string, int>> numbers_;
};

}  // namespace assetc
