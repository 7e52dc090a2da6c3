/*
 * Plays the cloud save's server inside the test. The constructor points the game's setting at a
 * local HTTP server, whose handler takes the operation from the path and the user from the form in
 * the body. serve then answers from the users and records, bent by the flags that the test sets,
 * and a stored record is rewritten by one of kForms as it is given back.
 */
#include "tests/support/CloudService.h"

#include "engine/service/HttpClient.h"
#include "engine/service/Json.h"
#include "engine/service/Settings.h"

using engine::Value;

namespace {

// The record with each of its values as `change` makes it.
auto withEach(Value (*change)(const Value& value)) {
    // Works on the top level only: nested objects reach the change as whole values. Keys and their
    // order stay.
    return [change](const std::string& text) {
        Value::Object members;
        const Value record = engine::parseJson(text);
        for (const auto& [key, value] : record.members()) members.push_back({key, change(value)});
        return Value(std::move(members));
    };
}

Value numberOfDigits(const Value& value) {
    const std::string& text = value.asString();
    // Empty texts and those with a sign or a point stay texts, while "42" becomes 42 and "007"
    // becomes 7.
    if (text.empty() || text.find_first_not_of("0123456789") != std::string::npos) return value;
    const double number = value.toDouble();
    // Above the bound the number stays a double, because converting one that does not fit into
    // int64_t is undefined.
    return number < 1e18 ? Value(int64_t(number)) : Value(number);
}

std::string fieldOf(const std::string& form, const std::string& name) {
    // The added "&" lets the first field match like the others, and keeps a name from matching the
    // end of a longer one.
    const size_t at = ("&" + form).find("&" + name + "=");
    if (at == std::string::npos) return "";
    // The added "&" shifts the position by one, so it already points at the name in the form. In
    // "uid=7&udata=x", udata is found at 6, and its value begins at 6 + 5 + 1 = 12.
    const size_t begin = at + name.size() + 1;
    // For the last field find gives npos, and substr then stops at the end of the form. The value
    // is returned as sent, without decoding.
    return form.substr(begin, form.find('&', begin) - begin);
}

std::string reply(int status, const std::string& data = "null") {
    // The data is pasted in unquoted, so it must be JSON already. The status is a field of the
    // body, not that of HTTP.
    return HttpServer::answer(R"({"error":"","status":)" + std::to_string(status) + R"(,"data":)" +
                              data + "}");
}

}  // namespace

const std::map<std::string, std::function<Value(const std::string&)>> CloudService::kForms = {
    {"an object", [](const std::string& text) { return engine::parseJson(text); }},
    {"the text that was sent", [](const std::string& text) { return Value(text); }},
    {"22.0 for 22",
     withEach([](const Value& value) { return value.isInt() ? Value(value.asDouble()) : value; })},
    {"texts for all", withEach([](const Value& value) {
         // True becomes "True" and false an empty text. Anything else takes its usual text.
         return Value(value.isBool() ? value.asBool() ? "True" : "" : value.toString());
     })},
    {"numbers for digits", withEach(numberOfDigits)},
    {"1 for true",
     withEach([](const Value& value) { return value.isBool() ? Value(value.toInt()) : value; })},
    {"no time",
     [](const std::string& text) { return engine::parseJson(text).set("UD_time", Value()); }},
    {"null for 0",
     withEach([](const Value& value) { return value == Value(0) ? Value() : value; })},
};

CloudService::CloudService()
    : server_([this](const HttpServer::Request& request) {
          // Cutting at the "?" also removes the protocol behind it, so "POST /a/getUserData?v=1
          // HTTP/1.1" leaves getUserData. The requests are expected to have parameters.
          const std::string path = request.line.substr(0, request.line.find('?'));
          const std::string operation = path.substr(path.rfind('/') + 1);
          // Served before silence is considered, so a silent operation still takes effect although
          // the caller sees a failure.
          const std::string answer = serve(operation, request.body);
          return silent.count(operation) ? HttpServer::answer("", "500 Broken") : answer;
      }) {
    engine::HttpClient::get().waitForAnswers();
    engine::changeSetting("cloudService", server_.address());
}

std::string CloudService::serve(const std::string& operation, const std::string& body) {
    constexpr int kDone = 1, kRefused = 0;
    const std::string user = fieldOf(body, "uid");
    if (operation == "setUserInfo") {
        // The user is inserted either way. Only a known one can be refused, and only if the test
        // wants it.
        return reply(users.insert(user).second || !refusesKnownUsers ? kDone : kRefused);
    }
    const bool isStranger = users.count(user) == 0;
    if (isStranger && !(operation == "getUserData" && readsForStrangers)) return reply(kRefused);
    if (operation == "setUserData") {
        // Stored before isBusy is looked at, so a busy service still accepts records.
        records[user] = fieldOf(body, "udata");
        return reply(kDone);
    }
    if (isBusy) return reply(kRefused);
    // An unknown name in form makes at throw. Without a record, the text in none goes out
    // unchanged.
    return reply(kDone,
                 records.count(user) ? engine::toJson(kForms.at(form)(records[user])) : none);
}
