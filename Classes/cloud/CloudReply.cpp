#include "cloud/CloudReply.h"

#include <algorithm>
#include <cctype>
#include <optional>

#include "core/EngineNames.h"
#include "engine/base/Value.h"
#include "engine/service/Json.h"

namespace zok {

namespace {

// The ways in which services say that they have nothing.
bool isNothing(std::string text) {
    const auto isSpace = [](unsigned char letter) { return std::isspace(letter) != 0; };
    text.erase(std::remove_if(text.begin(), text.end(), isSpace), text.end());
    for (const char* word : {"", "null", "false", "0", "0.0", "[]", "{}"}) {
        if (text == word) return true;
    }
    return false;
}

}  // namespace

CloudReply CloudReply::judge(bool ok, const std::string& data) {
    if (!ok) return {};
    // Some give back the text that they were sent.
    const Value copy = engine::parseJson(data);
    if (copy.isString()) return judge(ok, copy.asString());
    if (isNothing(data)) return {kNoCopy, {}};

    const std::optional<StorageDataKit> record = StorageDataKit::parseLoosely(data);
    return record ? CloudReply{kRecord, *record} : CloudReply{kNoRecord, {}};
}

}  // namespace zok
