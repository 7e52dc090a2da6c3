#pragma once

#include <functional>
#include <vector>

#include "zokCore/component/ui/UIBase.h"

namespace cc {

class UICheckBox;

// A menu that folds out: a check box elsewhere on the form lets the group's controls fly out to
// their places and back in.
//
// A control may need a level. Those that the player does not have yet leave no gap; when he gets
// one, it flies in from the shrink point and the others make room.
class UIShrinkGroup : public CreateT<UIShrinkGroup, UIBase> {
public:
    UIShrinkGroup(const std::string& formName, const std::string& elementName,
                  const UISourceControlData& record);

    // Asked in every frame; without it, the group stays empty.
    void setLevelFunction(std::function<int()> getLevel) { getLevel_ = std::move(getLevel); }
    // At the start of the next frame.
    void removeSpecifyChildByName(const std::string& elementName);

    void update(float seconds) override;

protected:
    void onChildRemoved(Node* child) override;

private:
    struct ShrinkChildData {
        UIBase* control;
        int level;
        int order;
    };

    // When the form's other controls are there.
    void delayInitBy(const std::string& toggle, const std::string& children);
    // Null when the form has no such check box.
    UICheckBox* getToggle() const;
    // So that it cannot be used while the controls are on their way.
    void lockToggle();

    void doChildShrinkLogic();
    void showChildInUpdate();
    // Gives the controls of the player's level their places, one after the other. The function gets
    // each of them, and where it is at the moment.
    void placeChildren(const std::function<void(UIBase*, Vec2)>& then);
    void fly(UIBase* control, Vec2 from, FiniteTimeAction* flight);

    bool ready_ = false;
    std::string toggle_;
    std::vector<ShrinkChildData> children_;  // in their order
    std::vector<Vec2> places_;
    std::function<int()> getLevel_;
    int level_ = -1;  // not known yet
    float duration_;
    Vec2 shrinkPoint_;
};

}  // namespace cc
