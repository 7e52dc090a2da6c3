// The flight of waiting coins and jewels into the top bar of the main menu.

#include "core/SoundManager.h"
#include "engine/action/Appearance.h"
#include "engine/action/Composites.h"
#include "engine/action/Instants.h"
#include "engine/action/Moves.h"
#include "engine/base/Random.h"
#include "engine/scene/Director.h"
#include "game/uiform/front/FormMainMenuUI.h"
#include "player/ECOManager.h"
#include "zokCore/component/baseAniplayer/Spine.h"

namespace zok {

namespace {

// Index 0 carries the sound and index kIcons - 1 commits the amount, so the count must stay at
// least 1.
constexpr int kIcons = 5;
constexpr int kVerticalSpread = 10;
constexpr int kIconDepth = 100;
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
    // The side is -1, 0 or 1. With a spread of 50, side 0 gives 0 whatever the second draw says,
    // and the others give 1 to 50 to the left or right.
    const int side = engine::randomInt(-1, 1);
    return float(side * engine::randomInt(1, spread));
}

}  // namespace

// The callbacks of launchIcon() keep a reference to it until the icon lands, so an instance must
// outlive the flight. The two in showFlyEffec() are static for that reason.
struct FormMainMenuUI::Currency {
    Node* (*createIcon)();
    const char* target;
    int spread;
    // Added when both currencies fly, to part the two swarms: coins then start between -100 and 0
    // from the middle of the screen, jewels between 15 and 85.
    float shiftBesideOther;
    SoundManager::SoundEffect sound;
    bool soundsBesideOther;
    void (ECOManager::*commit)();
};

// Polls for waiting amounts. They go on waiting until the last icon lands, so without flyRunning_
// a new swarm would start in each frame of the flight.
void FormMainMenuUI::update(float) {
    if (flyRunning_ || forms().isPopUpFormExit()) return;
    if (money().getTempCoinNum() <= 0 && money().getTempJewelNum() <= 0) return;
    flyRunning_ = true;
    showFlyEffec();
}

void FormMainMenuUI::showFlyEffec() {
    static constexpr Currency kCoins{createCoin,
                                     "or11",
                                     50,
                                     -50,
                                     SoundManager::kFlyingCoin,
                                     true,
                                     &ECOManager::resetTempCoinNum};
    static constexpr Currency kJewels{
        createJewel, "or12", 35, 50, SoundManager::kJewel, false, &ECOManager::resetTempJewelNum};
    // launchIcon() uses the top bar and the target without a check, so they are looked up here
    // before the first icon starts.
    for (const char* control : {"or7", kCoins.target, kJewels.target}) {
        if (!findChildByName(control)) return;
    }

    const bool hasCoins = money().getTempCoinNum() > 0, hasJewels = money().getTempJewelNum() > 0;
    // Must be set before the first launch: launchIcon() reads it at once for the shift, and its
    // takeOff callback reads it again for the sound.
    flyBoth_ = hasCoins && hasJewels;
    for (int index = 0; hasCoins && index < kIcons; ++index) launchIcon(kCoins, index);
    for (int index = 0; hasJewels && index < kIcons; ++index) launchIcon(kJewels, index);
}

void FormMainMenuUI::launchIcon(const Currency& currency, int index) {
    // The amount must arrive also when there is no picture for it.
    Node* icon = currency.createIcon();
    if (!icon) icon = Node::create();

    UIBase* topBar = findChildByName("or7");
    const Size screen = Director::get().getVisibleSize();
    const float aside = drawOffset(currency.spread) + (flyBoth_ ? currency.shiftBesideOther : 0);
    // The icon becomes a child of the top bar, so its start is converted from the screen into that
    // space. The end is the target's own position, unconverted, and has to be measured in the same
    // space.
    const Vec2 start = topBar->convertToNodeSpace(
        {screen.width / 2 + aside, screen.height / 2 + drawOffset(kVerticalSpread)});
    const Vec2 end = findChildByName(currency.target)->getPosition();
    icon->setPosition(start);
    // Keeps the icon all but invisible through its staggered wait, until FadeIn brings it up.
    icon->setOpacity(1);
    topBar->addChild(icon, kIconDepth);

    // One sound for a whole swarm, from its first icon. When both fly, the jewels stay silent and
    // the coins are heard.
    const auto takeOff = [this, &currency, index] {
        if (index > 0 || (flyBoth_ && !currency.soundsBesideOther)) return;
        SoundManager::playSound(currency.sound);
    };
    // The last icon starts latest and so lands last. It commits the whole amount once and lets
    // update() start another flight.
    const auto arrive = [this, &currency, index] {
        if (index < kIcons - 1) return;
        (money().*currency.commit)();
        flyRunning_ = false;
    };
    // For index 4 this is 0.4 s of waiting, 0.2 s of fading in, 0.2 s of rest and 1 s of flight,
    // so the amount is committed 1.8 s after the launch.
    icon->runAction(
        Sequence::create({DelayTime::create(float(index) * kStaggerSeconds),
                          FadeIn::create(kFadeSeconds), DelayTime::create(kPauseSeconds),
                          Spawn::create({BezierTo::create(kFlightSeconds, start, end, end),
                                         CallFunc::create(takeOff)}),
                          CallFunc::create(arrive), RemoveSelf::create()}));
}

}  // namespace zok
