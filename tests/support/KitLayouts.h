#pragma once

#include <filesystem>
#include <fstream>
#include <string>

#include "engine/service/Files.h"
#include "tests/support/TempFolder.h"

// Layouts for the older screen kit, in the place of the game's assets. Each has the kit's three
// animations of ten frames, in which its child "Mark" moves from x = 0 to 10, 20 and 30.
class KitLayouts {
public:
    KitLayouts() { engine::Files::get().setAssetFolder(folder_.file("")); }

    // `children` are further elements of the root, as a layout's source has them.
    void add(const std::string& file, const std::string& children = "") {
        const std::filesystem::path path = folder_.file(file);
        std::filesystem::create_directories(path.parent_path());
        std::ofstream(path) << R"({"root": {"type": "node", "size": [480, 854], "children": [)"
                            << R"({"type": "node", "name": "Mark"})" << children
                            << R"(]}, "timeline": {"end": 30, "animations": {"animation0": [0, 10],
                                   "animation1": [10, 20], "animation2": [20, 30]}, "tracks": [
                                   {"node": "Mark", "key": "position",
                                    "frames": [[0, [0, 0]], [30, [30, 0]]]}]}})";
    }

private:
    TempFolder folder_;
};
