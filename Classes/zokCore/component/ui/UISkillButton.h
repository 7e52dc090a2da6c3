#pragma once

#include "zokCore/component/ui/UIButton.h"

namespace engine {
class Label;
}

namespace cc {

// A button for a skill that has to cool down between two uses. In every frame it asks the game how
// far the skill is, and shows that with an animation and a number over the button.
class UISkillButton : public CreateT<UISkillButton, UIBase> {
public:
    struct SkillState {
        AnimationID coolDown;  // -1 for none
        bool showsNumber = false;
        int number = 0;
    };
    // Changes the state of the last frame, which it gets.
    using StateProvider = std::function<void(UISkillButton*, SkillState&, int skill)>;
    using TouchMode = UIButton::TouchMode;

    // One that code makes; it goes on with `initWith` and needs a size.
    UISkillButton() = default;
    UISkillButton(const std::string& formName, const std::string& elementName,
                  const UISourceControlData& record);
    void initWith(const std::string& name, int skill, const AnimationID& animation,
                  const AnimationID& coolDown, const std::string& numberFont, TouchMode mode);
    // In the place of one of the editor's elements, with its animations.
    void initWith(int formIndex, int elementIndex, const std::string& numberFont, TouchMode mode);

    void setStateProvider(StateProvider provider) { provider_ = std::move(provider); }
    void update(float seconds) override;

    // --- all these go on to the button inside, which is what the functions get

    void setTouchEnterCallback(TouchCallback callback) override;
    void setTouchingCallback(TouchCallback callback) override;
    void setTouchEndCallback(TouchCallback callback) override;
    void setTouchDoubleCallback(TouchCallback callback) override;
    void setTouchCancelCallback(TouchCallback callback) override;
    void setTouchEnable(bool enable) override;
    bool isTouchEnable() const override;
    void setEnableUserTouch(bool enable) override;
    bool getEnableUserTouch() const override;
    void setContentSize(Size size) override;
    void setAnchorType(int type) override { moveAnchorTo(type); }
    void onFormReadyLogic() override { adaptAboutMiddle(); }
    void setVisible(bool visible) override;

private:
    void start(UIButton* button, AniPlayer* coolDown, const std::string& numberFont);
    void setCoolDown(AniPlayer* player);

    UIButton* button_ = nullptr;
    AniPlayer* coolDown_ = nullptr;
    engine::Label* number_ = nullptr;
    int skill_ = 0;
    StateProvider provider_;
    SkillState state_;
};

}  // namespace cc
