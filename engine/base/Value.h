#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <variant>
#include <vector>

namespace engine {

// What property lists, JSON texts and the store hold: nothing (null), a boolean, a number, a text,
// an array or an object, which keeps the order of its members.
//
// The `as` getters answer only for a value of that very kind; the `to` getters convert between
// booleans, numbers and texts. Both give the fallback otherwise. What is missing is null, so
// look-ups can be chained: `list["frames"]["x.png"]["width"].toInt()`.
class Value {
public:
    struct Member;
    using Array = std::vector<Value>;
    using Object = std::vector<Member>;

    Value() = default;
    Value(const char* text) : data_(std::string(text)) {}
    Value(std::string text) : data_(std::move(text)) {}
    Value(Array items) : data_(std::move(items)) {}
    Value(Object members);
    template <class Number, class = std::enable_if_t<std::is_arithmetic_v<Number>>>
    Value(Number number) {
        if constexpr (std::is_same_v<Number, bool>) {
            data_ = number;
        } else if constexpr (std::is_integral_v<Number>) {
            data_ = static_cast<int64_t>(number);
        } else {
            data_ = static_cast<double>(number);
        }
    }

    bool isNull() const { return is<std::monostate>(); }
    bool isBool() const { return is<bool>(); }
    bool isInt() const;  // a whole number of 32 bits
    bool isInt64() const { return is<int64_t>(); }
    bool isNumber() const { return is<int64_t>() || is<double>(); }
    bool isString() const { return is<std::string>(); }
    bool isArray() const { return is<Array>(); }
    bool isObject() const { return is<Object>(); }

    bool asBool(bool fallback = false) const { return isBool() ? std::get<bool>(data_) : fallback; }
    int asInt(int fallback = 0) const;
    int64_t asInt64(int64_t fallback = 0) const;
    double asDouble(double fallback = 0) const { return isNumber() ? toDouble() : fallback; }
    float asFloat(float fallback = 0) const { return isNumber() ? toFloat() : fallback; }
    const std::string& asString() const;  // empty for another kind

    // Of a text, its leading number counts; a decimal loses its fraction as a whole number.
    bool toBool(bool fallback = false) const;
    int toInt(int fallback = 0) const;
    double toDouble(double fallback = 0) const;
    float toFloat(float fallback = 0) const { return static_cast<float>(toDouble(fallback)); }
    std::string toString(const std::string& fallback = {}) const;

    // Null for a name or position that is not there. Of members with one name the first counts.
    const Value& operator[](std::string_view name) const;
    const Value& operator[](size_t position) const;

    // Both are empty for another kind.
    const Array& items() const;
    const Object& members() const;

    // Null becomes an object.
    Value& set(std::string_view name, Value value);

    bool operator==(const Value& other) const { return data_ == other.data_; }
    bool operator!=(const Value& other) const { return !(*this == other); }

private:
    template <class T>
    bool is() const {
        return std::holds_alternative<T>(data_);
    }

    std::variant<std::monostate, bool, int64_t, double, std::string, Array, Object> data_;
};

struct Value::Member {
    std::string name;
    Value value;

    bool operator==(const Member& o) const { return name == o.name && value == o.value; }
};

inline Value::Value(Object members) : data_(std::move(members)) {}

}  // namespace engine
