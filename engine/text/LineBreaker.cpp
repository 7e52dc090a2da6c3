#include "engine/text/LineBreaker.h"

#include <linebreak.h>

#include <algorithm>
#include <utility>

namespace engine {

namespace {

constexpr float kTolerance = 0.01f;

bool isBlank(char32_t character) {
    return character == ' ' || character == 0x3000;  // 0x3000 is as wide as a Chinese character
}

bool isKorean(char32_t character) {
    return character >= 0xac00 && character <= 0xd7a3;
}

}  // namespace

LineBreaker::LineBreaker(const std::u32string& text, std::vector<float> advances, float kerning)
    : text_(text), advances_(std::move(advances)), breaks_(text.size()), kerning_(kerning) {
    static const bool prepared = (init_linebreak(), true);
    (void)prepared;
    set_linebreaks_utf32(reinterpret_cast<const utf32_t*>(text.data()), text.size(), nullptr,
                         breaks_.data());
    // Korean has blanks between its words, and reads badly when it is broken elsewhere.
    for (size_t i = 1; i < text.size(); ++i) {
        if (isKorean(text[i]) && !isBlank(text[i - 1])) breaks_[i - 1] = LINEBREAK_NOBREAK;
    }
}

std::vector<TextLine> LineBreaker::breakInto(float width, bool breakWords) {
    lines_.clear();
    line_ = {};
    for (size_t begin = 0; begin < text_.size();) {
        const size_t end = endOfWord(begin);
        addWord(begin, end, width, breakWords);
        begin = end;
        if (text_[end - 1] == '\n') finishLine(end);
    }
    finishLine(text_.size());
    return std::move(lines_);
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
