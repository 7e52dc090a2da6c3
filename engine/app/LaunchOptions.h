#pragma once

#include <cstdio>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Geometry.h"

namespace engine {

// How the program is started; the same for every launcher.
struct LaunchOptions {
    Size frameSize{480, 854};   // pixels
    bool hasFrameSize = false;  // of the player's own; else the display may enlarge it
    std::string assetFolder;
    std::string writableFolder;  // empty: the player's own, and a fresh one for a script
    std::string script;          // empty: play in a window
    std::string shotFolder;      // where the script's pictures go
    double scriptDelay = 0;      // seconds by which its clock begins later
    bool digitKeys = false;      // they collide with the keys for back and bomb
    bool help = false;           // only explain the options

    // Reads the arguments after the program's name. Wrong ones are explained on the standard
    // error stream and give nothing.
    static std::optional<LaunchOptions> parse(const std::vector<std::string>& arguments);
    static void printHelp(std::FILE* file);
};

}  // namespace engine
