#include "zokCore/component/ui/UICustomBase.h"

#include "zokCore/component/UIManager.h"

namespace cc {

void UICustomBase::initWith(CustomControlCreateFuncParameters&& parameters) {
    UIManager& manager = forms();
    const UIManager::ControlRecords& records = *parameters.controlRecords;
    setUIElementName(*parameters.formName, "");

    UIBase* holder = this;
    const auto found = records.find(*parameters.elementName);
    if (parameters.typeIndex >= 0 && found != records.end()) {
        UIBase* control = manager.createUIControlBySourceControlType(
            parameters.typeIndex, *parameters.formName, *parameters.elementName, found->second);
        addElement(control);
        if (control) holder = control;
    }
    manager.createElementByBlockTreeData(parameters.tree, holder, records);
    parameters.parent->addElement(this);
}

}  // namespace cc
