/*
 * Breaks a list of controls into rows by their widths and places the rows from the top down, in
 * coordinates that begin at the panel's middle. For this doLayout has makeRows divide the
 * controls, lets growTo enlarge the panel when they are too high, and then calls place for each
 * row. The list is kept apart from the scene's children: remove takes a control out of the list at
 * once, but out of the scene only through a posted task.
 */
#include "zokCore/component/ui/UIFlowLayoutPanel.h"

#include <algorithm>

#include "engine/base/Lists.h"
#include "zokCore/component/ui/UIControlTypes.h"

namespace cc {

namespace {

// How much of the free room lies before what is aligned: on the left, or above.
template <class Alignment>
float shareBefore(Alignment alignment) {
    // Both enums count 0, 1, 2 from the near edge to the far one, which gives 0, 0.5 and 1. The
    // order of their values must therefore stay.
    return static_cast<float>(alignment) / 2;
}

}  // namespace

UIFlowLayoutPanel::UIFlowLayoutPanel(const std::string& formName, const std::string& elementName,
                                     const UISourceControlData& record) {
    initWithRecord(formName, elementName, record);
    const UIControlValues values(record);
    gapX_ = values.getFloat("gapX");
    gapY_ = values.getFloat("gapY");
    rowAlignment_ = FlowHorizontalLayoutType(values.getInt("rowAlignment"));
    alignmentInRow_ = FlowVerticalLayoutType(values.getInt("alignmentInRow"));
    blockAlignment_ = FlowVerticalLayoutType(values.getInt("blockAlignment"));
}

// Does no layout itself; with controls already inside, the new settings show after the next
// doLayout.
void UIFlowLayoutPanel::initWith(Size size, FlowHorizontalLayoutType rows,
                                 FlowVerticalLayoutType inRow, FlowVerticalLayoutType block,
                                 int gapX, int gapY) {
    designRect_ = {{}, size};
    setContentSize(size);
    setDesignPosition(size.middle());
    rowAlignment_ = rows;
    alignmentInRow_ = inRow;
    blockAlignment_ = block;
    gapX_ = static_cast<float>(gapX);
    gapY_ = static_cast<float>(gapY);
}

// --- controls

void UIFlowLayoutPanel::pushBack(UIBase* control) {
    // A control that has a parent is left alone, so none gets into the list twice.
    if (!control || control->getParent()) return;
    addElement(control);
    center(control);
    controls_.push_back(control);
    if (autoLayout_) doLayout();
}

void UIFlowLayoutPanel::center(UIBase* control) {
    // place works out the middle of each control, so the anchor has to be there.
    control->setAnchorType(kCenter);
    control->setContentSize(control->getContentSize());
}

void UIFlowLayoutPanel::remove(UIBase* control) {
    const auto found = std::find(controls_.begin(), controls_.end(), control);
    if (found == controls_.end()) return;
    controls_.erase(found);
    takeOut(control);
    if (autoLayout_) doLayout();
}

void UIFlowLayoutPanel::remove(int index) {
    if (engine::hasIndex(controls_, index)) {
        remove(controls_[static_cast<size_t>(index)]);
    }
}

void UIFlowLayoutPanel::removeAll() {
    // Unlike remove, this sets no layout, and a panel that has grown keeps its size.
    for (UIBase* control : std::exchange(controls_, {})) takeOut(control);
}

void UIFlowLayoutPanel::takeOut(UIBase* control) {
    // The reference keeps the control alive until the task runs. Till then it still has its
    // parent, so pushBack refuses it.
    postTask([leaving = RefPtr<UIBase>(control)] { leaving->removeFromParent(); });
}

void UIFlowLayoutPanel::onChildRemoved(Node* child) {
    CreateT::onChildRemoved(child);
    // Also catches controls that leave by another way than remove, so that the list holds no
    // pointer to them. The rows are not set anew here.
    controls_.erase(std::remove(controls_.begin(), controls_.end(), child), controls_.end());
}

void UIFlowLayoutPanel::onFormReadyLogic() {
    CreateT::onFormReadyLogic();
    doLayout();
}

void UIFlowLayoutPanel::onChildCreateComplete() {
    CreateT::onChildCreateComplete();
    controls_ = getElements();
    // Stable, so that controls with the same z order keep the order of getElements.
    std::stable_sort(controls_.begin(), controls_.end(), [](const UIBase* a, const UIBase* b) {
        return a->getElementZOrder() < b->getElementZOrder();
    });
    for (UIBase* control : controls_) center(control);
    doLayout();
}

// --- layout

void UIFlowLayoutPanel::doLayout() {
    float height = 0;
    const std::vector<Row> rows = makeRows(height);
    if (height > getContentSize().height) growTo(height);

    const float free = getContentSize().height - height;
    // y grows upwards. A panel 100 high with rows of 60, centred, has 40 free, so the first row
    // begins at 50 - 20 = 30.
    float top = getContentSize().height / 2 - free * shareBefore(blockAlignment_);
    for (const Row& row : rows) {
        place(row, top);
        top -= row.size.height + gapY_;
    }
}

std::vector<UIFlowLayoutPanel::Row> UIFlowLayoutPanel::makeRows(float& height) const {
    std::vector<Row> rows;
    float right = 0;  // of the last control, with the gap behind it
    for (UIBase* control : controls_) {
        const Size size = control->getContentSize();
        // In a width of 100 with a gap of 10, two controls of 40 fill 90 and leave `right` at 100,
        // so a third one begins a new row. A control wider than the panel gets a row of its own.
        if (rows.empty() || right + size.width > getContentSize().width) {
            rows.emplace_back();
            right = 0;
        }
        Row& row = rows.back();
        row.controls.push_back(control);
        row.size = {right + size.width, std::max(row.size.height, size.height)};
        right += size.width + gapX_;
    }
    // Layouts are drawn for a block that counts one gap less than it has.
    height = 0;
    for (const Row& row : rows) height += row.size.height;
    // Three rows of 40 with a gap of 10 count as 130, though they reach over 140.
    if (!rows.empty()) height += gapY_ * (static_cast<float>(rows.size()) - 2);
    return rows;
}

// The edge at which the rows begin stays where it is.
void UIFlowLayoutPanel::growTo(float height) {
    const float growth = height - getContentSize().height;
    setContentSize({getContentSize().width, height});
    // The position is that of the middle. With a growth of 20 it goes down by 10 for Top, stays
    // for Center and goes up by 10 for Bottom.
    setDesignPosition(getPosition() + Vec2(0, growth * (shareBefore(blockAlignment_) - 0.5f)));
}

void UIFlowLayoutPanel::place(const Row& row, float top) const {
    const float free = getContentSize().width - row.size.width;
    // A row wider than the panel has negative free room: it sticks out on the right for Left, and
    // on both sides for Center.
    float left = free * shareBefore(rowAlignment_) - getContentSize().width / 2;
    for (UIBase* control : row.controls) {
        const Size size = control->getContentSize();
        const float above = (row.size.height - size.height) * shareBefore(alignmentInRow_);
        control->setDesignPosition({left + size.width / 2, top - above - size.height / 2});
        left += size.width + gapX_;
    }
}

}  // namespace cc
