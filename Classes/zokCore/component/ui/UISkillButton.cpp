/*
 * Wraps a UIButton with a cool-down animation and a number, and refreshes both from a function
 * that the game supplies. The constructor and the two initWith methods make the parts in different
 * ways and hand them to start, which joins them and begins the updates. From then on update passes
 * state_ to the provider, compares the outcome with a copy and changes what differs. Touch
 * settings live in the inner button, so start must have set button_ before they are used.
 */
#include "zokCore/component/ui/UISkillButton.h"

#include "engine/text/Label.h"
#include "zokCore/component/SingletonT.h"
#include "zokCore/component/baseAniplayer/AniPlayer.h"
#include "zokCore/component/editorData/SceneCommonDataManager.h"
#include "zokCore/component/ui/UIControlTypes.h"

using engine::Label;

namespace cc {

namespace {

bool isSame(const AnimationID& a, const AnimationID& b) {
    // A difference in one field is enough, so a new key frame alone makes update build a new
    // player.
    return a.animationId == b.animationId && a.actionId == b.actionId && a.keyFrame == b.keyFrame &&
           a.state == b.state && a.type == b.type;
}

}  // namespace

// --- making it

UISkillButton::UISkillButton(const std::string& formName, const std::string& elementName,
                             const UISourceControlData& record) {
    initWithRecord(formName, elementName, record);
    const UIControlValues values(record);
    skill_ = values.getInt("skill");
    start(UIButton::create(formName, elementName, record),
          createLayoutPlayer(UIEditorData::kSecondAnimation), values.getString("coolDownFont"));
    if (number_) number_->setTextColor(values.getColor("coolDownColour"));
    setAnchorType(values.getInt("anchor"));
}

void UISkillButton::initWith(const std::string& name, int skill, const AnimationID& animation,
                             const AnimationID& coolDown, const std::string& numberFont,
                             TouchMode mode) {
    setName(name);
    skill_ = skill;
    const auto& scenes = the<SceneCommonDataManager>();
    UIButton* button = UIButton::create();
    button->initWith(scenes.getAniFileNameByClassID(animation.animationId), animation.actionId,
                     animation.state, mode);
    start(button, AniPlayer::create(coolDown), numberFont);
}

void UISkillButton::initWith(int formIndex, int elementIndex, const std::string& numberFont,
                             TouchMode mode) {
    initWithLayout(formIndex, elementIndex);
    UIButton* button = UIButton::create();
    button->initWith(layoutValue(UIEditorData::kAnimation),
                     layoutValue(UIEditorData::kAnimationAction), mode);
    start(button, createLayoutPlayer(UIEditorData::kSecondAnimation), numberFont);
}

void UISkillButton::start(UIButton* button, AniPlayer* coolDown, const std::string& numberFont) {
    // Set first, because setCoolDown adds its player to button_.
    button_ = button;
    button->setAnchorType(kCenter);
    button->setDesignPosition({});
    // Size and visibility that were set before the button existed did not reach it, so they are
    // copied now.
    button->setContentSize(getContentSize());
    button->setVisible(isVisible());
    addChild(button);

    setCoolDown(coolDown);
    if (coolDown) coolDown->setVisible(false);
    number_ = Label::createWithBMFont(numberFont);
    if (number_) {
        number_->setVisible(false);
        // At 2 the number is drawn over the cool-down animation, which setCoolDown adds at 1.
        button->addChild(number_, 2);
    }
    scheduleUpdate();
}

void UISkillButton::setCoolDown(AniPlayer* player) {
    // The old animation goes even when the new one is null, which leaves the button without any.
    if (coolDown_) coolDown_->removeFromParent();
    coolDown_ = player;
    if (player) button_->addChild(player, 1);
}

void UISkillButton::update(float) {
    // A copy runs, because the function may set another one.
    const StateProvider provider = provider_;
    if (!provider) return;
    const SkillState before = state_;
    provider(this, state_, skill_);

    if (!isSame(state_.coolDown, before.coolDown)) {
        // The swap waits for a posted task. The id is copied, since state_ may have changed again
        // by then.
        postTask([this, id = state_.coolDown] { setCoolDown(AniPlayer::create(id)); });
    }
    if (!number_) return;
    number_->setVisible(state_.showsNumber);
    // The check for an empty text serves the first time: a number of 0 equals the 0 that state_
    // starts with, and the label would stay blank.
    if (state_.number != before.number || number_->getString().empty()) {
        number_->setString(std::to_string(state_.number));
    }
}

// --- what the button inside does

void UISkillButton::setTouchEnterCallback(TouchCallback callback) {
    button_->setTouchEnterCallback(std::move(callback));
}

void UISkillButton::setTouchingCallback(TouchCallback callback) {
    button_->setTouchingCallback(std::move(callback));
}

void UISkillButton::setTouchEndCallback(TouchCallback callback) {
    button_->setTouchEndCallback(std::move(callback));
}

void UISkillButton::setTouchDoubleCallback(TouchCallback callback) {
    button_->setTouchDoubleCallback(std::move(callback));
}

void UISkillButton::setTouchCancelCallback(TouchCallback callback) {
    button_->setTouchCancelCallback(std::move(callback));
}

// The base is not told, so the inner button alone holds this switch, and isTouchEnable reads it
// back from there.
void UISkillButton::setTouchEnable(bool enable) {
    button_->setTouchEnable(enable);
}

bool UISkillButton::isTouchEnable() const {
    return button_->isTouchEnable();
}

void UISkillButton::setEnableUserTouch(bool enable) {
    button_->setEnableUserTouch(enable);
}

bool UISkillButton::getEnableUserTouch() const {
    return button_->getEnableUserTouch();
}

void UISkillButton::setContentSize(Size size) {
    CreateT::setContentSize(size);
    if (!button_) return;
    button_->setContentSize(size);
    // The button is anchored at its center: in a touch rect from 0,0 to 100,60 it stands at 50,30.
    button_->setDesignPosition({getTouchRect().midX(), getTouchRect().midY()});
}

void UISkillButton::setVisible(bool visible) {
    CreateT::setVisible(visible);
    if (button_) button_->setVisible(visible);
}

}  // namespace cc
