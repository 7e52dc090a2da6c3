#pragma once

#include <algorithm>

namespace zok {

// Replaces `pattern` in a text of any kind of characters until none is left, also those that a
// replacement has formed with its neighbours. When the replacement itself holds the pattern, each
// occurrence of the original text is replaced once. An empty pattern changes nothing. Pattern and
// replacement are copies, since either may be the text itself.
template <class Text>
void replaceAll(Text& text, const Text pattern, const Text replacement) {
    if (pattern.empty()) return;

    const auto find = [&pattern](const Text& in, size_t from) {
        const auto start = in.begin() + static_cast<std::ptrdiff_t>(from);
        const auto found = std::search(start, in.end(), pattern.begin(), pattern.end());
        return found == in.end() ? in.size() : static_cast<size_t>(found - in.begin());
    };
    const bool once = find(replacement, 0) != replacement.size();

    for (size_t at = find(text, 0); at != text.size(); at = find(text, at)) {
        const auto begin = text.begin() + static_cast<std::ptrdiff_t>(at);
        const auto gap = text.erase(begin, begin + static_cast<std::ptrdiff_t>(pattern.size()));
        text.insert(gap, replacement.begin(), replacement.end());
        // What is left of `at` held no occurrence, so a new one can only reach back by a part of
        // the pattern.
        at = once ? at + replacement.size() : at - std::min(at, pattern.size() - 1);
    }
}

}  // namespace zok
