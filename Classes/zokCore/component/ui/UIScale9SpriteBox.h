#pragma once

#include "zokCore/component/ui/UITouchBox.h"

namespace cc {

// A picture that keeps its corners in shape at every size. It may dissolve: the uniform
// "_DissolveThreshold" goes from 0 to 1 then, and the edge glows in "_Color".
class UIScale9SpriteBox : public CreateT<UIScale9SpriteBox, UITouchBox> {
public:
    UIScale9SpriteBox(const std::string& formName, const std::string& elementName,
                      const UISourceControlData& record);

    // Null when the picture is missing.
    NineSliceSprite* getSprite() const { return sprite_; }

    void setContentSize(Size size) override;
    GLProgramState* getBaseGLProgramState() override;

private:
    void makeDissolvable();

    NineSliceSprite* sprite_ = nullptr;
};

}  // namespace cc
