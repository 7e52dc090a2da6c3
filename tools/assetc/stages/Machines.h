#pragma once

#include "tools/assetc/Workshop.h"

namespace assetc {

// "AIData.bin", from the files of "ai/". Names every AI as an "AI machine".
// Wants the particle lists and groups made.
void makeMachines(Workshop& workshop);

}  // namespace assetc
