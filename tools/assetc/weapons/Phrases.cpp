/*
 * Turns the text of the weapon sources into a tree of lines, and single phrases into checked
 * numbers. readPhraseLines builds the tree from the indentation, and atStep puts in the values of
 * one fire level. A Phrase is matched with is(), which keeps the words behind the question marks;
 * its getters index into those, so they need a successful match first. What cannot be read goes to
 * Problems with its place, and the work carries on.
 */
#include "tools/assetc/weapons/Phrases.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <sstream>

#include "engine/base/Format.h"
#include "tools/assetc/base/Table.h"
#include "tools/assetc/base/Text.h"

namespace assetc {

namespace {

// Empty text needs its own test, as strtof would stop right at its end and look finished; "12a"
// stops before its end and fails.
bool readReal(const std::string& text, float& number) {
    char* end = nullptr;
    number = std::strtof(text.c_str(), &end);
    return !text.empty() && *end == '\0' && std::isfinite(number);
}

PhraseLine cut(const std::string& text, const Place& place) {
    const size_t colon = text.find(':');
    PhraseLine line{trimmed(text.substr(0, colon)), {}, place, {}};
    if (colon != std::string::npos) line.phrases = parts(trimmed(text.substr(colon + 1)), ',');
    return line;
}

std::string wordAtStep(const std::string& word, LevelStep step) {
    if (word.find('|') != std::string::npos) {
        const std::vector<std::string> values = parts(word, '|');
        // A list that is too short holds its last value: "1|2|4" at index 5 gives 4.
        return values[std::min(static_cast<size_t>(step.index), values.size() - 1)];
    }
    const size_t dots = word.find("..");
    if (dots == std::string::npos) return word;
    const std::string first = word.substr(0, dots);
    const std::string last = word.substr(dots + 2);
    float from = 0;
    float to = 0;
    if (!readReal(first, from) || !readReal(last, to)) return word;

    // "10..40" over 4 steps gives 20 at index 1. A single step takes the first end, which also
    // avoids a division by 0.
    const double share = step.count > 1 ? double(step.index) / (step.count - 1) : 0;
    // Whole ends give whole values, and a point in either end gives tenths: a third of the way
    // along "1.0..2.0" is 1.3.
    const bool isWhole = (first + last).find('.') == std::string::npos;
    const double grain = isWhole ? 1 : 10;
    return engine::formatText("%g", std::round((from + (to - from) * share) * grain) / grain);
}

}  // namespace

std::string PhraseLine::keyword() const {
    return head.substr(0, head.find(' '));
}

std::string PhraseLine::name() const {
    return trimmed(head.substr(keyword().size()));
}

std::vector<PhraseLine> readPhraseLines(const std::string& path, Problems& problems) {
    PhraseLine file;
    // The lines that can still get children, each with its indentation.
    std::vector<std::pair<size_t, PhraseLine*>> open;
    std::istringstream source(readText(path));
    int number = 0;
    for (std::string raw; std::getline(source, raw);) {
        const Place place{path, ++number};
        std::string text = trimmed(raw);
        if (text.empty() || text[0] == '#') continue;
        // A comma at the end draws in the next line, also across blank ones. The place, taken
        // before, keeps the number of the first line.
        for (std::string more; text.back() == ',' && std::getline(source, more); ++number) {
            text = trimmed(text + " " + trimmed(more));
        }

        const size_t indentation = raw.find_first_not_of(" \t");
        while (!open.empty() && open.back().first >= indentation) open.pop_back();
        if (open.empty() && indentation > 0) {
            problems.add(place, "this line is indented, but belongs to nothing");
            continue;
        }
        std::vector<PhraseLine>& lines = (open.empty() ? file : *open.back().second).children;
        // This may move the list's elements, but no pointer left in `open` goes to one of them:
        // siblings were popped above, and the ancestors stand in other lists.
        lines.push_back(cut(text, place));
        open.emplace_back(indentation, &lines.back());
    }
    // A member of a local is not moved by itself; without std::move the whole tree would be
    // copied.
    return std::move(file.children);
}

std::string atStep(const std::string& text, LevelStep step) {
    std::string result;
    for (const std::string& word : wordsOf(text)) result += wordAtStep(word, step) + " ";
    return trimmed(result);
}

// --- Phrase

Phrase::Phrase(std::string text, Place place, Problems& problems)
    : text_(std::move(text)),
      words_(wordsOf(text_)),
      place_(std::move(place)),
      problems_(&problems) {}

// `start` passes the pattern's end just when words and pattern run out together: "fan of ?" has 8
// characters, and three matching words bring it to 9.
bool Phrase::is(const std::string& pattern) {
    values_.clear();
    size_t start = 0;
    for (const std::string& word : words_) {
        if (start > pattern.size()) return false;
        const size_t length = std::min(pattern.find(' ', start), pattern.size()) - start;
        if (pattern.compare(start, length, "?") == 0) {
            values_.push_back(word);
        } else if (pattern.compare(start, length, word) != 0) {
            return false;
        }
        start += length + 1;
    }
    return start > pattern.size();
}

std::string Phrase::drawn(size_t value, int least, int factor, int shift) const {
    const std::string& text = word(value);
    const size_t tilde = text.find('~');
    const int middle = scaled(text.substr(0, tilde), factor, least) + shift;
    if (tilde == std::string::npos) return std::to_string(middle);

    const int range = scaled(text.substr(tilde + 1), factor, 1);
    // "2~3" with a `least` of 0 could reach -1, so it is refused.
    if (middle - range < least) refuse("can come out too small");
    return std::to_string(middle) + "+" + std::to_string(range);
}

void Phrase::refuse(const std::string& reason) const {
    problems_->add(place_, "\"" + text_ + "\" " + reason);
}

float Phrase::realOf(const std::string& word) const {
    float number = 0;
    if (readReal(word, number)) return number;
    refuse("needs a number for \"" + word + "\"");
    return 0;
}

int Phrase::scaled(const std::string& word, int factor, int least) const {
    constexpr int kMost = 32767;
    const double exact = double(realOf(word)) * factor;
    const double number = std::round(exact);
    // The tolerance absorbs float error, as in 0.1 times 10, while 1.25 in tenths is 12.5 and is
    // refused.
    if (std::abs(exact - number) > 0.01) {
        refuse(factor == 1 ? "needs a whole number" : "is finer than tenths");
    } else if (number < least || number > kMost) {
        refuse(number < least ? "is too small" : "is too large");
        return 0;
    }
    // A refused fraction has skipped the range test, so the clamp keeps the cast within 16 bits.
    return static_cast<int>(std::clamp<double>(number, kLeast, kMost));
}

}  // namespace assetc
