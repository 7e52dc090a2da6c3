/*
 * Builds an engine slider from the editor's record, with its pictures, tint and range, and passes
 * the touch switch on to it.
 */
#include "zokCore/component/ui/UISlider.h"

#include "engine/draw/Sprite.h"
#include "engine/widget/Slider.h"
#include "zokCore/component/ui/UIControlTypes.h"

namespace cc {

UISlider::UISlider(const std::string& formName, const std::string& elementName,
                   const UISourceControlData& record)
    : slider_(engine::Slider::create()) {
    initWithRecord(formName, elementName, record);
    const UIControlValues values(record);
    setAnchorType(values.getInt("anchor"));

    slider_->loadBarTexture(values.getString("picture"));
    slider_->loadProgressBarTexture(values.getString("progressPicture"));
    slider_->loadSlidBallTextures(values.getString("ballPicture"));
    const Color4B color = values.getColor("colour");
    // The colour is split, because its alpha goes to the renderer as opacity.
    slider_->getBarRenderer()->setColor(color.rgb());
    slider_->getBarRenderer()->setOpacity(color.a);
    // The maximum goes in first, so that the percentage is set within the record's range.
    slider_->setMaxPercent(static_cast<float>(values.getInt("maximum")));
    slider_->setPercent(static_cast<float>(values.getInt("percent")));
    addChild(slider_);
}

void UISlider::setEnableUserTouch(bool enable) {
    CreateT::setEnableUserTouch(enable);
    slider_->setEnabled(enable);
}

}  // namespace cc
