/*
 * Finds what can be pressed by walking the tree of visible nodes in drawing order. Both searches
 * share that walk, the naming and the test for buttons and check boxes, so a button has the same
 * name whether it is listed or looked up by its place. The list also holds the tabs of a group as
 * separate targets, while the lookup by place names only buttons and check boxes.
 */
#include "tests/steps/Targets.h"

#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "tests/steps/Steps.h"
#include "zokCore/component/UIManager.h"
#include "zokCore/component/ui/UIButton.h"
#include "zokCore/component/ui/UICheckBox.h"
#include "zokCore/component/ui/UIDynamicCheckBoxGroup.h"

using cc::UIBase;

namespace {

constexpr int kTabs = 5;

std::string nameOf(const UIBase& control) {
    return control.getFormName() + "/" + control.getElementName();
}

bool isPressable(const UIBase& control) {
    return dynamic_cast<const cc::UIButton*>(&control) ||
           dynamic_cast<const cc::UICheckBox*>(&control);
}

// In the order in which they are drawn.
template <class Visit>
void visitShown(Node* node, const Visit& visit) {
    // A hidden node hides everything below it, so its children are skipped even if they are
    // visible themselves.
    if (!node || !node->isVisible()) return;
    if (auto* control = dynamic_cast<UIBase*>(node)) visit(*control);
    for (const RefPtr<Node>& child : node->getChildren()) visitShown(child.get(), visit);
}

}  // namespace

std::vector<Target> findTargets() {
    std::vector<Target> targets;
    const Rect screen({}, Director::get().getWinSize());
    const auto note = [&](const UIBase& control) {
        const Vec2 middle = middleOf(control);
        // The middle is where the finger goes, so a control that shows only an edge on the screen
        // is left out.
        if (!screen.contains(middle)) return;
        if (isPressable(control)) targets.push_back({nameOf(control), middle});
        if (!dynamic_cast<const cc::UIDynamicCheckBoxGroup*>(&control)) return;
        const Rect bar = control.getTouchRectInWorldTransform();
        for (int tab = 0; tab < kTabs; ++tab) {
            // The bar is cut into equal parts, and each is pressed in its middle: on a bar from 0
            // to 480 these are 48, 144, 240, 336 and 432.
            const float x = bar.minX() + bar.size.width * (float(tab) + 0.5f) / kTabs;
            targets.push_back({nameOf(control) + std::to_string(tab), {x, middle.y}});
        }
    };
    visitShown(forms().getTopPopUpForm(), note);
    // Also covers the case without a pop-up, as the walk does nothing for null.
    if (targets.empty()) visitShown(Director::get().getRunningScene(), note);
    return targets;
}

std::string targetAt(engine::Vec2 place) {
    std::string name;
    visitShown(Director::get().getRunningScene(), [&](const UIBase& control) {
        const bool lies =
            isPressable(control) && control.getTouchRectInWorldTransform().contains(place);
        // Later controls are drawn over earlier ones, so the last match overwrites the others and
        // is the one on top.
        if (lies) name = nameOf(control);
    });
    return name;
}
