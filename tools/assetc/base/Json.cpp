/*
 * Reads JSON sources so that a problem can name the line it stands on. The parser works inside a
 * buffer, so each parsed text is a pointer into it, and its distance from the start is also its
 * position in the untouched copy, where the line breaks are counted. The functions that read
 * members share one look-up, which reports a wrong type and gives null, so that the caller goes on
 * with a default. A source that cannot be parsed is reported once and then acts as an empty
 * object.
 */
#include "tools/assetc/base/Json.h"

#include <rapidjson/error/en.h>

#include <algorithm>

namespace assetc {

namespace {

using Value = rapidjson::Value;

// The first text inside a value, or null.
const char* firstText(const Value& value) {
    if (value.IsString()) return value.GetString();
    // The name of the first member stands for the object. Numbers, true and false have no text, so
    // an array like [1, 2] gives null and its place has no line.
    if (value.IsObject() && value.MemberCount() > 0) return value.MemberBegin()->name.GetString();
    if (value.IsArray()) {
        for (const auto& item : value.GetArray()) {
            if (const char* text = firstText(item)) return text;
        }
    }
    return nullptr;
}

void complain(const Json& json, const Value& object, const char* member,
              const std::string& complaint, Problems& problems) {
    // The member must exist, since the result of the search is used unchecked. Its name is passed
    // on because that is always a text and so has a line, even when the value is a number.
    problems.add(json.placeOf(object.FindMember(member)->name),
                 std::string("\"") + member + "\" " + complaint);
}

// Null for one of another kind, too.
const Value* findOf(bool (Value::*kind)() const, const std::string& complaint, const Json& json,
                    const Value& object, const char* member, Problems& problems) {
    // RapidJSON allows a search for members only in an object, so this check has to come first.
    if (!object.IsObject()) {
        problems.add(json.placeOf(object), "what has members is written in braces");
        return nullptr;
    }
    const auto found = object.FindMember(member);
    if (found == object.MemberEnd()) return nullptr;
    if ((found->value.*kind)()) return &found->value;
    complain(json, object, member, complaint, problems);
    return nullptr;
}

}  // namespace

Json::Json(const std::string& name, const std::string& text, Problems& problems)
    : name_(name), text_(text), buffer_(text) {
    // Parsing in place overwrites the buffer with decoded texts and their closing zeros, which is
    // why `text_` is kept beside it.
    document_.ParseInsitu(buffer_.data());
    if (document_.IsObject()) return;
    if (document_.HasParseError()) {
        // The line is one more than the breaks before the error: in a file whose second line holds
        // the error, one break is counted and the result is 2. The limit keeps the end inside the
        // text.
        const auto end =
            text_.begin() + static_cast<long>(std::min(document_.GetErrorOffset(), text_.size()));
        problems.add({name_, 1 + static_cast<int>(std::count(text_.begin(), end, '\n'))},
                     rapidjson::GetParseError_En(document_.GetParseError()));
    } else {
        problems.add({name_, 1}, "the file is written in braces");
    }
    // Callers ask the root for members without checking it, so it has to be an object even after a
    // failure.
    document_.SetObject();
}

Place Json::placeOf(const Value& value) const {
    const char* found = firstText(value);
    const auto holdsIt = [found](const Json* file) {
        const char* first = file->buffer_.data();
        return found && found >= first && found <= first + file->buffer_.size();
    };
    const auto lender = std::find_if(lenders_.begin(), lenders_.end(), holdsIt);
    const Json& file = lender == lenders_.end() ? *this : **lender;
    if (!holdsIt(&file)) return {name_, 0};
    const auto end = file.text_.begin() + (found - file.buffer_.data());
    // Counted in the text as written, because a decoded "\n" in the buffer would look like one
    // more line.
    return {file.name_, 1 + static_cast<int>(std::count(file.text_.begin(), end, '\n'))};
}

int number(const Json& json, const Value& object, const char* member, int otherwise,
           Problems& problems) {
    // A number like 1.0, or one too large for an int, is no whole number here either.
    const auto* found = findOf(&Value::IsInt, "is no whole number", json, object, member, problems);
    return found ? found->GetInt() : otherwise;
}

double decimal(const Json& json, const Value& object, const char* member, double otherwise,
               Problems& problems) {
    const auto* found = findOf(&Value::IsNumber, "is no number", json, object, member, problems);
    return found ? found->GetDouble() : otherwise;
}

bool yes(const Json& json, const Value& object, const char* member, Problems& problems) {
    const auto* found =
        findOf(&Value::IsBool, "is neither true nor false", json, object, member, problems);
    return found && found->GetBool();
}

std::string text(const Json& json, const Value& object, const char* member, Problems& problems) {
    const auto* found = findOf(&Value::IsString, "is no text", json, object, member, problems);
    return found ? found->GetString() : "";
}

std::string word(const Json& json, const Value& object, const char* member,
                 const std::vector<std::string>& words, Problems& problems) {
    const auto* found = findOf(&Value::IsString, "is no text", json, object, member, problems);
    if (!found) return words[0];
    if (std::find(words.begin(), words.end(), found->GetString()) == words.end()) {
        complain(json, object, member, "cannot be \"" + std::string(found->GetString()) + "\"",
                 problems);
    }
    // An unknown word is returned after it was reported, so callers can get one that is not in
    // their list.
    return found->GetString();
}

std::vector<float> numbers(const Json& json, const Value& object, const char* member, size_t count,
                           Problems& problems) {
    const std::string complaint = "needs " + std::to_string(count) + " numbers";
    const auto* found = findOf(&Value::IsArray, complaint, json, object, member, problems);
    if (!found) return {};
    std::vector<float> result;
    for (const auto& item : found->GetArray()) {
        if (item.IsNumber()) result.push_back(item.GetFloat());
    }
    // Both sizes are compared: with two wanted, [1, "x", 2] yields two numbers but has three
    // entries and is refused.
    if (result.size() == count && found->Size() == count) return result;
    complain(json, object, member, complaint, problems);
    return {};
}

Value::ConstArray list(const Json& json, const Value& object, const char* member,
                       Problems& problems) {
    // Static, because the array that is returned only refers to its value and must outlast this
    // call.
    static const Value kNone(rapidjson::kArrayType);
    const auto* found = findOf(&Value::IsArray, "is no list", json, object, member, problems);
    return (found ? *found : kNone).GetArray();
}

Value::ConstObject members(const Json& json, const Value& object, const char* member,
                           Problems& problems) {
    static const Value kNone(rapidjson::kObjectType);
    const auto* found =
        findOf(&Value::IsObject, "is written in braces", json, object, member, problems);
    return (found ? *found : kNone).GetObject();
}

void refuseOthers(const Json& json, const Value& object, const std::vector<std::string>& read,
                  Problems& problems) {
    if (!object.IsObject()) return;
    for (const auto& member : object.GetObject()) {
        const std::string name = member.name.GetString();
        if (std::find(read.begin(), read.end(), name) == read.end()) {
            // A search by name ends at the first member that has it, so one found at another
            // address is a repetition. The functions above read only the first of the two.
            problems.add(json.placeOf(member.name), "nobody reads \"" + name + "\"");
        } else if (&object.FindMember(member.name)->name != &member.name) {
            problems.add(json.placeOf(member.name), "there are two \"" + name + "\"");
        }
    }
}

}  // namespace assetc
