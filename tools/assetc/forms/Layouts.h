#pragma once

#include "tools/assetc/Workshop.h"

namespace assetc {

// Layouts of the older screen kit: "layouts/NAME.json" becomes "wqui/NAME.csb" as it is, with every
// picture, file and node that it names checked.
void makeLayouts(Workshop& workshop);

}  // namespace assetc
