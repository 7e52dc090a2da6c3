/*
 * Splits source lines into words and matches them against patterns with blanks, so that other code
 * can read commands and conditions without parsing text itself. readAll() makes the sentences,
 * reads() tests one against a pattern and hands out what stood in the blanks, and clauses() cuts a
 * condition into smaller sentences that are matched the same way.
 */
#include "tools/assetc/stages/Sentence.h"

#include <algorithm>
#include <iterator>
#include <sstream>

#include "tools/assetc/base/Table.h"
#include "tools/assetc/base/Text.h"

namespace assetc {

namespace {

bool fill(const std::string& blank, const std::string& word, Sentence::Blanks& blanks) {
    static const std::vector<std::string> kComparisons = {">", ">=", "=", "<=", "<", "!="};
    if (blank == "#") return readNumber(word, blanks.numbers.emplace_back());
    if (blank == "$") {
        blanks.names.push_back(word);
        return true;
    }
    if (blank != "?") return blank == word;

    const auto found = std::find(kComparisons.begin(), kComparisons.end(), word);
    // The index is stored even when the word is no comparison; the result tells whether it counts.
    // Scripts write this index into their file, so the order of the list must stay.
    blanks.comparisons.push_back(static_cast<int>(found - kComparisons.begin()));
    return found != kComparisons.end();
}

}  // namespace

std::vector<Sentence> Sentence::readAll(const std::string& path) {
    std::vector<Sentence> sentences;
    std::istringstream in(readText(path));
    std::string line;
    for (int number = 1; std::getline(in, line); ++number) {
        std::vector<std::string> words = wordsOf(line.substr(0, line.find('#')));
        if (!words.empty()) sentences.emplace_back(std::move(words), Place{path, number});
    }
    return sentences;
}

bool Sentence::reads(const std::string& pattern, Blanks& blanks) const {
    blanks = {};
    const std::vector<std::string> wanted = wordsOf(pattern);
    if (wanted.size() != words_.size()) return false;
    for (size_t i = 0; i < wanted.size(); ++i) {
        if (!fill(wanted[i], words_[i], blanks)) return false;
    }
    return true;
}

bool Sentence::reads(const std::string& pattern) const {
    Blanks blanks;
    return reads(pattern, blanks);
}

// "when a > 1 or b < 2" gives "a > 1", with orFollows set, and "b < 2". An "and" at the very end
// leaves an empty clause.
std::vector<Sentence::Clause> Sentence::clauses() const {
    std::vector<Clause> clauses = {{Sentence({}, place_)}};
    for (auto word = words_.begin() + 1; word != words_.end(); ++word) {
        if (*word != "and" && *word != "or") {
            clauses.back().sentence.words_.push_back(*word);
            continue;
        }
        clauses.back().orFollows = *word == "or";
        clauses.push_back({Sentence({}, place_)});
    }
    return clauses;
}

std::string Sentence::quoted() const {
    std::string text;
    for (const std::string& word : words_) text += (text.empty() ? "" : " ") + word;
    return "\"" + text + "\"";
}

}  // namespace assetc
