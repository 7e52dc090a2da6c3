#pragma once

#include "tools/assetc/Workshop.h"

namespace assetc {

// All screens and pop-ups, each from "forms/NAME.xml", and the actions with which they come and go:
// "UI/uiform.bin", "UI/uicontrol.bin" and "gameaction.bin". The tutorials, which name both, too.
void makeForms(Workshop& workshop);

}  // namespace assetc
