#pragma once

#include <string>
#include <vector>

#include "tools/assetc/base/Problems.h"

// The language of the weapon sources: lines of a head and phrases, and phrases of words.
namespace assetc {

// "gun rage: like pellet, idle", with what is indented below it.
struct PhraseLine {
    std::string head;
    std::vector<std::string> phrases;
    Place place;
    std::vector<PhraseLine> children;

    // The first word of the head, and what follows it.
    std::string keyword() const;
    std::string name() const;
};

// The lines at the margin of a file.
std::vector<PhraseLine> readPhraseLines(const std::string& path, Problems& problems);

// One phrase. After it has matched a pattern, it gives the values that stood for the pattern's
// question marks, counted from 0; one that is not what is asked for is a problem and reads 0.
class Phrase {
public:
    Phrase(std::string text, Place place, Problems& problems);

    // "fan of 5" is "fan of ?".
    bool is(const std::string& pattern);

    const std::string& word(size_t value) const { return values_[value]; }
    float real(size_t value) const { return realOf(word(value)); }
    // These three must fit 16 bits.
    int whole(size_t value, int least = kLeast) const { return scaled(word(value), 1, least); }
    int tenths(size_t value) const { return scaled(word(value), 10, kLeast); }
    // "12~3" as the game writes it, "12+3": times `factor`, its middle moved by `shift`. Nothing
    // below `least` may be drawn.
    std::string drawn(size_t value, int least = kLeast, int factor = 1, int shift = 0) const;

    // Reports the phrase; `reason` follows it in the sentence.
    void refuse(const std::string& reason) const;
    const Place& place() const { return place_; }

    static constexpr int kLeast = -32768;

private:
    float realOf(const std::string& word) const;
    int scaled(const std::string& word, int factor, int least) const;

    std::string text_;
    std::vector<std::string> words_;
    std::vector<std::string> values_;
    Place place_;
    Problems* problems_;
};

// One of the fire levels that a gun has, counted from its first.
struct LevelStep {
    int index = 0;
    int count = 1;
};

// The text with each "1|2|4" and "10..40" replaced by its value at that step.
std::string atStep(const std::string& text, LevelStep step);

}  // namespace assetc
