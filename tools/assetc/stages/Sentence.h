#pragma once

#include <string>
#include <vector>

#include "tools/assetc/base/Problems.h"

namespace assetc {

// A line of a source that is written in sentences, as stage scripts and AIs are.
class Sentence {
public:
    Sentence(std::vector<std::string> words, Place place)
        : words_(std::move(words)), place_(std::move(place)) {}

    // The sentences of a file, without empty lines and what stands behind a "#".
    static std::vector<Sentence> readAll(const std::string& path);

    // What stands in the blanks of a pattern, each kind from left to right.
    struct Blanks {
        std::vector<int> numbers;
        std::vector<std::string> names;
        std::vector<int> comparisons;  // from 0 on: > >= = <= < !=
    };
    // "wait # frames": "#" is a number, "$" a name and "?" a comparison.
    bool reads(const std::string& pattern, Blanks& blanks) const;
    bool reads(const std::string& pattern) const;

    // What follows the first word, cut at every "and" and "or".
    struct Clause;
    std::vector<Clause> clauses() const;

    const std::string& firstWord() const { return words_.front(); }
    const Place& place() const { return place_; }
    // In double quotes, for a problem.
    std::string quoted() const;

private:
    std::vector<std::string> words_;
    Place place_;
};

struct Sentence::Clause {
    Sentence sentence;
    bool orFollows = false;
};

}  // namespace assetc
