#pragma once

#include "Workshop.h"

namespace assetc {

// "AIData.bin", from the files of "ai/". Each of them becomes an "AI machine" of its name.
void makeMachines(Workshop& workshop);

}  // namespace assetc
