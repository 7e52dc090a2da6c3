#pragma once

#include "engine/widget/ScrollView.h"
#include "zokCore/component/ui/UIBase.h"

namespace cc {

// A box that scrolls what a form's code puts into it. It may set its children in columns, or in
// rows when it scrolls up and down; they come in the order in which they were added.
class UIScrollView : public CreateT<UIScrollView, UIBase> {
public:
    using Direction = ScrollView::Direction;
    enum Alignment { kStart, kMiddle, kEnd };

    UIScrollView(Size size, Direction direction);

    // For all that the engine's scroll views can do.
    ScrollView* getScrollView() const { return scrollView_; }
    void setDirection(Direction direction) { scrollView_->setDirection(direction); }
    Direction getDirection() const { return scrollView_->getDirection(); }
    void setBounceEnabled(bool enabled) { scrollView_->setBounceEnabled(enabled); }
    bool isBounceEnabled() const { return scrollView_->isBounceEnabled(); }
    void setInertiaScrollEnabled(bool enabled) { scrollView_->setInertiaScrollEnabled(enabled); }
    bool isInertiaScrollEnabled() const { return scrollView_->isInertiaScrollEnabled(); }
    void setScrollBarEnabled(bool enabled) { scrollView_->setScrollBarEnabled(enabled); }
    bool isScrollBarEnabled() const { return scrollView_->isScrollBarEnabled(); }
    void setSwallowTouches(bool swallow) override { scrollView_->setSwallowTouches(swallow); }
    bool isSwallowTouches() const override { return scrollView_->isSwallowTouches(); }
    void setInnerContainerSize(Size size) { scrollView_->setInnerContainerSize(size); }
    Size getInnerContainerSize() const { return scrollView_->getInnerContainerSize(); }
    void setInnerContainerPosition(Vec2 place) { scrollView_->setInnerContainerPosition(place); }
    Vec2 getInnerContainerPosition() const { return scrollView_->getInnerContainerPosition(); }

    // --- the layout

    // On at first; for children that have places of their own it goes off.
    void setAutoLayout(bool on) { autoLayout_ = on; }
    void setSpacing(float spacing) { spacing_ = spacing; }
    // How many children stand in a column or in a row, and where that stands in the box.
    void setItemsPerLine(int count) { itemsPerLine_ = count; }
    void setAlignment(Alignment alignment) { alignment_ = alignment; }
    // A vertical box fills its rows from below and from the right.
    void doLayout();

    // Children go into the scroll view.
    using UIBase::addChild;
    void addChild(Node* child) override;
    void addChild(Node* child, int localZ) override;
    void addChild(Node* child, int localZ, int tag) override;
    void addChild(Node* child, int localZ, const std::string& name) override;
    void removeChild(Node* child, bool cleanup = true) override;
    void removeAllChildren(bool cleanup = true) override;

    void setContentSize(Size size) override;
    // Only scrolling stops; the controls in the box can still be touched.
    void setTouchEnable(bool enable) override { scrollView_->setEnabled(enable); }
    bool isTouchEnable() const override { return scrollView_->isEnabled(); }

private:
    void takeIn(Node* child);
    void layoutIfAutomatic();

    ScrollView* scrollView_;
    std::vector<RefPtr<Node>> added_;
    bool autoLayout_ = true;
    float spacing_ = 0;
    int itemsPerLine_ = 1;
    Alignment alignment_ = kMiddle;
};

}  // namespace cc
