#include "engine/base/Value.h"

#include <charconv>
#include <clocale>
#include <cmath>
#include <cstdlib>
#include <optional>

namespace engine {

namespace {

const Value kNull;

// Phones have no std::from_chars for fractions. The older conversion follows the locale, which the
// host may have changed, and would also take "0x10" and "infinity".
std::optional<double> leadingNumber(const std::string& text) {
    static const locale_t kPlain = newlocale(LC_ALL_MASK, "C", nullptr);
    // Cuts at the first character that no decimal has: "12px" leaves "12", "0x10" leaves "0", and
    // "infinity" leaves nothing.
    const std::string decimal = text.substr(0, text.find_first_not_of(" \t\r\n+-.0123456789Ee"));
    char* end = nullptr;
    const locale_t before = uselocale(kPlain);  // of this thread
    const double number = std::strtod(decimal.c_str(), &end);
    uselocale(before);
    // Either nothing was read, or the number is too large for a double, as "1e999" is.
    if (end == decimal.c_str() || !std::isfinite(number)) return {};
    return number;
}

template <class Number>
std::string shortest(Number number) {
    // An int64_t takes at most 20 characters and the shortest form of a double 24, so to_chars
    // does not run out of room.
    char digits[32];
    return {digits, std::to_chars(digits, digits + sizeof digits, number).ptr};
}

}  // namespace

bool Value::isInt() const {
    const auto* number = std::get_if<int64_t>(&data_);
    // The cast drops the upper half: 4294967301 becomes 5, which differs, so it is no int.
    return number && *number == static_cast<int32_t>(*number);
}

int Value::asInt(int fallback) const {
    return isInt() ? static_cast<int>(std::get<int64_t>(data_)) : fallback;
}

int64_t Value::asInt64(int64_t fallback) const {
    return isInt64() ? std::get<int64_t>(data_) : fallback;
}

const std::string& Value::asString() const {
    static const auto* const kEmpty = new std::string;
    const auto* text = std::get_if<std::string>(&data_);
    return text ? *text : *kEmpty;
}

bool Value::toBool(bool fallback) const {
    if (isBool()) return asBool();
    if (asString() == "true") return true;
    if (asString() == "false") return false;
    // The fallback travels as 1 or 0 and comes back unchanged when there is no number to read.
    return toDouble(fallback ? 1 : 0) != 0;
}

int Value::toInt(int fallback) const {
    constexpr double kBeyond = 2147483648.0;
    const double number = toDouble(fallback);
    // 2147483647.9 passes and loses its fraction, 2147483648 does not pass. NaN fails both
    // comparisons and gives the fallback too.
    return number > -kBeyond - 1 && number < kBeyond ? static_cast<int>(number) : fallback;
}

double Value::toDouble(double fallback) const {
    if (const auto* number = std::get_if<double>(&data_)) return *number;
    if (const auto* number = std::get_if<int64_t>(&data_)) return static_cast<double>(*number);
    if (isBool()) return asBool() ? 1 : 0;
    return leadingNumber(asString()).value_or(fallback);
}

std::string Value::toString(const std::string& fallback) const {
    if (isString()) return asString();
    if (isBool()) return asBool() ? "true" : "false";
    if (const auto* number = std::get_if<int64_t>(&data_)) return shortest(*number);
    if (const auto* number = std::get_if<double>(&data_)) return shortest(*number);
    return fallback;
}

const Value& Value::operator[](std::string_view name) const {
    for (const Member& member : members()) {
        if (member.name == name) return member.value;
    }
    return kNull;
}

const Value& Value::operator[](size_t position) const {
    return position < items().size() ? items()[position] : kNull;
}

const Value::Array& Value::items() const {
    static const auto* const kNone = new Array;
    const auto* items = std::get_if<Array>(&data_);
    return items ? *items : *kNone;
}

const Value::Object& Value::members() const {
    static const auto* const kNone = new Object;
    const auto* members = std::get_if<Object>(&data_);
    return members ? *members : *kNone;
}

Value& Value::set(std::string_view name, Value value) {
    // Any other kind gives up its content here; std::get would throw on it below.
    if (!isObject()) data_ = Object();
    auto& members = std::get<Object>(data_);
    for (Member& member : members) {
        if (member.name != name) continue;
        member.value = std::move(value);
        return *this;
    }
    members.push_back({std::string(name), std::move(value)});
    return *this;
}

}  // namespace engine
