#pragma once

#include <vector>

#include "zokCore/component/ui/UIBase.h"

namespace cc {

// Sets its controls in rows, as a paragraph sets its words, and grows when they need more room.
class UIFlowLayoutPanel : public CreateT<UIFlowLayoutPanel, UIBase> {
public:
    enum class FlowHorizontalLayoutType { Left, Center, Right };
    enum class FlowVerticalLayoutType { Top, Center, Bottom };

    // One that code makes; it goes on with `initWith`.
    UIFlowLayoutPanel() = default;
    UIFlowLayoutPanel(const std::string& formName, const std::string& elementName,
                      const UISourceControlData& record);
    // `rows` is for the rows in the panel, `inRow` for the controls of a row, `block` for all rows
    // together.
    void initWith(Size size, FlowHorizontalLayoutType rows, FlowVerticalLayoutType inRow,
                  FlowVerticalLayoutType block, int gapX, int gapY);

    // Off while many controls come; then `doLayout` sets them all.
    void setAutoLayout(bool on) { autoLayout_ = on; }
    void pushBack(UIBase* control);
    // What is removed leaves the scene with the next frame.
    void remove(UIBase* control);
    void remove(int index);
    void removeAll();
    void doLayout();

    void onFormReadyLogic() override;
    void onChildCreateComplete() override;

protected:
    void onChildRemoved(Node* child) override;

private:
    struct Row {
        std::vector<UIBase*> controls;
        Size size;
    };

    static void center(UIBase* control);
    void takeOut(UIBase* control);
    // Gives the height of all rows, too.
    std::vector<Row> makeRows(float& height) const;
    void growTo(float height);
    void place(const Row& row, float top) const;

    std::vector<UIBase*> controls_;  // in their order
    FlowHorizontalLayoutType rowAlignment_ = FlowHorizontalLayoutType::Left;
    FlowVerticalLayoutType alignmentInRow_ = FlowVerticalLayoutType::Top;
    FlowVerticalLayoutType blockAlignment_ = FlowVerticalLayoutType::Top;
    float gapX_ = 0;
    float gapY_ = 0;
    bool autoLayout_ = true;
};

}  // namespace cc
