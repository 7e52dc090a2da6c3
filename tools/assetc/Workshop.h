#pragma once

#include <string>
#include <utility>
#include <vector>

#include "tools/assetc/base/Names.h"
#include "tools/assetc/base/Output.h"
#include "tools/assetc/base/Problems.h"
#include "tools/assetc/pictures/Drawings.h"

namespace assetc {

// What every step of a run shares. Each step reads its own folder of the sources, gives names to
// what others refer to, and writes its own files.
struct Workshop {
    Workshop(const std::string& sourceFolder, const std::string& outputFolder)
        : sources(sourceFolder),
          names(problems),
          drawings(sourceFolder + "/pictures", problems),
          output(outputFolder) {}

    std::string sources;
    Problems problems;
    Names names;
    Drawings drawings;
    Output output;
    // What forms, layouts and tutorials show to the player.
    std::vector<std::pair<std::string, Place>> shownTexts;
};

}  // namespace assetc
