/*
 * Opens a box: open() sets up the reels, draws a prize for each and grants them all at once, and
 * only then starts the ticking. From there update() changes nothing but pictures, at random until
 * a reel's time is past and then always its drawn prize. The list reels_ carries the draws from
 * one to the other.
 */
#include "game/uiform/store/FormBoxOpening.h"

#include "core/Tools.h"
#include "engine/service/KeyValueStore.h"
#include "player/ECOManager.h"
#include "zokCore/component/baseAniplayer/AniPlayer.h"

namespace zok {

namespace {

constexpr const char* kSpin = "spin";
constexpr float kSecondsPerPicture = 0.07f;

}  // namespace

void FormBoxOpening::open(const std::vector<BoxReel>& reels) {
    onTap("or5", [this] { hide("or5"); });
    const KeyValueStore::Hold together;
    Tools::initRandomSeed();
    for (const BoxReel& rule : reels) {
        // A reel whose slot the layout lacks is left out whole, without a picture and without a
        // prize.
        if (!findChildByName(rule.slot)) continue;
        auto* picture = cc::AniPlayer::create("boxbox", rule.firstPicture);
        addTo(rule.slot, picture);
        reels_.push_back({rule, rule.draw(Tools::nextValue(100, 0)), picture});
    }
    for (const Reel& reel : reels_) grantBoxPrize(reel.prize);
    schedule(
        kSpin, [this](float seconds) { update(seconds); }, kSecondsPerPicture);
}

void FormBoxOpening::update(float seconds) {
    seconds_ += seconds;
    for (const auto& [rule, prize, picture] : reels_) {
        const int shown =
            seconds_ > rule.seconds ? prize : Tools::nextValue(rule.pictures, rule.firstPicture);
        if (picture) picture->getInnerPlayer()->setActionID(shown, true, 0);
    }
    // The last reel ends the ticking for all, so the reels must be listed by rising stop times. An
    // earlier one with a longer time would be left on a random picture.
    if (reels_.empty() || seconds_ > reels_.back().rule.seconds) unschedule(kSpin);
}

void FormBoxOpening::onExit() {
    UICustomBase::onExit();
    money().settleAllTemp();
    forms().callUIRefreshFunctions(true);
}

}  // namespace zok
