/*
 * Sends icons from around the middle of the screen to a balance. start() launches them all in the
 * same frame, and a delay that grows with the index spreads them out. The currency picks picture,
 * spread and sound from one table; the first icon makes the sound and the last one reports the
 * arrival.
 */
#include "game/uiform/common/CurrencyFlight.h"

#include "core/SoundManager.h"
#include "engine/action/Appearance.h"
#include "engine/action/Composites.h"
#include "engine/action/Instants.h"
#include "engine/action/Moves.h"
#include "engine/base/Random.h"
#include "engine/scene/Director.h"
#include "zokCore/component/UIManager.h"
#include "zokCore/component/baseAniplayer/Spine.h"

namespace zok {

namespace {

constexpr int kIcons = 5;
constexpr int kVerticalSpread = 10;
constexpr float kStaggerSeconds = 0.1f;
constexpr float kFadeSeconds = 0.2f;
constexpr float kPauseSeconds = 0.2f;
constexpr float kFlightSeconds = 1;

Node* createCoin() {
    cc::Spine* coin = cc::Spine::create("gold");
    if (coin) coin->setAnimation(0, "gold_01", true);
    return coin;
}

Node* createJewel() {
    return forms().createUIControlByName<cc::UIBase*>("qusetlist", "or8", true);
}

// A third of the icons do not stray at all.
float drawOffset(int spread) {
    // The side is -1, 0 or 1, so a spread of 50 gives an offset from -50 to 50, and 0 whenever the
    // side is 0.
    const int side = engine::randomInt(-1, 1);
    return float(side * engine::randomInt(1, spread));
}

// By currency.
constexpr struct {
    Node* (*createIcon)();
    int spread;
    // The rows must follow the order of CurrencyFlight::Currency, whose value is the index.
    SoundManager::SoundEffect sound;
} kLooks[] = {{createCoin, 50, SoundManager::kFlyingCoin}, {createJewel, 35, SoundManager::kJewel}};

void launchIcon(const CurrencyFlight& flight, int index) {
    const auto look = kLooks[flight.currency];
    // The amount must arrive also when there is no picture for it.
    Node* icon = look.createIcon();
    if (!icon) icon = Node::create();

    const Size screen = Director::get().getVisibleSize();
    const float aside = drawOffset(look.spread) + flight.shift;
    // The start is chosen in screen coordinates, while the icon's position and the target count in
    // the layer.
    const Vec2 start = flight.layer->convertToNodeSpace(
        {screen.width / 2 + aside, screen.height / 2 + drawOffset(kVerticalSpread)});
    icon->setPosition(start);
    icon->setOpacity(1);
    flight.layer->addChild(icon, flight.depth);

    // Both callbacks copy what they need, because the flight itself may be gone by the time they
    // run.
    const auto takeOff = [look, sounds = index == 0 && !flight.silent] {
        if (sounds) SoundManager::playSound(look.sound);
    };
    const auto arrive = [report = flight.onArrival, isLast = index == kIcons - 1] {
        if (isLast && report) report();
    };
    // The last icon, index 4, waits 0.4 seconds, fades in for 0.2, pauses for 0.2 and flies for 1,
    // which makes 1.8. The report comes before the icon removes itself.
    icon->runAction(Sequence::create(
        {DelayTime::create(float(index) * kStaggerSeconds), FadeIn::create(kFadeSeconds),
         DelayTime::create(kPauseSeconds),
         Spawn::create({BezierTo::create(kFlightSeconds, start, flight.target, flight.target),
                        CallFunc::create(takeOff)}),
         CallFunc::create(arrive), RemoveSelf::create()}));
}

}  // namespace

void CurrencyFlight::start() const {
    for (int index = 0; index < kIcons; ++index) launchIcon(*this, index);
}

}  // namespace zok
