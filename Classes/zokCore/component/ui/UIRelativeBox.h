#pragma once

#include "zokCore/component/ui/UIBase.h"

namespace cc {

// Keeps to a corner or an edge of the control in which it stands, or of the screen; and always on
// the screen.
class UIRelativeBox : public CreateT<UIRelativeBox, UIBase> {
public:
    // The centre stands for a box that stays where it is.
    using PositionType = UIAnchorType;

    UIRelativeBox(const std::string& formName, const std::string& elementName,
                  const UISourceControlData& record);

    // Seen from the next `reLocate` on, which comes before every enter action.
    void setType(PositionType type) { type_ = type; }
    void reLocate();

    void beforeRunEnterAction() override;

private:
    int type_;
};

}  // namespace cc
