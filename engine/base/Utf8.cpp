/*
 * Converts text between UTF-8, UTF-16 and whole characters. Both readers of UTF-8 share
 * readCharacter, which reports a broken sequence as none; fromUtf8 then leaves it out, while
 * toUtf16 puts a replacement in its place. fromUtf16 first joins surrogate pairs into characters
 * and leaves the writing to toUtf8.
 */
#include "engine/base/Utf8.h"

#include <optional>

namespace engine {

namespace {

constexpr char32_t kReplacement = 0xFFFD;

constexpr bool isSurrogate(char32_t character) {
    return character >= 0xD800 && character < 0xE000;
}

// Reads the character at `at` and moves on behind it; none where the sequence is broken.
std::optional<char32_t> readCharacter(std::string_view text, size_t& at) {
    // By length of the sequence; a character below the limit was written too long.
    static constexpr char32_t kLowest[] = {0, 0, 0x80, 0x800, 0x10000};

    // The lead byte is consumed even when it is broken, so the callers' loops move on.
    const auto lead = static_cast<unsigned char>(text[at++]);
    if (lead < 0x80) return lead;
    const size_t length = (lead >> 5) == 0x06   ? 2
                          : (lead >> 4) == 0x0E ? 3
                          : (lead >> 3) == 0x1E ? 4
                                                : 0;
    if (length == 0) return {};

    // Keeps the payload bits of the lead. E2 82 AC has length 3 and mask 0x0F: 2, then 0x82, then
    // 0x20AC.
    char32_t character = lead & (0xFF >> (length + 1));
    size_t read = 1;
    for (; read < length && at < text.size(); ++read, ++at) {
        const auto next = static_cast<unsigned char>(text[at]);
        // The byte that does not fit is left unread, since it may begin the next character: E2 41
        // gives none, then 'A'.
        if ((next & 0xC0) != 0x80) break;
        character = character << 6 | (next & 0x3F);
    }
    // The lower limit refuses overlong forms such as C0 80, which would otherwise pass as 0.
    const bool sound = read == length && character >= kLowest[length] && character <= 0x10FFFF &&
                       !isSurrogate(character);
    return sound ? std::optional(character) : std::nullopt;
}

}  // namespace

std::u32string fromUtf8(std::string_view text) {
    std::u32string result;
    // No character takes less than one byte, so this is enough room.
    result.reserve(text.size());
    for (size_t at = 0; at < text.size();) {
        if (const auto character = readCharacter(text, at)) result += *character;
    }
    return result;
}

std::u32string printableFromUtf8(std::string_view text) {
    std::u32string result;
    for (const char32_t c : fromUtf8(text)) {
        if (c == '\t') {
            result += U' ';
        } else if (c >= ' ' || c == '\n') {
            result += c;
        }
    }
    return result;
}

std::string toUtf8(std::u32string_view text) {
    std::string result;
    result.reserve(text.size());
    for (const char32_t c : text) {
        // Writes six bits as a continuation byte; the shifts go down so that the highest bits come
        // first.
        const auto tail = [&](int shift) { result += char(0x80 | (c >> shift & 0x3F)); };
        if (c < 0x80) {
            result += char(c);
        } else if (c < 0x800) {
            result += char(0xC0 | c >> 6);
            tail(0);
        } else if (c < 0x10000) {
            result += char(0xE0 | c >> 12);
            tail(6);
            tail(0);
        } else {
            result += char(0xF0 | c >> 18);
            tail(12);
            tail(6);
            tail(0);
        }
    }
    return result;
}

std::u16string toUtf16(std::string_view text) {
    std::u16string result;
    result.reserve(text.size());
    for (size_t at = 0; at < text.size();) {
        const char32_t character = readCharacter(text, at).value_or(kReplacement);
        if (character < 0x10000) {
            result += char16_t(character);
        } else {
            // U+1F600 becomes D83D DE00. Taking off 0x10000 leaves the low ten bits as they are,
            // so the second unit can use the character directly.
            result += char16_t(0xD800 + ((character - 0x10000) >> 10));
            result += char16_t(0xDC00 + (character & 0x3FF));
        }
    }
    return result;
}

std::string fromUtf16(std::u16string_view text) {
    std::u32string characters;
    characters.reserve(text.size());
    for (size_t at = 0; at < text.size(); ++at) {
        const char32_t unit = text[at];
        // Zero is no second half, so a first half at the very end counts as alone and is replaced.
        const char32_t next = at + 1 < text.size() ? text[at + 1] : 0;
        if (unit >= 0xD800 && unit < 0xDC00 && next >= 0xDC00 && next < 0xE000) {
            characters += 0x10000 + ((unit - 0xD800) << 10) + (next - 0xDC00);
            // The second half is used up; read again, it would add a replacement.
            ++at;
        } else {
            characters += isSurrogate(unit) ? kReplacement : unit;
        }
    }
    return toUtf8(characters);
}

}  // namespace engine
