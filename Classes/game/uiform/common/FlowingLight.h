#pragma once

#include "zokCore/component/ui/UIBase.h"

namespace zok {

// Draws the picture of an animation box below `owner` with the fragment shader of that file.
// Returns the state, which all users of the file share; null when something is missing.
GLProgramState* setShader(cc::UIBase* owner, const std::string& box, const std::string& file);

// Lets a light run over the picture again and again, as long as `clock` is in the scene.
void showFlowingLight(cc::UIBase* owner, const std::string& box, Node* clock);

}  // namespace zok
