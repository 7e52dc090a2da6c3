#include "engine/text/LineBreaker.h"

#include <linebreak.h>

#include <algorithm>
#include <utility>

namespace engine {

namespace {

constexpr float kTolerance = 0.01f;
// By so much a paragraph is made narrower than its widest line, so that this one must be broken.
constexpr float kNarrower = 0.1f;
constexpr char32_t kMark = 0x200B;

bool isBlank(char32_t character) {
    // 0x3000 is as wide as a Chinese character.
    return character == ' ' || character == 0x3000 || character == kMark;
}

// On these, the halves of a flag and U+FFFF, the library stops the process.
bool isDeadly(char32_t character) {
    return (character >= 0x1f1e6 && character <= 0x1f1ff) || character == 0xffff;
}

bool isKorean(char32_t character) {
    return character >= 0xac00 && character <= 0xd7a3;
}

}  // namespace

LineBreaker::LineBreaker(const std::u32string& text, std::vector<float> advances, float kerning)
    : text_(text), advances_(std::move(advances)), breaks_(text.size()), kerning_(kerning) {
    static const bool prepared = (init_linebreak(), true);
    (void)prepared;
    std::u32string readable = text;
    std::replace_if(readable.begin(), readable.end(), isDeadly, U'A');
    set_linebreaks_utf32(reinterpret_cast<const utf32_t*>(readable.data()), readable.size(),
                         nullptr, breaks_.data());
    // Korean has blanks between its words, and reads badly when it is broken elsewhere.
    for (size_t i = 1; i < text.size(); ++i) {
        if (isKorean(text[i]) && !isBlank(text[i - 1])) breaks_[i - 1] = LINEBREAK_NOBREAK;
    }
    if (text.find(kMark) == std::u32string::npos) return;
    for (size_t i = 0; i < text.size(); ++i) {
        if (text[i] != kMark) breaks_[i] = LINEBREAK_NOBREAK;
    }
}

std::vector<TextLine> LineBreaker::breakInto(float width, bool breakWords) {
    return breakParagraphs([=](size_t begin) { return addParagraph(begin, width, breakWords); });
}

std::vector<TextLine> LineBreaker::breakEvenly(float width, bool breakWords) {
    return breakParagraphs(
        [=](size_t begin) { return addEvenParagraph(begin, width, breakWords); });
}

template <class Add>
std::vector<TextLine> LineBreaker::breakParagraphs(const Add& add) {
    lines_.clear();
    for (size_t begin = 0; begin < text_.size();) begin = add(begin);
    // Behind the last line feed there is an empty line.
    if (text_.empty() || text_.back() == '\n') addParagraph(text_.size(), 0, false);
    return std::move(lines_);
}

// Gives where the next one begins.
size_t LineBreaker::addParagraph(size_t begin, float width, bool breakWords) {
    line_ = {};
    line_.begin = line_.end = begin;
    while (begin < text_.size()) {
        const size_t end = endOfWord(begin);
        addWord(begin, end, width, breakWords);
        begin = end;
        if (text_[end - 1] == '\n') break;
    }
    finishLine(begin);
    return begin;
}

size_t LineBreaker::addEvenParagraph(size_t begin, float width, bool breakWords) {
    const size_t first = lines_.size();
    const size_t next = addParagraph(begin, width, breakWords);
    while (lines_.size() > first + 1) {
        const std::vector<TextLine> wider(lines_.begin() + long(first), lines_.end());
        lines_.resize(first);
        addParagraph(begin, engine::widthOf(wider) - kNarrower, false);
        const std::vector<TextLine> narrower(lines_.begin() + long(first), lines_.end());
        if (narrower.size() == wider.size() && engine::widthOf(narrower) < engine::widthOf(wider))
            continue;
        // That took one more line, or would break a word.
        lines_.resize(first);
        lines_.insert(lines_.end(), wider.begin(), wider.end());
        break;
    }
    return next;
}

// A word reaches to the next place where a line may be broken, blanks included.
size_t LineBreaker::endOfWord(size_t begin) const {
    size_t end = begin;
    while (end < text_.size() && text_[end] != '\n' && breaks_[end] != LINEBREAK_ALLOWBREAK) {
        ++end;
    }
    return std::min(end + 1, text_.size());
}

float LineBreaker::widthOf(size_t begin, size_t end) const {
    float width = 0;
    for (size_t i = begin; i < end; ++i) width += advances_[i];
    return width;
}

void LineBreaker::addWord(size_t begin, size_t end, float width, bool breakWords) {
    size_t ink = end;
    while (ink > begin && (isBlank(text_[ink - 1]) || text_[ink - 1] == '\n')) --ink;
    const float inkWidth = widthOf(begin, ink) - kerning_;
    if (line_.end > line_.begin && line_.width + inkWidth > width + kTolerance) {
        finishLine(begin);
    }
    if (breakWords && inkWidth > width + kTolerance) {
        for (; begin < ink; ++begin) {
            const bool full = line_.width + advances_[begin] - kerning_ > width + kTolerance;
            // An accent has no width and stays with its letter.
            if (full && line_.end > line_.begin && advances_[begin] > 0) finishLine(begin);
            line_.width += advances_[begin];
            line_.end = begin + 1;
        }
    }
    line_.width += widthOf(begin, end);
    line_.end = end;
}

void LineBreaker::finishLine(size_t next) {
    const bool broken = next < text_.size() && text_[next - 1] != '\n';
    if (line_.end > line_.begin && text_[line_.end - 1] == '\n') --line_.end;
    while (broken && line_.end > line_.begin && isBlank(text_[line_.end - 1])) --line_.end;
    line_.width = std::max(0.0f, widthOf(line_.begin, line_.end) - kerning_);
    lines_.push_back(line_);
    line_ = {};
    line_.begin = line_.end = next;
}

}  // namespace engine
