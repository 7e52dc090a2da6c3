#pragma once

#include "zokCore/component/ui/UIBase.h"

namespace engine {
class EditBox;
}

namespace cc {

// A line in which the player writes.
class UIEditBox : public CreateT<UIEditBox, UIBase> {
public:
    UIEditBox(const std::string& formName, const std::string& elementName,
              const UISourceControlData& record);

    // Null when the layout gives it no picture.
    engine::EditBox* getEditBox() const { return editBox_; }

    void setContentSize(Size size) override;
    // Another point of the box becomes its position; what is seen stays where it is.
    void setAnchorType(int type) override { moveAnchorTo(type); }
    void onFormReadyLogic() override;

private:
    engine::EditBox* editBox_ = nullptr;
};

}  // namespace cc
