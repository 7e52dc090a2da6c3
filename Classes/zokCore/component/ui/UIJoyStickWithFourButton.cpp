/*
 * A thumb stick with four animations around it, which light up while the stick points at them. The
 * constructor gives each its sector and least strength from the record and then starts the stick;
 * from there the base class calls showDirection in every frame, which picks the dark or the lit
 * action for each button anew.
 */
#include "zokCore/component/ui/UIJoyStickWithFourButton.h"

#include "zokCore/component/baseAniplayer/AniPlayer.h"
#include "zokCore/component/ui/UIControlTypes.h"

namespace cc {

UIJoyStickWithFourButton::UIJoyStickWithFourButton(const std::string& formName,
                                                   const std::string& elementName,
                                                   const UISourceControlData& record) {
    initWithRecord(formName, elementName, record);
    const UIControlValues values(record);
    static constexpr struct {
        const char *angle, *width, *strength;
    } kFields[] = {{"angleA", "widthA", "strengthA"},
                   {"angleB", "widthB", "strengthB"},
                   {"angleC", "widthC", "strengthC"},
                   {"angleD", "widthD", "strengthD"}};
    // Each button has two actions in a row, dark and then lit. If the layout names 10, the buttons
    // use 10 and 11, 12 and 13, 14 and 15, 16 and 17.
    int action = layoutValue(UIEditorData::kAnimationAction);
    for (size_t i = 0; i < buttons_.size(); ++i, action += 2) {
        AniPlayer* player =
            createLayoutPlayer(UIEditorData::kAnimation, AniPlayState::Loop, AniPlayState::Over);
        if (player) addChild(player);
        buttons_[i] = {player, action, values.getFloat(kFields[i].angle),
                       values.getFloat(kFields[i].width), values.getFloat(kFields[i].strength)};
    }
    start(
        createLayoutPlayer(UIEditorData::kSecondAnimation, AniPlayState::Loop, AniPlayState::Over),
        values.getInt("controlState"), kTouchOneByOne);
    // Puts the buttons into their dark actions at once, without waiting for the first update.
    showDirection();
}

void UIJoyStickWithFourButton::showDirection() {
    for (const Button& button : buttons_) {
        BaseAniPlayer* inner = button.player ? button.player->getInnerPlayer() : nullptr;
        if (inner) inner->setActionID(button.action + (isLit(button) ? 1 : 0), false);
    }
}

bool UIJoyStickWithFourButton::isLit(const Button& button) const {
    if (!pressed_ || static_cast<float>(getStrength()) < button.minStrength) return false;
    const float degree = getDegree();
    // The width counts to each side, so 45 covers a quarter of the circle.
    const float from = button.angle - button.halfWidth, to = button.angle + button.halfWidth;
    // The first button is the one at the top, where the angles begin anew.
    if (&button == &buttons_[0]) return degree > 360 - to || degree < to;
    // The edges themselves don't count. Sectors may overlap, and then two buttons are lit
    // together.
    return degree > from && degree < to;
}

}  // namespace cc
