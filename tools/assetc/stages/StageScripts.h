#pragma once

#include "tools/assetc/Workshop.h"
#include "tools/assetc/stages/SceneSources.h"

namespace assetc {

// "Scene/script.bin" with a table for every scene, and "Scene/questvar.bin", from the files of
// "scripts/". Wants the names of the scripts that each scene uses.
void makeStageScripts(Workshop& workshop, const SceneSources& sources);

}  // namespace assetc
