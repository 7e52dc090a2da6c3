/*
 * Runs a dial that multiplies coins. addTo builds the nodes, starts the cursor swinging and hooks
 * up the claim button; a tap on it leads to stop, which reads the cursor's angle, looks up the
 * field and hands its multiplier to the owner's callback. The wheel pays nothing itself.
 */
#include "game/uiform/battle/CoinWheel.h"

#include <string>

#include "engine/action/Composites.h"
#include "engine/action/Transforms.h"
#include "engine/text/Label.h"
#include "layers/LayerBase.h"
#include "layers/ObjAni.h"
#include "layers/ObjEffectExp.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace zok {

namespace {

// The cursor swings this far to either side, so the last field, which runs to 54, is reached only
// up to 42.
constexpr float kSwingDegrees = 42;
constexpr float kSwingSeconds = 0.6f;

// From the left. Both ends are outside a field, but the first one holds all up to its right end.
constexpr struct {
    float from, to;
    int multiplier;
} kFields[] = {{-42, -35, 2}, {-35, -20, 3}, {-20, -4, 2}, {-4, 4, 5},
               {4, 16, 2},    {16, 27, 4},   {27, 54, 2}};

}  // namespace

// Both bounds of a field are exclusive: 10 degrees gives segment 4 and multiplier 2, while exactly
// 16 matches no field and falls through to multiplier 1.
CoinWheel::Field CoinWheel::getFieldAt(float degrees) {
    if (degrees <= kFields[0].to) return {0, kFields[0].multiplier};
    for (int segment = 1; segment < int(std::size(kFields)); ++segment) {
        const auto& field = kFields[segment];
        if (degrees > field.from && degrees < field.to) return {segment, field.multiplier};
    }
    return {0, 1};
}

// The callback must stay valid as long as the button can be tapped, because stop calls it without
// a check.
void CoinWheel::addTo(Node* form, int coins, std::function<void(int)> whenStopped) {
    ObjAni* wheel = ObjAni::create(ObjAni::kLuckWheel, 0, false);
    if (!wheel) return;
    wheel_ = wheel;
    coins_ = coins;
    whenStopped_ = std::move(whenStopped);
    wheel->setPosition(240, 124);
    wheel->setScale(0.7f);
    form->addChild(wheel, 100);

    const Node* root = wheel->getRootNode();
    wheelNumber_ = root->getChildByName("AtlasLabel_num");
    showCoins(coins);
    const Node* allLights = root->getChildByName("Node_all_lights");
    for (size_t light = 1; light <= std::size(kFields); ++light) {
        const std::string name = "Node_light_" + std::to_string(light);
        // A missing light is stored as null rather than skipped, so that an index here still
        // equals the segment of its field.
        wheelLights_.push_back(allLights ? allLights->getChildByName(name) : nullptr);
        if (wheelLights_.back()) wheelLights_.back()->setVisible(false);
    }
    wheelCursor_ = root->getChildByName("Sprite_cursor");
    auto* claim = dynamic_cast<Widget*>(root->getChildByName("Button_claim"));
    // Without a cursor or a button the wheel stays on show with its coins, but it never stops and
    // never calls back.
    if (!wheelCursor_ || !claim) return;
    swingCursor();
    claim->setTouchHandler(
        [this](Widget* button, Widget::TouchEvent phase) { menuItemsCallback(button, phase); });
}

void CoinWheel::swingCursor() {
    // Starts at the left end, so the first move of the endless sequence already covers the full
    // swing.
    wheelCursor_->setRotation(-kSwingDegrees);
    wheelCursor_->runAction(
        RepeatForever::create(Sequence::create({RotateTo::create(kSwingSeconds, kSwingDegrees),
                                                RotateTo::create(kSwingSeconds, -kSwingDegrees)})));
}

void CoinWheel::menuItemsCallback(Widget* button, Widget::TouchEvent phase) {
    if (!wheel_->isVisible()) return;
    if (phase == Widget::TouchEvent::Began) LayerBase::showPress(button);
    if (phase != Widget::TouchEvent::Ended) return;

    if (ZokSDK::hasRewardAd()) {
        // Disabled before stopping, so that a second tap cannot call the owner again.
        button->setTouchEnabled(false);
        stop();
    } else if (Node* sorry = ObjEffectExp::create(ObjEffectExp::kNoVideo)) {
        sorry->setPosition(124, 32);
        button->addChild(sorry, 999);
    }
}

void CoinWheel::stop() {
    wheelStopped_ = true;
    wheelCursor_->stopAllActions();
    const Field field = getFieldAt(wheelCursor_->getRotation());
    if (Node* light = wheelLights_[field.segment]) light->setVisible(true);
    // With the video that follows, as the fields have it.
    showCoins(2 * coins_ * field.multiplier);
    whenStopped_(field.multiplier);
}

void CoinWheel::showCoins(int coins) {
    if (auto* label = dynamic_cast<engine::Label*>(wheelNumber_))
        label->setString(std::to_string(coins));
}

void CoinWheel::withdraw() {
    if (wheel_) wheel_->setVisible(false);
}

}  // namespace zok
