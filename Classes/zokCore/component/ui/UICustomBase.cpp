#include "zokCore/component/ui/UICustomBase.h"

#include "player/GameData.h"

namespace cc {

void UICustomBase::initWith(Parameters&& parameters) {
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

void UICustomBase::close() {
    // Another one of its name may lie above it.
    forms().removePopUpForm(dynamic_cast<UIBase*>(getParent()));
}

void UICustomBase::closeWithOutAction() {
    if (!isClosing()) player().executeUIOutAction(this);
}

void UICustomBase::onBackKey(Task task) {
    player().registerUIKeyBackFunction(this, [this, task = std::move(task)] {
        // A tab page may have the name of the pop-up that is meant.
        const bool isMeant =
            player().isUIKeyBackTarget(this) && forms().findPopUp(getFormName()) == getParent();
        if (isMeant && !isClosing()) task();
    });
}

void UICustomBase::closeOnBackKey() {
    onBackKey([this] { closeWithOutAction(); });
}

}  // namespace cc
