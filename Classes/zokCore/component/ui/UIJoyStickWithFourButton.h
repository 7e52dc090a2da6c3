#pragma once

#include <array>

#include "zokCore/component/ui/UIJoyStick.h"

namespace cc {

// A thumb stick on four buttons, which light up when it points at them.
class UIJoyStickWithFourButton : public CreateT<UIJoyStickWithFourButton, UIJoyStick> {
public:
    UIJoyStickWithFourButton(const std::string& formName, const std::string& elementName,
                             const UISourceControlData& record);

protected:
    void showDirection() override;

private:
    struct Button {
        AniPlayer* player;
        int action;         // the next one is its light
        float angle;        // of its middle, as the stick's degrees
        float halfWidth;    // in degrees
        float minStrength;  // of the stick
    };

    bool isLit(const Button& button) const;

    std::array<Button, 4> buttons_;
};

}  // namespace cc
