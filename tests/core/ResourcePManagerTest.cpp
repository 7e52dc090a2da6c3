/*
 * Checks how resourceConfig.json becomes a flat list of resources. Each case writes a config,
 * loads it and joins the names with the numbers of their kinds.
 */
#include <gtest/gtest.h>

#include "core/ResourcePManager.h"
#include "engine/base/Log.h"
#include "tests/support/TempFolder.h"

namespace {

std::string load(const std::string& config) {
    const TempFolder folder;
    folder.write("resourceConfig.json", config);
    ResourcePManager manager;
    manager.loadResourceConfig(folder.file("resourceConfig.json").c_str());
    std::string list;
    for (const auto& resource : manager.getResources()) {
        list += resource.name + " " + std::to_string(resource.kind) + ", ";
    }
    return list;
}

TEST(ResourcePManagerTest, ListsResourcesByKind) {
    // The list follows the kinds and not the order in the file, but keeps the order within a kind:
    // b.png stays before a.png. The number 7 is no name and is passed over.
    EXPECT_EQ(load(R"({"png": ["b.png", 7, "a.png"], "skeleton": ["time"], "plist": ["x.plist"],
                       "jpg": ["side.jpg"], "music": ["gold.mp3"]})"),
              "x.plist 1, gold.mp3 4, b.png 7, a.png 7, side.jpg 8, time 10, ");
    // Keys must match in case, and their values must be arrays.
    EXPECT_EQ(load(R"({"PNG": ["a.png"], "png": "a.png", "jpg": {"0": "b.jpg"}})"), "");
    EXPECT_EQ(load(R"(["a.png"])"), "");
}

TEST(ResourcePManagerTest, SaysThatAFileIsNoList) {
    const engine::LogCapture log;
    EXPECT_EQ(load(""), "");
    EXPECT_EQ(load("{"), "");
    EXPECT_EQ(log.count("GetParseError"), 2);
}

}  // namespace
