#pragma once

#include "tools/assetc/Workshop.h"

namespace assetc {

// "Scene/script.bin" with a table for every scene, and "Scene/questvar.bin", from the files of
// "scripts/". Wants the names of the scenes and of the scripts that each of them uses.
void makeStageScripts(Workshop& workshop);

}  // namespace assetc
