#pragma once

#include <string>
#include <vector>

#include "engine/text/TextLayout.h"

namespace engine {

// Breaks a text into lines of any width: at line feeds, after blanks, and between the characters of
// Chinese and Japanese. A text with marks (U+200B, which nobody sees) is only broken at them.
class LineBreaker {
public:
    // How far each character moves the pen. The kerning is part of that, and does not count at the
    // end of a line.
    LineBreaker(const std::u32string& text, std::vector<float> advances, float kerning = 0);

    // A word that is longer than a line is broken anywhere, or else stays whole.
    std::vector<TextLine> breakInto(float width, bool breakWords);
    // Likewise, but the lines of a paragraph are as even as their number allows: no last word is
    // left over.
    std::vector<TextLine> breakEvenly(float width, bool breakWords);

private:
    template <class Add>
    std::vector<TextLine> breakParagraphs(const Add& add);
    size_t addParagraph(size_t begin, float width, bool breakWords);
    size_t addEvenParagraph(size_t begin, float width, bool breakWords);
    size_t endOfWord(size_t begin) const;
    float widthOf(size_t begin, size_t end) const;
    void addWord(size_t begin, size_t end, float width, bool breakWords);
    void finishLine(size_t next);

    const std::u32string& text_;
    std::vector<float> advances_;
    std::vector<char> breaks_;
    float kerning_;
    std::vector<TextLine> lines_;
    TextLine line_;
};

}  // namespace engine
