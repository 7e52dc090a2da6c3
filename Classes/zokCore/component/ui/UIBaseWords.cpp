// The words in which forms speak about their controls.

#include "engine/base/MainThread.h"
#include "zokCore/component/UIManager.h"
#include "zokCore/component/ui/UIAniBox.h"
#include "zokCore/component/ui/UIBase.h"
#include "zokCore/component/ui/UILabelBase.h"
#include "zokCore/component/ui/UIProgressBar.h"
#include "zokCore/component/ui/UISkillButton.h"

namespace cc {

void UIBase::setText(const std::string& label, const std::string& text) {
    if (auto* found = findChildByName<UILabelBase*>(label)) found->setString(text);
}

void UIBase::setText(const std::string& label, int number) {
    if (auto* found = findChildByName<UILabelBase*>(label)) found->setString(number);
}

void UIBase::show(const std::string& control, bool shown) {
    if (UIBase* found = findChildByName(control)) found->setVisible(shown);
}

bool UIBase::isShown(const std::string& control) {
    const UIBase* found = findChildByName(control);
    return found && found->isVisible();
}

void UIBase::allowTaps(const std::string& control, bool allowed) {
    if (UIBase* found = findChildByName(control)) found->setEnableUserTouch(allowed);
}

void UIBase::setBar(const std::string& bar, float percent) {
    if (auto* found = findChildByName<UIProgressBar*>(bar)) found->setPercent(percent, true);
}

// The number is cast to the box's own enum without a range check, so callers must pass one of its
// values.
void UIBase::setState(const std::string& box, int state) {
    if (auto* found = findChildByName<UIAniBox*>(box)) {
        found->setAnimationIDByEditorAniID(UIAniBox::EditorAniID(state), AniPlayState::Loop,
                                           nullptr);
    }
}

// The node becomes a plain child and not an element, so `findChildByName`, which goes through
// elements, will not find it later.
void UIBase::addTo(const std::string& control, Node* node) {
    UIBase* found = findChildByName(control);
    if (found && node) found->addChild(node);
}

// The task takes the place of the control's touch-end function, so the control keeps only the last
// one given. On a check box it runs before the box changes.
void UIBase::onTap(const std::string& control, Task task) {
    UIBase* found = findChildByName(control);
    if (!found) return;
    // Whatever else has no listener would never run the task.
    const bool isButton = dynamic_cast<UIButton*>(found) || dynamic_cast<UISkillButton*>(found);
    if (!isButton && !found->touchListener_) noteMissing(control);
    found->setTouchEndCallback([task = std::move(task)](UIBase* tapped) {
        // Asked at the moment of the tap and from the tapped control upwards, because the pop-up
        // may begin to close long after this was set.
        if (!tapped->isClosing()) task();
    });
}

// All copies of the function share one flag. Of three taps in one frame, the first finds false,
// sets it and posts the task; the other two find true and return.
void UIBase::onTapPosted(const std::string& control, Task task) {
    const auto waits = std::make_shared<bool>(false);
    onTap(control, [this, waits, task = std::move(task)] {
        if (std::exchange(*waits, true)) return;
        // The reset holds only the flag and not the node, so it does not depend on the node still
        // being there.
        engine::postToMainThread([waits] { *waits = false; });
        postTask(task);
    });
}

void UIBase::onRefresh(const std::string& name, Task task) {
    forms().registerUIRefreshFunctionWithName(name, this, std::move(task));
}

void UIBase::onRefresh(Task task) {
    forms().registerUIRefreshFunction(this, std::move(task));
}

// The first run comes before any registration, so whatever the task captures must be ready when
// this is called.
void UIBase::keepCurrent(std::initializer_list<const char*> refreshes, const Task& task) {
    task();
    for (const char* name : refreshes) onRefresh(name, task);
}

void UIBase::everySecond(const std::string& key, const Task& task) {
    // Scheduled first: the very first run may end it.
    schedule(
        key, [task](float) { task(); }, 1);
    task();
}

// The flag is set on the pop-up's root only, hence the walk through all parents. Nodes that are no
// controls are passed over.
bool UIBase::isClosing() const {
    for (const Node* node = this; node; node = node->getParent()) {
        const auto* control = dynamic_cast<const UIBase*>(node);
        if (control && control->closing_) return true;
    }
    return false;
}

}  // namespace cc
