#pragma once

#include "tools/assetc/Workshop.h"

namespace assetc {

// Makes the two weapon files and the list of linked particles from "weapons/", and each enemy known
// as an "emitter group". The rows of the sheets and the particle sets must have their names by
// then.
void makeWeapons(Workshop& workshop);

}  // namespace assetc
