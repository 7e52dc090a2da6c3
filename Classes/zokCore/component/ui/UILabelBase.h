#pragma once

#include "zokCore/component/ui/UIBase.h"

namespace engine {
class Label;
}

namespace cc {

class UIControlValues;

// A text on a form, which is translated whenever it is set.
//
// The control itself stays at the middle of its box; its anchor says where in the box the text
// stands.
class UILabelBase : public CreateT<UILabelBase, UIBase> {
public:
    virtual void setString(const std::string& text);
    virtual void setString(int number);
    virtual std::string getString() const;
    // How numbers are shown: the number stands for "%d".
    void setFormatString(const std::string& format) { format_ = format; }

    // Null when the label's font is missing, and for a text with mark-up.
    engine::Label* getBaseLabel() const { return label_; }
    virtual Size getInnerLabelContentSize() const;
    // Makes the control as large as its text.
    void updateContentSize() { setContentSize(getInnerLabelContentSize()); }

    void setAnchorType(int type) override;
    void setContentSize(Size size) override;

protected:
    // What the editor says about labels with all kinds of fonts.
    static void setLooks(engine::Label* label, const UIControlValues& values);
    void setBaseLabel(engine::Label* label);
    // Whatever shows the text; it is placed by the anchor.
    void setContent(Node* content);
    // Breaks or shrinks the text as the box demands.
    virtual void fitContent(Size box) = 0;

    static const std::string& translate(const std::string& text);
    std::string formatNumber(int number) const;

private:
    void placeContent();

    engine::Label* label_ = nullptr;
    Node* content_ = nullptr;
    int place_ = kCenter;  // an anchor type
    std::string format_ = "%d";
};

}  // namespace cc
