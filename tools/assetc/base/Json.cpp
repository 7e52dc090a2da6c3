#include "tools/assetc/base/Json.h"

#include <rapidjson/error/en.h>

#include <algorithm>

namespace assetc {

namespace {

// The first text inside a value, or null.
const char* firstText(const rapidjson::Value& value) {
    if (value.IsString()) return value.GetString();
    if (value.IsObject() && value.MemberCount() > 0) return value.MemberBegin()->name.GetString();
    if (value.IsArray()) {
        for (const auto& item : value.GetArray()) {
            if (const char* text = firstText(item)) return text;
        }
    }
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

Place Json::placeOf(const rapidjson::Value& value) const {
    const char* found = firstText(value);
    if (!found || found < buffer_.data() || found > buffer_.data() + buffer_.size()) {
        return {name_, 0};
    }
    const auto end = text_.begin() + (found - buffer_.data());
    return {name_, 1 + static_cast<int>(std::count(text_.begin(), end, '\n'))};
}

int number(const Json& json, const rapidjson::Value& object, const char* member, int otherwise,
           Problems& problems) {
    const auto found = object.FindMember(member);
    if (found == object.MemberEnd()) return otherwise;
    if (found->value.IsInt()) return found->value.GetInt();
    problems.add(json.placeOf(object), std::string("\"") + member + "\" is no whole number");
    return otherwise;
}

std::string text(const Json& json, const rapidjson::Value& object, const char* member,
                 Problems& problems) {
    const auto found = object.FindMember(member);
    if (found == object.MemberEnd()) return {};
    if (found->value.IsString()) return found->value.GetString();
    problems.add(json.placeOf(object), std::string("\"") + member + "\" is no text");
    return {};
}

}  // namespace assetc
