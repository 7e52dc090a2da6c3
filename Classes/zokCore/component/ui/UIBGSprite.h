#pragma once

#include "zokCore/component/ui/UIBase.h"

namespace cc {

// Lays a picture into the middle of its box, and fills the rest with more of it, with its edges or
// with a colour.
class UIBGSprite : public CreateT<UIBGSprite, UIBase> {
public:
    UIBGSprite(const std::string& formName, const std::string& elementName,
               const UISourceControlData& record);
};

}  // namespace cc
