#pragma once

#include "zokCore/component/ui/UILabelBase.h"

namespace cc {

// A text in a TrueType font, which may be another one in each language.
class UILabelTTF : public CreateT<UILabelTTF, UILabelBase> {
public:
    // Makes all labels use the system's font, for languages that the game's fonts do not have.
    static inline bool globalUseSystemFont = false;

    UILabelTTF(const std::string& formName, const std::string& elementName,
               const UISourceControlData& record);
    // Only the label, with the looks and the text of a control.
    static engine::Label* CreateLabelTTFWithUISourceControlData(const UISourceControlData& record);

    using UILabelBase::setString;
    void setString(const std::string& text) override;

protected:
    void fitContent(Size box) override;

private:
    static engine::Label* createLabel(const UIControlValues& values);
    // The file for the current language.
    static std::string fontOf(const std::string& font, bool isSystemFont);

    std::string font_;  // of the source language
    bool usesSystemFont_;
    bool wraps_;
    bool shrinks_;
};

}  // namespace cc
