/*
 * Ties radio boxes to layers of the form by position: the box and the layer with the same index
 * belong together. A box that changes leads to setCurrentLayer, which runs the old layer's out
 * action and the new one's enter action and moves the others to the hidden depth. currentLayer_
 * outlasts the group's exit, so the next enter action can check the box of that layer again.
 */
#include "zokCore/component/ui/UIMultiLayerCheckBoxGroup.h"

#include <algorithm>

#include "zokCore/component/Tools.h"
#include "zokCore/component/UIManager.h"
#include "zokCore/component/ui/UICheckBox.h"
#include "zokCore/component/ui/UIControlTypes.h"

namespace cc {

UIMultiLayerCheckBoxGroup::UIMultiLayerCheckBoxGroup(const std::string& formName,
                                                     const std::string& elementName,
                                                     const UISourceControlData& record)
    : CreateT(formName, elementName, record) {
    const UIControlValues values(record);
    layerNames_ = Tools::split(values.getString("layers"), "|");
    // Each layer needs a box, so names beyond the boxes are dropped. Boxes without a layer are
    // allowed and switch nothing.
    layerNames_.resize(std::min(layerNames_.size(), boxNames_.size()));
    // A value of 10 becomes 9 with layersBehind and 11 without; it is added to the group's own
    // depth.
    hiddenDepth_ = values.getInt("hiddenDepth") + (values.getInt("layersBehind") != 0 ? -1 : 1);
}

void UIMultiLayerCheckBoxGroup::onChildCreateComplete() {
    UIAniBox::onChildCreateComplete();
    for (UICheckBox* box : findBoxes()) {
        box->setCheckMode(UICheckBox::kRadio);
        box->changed += [this, box](const UIBase*) {
            setCurrentLayerByCheckBoxName(box->getElementName());
            checkOnly(box->isChecked() ? box : nullptr);
        };
    }
}

// The layers may have been made after the group.
void UIMultiLayerCheckBoxGroup::beforeRunEnterAction() {
    CreateT::beforeRunEnterAction();
    showCheckedLayer();
}

// Copies and pages come without an enter action.
void UIMultiLayerCheckBoxGroup::onEnter() {
    CreateT::onEnter();
    if (currentLayer_ < 0) showCheckedLayer();
}

void UIMultiLayerCheckBoxGroup::showCheckedLayer() {
    for (const UICheckBox* box : findBoxes()) {
        // With several boxes checked, the last one that has a layer wins.
        if (box->isChecked()) setCurrentLayerByCheckBoxName(box->getElementName());
    }
}

void UIMultiLayerCheckBoxGroup::setCurrentLayerByCheckBoxName(const std::string& name) {
    const auto found = std::find(boxNames_.begin(), boxNames_.end(), name);
    // An unknown name gives the number of boxes, which is never below the number of layers, so
    // setCurrentLayer ignores it.
    setCurrentLayer(static_cast<int>(found - boxNames_.begin()));
}

void UIMultiLayerCheckBoxGroup::setCurrentLayer(int index) {
    const int count = static_cast<int>(layerNames_.size());
    if (index < 0 || index >= count || index == currentLayer_) return;
    // Has to come before currentLayer_ changes, as it looks up the old layer by it.
    if (UIBase* last = findLayer(currentLayer_)) last->runOutAction();
    currentLayer_ = index;

    UIManager& manager = forms();
    for (int i = 0; i < count; ++i) {
        UIBase* layer = findLayer(i);
        if (!layer) continue;
        if (i == index) {
            // The chosen layer leaves the skip list before its enter action is run, while the
            // others are put on it.
            manager.unRegisterSkipEnterActionElement(getFormName(), layer->getElementName());
            layer->setLocalZOrder(layer->getElementZOrder());
            layer->runEnterAction();
        } else {
            manager.registerSkipEnterActionElement(getFormName(), layer->getElementName());
            layer->setLocalZOrder(getLocalZOrder() + hiddenDepth_);
        }
    }
}

UIBase* UIMultiLayerCheckBoxGroup::findLayer(int index) {
    // Negative as long as no layer has been chosen. Other indices must lie within layerNames_, as
    // the access below does not check them.
    if (index < 0) return nullptr;
    // The nearest one: the form may be a page of another, or have copies of this group.
    for (Node* above = this; above; above = above->getParent()) {
        auto* holder = dynamic_cast<UIBase*>(above);
        if (!holder) continue;
        const std::string& name = layerNames_[static_cast<size_t>(index)];
        if (UIBase* layer = holder->findChildByName(getFormName(), name)) return layer;
    }
    return nullptr;
}

// --- coming and going

void UIMultiLayerCheckBoxGroup::checkCurrentBox(bool checked) {
    if (currentLayer_ < 0) return;
    const std::string& name = boxNames_[static_cast<size_t>(currentLayer_)];
    if (auto* box = findChildByName<UICheckBox*>(name)) {
        // Without the change call, as the box only follows the layer here and must not switch it.
        box->setCheckedWithoutChangeCallFunc(checked);
    }
}

void UIMultiLayerCheckBoxGroup::runEnterAction() {
    checkCurrentBox(true);
    CreateT::runEnterAction();
}

void UIMultiLayerCheckBoxGroup::runOutAction() {
    CreateT::runOutAction();
    checkCurrentBox(false);
}

void UIMultiLayerCheckBoxGroup::onExit() {
    checkCurrentBox(false);
    // The manager holds these names apart from the group, so they are all taken back when the
    // group leaves.
    for (const std::string& name : layerNames_) {
        forms().unRegisterSkipEnterActionElement(getFormName(), name);
    }
    CreateT::onExit();
}

}  // namespace cc
