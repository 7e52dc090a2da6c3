/*
 * Decodes UTF-8 into a vector of code points, works on that by index, and encodes it again on the
 * way out. The decoder never rejects input: the lead byte alone decides how many bytes a character
 * takes. Indexes that callers pass for cutting and searching go through `clamp`, so ranges that
 * reach outside the text shrink instead of failing.
 */
#include "core/String.h"

#include <algorithm>
#include <cstring>

#include "core/ReplaceAll.h"

namespace zok {

namespace {

constexpr int kLongestSequence = 5;

// A stray continuation byte (0x80 to 0xBF) and the bytes from 0xFC on count as one character each,
// so the decoder always moves forward.
int sequenceLength(unsigned char lead) {
    if (lead < 0xC0 || lead >= 0xFC) return 1;
    if (lead < 0xE0) return 2;
    if (lead < 0xF0) return 3;
    return lead < 0xF8 ? 4 : 5;
}

void appendUtf8(std::string& text, int codePoint) {
    const auto continuation = [codePoint](int shift) {
        return static_cast<char>(0x80 | ((codePoint >> shift) & 0x3F));
    };
    if (codePoint <= 0x7F) {
        text += static_cast<char>(codePoint);
    } else if (codePoint <= 0x7FF) {
        text += static_cast<char>(0xC0 | (codePoint >> 6));
        text += continuation(0);
    } else if (codePoint <= 0xFFFF) {
        text += static_cast<char>(0xE0 | (codePoint >> 12));
        text += continuation(6);
        text += continuation(0);
    } else {
        text += static_cast<char>(0xF0 | ((codePoint >> 18) & 0x07));
        text += continuation(12);
        text += continuation(6);
        text += continuation(0);
    }
}

// Lower-case letters are no digits. The result may exceed the radix, which `parse` checks.
int digitOf(int codePoint) {
    if (codePoint >= '0' && codePoint <= '9') return codePoint - '0';
    if (codePoint >= 'A' && codePoint <= 'Z') return codePoint - 'A' + 10;
    return -1;
}

}  // namespace

const String String::NEW_LINE(std::string("\n"));
const String String::LEFT_BRACKET(std::string("("));
const String String::RIGHT_BRACKET(std::string(")"));

String::String(const std::string& utf8) {
    // A sequence that the text cuts short ends in zero bits.
    const std::string padded = utf8 + std::string(kLongestSequence - 1, '\0');
    codePoints_.reserve(utf8.size());
    for (size_t at = 0; at < utf8.size();) {
        const int length = sequenceLength(static_cast<unsigned char>(utf8[at]));
        codePoints_.push_back(getUnicode(padded.data(), static_cast<int>(at), length));
        // May step past the end when the last sequence is cut short; the loop condition then ends
        // it.
        at += static_cast<size_t>(length);
    }
}

String::String(int count, const int* codePoints) {
    if (count > 0) codePoints_.assign(codePoints, codePoints + count);
}

String::String(const String& text, int from, int to) {
    from = text.clamp(from);
    to = text.clamp(to);
    // A reversed range leaves the text empty.
    if (from < to) {
        codePoints_.assign(text.codePoints_.begin() + from, text.codePoints_.begin() + to);
    }
}

int String::clamp(int index) const {
    return std::clamp(index, 0, length());
}

int String::indexOf(int codePoint, int start) const {
    const auto found = std::find(codePoints_.begin() + clamp(start), codePoints_.end(), codePoint);
    return found == codePoints_.end() ? -1 : static_cast<int>(found - codePoints_.begin());
}

std::vector<String> String::split(int separator) const {
    std::vector<String> pieces;
    int start = 0;
    for (int end; (end = indexOf(separator, start)) >= 0; start = end + 1) {
        pieces.push_back(subString(start, end));
    }
    // "a,,b," gives "a", "" and "b": after the last comma `start` equals the length. An empty text
    // gives no pieces at all.
    if (start < length()) pieces.push_back(subString(start));
    return pieces;
}

String& String::append(const String& other) {
    // By index: the other one may be this one.
    const size_t count = other.codePoints_.size();
    codePoints_.reserve(codePoints_.size() + count);
    for (size_t i = 0; i < count; ++i) codePoints_.push_back(other.codePoints_[i]);
    return *this;
}

String& String::append(int number) {
    return append(String(std::to_string(number)));
}

void String::removeLast(int count) {
    // Clamping makes a count beyond the length empty the text.
    if (count > 0) codePoints_.resize(static_cast<size_t>(clamp(length() - count)));
}

void String::replace(const String& pattern, const String& replacement) {
    replaceAll(codePoints_, pattern.codePoints_, replacement.codePoints_);
}

// Builds the result in `filled` and assigns it last, so `value` may be this very text, and braces
// inside `value` are not searched. With number 1 and value "x", "a{0}b{1}" skips the pair at 1,
// copies "a{0}b" when it reaches the one at 5, and ends as "a{0}bx".
String& String::args(int number, const String& value) {
    String filled;
    int copied = 0;
    for (int open = indexOf('{', 0); open >= 0; open = indexOf('{', open + 1)) {
        const int close = indexOf('}', open);
        if (close < 0) break;
        // Braces around something that is no number give no value, which differs from any number.
        // The search then resumes right after this opening brace, so "{ {0}" still finds the inner
        // pair.
        if (parse(open + 1, close, 10) != static_cast<unsigned>(number)) continue;
        filled.append(subString(copied, open)).append(value);
        copied = close + 1;
        open = close;
    }
    filled.append(subString(copied));
    return *this = std::move(filled);
}

String& String::args(int number, int value) {
    return args(number, String(std::to_string(value)));
}

// Keeps "no number" apart from 0, which `args` needs and `toInt` gives up. An empty range counts
// as 0. "1F" in radix 16 is 1 * 16 + 15 = 31.
std::optional<unsigned> String::parse(int from, int to, int radix) const {
    unsigned value = 0;
    for (int i = clamp(from); i < clamp(to); ++i) {
        const int digit = digitOf(charAt(i));
        if (digit < 0 || digit >= radix) return std::nullopt;
        value = value * static_cast<unsigned>(radix) + static_cast<unsigned>(digit);
    }
    return value;
}

unsigned String::toInt(int from, int to, int radix) const {
    return parse(from, to, radix).value_or(0);
}

std::string String::toUtf8() const {
    std::string text;
    text.reserve(codePoints_.size());
    for (const int codePoint : codePoints_) appendUtf8(text, codePoint);
    return text;
}

std::string String::toString() const {
    return toUtf8() + std::string(2, '\0');
}

char* String::c_str() const {
    const std::string text = toString();
    // Copied by size, not as a C string, since the text ends in zero bytes and may hold others.
    char* bytes = new char[text.size()];
    std::memcpy(bytes, text.data(), text.size());
    return bytes;
}

// All `length` bytes must be readable; the constructor pads its copy for that. The bytes C3 A9
// give 3 from the lead, then 3 << 6 | 0x29 = 0xE9. The masks also remove the sign bits that a
// negative `char` brings along.
int String::getUnicode(const char* bytes, int position, int length) {
    static constexpr int kPayloadOfLead[] = {0, 0x7F, 0x1F, 0x0F, 0x07, 0x03};
    int codePoint = bytes[position] & kPayloadOfLead[length];
    for (int i = 1; i < length; ++i) {
        codePoint = codePoint << 6 | (bytes[position + i] & 0x3F);
    }
    return codePoint;
}

}  // namespace zok
