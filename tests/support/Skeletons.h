#pragma once

#include <string>

#include "engine/skeleton/SkeletonNode.h"

// The data that a skeleton text holds.
inline engine::skeleton::SkeletonData* readSkeleton(const std::string& json,
                                                    const engine::skeleton::Atlas* atlas = nullptr,
                                                    float scale = 1) {
    return engine::skeleton::SkeletonData::createFromText(json, "test", atlas, scale);
}

// One bone "root" with a slot for each letter of `slots`, all empty; `animations` is what
// stands between the braces.
inline std::string smallSkeleton(const std::string& animations, const std::string& slots = "st") {
    std::string list;
    for (char name : slots) {
        list += (list.empty() ? "" : ", ") + std::string(R"({"name": ")") + name +
                R"(", "bone": "root"})";
    }
    return R"({"bones": [{"name": "root"}], "slots": [)" + list +
           R"(], "events": {"step": {}, "bang": {"int": 1, "audio": "bang.mp3", "volume": 0.5}}, )" +
           R"("animations": {)" + animations + "}}";
}
