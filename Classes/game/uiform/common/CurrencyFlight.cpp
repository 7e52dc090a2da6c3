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

struct Currency {
    Node* (*createIcon)();
    int spread;
    SoundManager::SoundEffect sound;
};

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
    const int side = engine::randomInt(-1, 1);
    return float(side * engine::randomInt(1, spread));
}

void launchIcon(const Currency& currency, const CurrencyFlight& flight, int index,
                const std::function<void()>& whenArrived) {
    // The amount must arrive also when there is no picture for it.
    Node* icon = currency.createIcon();
    if (!icon) icon = Node::create();

    const Size screen = Director::get().getVisibleSize();
    const float aside = drawOffset(currency.spread) + flight.shift;
    const Vec2 start = flight.layer->convertToNodeSpace(
        {screen.width / 2 + aside, screen.height / 2 + drawOffset(kVerticalSpread)});
    icon->setPosition(start);
    icon->setOpacity(1);
    flight.layer->addChild(icon, flight.depth);

    const auto takeOff = [sounds = index == 0 && flight.sounds, sound = currency.sound] {
        if (sounds) SoundManager::playSound(sound);
    };
    const auto arrive = [index, whenArrived] {
        if (index == kIcons - 1) whenArrived();
    };
    icon->runAction(Sequence::create(
        {DelayTime::create(float(index) * kStaggerSeconds), FadeIn::create(kFadeSeconds),
         DelayTime::create(kPauseSeconds),
         Spawn::create({BezierTo::create(kFlightSeconds, start, flight.target, flight.target),
                        CallFunc::create(takeOff)}),
         CallFunc::create(arrive), RemoveSelf::create()}));
}

void fly(const Currency& currency, const CurrencyFlight& flight,
         const std::function<void()>& whenArrived) {
    for (int index = 0; index < kIcons; ++index) launchIcon(currency, flight, index, whenArrived);
}

}  // namespace

void flyCoins(const CurrencyFlight& flight, const std::function<void()>& whenArrived) {
    fly({createCoin, 50, SoundManager::kFlyingCoin}, flight, whenArrived);
}

void flyJewels(const CurrencyFlight& flight, const std::function<void()>& whenArrived) {
    fly({createJewel, 35, SoundManager::kJewel}, flight, whenArrived);
}

}  // namespace zok
