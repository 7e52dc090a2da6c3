#pragma once

#include "zokCore/component/ui/UIAniBox.h"

namespace cc {

class UICheckBox;

// Of the check boxes in it that its record names, one is on: the one that was switched last.
class UICheckBoxGroup : public CreateT<UICheckBoxGroup, UIAniBox> {
public:
    UICheckBoxGroup(const std::string& formName, const std::string& elementName,
                    const UISourceControlData& record);

    void onChildCreateComplete() override;

protected:
    // Those that there are, in the order of the record.
    std::vector<UICheckBox*> findBoxes();
    // Without a word to anybody.
    void checkOnly(const UIBase* box);

    std::vector<std::string> boxNames_;
};

}  // namespace cc
