/*
 * Flies a picture of each launched plane around the track and pays for it by the wall clock. The
 * picture is a child of the track with its slot as the tag, which is how the other methods find it
 * again. Its endless lap calls `showRewardEffect` on the right side, and `pay` grants the seconds
 * since the slot's `paidAt_`. Each such payment also moves the record's `onlineTime`, which
 * `settle` relies on when the player leaves.
 */
#include "game/uiform/merge/MergeTrack.h"

#include "actions/Movements.h"
#include "core/SoundManager.h"
#include "core/Tools.h"
#include "engine/action/Appearance.h"
#include "engine/action/Composites.h"
#include "engine/action/Instants.h"
#include "engine/action/Moves.h"
#include "engine/action/Transforms.h"
#include "engine/draw/Sprite.h"
#include "engine/service/KeyValueStore.h"
#include "engine/text/Label.h"
#include "game/uiform/merge/MergeSpeedUp.h"
#include "game/uiform/merge/MergeWords.h"
#include "player/WingmanManager.h"
#include "zokCore/component/editorData/ExtendParticleDataManager.h"
#include "zokCore/component/extension/particle/ParticleGroup.h"

namespace zok {

namespace {

// The straights reach so far above and below the middle.
constexpr float kAbove = 150;
constexpr float kBelow = 145;
constexpr float kRadius = 190;
// Half a circle of radius 190, about 3.1416 * 190; it has to change with `kRadius`.
constexpr float kBendLength = 596.90326f;
constexpr Vec2 kStart(-kRadius, 0);

constexpr int kLapTag = 101;
constexpr int kPlaneZ = 10;
constexpr int kIncomeZ = 100;

FiniteTimeAction* createBend(float centreY, float speed) {
    const float seconds = kBendLength / speed;
    return Spawn::create(
        {CircleBy::create(seconds, {0, centreY}, kRadius, -180), RotateBy::create(seconds, 180)});
}

Node* createRisingText(const std::string& text) {
    auto* label = engine::Label::createWithTTF({"Arial", 26}, text);
    label->setAlignment(engine::TextHAlignment::Center);
    label->setAnchorPoint({1, 0.5f});
    label->setTextColor({255, 255, 84, 255});

    constexpr float kSeconds = 0.8f;
    Node* node = Node::create();
    // The fade runs on this node, and the label fades only because opacity is handed down.
    node->setCascadeOpacityEnabled(true);
    node->addChild(label);
    node->setPosition(220, 30);
    node->runAction(Sequence::create(
        {Spawn::create({ScaleBy::create(kSeconds, 1.2f), MoveBy::create(kSeconds, Vec2(0, 150)),
                        FadeOut::create(kSeconds)}),
         RemoveSelf::create()}));
    return node;
}

}  // namespace

void MergeTrack::launch(int slot) {
    merge::playBurst(form_, "or35");
    const int level = merge::levelAt(slot);
    Sprite* picture = Sprite::createWithSpriteFrameName("img/" + std::to_string(level) + ".png");
    if (!picture) return;

    Node* plane = Node::create();
    plane->setCascadeOpacityEnabled(true);
    plane->addChild(picture);
    if (Node* exhaust =
            the<cc::ExtendParticleDataManager>().createParticleGroupByName("feijiwei", {0, -30})) {
        plane->addChild(exhaust);
    }
    plane->setPosition(kStart);
    track()->addChild(plane, kPlaneZ, slot);

    Speed* laps =
        Speed::create(RepeatForever::create(createLap(level, slot)), MergeSpeedUp::factor());
    // `setSpeedUp` finds the running laps by this tag and changes their speed in place, so the
    // plane does not jump.
    laps->setTag(kLapTag);
    plane->runAction(laps);
    paidAt_[slot] = Tools::getCurrentTime();
}

// From (-190, 0) up to y = 150, around to x = 190, down to (190, 0) for the payment, on to y =
// -145 and around to the left again. The last step is a MoveTo, so that small errors of the
// relative moves do not add up over the laps. A lap is about 1784 units long, which takes under 60
// seconds at speeds from 30 up.
FiniteTimeAction* MergeTrack::createLap(int level, int slot) {
    const auto speed = static_cast<float>(std::max(wingmen().getSpeed(level), 1));
    return Sequence::create({
        MoveBy::create(kAbove / speed, Vec2(0, kAbove)),
        createBend(kAbove, speed),
        MoveBy::create(kAbove / speed, Vec2(0, -kAbove)),
        CallFunc::create([=] { showRewardEffect(slot); }),
        MoveBy::create(kBelow / speed, Vec2(0, -kBelow)),
        createBend(-kBelow, speed),
        MoveTo::create(kBelow / speed, kStart),
    });
}

void MergeTrack::showRewardEffect(int slot) {
    if (form_->isClosing()) return;  // this is time away already
    SoundManager::playSound(SoundManager::kPayment);
    if (!form_->isShown("or6")) merge::playBurst(form_, "or6");

    // All rests at once: the phone may be laid aside again before the others have flown their laps.
    const KeyValueStore::Hold together;
    // Paid first, so that `payRests` finds this slot at zero seconds and leaves it out.
    bign coins = pay(slot);
    coins += payRests();
    track()->addChild(createRisingText("+" + merge::coinText(coins)), kIncomeZ);
}

bign MergeTrack::pay(int slot) {
    const double now = Tools::getCurrentTime();
    // Reads the old time and sets the new one in one step. From 100.0 to 112.7 the plane is paid
    // for 12 seconds, and the next count starts at 112.7.
    const double seconds = now - std::exchange(paidAt_[slot], now);
    const bign coins = merge::lapIncome(merge::levelAt(slot), seconds);
    merge::payFlights(coins);
    return coins;
}

bign MergeTrack::payRests() {
    constexpr double kLongerThanAnyLap = 60;
    const KeyValueStore::Hold together;
    bign coins;
    for (int slot = 0; slot < merge::kSlots; ++slot) {
        const double seconds = Tools::getCurrentTime() - paidAt_[slot];
        if (isOut(slot) && seconds > kLongerThanAnyLap) coins += pay(slot);
    }
    return coins;
}

Node* MergeTrack::planeOf(int slot) const {
    return exists() ? track()->getChildByTag(slot) : nullptr;
}

void MergeTrack::land(int slot) {
    if (Node* plane = planeOf(slot)) plane->removeFromParent();
}

void MergeTrack::setSpeedUp() {
    for (int slot = 0; slot < merge::kSlots; ++slot) {
        const Node* plane = planeOf(slot);
        auto* laps = plane ? dynamic_cast<Speed*>(plane->getActionByTag(kLapTag)) : nullptr;
        if (laps) laps->setSpeed(MergeSpeedUp::factor());
    }
}

// If one plane was last paid at 100 and another at 108, `onlineTime` is 108: the first gets its 8
// seconds here and the second is skipped. Time away pays for both from 108 on. That is why this
// uses `grantCoins`: `payFlights` would move `onlineTime` to now, and the time since 108 would be
// lost.
void MergeTrack::settle() {
    const auto lastPayment = static_cast<double>(wingmen().onlineTime());
    for (int slot = 0; slot < merge::kSlots; ++slot) {
        if (!isOut(slot) || paidAt_[slot] >= lastPayment) continue;
        const double seconds = lastPayment - std::exchange(paidAt_[slot], lastPayment);
        merge::grantCoins(merge::lapIncome(merge::levelAt(slot), seconds));
    }
}

}  // namespace zok
