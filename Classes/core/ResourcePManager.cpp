/*
 * Reads a JSON file of names into one flat list, going through the kinds in the order of `kLists`.
 * A parse error is logged and the walk goes on with whatever value the parser gave.
 */
#include "core/ResourcePManager.h"

#include "engine/base/Log.h"
#include "engine/service/Files.h"
#include "engine/service/Json.h"

void ResourcePManager::loadResourceConfig(const char* path) {
    static constexpr struct {
        const char* member;
        Kind kind;
    } kLists[] = {
        {"plist", ParticleList}, {"music", Music}, {"png", Png}, {"jpg", Jpg},
        {"skeleton", Skeleton},
    };

    int errorCode = 0;
    const engine::Value config = engine::parseJson(engine::Files::get().readText(path), &errorCode);
    if (errorCode != 0) engine::log("GetParseError%d\n", errorCode);

    for (const auto& [member, kind] : kLists) {
        const engine::Value& names = config[member];
        if (names.isArray()) engine::log("test");
        for (const engine::Value& name : names.items()) {
            // Entries that are no strings are skipped; a second load appends to the first.
            if (name.isString()) resources_.push_back({name.asString(), kind});
        }
    }
}
