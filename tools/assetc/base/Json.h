#pragma once

#include <rapidjson/document.h>

#include <set>
#include <string>
#include <vector>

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
    // What is copied from there keeps its place there.
    void borrowFrom(const Json& other) { lenders_.insert(&other); }

private:
    std::string name_;
    std::string text_;    // as written
    std::string buffer_;  // parsed in place: its texts point into it
    rapidjson::Document document_;
    std::set<const Json*> lenders_;
};

// Members by name. A missing one gives what is otherwise wanted; another type is a problem.
int number(const Json& json, const rapidjson::Value& object, const char* member, int otherwise,
           Problems& problems);
double decimal(const Json& json, const rapidjson::Value& object, const char* member,
               double otherwise, Problems& problems);
// Whether it is true.
bool yes(const Json& json, const rapidjson::Value& object, const char* member, Problems& problems);
std::string text(const Json& json, const rapidjson::Value& object, const char* member,
                 Problems& problems);
// One of these words, the first one when the member is missing.
std::string word(const Json& json, const rapidjson::Value& object, const char* member,
                 const std::vector<std::string>& words, Problems& problems);
// Empty unless there are so many numbers.
std::vector<float> numbers(const Json& json, const rapidjson::Value& object, const char* member,
                           size_t count, Problems& problems);
rapidjson::Value::ConstArray list(const Json& json, const rapidjson::Value& object,
                                  const char* member, Problems& problems);
// An object whose members have names of their own, like the waves of a scene.
rapidjson::Value::ConstObject members(const Json& json, const rapidjson::Value& object,
                                      const char* member, Problems& problems);

// Each other member is a problem: whoever wrote it expects something of it.
void refuseOthers(const Json& json, const rapidjson::Value& object,
                  const std::vector<std::string>& read, Problems& problems);

}  // namespace assetc
