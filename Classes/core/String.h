#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace zok {

// A text of Unicode code points, so that it can be counted, cut and searched by character.
// It is made from UTF-8 and turns back into it; every byte sequence decodes to something.
class String {
public:
    static const String NEW_LINE;
    static const String LEFT_BRACKET;
    static const String RIGHT_BRACKET;

    String() = default;
    String(const std::string& utf8);
    String(int count, const int* codePoints);
    // The part of `text` from index `from` up to but not including `to`, clamped to the text.
    String(const String& text, int from, int to);

    int length() const { return static_cast<int>(codePoints_.size()); }
    // The index must lie inside the text.
    int charAt(int index) const { return codePoints_[static_cast<size_t>(index)]; }
    bool isAscii(int index) const { return charAt(index) < 127; }
    // -1 when there is none.
    int indexOf(int codePoint, int start) const;
    bool equals(const String& other) const { return codePoints_ == other.codePoints_; }

    String subString(int from, int to) const { return {*this, from, to}; }
    String subString(int from) const { return {*this, from, length()}; }
    // A separator at the end gives no empty piece after it; every other one does.
    std::vector<String> split(int separator) const;

    String& append(const String& other);
    String& append(int number);
    String& appendLine() { return append(NEW_LINE); }
    void removeLast(int count);
    // Goes on until no occurrence is left; see `replaceAll`.
    void replace(const String& pattern, const String& replacement);
    // Fills every placeholder of this number: {0}, {1}, {12}. An empty pair of braces counts as 0.
    String& args(int number, const String& value);
    String& args(int number, int value);

    // Digits are 0 to 9 and A to Z. Wraps at 32 bits; 0 for anything that is no such number, a
    // sign included.
    unsigned toInt(int radix) const { return toInt(0, length(), radix); }
    unsigned toInt(int from, int to, int radix) const;

    // The UTF-8 text alone.
    std::string toUtf8() const;
    // The UTF-8 text and two zero bytes, which count in its length.
    std::string toString() const;
    // The same bytes in an array that the caller deletes with `delete[]`.
    char* c_str() const;

    // The code point of the sequence of `length` bytes, 1 to 5, that starts at `position`.
    static int getUnicode(const char* bytes, int position, int length);

private:
    std::optional<unsigned> parse(int from, int to, int radix) const;
    int clamp(int index) const;

    std::vector<int> codePoints_;
};

}  // namespace zok
