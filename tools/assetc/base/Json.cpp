#include "tools/assetc/base/Json.h"

#include <rapidjson/error/en.h>

#include <algorithm>

namespace assetc {

namespace {

using Value = rapidjson::Value;

// The first text inside a value, or null.
const char* firstText(const Value& value) {
    if (value.IsString()) return value.GetString();
    if (value.IsObject() && value.MemberCount() > 0) return value.MemberBegin()->name.GetString();
    if (value.IsArray()) {
        for (const auto& item : value.GetArray()) {
            if (const char* text = firstText(item)) return text;
        }
    }
    return nullptr;
}

// Null for one of another kind, too.
const Value* findOf(bool (Value::*kind)() const, const char* complaint, const Json& json,
                    const Value& object, const char* member, Problems& problems) {
    if (!object.IsObject()) {
        problems.add(json.placeOf(object), "what has members is written in braces");
    }
    const Value* found = json.find(object, member);
    if (!found || (found->*kind)()) return found;
    problems.add(json.placeOf(object.FindMember(member)->name),
                 std::string("\"") + member + "\" " + complaint);
    return nullptr;
}

}  // namespace

Json::Json(const std::string& name, const std::string& text, Problems& problems)
    : name_(name), text_(text), buffer_(text) {
    document_.ParseInsitu(buffer_.data());
    if (document_.IsObject()) return;
    if (document_.HasParseError()) {
        const auto end =
            text_.begin() + static_cast<long>(std::min(document_.GetErrorOffset(), text_.size()));
        problems.add({name_, 1 + static_cast<int>(std::count(text_.begin(), end, '\n'))},
                     rapidjson::GetParseError_En(document_.GetParseError()));
    } else {
        problems.add({name_, 1}, "the file is written in braces");
    }
    document_.SetObject();
}

bool Json::isHere(const char* text) const {
    return text >= buffer_.data() && text <= buffer_.data() + buffer_.size();
}

Place Json::placeOf(const Value& value) const {
    const char* found = firstText(value);
    if (!found || !isHere(found)) return {name_, 0};
    const auto end = text_.begin() + (found - buffer_.data());
    return {name_, 1 + static_cast<int>(std::count(text_.begin(), end, '\n'))};
}

const Value* Json::find(const Value& object, const char* member) const {
    if (!object.IsObject() || object.ObjectEmpty()) return nullptr;
    askedObjects_.insert(object.MemberBegin()->name.GetString());
    const auto found = object.FindMember(member);
    if (found == object.MemberEnd()) return nullptr;
    askedMembers_.insert(found->name.GetString());
    return &found->value;
}

void Json::refuseOthers(const Value& value, Problems& problems) const {
    if (value.IsArray()) {
        for (const auto& item : value.GetArray()) refuseOthers(item, problems);
    }
    if (!value.IsObject() || value.ObjectEmpty()) return;
    const bool wasAsked = askedObjects_.count(value.MemberBegin()->name.GetString()) > 0;
    for (const auto& member : value.GetObject()) {
        const char* name = member.name.GetString();
        if (!wasAsked || askedMembers_.count(name) > 0) {
            refuseOthers(member.value, problems);
        } else if (isHere(name)) {
            problems.add(placeOf(member.name), std::string("nobody reads \"") + name + "\"");
        }
    }
}

int number(const Json& json, const Value& object, const char* member, int otherwise,
           Problems& problems) {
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

Value::ConstArray list(const Json& json, const Value& object, const char* member,
                       Problems& problems) {
    static const Value kNone(rapidjson::kArrayType);
    const auto* found = findOf(&Value::IsArray, "is no list", json, object, member, problems);
    return (found ? *found : kNone).GetArray();
}

}  // namespace assetc
