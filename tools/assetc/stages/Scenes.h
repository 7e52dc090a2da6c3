#pragma once

#include <map>

#include "tools/assetc/Workshop.h"
#include "tools/assetc/stages/SceneSources.h"
#include "tools/assetc/stages/Waves.h"

namespace assetc {

// The editor scenes with everything that flies in, and "Scene/scene.config", which lists the scenes
// and the animations. Adds every wave, and the strengths and sets that the tables beside the scenes
// name. Wants the names of the animations, and the hit points of the enemies by emitter group.
void makeScenes(Workshop& workshop, const SceneSources& sources,
                const std::map<int, int>& hitPoints, Waves& waves);

}  // namespace assetc
