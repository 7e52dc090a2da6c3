#pragma once

#include "zokCore/component/ui/UIBase.h"

namespace engine {
class Slider;
}

namespace cc {

// A ball on a bar, which the player moves.
class UISlider : public CreateT<UISlider, UIBase> {
public:
    UISlider(const std::string& formName, const std::string& elementName,
             const UISourceControlData& record);

    // For its percentage, and to hear of changes.
    engine::Slider* getSlider() const { return slider_; }
    void setEnableUserTouch(bool enable) override;

private:
    engine::Slider* slider_;
};

}  // namespace cc
