#pragma once

#include <vector>

#include "zokCore/component/ui/UIBase.h"

namespace zok {

// Puts a picture of the design tables into the control below `owner`, in place of the one that was
// put there before. Null when there is no such control or picture.
Node* showPicture(cc::UIBase* owner, const std::string& holder, const cc::AnimationID& picture,
                  float scale = 1);
// The same for a cell of two numbers: the animation and its action.
Node* showPicture(cc::UIBase* owner, const std::string& holder, const std::vector<int>& pair,
                  float scale = 1);

// A copy of a form's template with all that is in it, at the origin of whatever will hold it.
// Null when there is none.
cc::UIBase* copyTemplate(const std::string& form, const std::string& name);

}  // namespace zok
