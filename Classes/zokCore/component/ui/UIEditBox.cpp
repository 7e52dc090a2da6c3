/*
 * Wraps the engine's text field as a control of the layout. The constructor makes the field and
 * fills it from the record's values; from then on a size given to the control is handed down to
 * the field, which is centred on the touch area. Without a picture in the record there is no
 * field, and the control has only its size and place.
 */
#include "zokCore/component/ui/UIEditBox.h"

#include "engine/widget/EditBox.h"
#include "zokCore/component/MultiLanguageManager.h"
#include "zokCore/component/ui/UIControlTypes.h"

namespace cc {

UIEditBox::UIEditBox(const std::string& formName, const std::string& elementName,
                     const UISourceControlData& record) {
    const UIControlValues values(record);
    const std::string& picture = values.getString("picture");
    if (!picture.empty()) {
        const auto size = [&](const char* field) {
            return static_cast<float>(values.getInt(field));
        };
        editBox_ = engine::EditBox::create({}, picture);
        editBox_->setInputMode(values.getInt("inputMode"));
        editBox_->setInputFlag(values.getInt("inputFlag"));
        editBox_->setReturnType(values.getInt("returnKey"));
        editBox_->setMaxLength(values.getInt("maximumLength"));
        editBox_->setFontSize(size("fontSize"));
        editBox_->setFontColor(values.getColor("colour"));
        editBox_->setPlaceholderFontSize(size("hintFontSize"));
        editBox_->setPlaceholderFontColor(values.getColor("hintColour"));
        editBox_->setText(values.getString("text"));
        editBox_->setPlaceHolder(MultiLanguageManager::getInstance().getString(
            values.getString("hint"), MultiLanguageManager::kUI, true));
        addChild(editBox_);
    }
    // Comes after the field is made, so that a size set from here on reaches it through
    // setContentSize.
    initWithRecord(formName, elementName, record);
    setAnchorType(values.getInt("anchor"));
}

void UIEditBox::setContentSize(Size size) {
    CreateT::setContentSize(size);
    if (!editBox_) return;
    editBox_->setContentSize(size);
    editBox_->setPosition(getTouchRect().midX(), getTouchRect().midY());
}

void UIEditBox::onFormReadyLogic() {
    // A layout's rectangle gives the place of the centre.
    const int anchor = getAnchorType();
    // The centre is the anchor only while the base class places the box; the layout's own anchor
    // then returns without moving what is seen.
    setAnchorType(kCenter);
    CreateT::onFormReadyLogic();
    setAnchorType(anchor);
}

}  // namespace cc
