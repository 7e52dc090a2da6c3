#pragma once

#include <rapidjson/document.h>

#include <set>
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

    // Null without that member. Every question is noted.
    const rapidjson::Value* find(const rapidjson::Value& object, const char* member) const;
    // Each member that nobody has asked for is a problem: whoever wrote it expects something of it.
    // An object that was never asked for one has names of its own, like the waves of a scene.
    void refuseOthers(const rapidjson::Value& value, Problems& problems) const;

private:
    // False for what was copied from another file, or put in.
    bool isHere(const char* text) const;

    std::string name_;
    std::string text_;    // as written
    std::string buffer_;  // parsed in place: its texts point into it
    rapidjson::Document document_;
    // By their names as parsed, which copies share; objects by the name of their first member.
    mutable std::set<const char*> askedObjects_, askedMembers_;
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
rapidjson::Value::ConstArray list(const Json& json, const rapidjson::Value& object,
                                  const char* member, Problems& problems);

}  // namespace assetc
