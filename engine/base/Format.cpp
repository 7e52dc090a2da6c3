/*
 * Builds texts in two separate ways. The printf path measures the result first, then prints into a
 * string of that size. insertNumber instead scans its format by hand and lets printNumber do the
 * padding, so a conversion it does not know is copied as plain text and never reaches for an
 * argument.
 */
#include "engine/base/Format.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <string_view>

namespace engine {

namespace {

constexpr long kMostWidth = 20;  // a damaged text may ask for any

// As in printf, '-' beats '0', and zeros go between sign and digits: 7 with "+0" and width 5 gives
// "+0007".
std::string printNumber(int number, std::string_view flags, size_t width) {
    const auto has = [flags](char flag) { return flags.find(flag) != flags.npos; };
    std::string text = (number >= 0 && has('+') ? "+" : "") + std::to_string(number);
    // The minimum keeps the unsigned difference from wrapping when the number is wider than its
    // field.
    const size_t gap = width - std::min(width, text.size());
    if (has('-')) return text.append(gap, ' ');
    if (has('0')) return text.insert(text.find_first_of("0123456789"), gap, '0');
    return text.insert(0, gap, ' ');
}

}  // namespace

std::string formatText(const char* format, ...) {
    va_list arguments;
    va_start(arguments, format);
    std::string text = formatTextList(format, arguments);
    va_end(arguments);
    return text;
}

std::string formatTextList(const char* format, va_list arguments) {
    // Printing uses up a va_list, so the measuring pass needs its own copy.
    va_list measured;
    va_copy(measured, arguments);
    const int length = vsnprintf(nullptr, 0, format, measured);
    va_end(measured);
    if (length < 0) return {};

    // The extra place is for the closing zero that vsnprintf writes; it is cut off below.
    std::string text(static_cast<size_t>(length) + 1, '\0');
    vsnprintf(text.data(), text.size(), format, arguments);
    text.pop_back();
    return text;
}

std::string insertNumber(const std::string& format, int number) {
    const auto skip = [&format](const char* characters, size_t from) {
        return std::min(format.find_first_not_of(characters, from), format.size());
    };
    std::string text;
    for (size_t at = 0; at < format.size(); ++at) {
        if (format[at] == '%') {
            const size_t flags = at + 1;
            // For "%+5ld" at 0 the four positions are 1, 2, 3 and 4. A format that ends early
            // leaves them at its size, where the closing zero is read and matches no kind.
            const size_t width = skip("+-0", flags);
            const size_t length = skip("0123456789", width);
            const size_t kind = skip("hljzt", length);
            if (format[flags] == '%') {
                at = flags;
            } else if (std::string_view("diu").find(format[kind]) != std::string_view::npos) {
                const long places = std::strtol(&format[width], nullptr, 10);
                text += printNumber(number, std::string_view(format).substr(flags, width - flags),
                                    size_t(std::min(places, kMostWidth)));
                at = kind;
                continue;
            }
        }
        text += format[at];
    }
    return text;
}

}  // namespace engine
