#pragma once

#include "zokCore/component/ui/UIBase.h"

namespace engine {
class ClippingNode;
}

namespace cc {

// Shows the controls in it only where its stencil is: a rectangle, a picture or both. Inverted,
// only where it is not.
class UIClipBox : public CreateT<UIClipBox, UIBase> {
public:
    UIClipBox(const std::string& formName, const std::string& elementName,
              const UISourceControlData& record);

    void onChildCreateComplete() override;
    void setContentSize(Size size) override;

private:
    engine::ClippingNode* clip_;
    ColorLayer* rectangle_ = nullptr;  // of the stencil
};

}  // namespace cc
