#pragma once

#include "zokCore/component/ui/UICheckBoxGroup.h"

namespace cc {

// A check-box group that turns over layers: each box has an element of the form, of which that of
// the chosen box comes to the front with its enter action.
class UIMultiLayerCheckBoxGroup : public CreateT<UIMultiLayerCheckBoxGroup, UICheckBoxGroup> {
public:
    UIMultiLayerCheckBoxGroup(const std::string& formName, const std::string& elementName,
                              const UISourceControlData& record);

    void setCurrentLayer(int index);
    void setCurrentLayerByCheckBoxName(const std::string& name);

    void onChildCreateComplete() override;
    void beforeRunEnterAction() override;
    // The current box is on only while the group is there.
    void runEnterAction() override;
    void runOutAction() override;
    void onEnter() override;
    void onExit() override;

private:
    void showCheckedLayer();
    UIBase* findLayer(int index);
    void checkCurrentBox(bool checked);

    std::vector<std::string> layerNames_;  // by box
    int currentLayer_ = -1;
    int hiddenDepth_ = 0;  // of the other layers, from that of the group
};

}  // namespace cc
