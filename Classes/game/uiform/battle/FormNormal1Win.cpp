/*
 * Presents the coins of a won level and sees that the form is left once they are settled. The
 * reward object holds the amount, and the wheel and the double offer both work on it. Collecting
 * leads home at once, unless showLottery puts the lucky wheel in between by clearing
 * leaveAfterCollect_.
 */
#include "game/uiform/battle/FormNormal1Win.h"

#include "core/SoundManager.h"
#include "engine/base/Clock.h"
#include "engine/base/MainThread.h"
#include "game/uiform/common/SceneChanges.h"
#include "platform/abManager.h"
#include "player/ECOManager.h"
#include "player/GameData.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace zok {

namespace {

constexpr int kLastShortLevel = 3;
constexpr int kFirstLotteryLevel = 5;
// Compared with the time since the lucky wheel was last shown: after 599 seconds it is still held
// back, after 600 it may come.
constexpr int kLotteryPauseSeconds = 600;

}  // namespace

FormNormal1Win::FormNormal1Win(Parameters&& parameters) {
    initWith(std::move(parameters));
    SoundManager::setMusicPause();
    showVictory();
    popAD();

    // showVictory has to run before this, because it begins the reward whose coins the wheel is
    // given.
    wheel_.addTo(this, reward_.getCoins(), [this](int multiplier) { multiply(multiplier); });
    initButtom();
    reward_.doubleFor(kDoubleCoinVideo);
    reward_.doubleFor(kWinWheelVideo);
    reward_.whenTaken = [this] { refreshUI(); };
    reward_.whenDoubled = [this] { leave(); };
    // So it hears that the tip was declined.
    onRefresh([this] {
        // Without a taken reward a refresh must not open the lucky wheel, as the coins are still
        // on offer.
        if (reward_.isTaken() && !isClosing()) showLottery();
    });
}

FormNormal1Win::~FormNormal1Win() {
    ZokSDK::closeDeliciousIconAd();
}

void FormNormal1Win::showVictory() {
    setText("tb3", victory_.forEnemies);
    setText("tb5", victory_.forBosses);
    setText("tb7", victory_.award);
    reward_.begin(victory_.getCoins());
    showTotal();
    show("tb15", victory_.isFirstClear);
    show("or7", victory_.isFirstClear);
}

void FormNormal1Win::showTotal() {
    // Read from the reward and not from the victory, so that a multiplier from the wheel shows up
    // too.
    for (const char* label : {"tb9", "tb10", "tb13"}) setText(label, reward_.getCoins());
    if (!isShort()) setText("tb11", reward_.getDoubled());
}

void FormNormal1Win::popAD() {
    if (victory_.outcome.asksForRating()) after(0.5f, [] { forms().popUpFormUnasked("appraise"); });
}

bool FormNormal1Win::isShort() const {
    // With the switch on, levels 1 to 3 are short; with it off, none are.
    return remoteSwitches().front_3 && victory_.outcome.getLevel() <= kLastShortLevel;
}

void FormNormal1Win::initButtom() {
    // These start hidden. The way out, "or2", appears in refreshUI once the coins are taken.
    for (const char* control : {"or18", "or2", "or22", "or23"}) hide(control);
    show("or20", isShort());
    show("or16", !isShort());
    show("or17", !isShort());
    onTapPosted("or20", [this] { collect(); });
    onTapPosted("or16", [this] {
        reportNewPlayer();
        collect();
    });
    onTapPosted("or2", [this] { leave(); });
    if (isShort()) return;
    reward_.offerDouble({"or17", "or23", "or22", "or19"}, "action, video_level_2coins_adc");
}

// The multiplier holds even when the player breaks the video off.
void FormNormal1Win::multiply(int multiplier) {
    reward_.multiply(multiplier);
    showTotal();
    after(0.4f, [this] {
        // The coins can still be collected during the 0.4 seconds in which the field lights up;
        // then no video may follow.
        if (reward_.isTaken()) return;
        VideoOffer::play(
            {kWinWheelVideo, "action, video_winluckwheel_adc", "reward_video_WinLuckWheel"});
    });
}

void FormNormal1Win::reportNewPlayer() const {
    if (!victory_.wasLesson) return;
    const std::string level = std::to_string(victory_.outcome.getLevel());
    ZokSDK::trackEvent("new_user_level_up", "clickCoins, level_" + level + "_click_coins");
}

void FormNormal1Win::collect() {
    // A refused take ends here, so a repeated tap neither leaves nor opens the lucky wheel.
    if (!reward_.take()) return;
    showLottery();
    // showLottery may just have cleared the flag; then the form stays below the lucky wheel.
    if (leaveAfterCollect_) leave();
}

void FormNormal1Win::refreshUI() {
    for (const char* offer : {"or16", "or17", "or18", "or19", "or20", "or22", "or23"}) hide(offer);
    wheel_.withdraw();
    show("or2");
    setText("tb9", reward_.getCoins());
}

// Both collect and the refresh handler come here. The first call that gets through clears
// leaveAfterCollect_, which turns later ones away.
void FormNormal1Win::showLottery() {
    // A player who has stopped the coin wheel does not get the lucky wheel as well.
    if (!leaveAfterCollect_ || wheel_.isStopped()) return;
    if (victory_.outcome.getLevel() < kFirstLotteryLevel) return;
    GameData& data = player();
    if (!data.firstShowWinL() && data.winLotteryTime.passed() < kLotteryPauseSeconds) return;

    // Stored when the wheel is offered, not when it is used, so the pause between offers starts
    // now.
    data.setWinLotteryTime(engine::Clock::seconds());
    leaveAfterCollect_ = false;
    postTask([] { popUp("luckybox1"); });
}

void FormNormal1Win::leave() {
    // The button, the doubled reward and collect can all lead here, but the scene may be changed
    // only once.
    if (isClosing()) return;
    close();
    engine::postToMainThread(leaveBattleForMap);
}

}  // namespace zok
