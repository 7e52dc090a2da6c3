/*
 * Wraps the engine's scroll view in a control. Children given to the control go into the scroll
 * view and are noted in `added_` in the order of their coming, which is the order of the layout.
 * `doLayout` sets them in lines of `itemsPerLine_` and fits the inner container to the result.
 * With `autoLayout_` it runs after each added child and after `removeChild`; otherwise the caller
 * has to run it.
 */
#include "zokCore/component/ui/UIScrollView.h"

#include <algorithm>

namespace cc {

namespace {

// Puts the lower left corner of a node at a point. A plain node of 100 by 40 with its anchor in
// the middle goes to (60, 40) for the corner (10, 20); a control is moved by the origin of its
// touch rectangle instead.
void placeCorner(Node* node, Vec2 corner) {
    if (auto* control = dynamic_cast<UIBase*>(node)) {
        control->setDesignPosition(corner - control->getTouchRect().origin);
    } else {
        node->setPosition(corner + node->getAnchorPointInPoints());
    }
}

}  // namespace

UIScrollView::UIScrollView(Size size, Direction direction)
    : scrollView_(ScrollView::create(size, direction)) {
    scrollView_->setCascadeColorEnabled(true);
    scrollView_->setCascadeOpacityEnabled(true);
    scrollView_->setBounceEnabled(true);
    scrollView_->setSwallowTouches(false);
    // Calls the base class by name, since the override here would add the scroll view to itself.
    CreateT::addChild(scrollView_);
    setContentSize(size);
}

void UIScrollView::setContentSize(Size size) {
    CreateT::setContentSize(size);
    scrollView_->setContentSize(size);
    scrollView_->setPosition(getTouchRect().origin);
}

// --- children

void UIScrollView::addChild(Node* child) {
    scrollView_->addChild(child);
    takeIn(child);
}

void UIScrollView::addChild(Node* child, int localZ) {
    scrollView_->addChild(child, localZ);
    takeIn(child);
}

void UIScrollView::addChild(Node* child, int localZ, int tag) {
    scrollView_->addChild(child, localZ, tag);
    takeIn(child);
}

void UIScrollView::addChild(Node* child, int localZ, const std::string& name) {
    scrollView_->addChild(child, localZ, name);
    takeIn(child);
}

void UIScrollView::removeChild(Node* child, bool cleanup) {
    // The entry in `added_` stays and keeps the child alive until the next `doLayout` sweeps it
    // out.
    scrollView_->removeChild(child, cleanup);
    layoutIfAutomatic();
}

void UIScrollView::removeAllChildren(bool cleanup) {
    scrollView_->removeAllChildren(cleanup);
    added_.clear();
}

void UIScrollView::takeIn(Node* child) {
    // A child that is added again moves to the end and is not listed twice.
    added_.erase(std::remove(added_.begin(), added_.end(), child), added_.end());
    added_.emplace_back(child);
    layoutIfAutomatic();
}

// --- layout

void UIScrollView::layoutIfAutomatic() {
    if (autoLayout_) doLayout();
}

// The lines follow each other along the box. Each goes across it, from the far side to the near
// one.
void UIScrollView::doLayout() {
    const bool vertical = scrollView_->getDirection() == Direction::Vertical;
    const auto along = [=](Size size) { return vertical ? size.height : size.width; };
    const auto across = [=](Size size) { return vertical ? size.width : size.height; };
    const float width = across(getContentSize());
    // Across a horizontal box the axis is y, which grows upwards, so the share is counted from the
    // other end.
    const float share = static_cast<float>(vertical ? alignment_ : kEnd - alignment_) / 2;

    const auto hasLeft = [this](const RefPtr<Node>& child) {
        return child->getParent() != scrollView_->getInnerContainer();
    };
    // Children may also have left without `removeChild`, so the parent decides who still takes
    // part.
    added_.erase(std::remove_if(added_.begin(), added_.end(), hasLeft), added_.end());
    const auto& children = added_;
    const auto perLine = static_cast<size_t>(std::max(itemsPerLine_, 1));
    float begin = spacing_ / 2;
    for (size_t first = 0; first < children.size(); first += perLine) {
        const size_t end = std::min(first + perLine, children.size());
        // Each item adds one spacing, one more than there are gaps, so the length starts at minus
        // one: 30 and 50 with a spacing of 10 make -10 + 40 + 60 = 90.
        float thickness = 0, length = -spacing_;
        for (size_t i = first; i < end; ++i) {
            thickness = std::max(thickness, along(children[i]->getContentSize()));
            length += across(children[i]->getContentSize()) + spacing_;
        }
        // The far end of the line, from which the items are set backwards. A line of 90 in a width
        // of 200 with a share of 0.5 ends at 90 + 55 = 145; the item of 30 takes 115 to 145 and
        // that of 50 takes 55 to 105.
        float side = length + (width - length) * share;
        for (size_t i = first; i < end; ++i) {
            const Size size = children[i]->getContentSize();
            // An item thinner than its line is centred in it.
            const float middle = begin + (thickness - along(size)) / 2;
            side -= across(size);
            placeCorner(children[i].get(), vertical ? Vec2(side, middle) : Vec2(middle, side));
            side -= spacing_;
        }
        begin += thickness + spacing_;
    }
    // Leaves half a spacing at either end. Two lines of 40 with a spacing of 10 begin at 5 and 55,
    // `begin` ends at 105, and the total is 100. Without children it is 0.
    const float total = begin - spacing_ / 2;
    scrollView_->setInnerContainerSize(vertical ? Size(width, total) : Size(total, width));
}

}  // namespace cc
