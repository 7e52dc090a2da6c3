/*
 * Sets up a TrueType label from the layout's values, either inside a control or on its own. Both
 * ways share createLabel for font and looks; the control also picks the font again with each new
 * text and fits the label to its box.
 */
#include "zokCore/component/ui/UILabelTTF.h"

#include "engine/text/Label.h"
#include "zokCore/component/MultiLanguageManager.h"
#include "zokCore/component/ui/UIControlTypes.h"

namespace cc {

using engine::Label;

UILabelTTF::UILabelTTF(const std::string& formName, const std::string& elementName,
                       const UISourceControlData& record) {
    const UIControlValues values(record);
    font_ = values.getString("font");
    usesSystemFont_ = values.getInt("systemFont") == 1;
    wraps_ = values.getInt("wrap") == 1;
    shrinks_ = values.getInt("shrink") == 1;
    setBaseLabel(createLabel(values));
    getBaseLabel()->setShrink(shrinks_);

    // fitContent needs the label and reads the wrap and shrink flags, so all of them are set
    // before a size can arrive.
    initWithRecord(formName, elementName, record);
    setAnchorType(values.getInt("anchor"));
    setString(values.getString("text"));
}

Label* UILabelTTF::CreateLabelTTFWithUISourceControlData(const UISourceControlData& record) {
    const UIControlValues values(record);
    Label* label = createLabel(values);
    label->setString(translate(values.getString("text")));
    return label;
}

Label* UILabelTTF::createLabel(const UIControlValues& values) {
    const std::string font = fontOf(values.getString("font"), values.getInt("systemFont") == 1);
    Label* label = Label::createWithTTF({font, static_cast<float>(values.getInt("fontSize"))});
    setLooks(label, values);
    label->setTextColor(values.getColor("colour"));
    label->setBold(values.getInt("bold") == 1);
    if (values.getInt("glow") == 1) label->enableGlow(values.getColor("glowColour"));
    if (values.getInt("outline") == 1) {
        label->enableOutline(values.getColor("outlineColour"),
                             static_cast<float>(values.getInt("outlineSize")));
    }
    return label;
}

// The system's has no name.
std::string UILabelTTF::fontOf(const std::string& font, bool isSystemFont) {
    if (isSystemFont || globalUseSystemFont) return "";
    return MultiLanguageManager::getInstance().getCurrentLanguageFontPath(font);
}

void UILabelTTF::setString(const std::string& text) {
    engine::TrueTypeConfig config = getBaseLabel()->getTTFConfig();
    // Only the file is replaced, so the rest of the label's font settings stay. A change of
    // language or of globalUseSystemFont shows with the next text.
    config.file = fontOf(font_, usesSystemFont_);
    getBaseLabel()->setTTFConfig(config);
    UILabelBase::setString(text);
}

void UILabelTTF::fitContent(Size box) {
    // A box of 300 by 80 is passed as 300 by 80 to a label that shrinks and as 300 by 0 to one
    // that only wraps.
    if (wraps_ || shrinks_) getBaseLabel()->setDimensions(box.width, shrinks_ ? box.height : 0);
}

}  // namespace cc
