/*
 * Folds a group of controls out of a check box and back into it, and rearranges them when the
 * player's level changes. Setup waits in a posted task, which hides the controls, sorts them and
 * stores their places. After that, the check box's change event and update start the flights. Both
 * go through placeChildren, which deals out the places, and fly, which moves one control.
 */
#include "zokCore/component/ui/UIShrinkGroup.h"

#include <algorithm>

#include "engine/action/Composites.h"
#include "engine/action/Ease.h"
#include "engine/action/Instants.h"
#include "engine/action/Moves.h"
#include "engine/scene/Director.h"
#include "zokCore/component/Tools.h"
#include "zokCore/component/UIManager.h"
#include "zokCore/component/ui/UICheckBox.h"
#include "zokCore/component/ui/UIControlTypes.h"

namespace cc {

namespace {

constexpr int kFlightTag = 102;

}  // namespace

UIShrinkGroup::UIShrinkGroup(const std::string& formName, const std::string& elementName,
                             const UISourceControlData& record) {
    initWithRecord(formName, elementName, record);
    const UIControlValues values(record);
    duration_ = values.getFloat("duration");
    if (const int level = values.getInt("level"); level >= 0) getLevel_ = [=] { return level; };

    postTask([this, toggle = values.getString("toggle"), children = values.getString("children"),
              point = values.getString("shrinkPoint")] {
        delayInitBy(toggle, children);
        const Rect rect = forms().getBlockRect(getFormName(), point);
        const float height = Director::get().getWinSize().height;
        // The rect's y is turned over before it becomes a world point: in a window 640 high, a
        // middle at 100 becomes 540.
        shrinkPoint_ = convertToNodeSpace({rect.midX(), height - rect.midY()});
    });
    scheduleUpdate();
}

void UIShrinkGroup::delayInitBy(const std::string& toggle, const std::string& children) {
    const std::vector<std::string> parts = Tools::split(children, "|");
    // Entries come in threes: name, level, order. From "a|5|2|b|1|1", b ends up before a; an
    // incomplete last entry is dropped.
    for (size_t i = 0; i + 2 < parts.size(); i += 3) {
        UIBase* control = findChildByName(parts[i]);
        if (!control) continue;
        control->setVisible(false);
        children_.push_back({control, Tools::toInt(parts[i + 1]), Tools::toInt(parts[i + 2])});
    }
    std::stable_sort(children_.begin(), children_.end(),
                     [](const auto& a, const auto& b) { return a.order < b.order; });
    // Read after the sort and before a flight moves anything, so places_[0] belongs to the first
    // in order.
    for (const ShrinkChildData& child : children_) {
        places_.push_back(child.control->getDesignPosition());
    }

    toggle_ = toggle;
    // Without a check box ready_ stays false, so update does nothing and the controls stay hidden.
    if (!getToggle()) return;
    // The check box may outlive the group, so the handler asks the life token before it touches
    // the group.
    getToggle()->changed += [this, life = getLifeToken()](UIBase*) {
        if (!life.expired()) doChildShrinkLogic();
    };
    ready_ = true;
}

UICheckBox* UIShrinkGroup::getToggle() const {
    auto* father = dynamic_cast<UIBase*>(getParent());
    return father ? father->findChildByName<UICheckBox*>(toggle_) : nullptr;
}

void UIShrinkGroup::removeSpecifyChildByName(const std::string& elementName) {
    postTask([this, elementName] {
        if (UIBase* child = findChildByName(elementName)) child->removeFromParent();
    });
}

void UIShrinkGroup::onChildRemoved(Node* child) {
    CreateT::onChildRemoved(child);
    // The list holds bare pointers, so a removed control must leave it at once. places_ keeps its
    // length, and at the next placing the later controls move up.
    children_.erase(std::remove_if(children_.begin(), children_.end(),
                                   [=](const auto& each) { return each.control == child; }),
                    children_.end());
}

void UIShrinkGroup::update(float) {
    if (!ready_ || !getLevel_) return;
    const int level = getLevel_();
    if (level == level_ || !getToggle()) return;
    // The first level, coming after -1, opens the group if the box is checked; a later change, say
    // 3 to 5, goes to showChildInUpdate.
    const bool known = std::exchange(level_, level) >= 0;
    if (known) {
        showChildInUpdate();
    } else if (getToggle()->isChecked()) {
        doChildShrinkLogic();
    }
}

// --- flights

// Out of the check box, or back into it.
void UIShrinkGroup::doChildShrinkLogic() {
    const UICheckBox* toggle = getToggle();
    if (!toggle) return;
    const Vec2 point = convertToNodeSpace(toggle->convertToWorldSpace({}));
    lockToggle();
    placeChildren([&](UIBase* control, Vec2) {
        const Vec2 place = control->getDesignPosition();
        if (toggle->isChecked()) {
            fly(control, point, Ease::out(MoveTo::create(duration_, place), Curve::Sine));
        } else {
            // Hide comes last in the sequence, so that the control is seen until it arrives.
            Ease* way = Ease::out(MoveTo::create(duration_, point), Curve::Sine);
            fly(control, place, Sequence::create({way, Hide::create()}));
        }
    });
}

// To the places that a new level gives.
void UIShrinkGroup::showChildInUpdate() {
    if (!getToggle()) return;
    lockToggle();
    placeChildren([&](UIBase* control, Vec2 now) {
        MoveTo* way = MoveTo::create(duration_, control->getDesignPosition());
        if (control->isVisible()) {
            fly(control, now, Ease::out(way, Curve::Bounce));
        } else {
            fly(control, shrinkPoint_, Ease::out(way, Curve::Sine));
        }
    });
}

void UIShrinkGroup::placeChildren(const std::function<void(UIBase*, Vec2)>& then) {
    size_t next = 0;
    for (const ShrinkChildData& child : children_) {
        // With level_ 3 and controls that need 1, 5 and 3, the first gets places_[0], the second
        // is hidden and the third gets places_[1].
        if (child.level > level_) {
            child.control->setVisible(false);
            continue;
        }
        const Vec2 now = child.control->getPosition();
        child.control->setDesignPosition(places_[next++]);
        then(child.control, now);
    }
}

void UIShrinkGroup::fly(UIBase* control, Vec2 from, FiniteTimeAction* flight) {
    // An old flight would pull against the new one, and its Hide could blank a control that has
    // just come out. The tag sits on the whole sequence, so both stop together.
    control->stopActionByTag(kFlightTag);
    control->setPosition(from);
    control->setVisible(true);
    flight->setTag(kFlightTag);
    control->runAction(flight);
}

void UIShrinkGroup::lockToggle() {
    UICheckBox* toggle = getToggle();
    toggle->setEnableUserTouch(false);
    toggle->scheduleOnce(
        "shrink", [toggle](float) { toggle->setEnableUserTouch(true); }, duration_);
}

}  // namespace cc
