#include "fightServer/FBRole.h"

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
    const Value::Object data = {{"url", pictureUrl}};
    const Value::Object picture = {{"data", data}};
    return engine::toJson(Value::Object{{"name", name}, {"picture", picture}});
}

std::string FBRole::ownPublicJson() {
    return ZokSDK::isLogin() ? FBRole(ZokSDK::me().c_str()).toPublicJson() : "";
}
