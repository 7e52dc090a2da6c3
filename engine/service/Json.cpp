/*
 * Turns JSON text into a `Value` and back, with RapidJSON doing the reading and writing of the
 * syntax. For reading, the parser sends events to a `Builder`, which keeps a stack of the objects
 * and arrays still open and puts each finished value into the innermost one. For writing, `write`
 * walks the value recursively and sends the same kind of events to the library's writer.
 */
#include "engine/service/Json.h"

#include <rapidjson/reader.h>
#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

#include <cmath>
#include <string_view>

namespace engine {

namespace {

// The parser calls itself for each nested level, so this also bounds the stack that a text can use
// up.
constexpr size_t kDeepest = 100;
constexpr std::string_view kMark = "\xEF\xBB\xBF";

// Receives the parser's events; answering false ends the parse with an error.
class Builder {
public:
    bool Null() { return place({}); }
    bool Bool(bool value) { return place(value); }
    bool Int(int value) { return place(value); }
    bool Uint(unsigned value) { return place(value); }
    bool Int64(int64_t value) { return place(value); }
    bool Uint64(uint64_t value) {
        // Whole numbers above the signed 64-bit range lose precision as a double:
        // 18446744073709551615 becomes about 1.8446744073709552e19.
        return value > INT64_MAX ? place(static_cast<double>(value)) : place(value);
    }
    bool Double(double value) { return place(value); }
    bool RawNumber(const char*, unsigned, bool) { return false; }
    bool String(const char* text, unsigned length, bool) {
        return place(std::string(text, length));
    }
    bool Key(const char* text, unsigned length, bool) {
        // A key comes only inside an object, so there is an open level. The name waits there until
        // its value is complete, even if that is a whole nested object.
        open_.back().name.assign(text, length);
        return true;
    }

    bool StartObject() { return open(true); }
    bool StartArray() { return open(false); }
    bool EndObject(unsigned) { return close(&Level::members); }
    bool EndArray(unsigned) { return close(&Level::items); }

    Value takeRoot() { return std::move(root_); }

private:
    struct Level {
        bool isObject;
        std::string name;  // of the member that is being read
        Value::Object members;
        Value::Array items;
    };

    bool open(bool isObject) {
        open_.push_back({isObject, {}, {}, {}});
        // The level is pushed before the check: 100 nested levels pass, and the 101st ends the
        // parse.
        return open_.size() <= kDeepest;
    }

    template <class Content>
    bool close(Content Level::*content) {
        // The content is moved out before its level is popped, so that `place` sees the parent. In
        // {"a":[1]} the closed array goes into the object under "a"; the closed object finds no
        // level left and becomes the root.
        Value value(std::move(open_.back().*content));
        open_.pop_back();
        return place(std::move(value));
    }

    bool place(Value value) {
        if (open_.empty()) {
            root_ = std::move(value);
        } else if (Level& level = open_.back(); level.isObject) {
            // Members are appended without a look at earlier names, so a repeated name is kept
            // twice, in the order of the text.
            level.members.push_back({std::move(level.name), std::move(value)});
        } else {
            level.items.push_back(std::move(value));
        }
        return true;
    }

    Value root_;
    std::vector<Level> open_;
};

using Writer = rapidjson::Writer<rapidjson::StringBuffer>;

void write(const Value& value, Writer& writer) {
    if (value.isObject()) {
        writer.StartObject();
        for (const auto& [name, member] : value.members()) {
            writer.Key(name.data(), static_cast<unsigned>(name.size()));
            write(member, writer);
        }
        writer.EndObject();
    } else if (value.isArray()) {
        writer.StartArray();
        for (const Value& item : value.items()) write(item, writer);
        writer.EndArray();
    } else if (value.isString()) {
        writer.String(value.asString().data(), static_cast<unsigned>(value.asString().size()));
    } else if (value.isBool()) {
        writer.Bool(value.asBool());
    } else if (value.isInt64()) {
        // Asked before the general number, so that whole numbers are written without a fraction.
        writer.Int64(value.asInt64());
    } else if (value.isNumber() && std::isfinite(value.asDouble())) {
        writer.Double(value.asDouble());
    } else {
        // Infinity and NaN end here too, as JSON has no form for them and the writer would refuse
        // them, leaving a member without its value.
        writer.Null();
    }
}

}  // namespace

Value parseJson(const std::string& text, int* errorCode) {
    Builder builder;
    rapidjson::Reader reader;
    // Some editors and servers begin a text with a mark of its encoding.
    const bool isMarked = text.compare(0, kMark.size(), kMark) == 0;
    rapidjson::StringStream stream(text.c_str() + (isMarked ? kMark.size() : 0));
    const auto result = reader.Parse<rapidjson::kParseFullPrecisionFlag>(stream, builder);
    // 0 means success. Only this code tells a failed parse from the valid text "null", since both
    // return a null value.
    if (errorCode) *errorCode = result.Code();
    return result ? builder.takeRoot() : Value();
}

std::string toJson(const Value& value) {
    rapidjson::StringBuffer buffer;
    Writer writer(buffer);
    write(value, writer);
    return {buffer.GetString(), buffer.GetSize()};
}

}  // namespace engine
