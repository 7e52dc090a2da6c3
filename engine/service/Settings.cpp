/*
 * Looks a setting up in two tables: first the file's, which `changeSetting` writes to in memory,
 * then the host's. The file is read once. The host is asked at the first need after
 * `takeSettingsOfHost`, and its table is null until then.
 */
#include "engine/service/Settings.h"

#include <utility>

#include "engine/base/Log.h"
#include "engine/service/Files.h"
#include "engine/service/Java.h"
#include "engine/service/Json.h"
#include "engine/service/WebAddress.h"

namespace engine {

namespace {

Value readFile() {
    int errorCode = 0;
    Value settings = parseJson(Files::get().readText("settings.json"), &errorCode);
    if (errorCode != 0) log("settings.json is missing or no JSON text: error %d", errorCode);
    return settings;
}

Value& settings() {
    static auto* const instance = new Value(readFile());
    return *instance;
}

bool asksHost = false;

// Asked for when first needed, because the host may still be starting.
const Value& offered() {
    static auto* const instance = new Value;
    // Clears the flag in the same step, so that later calls use the answer that was kept.
    if (std::exchange(asksHost, false)) {
        *instance = parseJson(JavaMethod("quorva/host/Host", "offeredSettings").askText("{}"));
    }
    return *instance;
}

}  // namespace

std::string setting(const std::string& name) {
    const std::string& own = settings()[name].asString();
    return own.empty() ? offered()[name].asString() : own;
}

std::vector<std::string> hostsInSettings() {
    std::vector<std::string> hosts;
    // `as_const` gives both pointers one type, which the braced list needs. A host named in both
    // tables is listed twice.
    for (const Value* values : {&std::as_const(settings()), &offered()}) {
        for (const Value::Member& member : values->members()) {
            const std::string host = hostOf(member.value.asString());
            if (!host.empty()) hosts.push_back(host);
        }
    }
    return hosts;
}

void takeSettingsOfHost() {
    asksHost = true;
}

void changeSetting(const std::string& name, const std::string& value) {
    settings().set(name, value);
}

}  // namespace engine
