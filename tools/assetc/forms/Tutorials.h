#pragma once

#include <string>
#include <vector>

#include "tools/assetc/Workshop.h"
#include "tools/assetc/forms/Actions.h"

namespace assetc {

// "teachData.bin", from "tutorials/*.xml". The forms and their controls must be known; the
// pointers' animations join those of the forms.
void makeTutorials(Workshop& workshop, Actions& actions, std::vector<std::string>& animations);

// What the tutorials say, as their sources write it.
std::vector<std::string> readTutorialTexts(Workshop& workshop);
// The text with the mark-up that it has in a bubble. Only English has the game's own font.
std::string inBubble(const std::string& text, const std::string& language = "en");

}  // namespace assetc
