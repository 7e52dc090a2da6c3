#include "engine/base/Utf8.h"

namespace engine {

std::u32string fromUtf8(std::string_view text) {
    // By length of the sequence; a character below the limit was written too long.
    static constexpr char32_t kLowest[] = {0, 0, 0x80, 0x800, 0x10000};

    std::u32string result;
    result.reserve(text.size());
    for (size_t i = 0; i < text.size();) {
        const auto lead = static_cast<unsigned char>(text[i]);
        const size_t length = lead < 0x80           ? 1
                              : (lead >> 5) == 0x06 ? 2
                              : (lead >> 4) == 0x0E ? 3
                              : (lead >> 3) == 0x1E ? 4
                                                    : 0;
        if (length == 0) {
            ++i;
            continue;
        }
        char32_t character = length == 1 ? lead : lead & (0xFF >> (length + 1));
        size_t read = 1;
        for (; read < length && i + read < text.size(); ++read) {
            const auto next = static_cast<unsigned char>(text[i + read]);
            if ((next & 0xC0) != 0x80) break;
            character = character << 6 | (next & 0x3F);
        }
        i += read;
        const bool surrogate = character >= 0xD800 && character < 0xE000;
        if (read == length && character >= kLowest[length] && character <= 0x10FFFF && !surrogate) {
            result += character;
        }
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

}  // namespace engine
