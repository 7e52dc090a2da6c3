#pragma once

#include <rapidjson/document.h>

#include <string>

#include "tools/assetc/base/Problems.h"

namespace assetc {

// A source in JSON that still knows the lines of its values.
class Json {
public:
    // `name` is what problems are reported under.
    Json(const std::string& name, const std::string& text, Problems& problems);

    const std::string& name() const { return name_; }
    const rapidjson::Value& root() const { return document_; }
    // For whoever completes what is written.
    rapidjson::Document& document() { return document_; }
    // The line of a text, or of the first member of an object or array; otherwise the file alone.
    Place placeOf(const rapidjson::Value& value) const;

private:
    std::string name_;
    std::string text_;    // as written
    std::string buffer_;  // parsed in place: its texts point into it
    rapidjson::Document document_;
};

// Members by name. A missing one gives what is otherwise wanted; another type is a problem.
int number(const Json& json, const rapidjson::Value& object, const char* member, int otherwise,
           Problems& problems);
std::string text(const Json& json, const rapidjson::Value& object, const char* member,
                 Problems& problems);

}  // namespace assetc
