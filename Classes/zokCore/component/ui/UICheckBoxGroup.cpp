/*
 * Makes the check boxes named in its record exclude each other. Once the elements exist, a posted
 * task puts the boxes in radio mode and listens to their changes; each change then switches the
 * other boxes off.
 */
#include "zokCore/component/ui/UICheckBoxGroup.h"

#include <algorithm>

#include "zokCore/component/Tools.h"
#include "zokCore/component/ui/UICheckBox.h"
#include "zokCore/component/ui/UIControlTypes.h"

namespace cc {

UICheckBoxGroup::UICheckBoxGroup(const std::string& formName, const std::string& elementName,
                                 const UISourceControlData& record) {
    initWith(formName, elementName, record, false);
    boxNames_ = Tools::split(UIControlValues(record).getString("boxes"), "|");
}

void UICheckBoxGroup::onChildCreateComplete() {
    CreateT::onChildCreateComplete();
    // Later, so that a form can set its boxes one by one while it is made.
    postTask([this] {
        for (UICheckBox* box : findBoxes()) {
            box->setCheckMode(UICheckBox::kRadio);
            // This adds a listener and replaces none, so a second run would subscribe twice.
            box->changed += [this](const UIBase* changed) { checkOnly(changed); };
        }
    });
}

// Looks only at direct elements, afresh on each call, and skips names without a check box.
std::vector<UICheckBox*> UICheckBoxGroup::findBoxes() {
    std::vector<UICheckBox*> boxes;
    for (const std::string& name : boxNames_) {
        const auto& elements = getElements();
        const auto found = std::find_if(elements.begin(), elements.end(), [&](const UIBase* each) {
            return each->getElementName() == name;
        });
        if (found == elements.end()) continue;
        if (auto* box = dynamic_cast<UICheckBox*>(*found)) boxes.push_back(box);
    }
    return boxes;
}

void UICheckBoxGroup::checkOnly(const UIBase* box) {
    // Silent, or each box switched off would call this again. The box that reported ends up on,
    // even if its change was to off.
    for (UICheckBox* each : findBoxes()) each->setCheckedWithoutChangeCallFunc(each == box);
}

}  // namespace cc
