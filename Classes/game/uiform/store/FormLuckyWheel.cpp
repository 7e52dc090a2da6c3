/*
 * Runs the round of a lucky wheel through three states. buildWheel() draws a prize and arms the
 * wheel, theRotation() pays that prize out and starts the spin, and update() turns the wheel until
 * it stops and "getitem" pops up. The event "refreshLottery" then leads to resetLotteryStatus(),
 * which arms the next draw or starts a spin from waitingSpins_. What stands in that queue has
 * already been paid out and waits only to be shown.
 */
#include "game/uiform/store/FormLuckyWheel.h"

#include <cmath>

#include "core/SoundManager.h"
#include "core/Tools.h"
#include "engine/action/Composites.h"
#include "engine/action/Transforms.h"
#include "engine/draw/Sprite.h"
#include "engine/service/KeyValueStore.h"
#include "game/uiform/common/NamedEvents.h"
#include "player/ECOManager.h"
#include "player/GameData.h"
#include "zokCore/component/baseAniplayer/AniPlayer.h"

namespace zok {

namespace {

constexpr float kWheelSize = 384;
constexpr float kCellRadius = 145.92f;
// A fourteenth of a full turn. It has to agree with kWheelSlots, from which the rotation of the
// cells is worked out.
constexpr float kRadiansPerSlot = 0.44879896300179617f;
constexpr int kWheelDepth = 10;
constexpr int kCellDepth = 20;

constexpr int kWiggleTag = 8989;
// Degrees a frame, below which the pointer wiggles slowly.
constexpr float kSlowSpeed = 3;

Action* createWiggle(float secondsEach, std::initializer_list<float> turns) {
    std::vector<FiniteTimeAction*> steps;
    // The turns are relative, so each list must add up to 0, as 15 - 15 - 25 + 25 does. Otherwise
    // the pointer would drift further with every repeat.
    for (const float degrees : turns) steps.push_back(RotateBy::create(secondsEach, degrees));
    Action* wiggle = RepeatForever::create(Sequence::create(steps));
    wiggle->setTag(kWiggleTag);
    return wiggle;
}

}  // namespace

void FormLuckyWheel::buildWheel(const Cell& cell) {
    keepCurrent({"updateStarsUI", "updateCoinUI", "updateJewelUI"}, [this] { showBalances(); });

    cell_ = cell;
    wheel_ = Sprite::createWithSpriteFrameName("img/lucky.png");
    // Without the picture an empty node takes its place, so the cells still have a parent that
    // turns.
    if (!wheel_) wheel_ = Node::create();
    wheel_->setContentSize({kWheelSize, kWheelSize});
    wheel_->setAnchorPoint({0.5f, 0.5f});
    if (UIBase* holder = findChildByName("or1")) holder->addChild(wheel_.get(), kWheelDepth);

    initLotteryStatus();
    onEvent(this, "refreshLottery", [this] { postTask([this] { resetLotteryStatus(); }); });
}

void FormLuckyWheel::showBalances() {
    setText("tb10", money().stars());
    setText("tb8", money().getCoin());
    setText("tb9", money().getJewel());
}

void FormLuckyWheel::showProgress(const char* label, int prizes) {
    // Prizes are counted when a spin is paid for, before the player sees them. With a count of 7,
    // one spin running and one waiting, the label shows 5 of 10.
    const int notShown = int(waitingSpins_.size()) + isSpinning();
    setText(label, Tools::fraction(prizes - notShown, kPrizesForBonus));
}

// --- the draw

void FormLuckyWheel::initLotteryStatus() {
    // The order matters: the draw needs the table, and the cells need the drawn row to find the
    // angle at which the wheel has to stop.
    prizes_ = &setLotteryType();
    prize_ = getPlayerGetRewardBy_probability();
    initRewardsTypes();
    state_ = kArmed;
}

void FormLuckyWheel::resetLotteryStatus() {
    // That was the prize of another form, which counts when it comes between two spins.
    if (isSpinning()) return;
    const engine::KeyValueStore::Hold together;
    // The wheel's own prize was counted in payOut() and leaves the state at kShowingPrize. A wheel
    // that is still armed has not spun, so the prize came from another form and is counted here.
    if (state_ == kArmed) countPrize();

    wheel_->setRotation(0);
    if (waitingSpins_.empty()) {
        initLotteryStatus();
    } else {
        // This spin was granted when it was earned, so it starts without payOut(). The table is
        // not chosen anew either, as the waiting row belongs to the one it was drawn from.
        prize_ = waitingSpins_.front();
        waitingSpins_.pop_front();
        initRewardsTypes();
        spin();
    }
    // Comes last, so that isSpinning() already tells whether a waiting spin has started.
    showClaimedPrize();
}

// The last prize again when the weights end below the roll.
FormLuckyWheel::Prize FormLuckyWheel::getPlayerGetRewardBy_probability() const {
    Tools::initRandomSeed();
    const int row = findWheelRow(*prizes_, Tools::nextValue(100, 1));
    // On the first draw there is no last prize, and the default of Prize stands: row -1 and
    // nothing to grant.
    if (row < 0) return prize_;
    return {row, (*prizes_)[row].rewardType, (*prizes_)[row].rewardNumber};
}

void FormLuckyWheel::payOut(const Prize& prize) {
    grant(prize.type, prize.amount);
    countPrize();
    player().setPlayLotteryCount(1);
    player().setAccPlayLuckyCount();
}

void FormLuckyWheel::initRewardsTypes() {
    wheel_->removeAllChildren();
    creatRewardFormAndSetPosition(drawWheelOrder());
}

void FormLuckyWheel::creatRewardFormAndSetPosition(const std::vector<int>& order) {
    for (int slot = 0; slot < kWheelSlots; ++slot) {
        auto* cell = forms().createUIControlByName<UIBase*>(cell_.form, cell_.element, true);
        if (!cell) continue;
        cell->setAnchorType(kCenter);
        // The order is read from its end: slot 0 shows the last entry, and the last slot the
        // first.
        const int row = order[kWheelSlots - 1 - slot];
        initRewardImage(cell, row);
        // The cells are laid out anew for each draw, so the angle of the drawn row is only known
        // here.
        if (row == prize_.row) chosenAngle_ = WheelSpin::getSlotAngle(slot);
        wheel_->addChild(cell, kCellDepth);
        setRewardPosition(cell, slot);
    }
}

void FormLuckyWheel::initRewardImage(UIBase* cell, int row) {
    // A table with fewer rows than the wheel has slots leaves the cells of the surplus rows
    // without picture and text.
    if (row >= int(prizes_->size())) return;
    const LotteryReward& prize = (*prizes_)[row];
    cell->addTo(cell_.iconHolder, cc::AniPlayer::create(prize.rewardImage));
    cell->setText(cell_.label, prize.rewardDescription);
}

void FormLuckyWheel::setRewardPosition(UIBase* cell, int slot) {
    // Slot 0 sits at the top, at 192 across and 337.92 up, and the others follow clockwise. Slot 7
    // is half a turn on, at 192 and 46.08, and stands upside down.
    const float angle = float(slot) * kRadiansPerSlot;
    cell->setPosition(kWheelSize / 2 + kCellRadius * std::sin(angle),
                      kWheelSize / 2 + kCellRadius * std::cos(angle));
    cell->setRotation(float(slot) * 360 / kWheelSlots);
}

// --- the spin

void FormLuckyWheel::theRotation() {
    const engine::KeyValueStore::Hold together;
    // While a prize is spinning or on show, a further one is drawn, queued and paid out at once.
    // Only its spin has to wait for the claim.
    if (state_ != kArmed) {
        waitingSpins_.push_back(getPlayerGetRewardBy_probability());
        return payOut(waitingSpins_.back());
    }
    payOut(prize_);
    spin();
}

void FormLuckyWheel::spin() {
    state_ = kSpinning;
    spin_ = WheelSpin(chosenAngle_);
    // Touches stay off until finalGetRewards() turns them on again.
    setTouchEnable(false);
    scheduleUpdate();
}

void FormLuckyWheel::update(float) {
    // A slot is about 25.7 degrees wide: 50 degrees give slot 1, and 52 give slot 2. The sound
    // plays when this number changes, so a frame that passes several slots plays it once.
    const auto slotAtTop = [this] { return int(wheel_->getRotation() * kWheelSlots / 360); };
    const int before = slotAtTop();
    wheel_->setRotation(spin_.turn(wheel_->getRotation()));
    if (slotAtTop() != before) ::SoundManager::playSound("sounds/wheel.mp3", false);
    turnplatePointer(spin_.getSpeed() < kSlowSpeed ? kSlow : kFast);
    if (!spin_.hasStopped()) return;

    unscheduleUpdate();
    finalGetRewards();
    // Has to follow the call above that picks a wiggle by speed, or the pointer would go on
    // wiggling over the stopped wheel.
    turnplatePointer(kResting);
}

void FormLuckyWheel::turnplatePointer(PointerPattern pattern) {
    // Called every frame of a spin. An unchanged pattern ends here, or the wiggle would start over
    // each time and never get through its turns.
    if (pattern == std::exchange(pattern_, pattern)) return;
    UIBase* pointer = findChildByName("or24");
    if (!pointer) return;

    pointer->stopActionByTag(kWiggleTag);
    // The wiggle may have been stopped in mid-swing, so the pointer is turned back to 0.
    pointer->runAction(RotateTo::create(0.1f, 0.0f));
    if (pattern == kFast) pointer->runAction(createWiggle(0.05f, {15, -15, -25, 25}));
    if (pattern == kSlow) pointer->runAction(createWiggle(0.2f, {-25, 25}));
}

void FormLuckyWheel::finalGetRewards() {
    state_ = kShowingPrize;
    // The prize must be named before the pop-up, since "getitem" reads it while it is being built.
    player().disposeBuySccucessItemData(prize_.type, prize_.amount);
    popUp("getitem");
    setTouchEnable(true);
}

}  // namespace zok
