#include "zokCore/component/zoksdk/MacSDK.h"

#include "engine/base/Log.h"
#include "engine/service/Files.h"
#include "engine/service/Json.h"
#include "zokCore/component/Tools.h"

namespace {

engine::Value readValues() {
    const std::string text = engine::Files::get().readText("raw/default.json");
    if (text.size() < 3) {
        engine::log("extra data is empty");
        return {};
    }
    return engine::parseJson(text)["remoteconfig"];
}

}  // namespace

const engine::Value& MacSDK::getRemoteConfig(const std::string& key) {
    static const engine::Value values = readValues();
    const engine::Value* value = &values;
    for (const std::string& name : cc::Tools::split(key, ".")) value = &(*value)[name];
    return *value;
}
