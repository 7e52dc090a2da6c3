/*
 * Turns a profile text into three strings and writes back a reduced text for others to read. What
 * ownPublicJson gives travels in the picture field of the player's record, and the reader hands it
 * to a new FBRole. The nesting picture, data, url must therefore stay the same in praseJson and
 * toPublicJson.
 */
#include "fightServer/FBRole.h"

#include <algorithm>

#include "core/EngineNames.h"
#include "engine/base/Log.h"
#include "engine/service/Json.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

void FBRole::praseJson(const char* json) {
    const Value profile = engine::parseJson(json ? json : "");
    if (!profile.isObject()) return;

    const auto take = [](std::string& field, const Value& text) {
        if (text.isString()) field = text.asString();
    };
    take(id, profile["id"]);
    take(name, profile["name"]);
    take(pictureUrl, profile["picture"]["data"]["url"]);
    // The picture's address may well contain the id.
    engine::log("FBRole::praseJson: %s, %s, %s", id.empty() ? "" : "(id)", name.c_str(),
                pictureUrl.empty() ? "" : "(picture)");
}

std::string FBRole::toPublicJson() const {
    // An empty id would be found at position 0 of every address, so without the first test a
    // profile that lacks an id would lose its picture.
    const bool tellsId = !id.empty() && pictureUrl.find(id) != std::string::npos;
    const Value::Object data = {{"url", tellsId ? "" : pictureUrl}};
    const Value::Object picture = {{"data", data}};
    return engine::toJson(Value::Object{{"name", name}, {"picture", picture}});
}

std::string FBRole::ownPublicJson() {
    return ZokSDK::isLogin() ? FBRole(ZokSDK::me().c_str()).toPublicJson() : "";
}

std::string FBRole::withoutAddresses(const std::string& text) {
    std::string rest = text;
    // The search goes on where the last address began, which ends because the replacement holds no
    // "http" itself. An address runs to the next quote or the end of the text.
    for (size_t at = 0; (at = rest.find("http", at)) != std::string::npos;) {
        const size_t end = std::min(rest.find('"', at), rest.size());
        rest.replace(at, end - at, "(address)");
    }
    return rest;
}
