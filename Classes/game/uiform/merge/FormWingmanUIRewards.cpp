// What videos and the lucky box bring to the merge game: the speed-up, king boxes and coin rains.

#include "core/SoundManager.h"
#include "core/Tools.h"
#include "engine/scene/Director.h"
#include "engine/service/KeyValueStore.h"
#include "game/uiform/merge/FormWingmanUI.h"
#include "game/uiform/merge/LuckyDraw.h"
#include "game/uiform/merge/MergeWords.h"
#include "player/GameData.h"
#include "player/WingmanManager.h"
#include "zokCore/component/baseAniplayer/Spine.h"
#include "zokCore/component/editorData/KodoActionDataManager.h"

namespace zok {

namespace {

constexpr const char* kCountdown = "countdown";
constexpr const char* kUfoWatch = "ufo";
constexpr int kUfoAction = 149;
constexpr int kUfoSeconds = 120;
constexpr int kBannerZ = 1000;

}  // namespace

// Videos are granted when their reward arrives, so they bring a grant function along. Drawn prizes
// were granted by the draw itself and are just shown; granting them here would pay twice.
void FormWingmanUI::initRewardCallBack() {
    onVideo(kMergeSpeedVideo, MergeSpeedUp::extend, &FormWingmanUI::showSpeedUp);
    onVideo(kKingBoxVideo, merge::grantKingBox, &FormWingmanUI::showKingBox);
    onVideo(kCoinRainVideo, merge::grantCoinRain, &FormWingmanUI::showCoinRain);
    onDrawn(lucky::kDrawnSpeedUp, &FormWingmanUI::showSpeedUp);
    onDrawn(lucky::kDrawnKingBox, &FormWingmanUI::showKingBox);
}

void FormWingmanUI::onVideo(MovieType kind, void (*grant)(), void (FormWingmanUI::*show)()) {
    // The handler keeps the two function pointers by value, since it runs long after this call has
    // returned.
    VideoOffer::onReward(this, kind, [this, grant, show] {
        // One hold spans the watch count and the grant. The grant comes before showReward(), whose
        // effects read the new state.
        const KeyValueStore::Hold together;
        player().setWatchADCount(1);
        grant();
        showReward(show);
    });
}

// The draw has granted it.
void FormWingmanUI::onDrawn(const char* refresh, void (FormWingmanUI::*show)()) {
    onRefresh(refresh, [this, show] { showReward(show); });
}

// Every reward sends the UFO away, whoever gave it.
void FormWingmanUI::showReward(void (FormWingmanUI::*show)()) {
    postTask([this, show] {
        // The offer is closed before the effect plays, so that it doesn't cover it. showUFO() then
        // starts the wait again; if the 120 seconds since the last request are already over, the
        // UFO returns at the next check.
        forms().removePopUpFormByName("feidie");
        (this->*show)();
        showUFO();
    });
}

void FormWingmanUI::showKingBox() {
    showBanner("sixiang");
    parking_.dropKingGifts();
}

void FormWingmanUI::showCoinRain() {
    // The sound depends on the burst, so it stays silent when none could be played.
    if (merge::playBurst(this, "or38")) SoundManager::playSound(SoundManager::kFallingGold);
}

void FormWingmanUI::showBanner(const std::string& skeleton) {
    cc::Spine* banner = cc::Spine::create(skeleton);
    if (!banner) return;
    // The banner has two skins: "cn" for that language, and "en" for all others.
    banner->setSkin(player().language() == "cn" ? "cn" : "en");
    const Size window = Director::get().getWinSize();
    banner->setPosition(window.middle());
    addChild(banner, kBannerZ);
    // The banner removes itself when its animation ends, so no member has to keep track of it.
    merge::playOnce(banner, "shuangbei1", [banner] { banner->removeFromParent(); });
}

// --- the speed-up

void FormWingmanUI::offerSpeedUp() {
    // The handler asks first whether the speed-up can take another video, and otherwise ignores
    // the tap.
    speedUpVideo_.whenTapped = [this] {
        if (MergeSpeedUp::takesAnotherVideo()) speedUpVideo_.take();
    };
    speedUpVideo_.start(this, {"or16", "or48", "or47", "or49"},
                        {kMergeSpeedVideo, "action, video_merge_2speed_adcc"});
}

// Runs after the extension is granted, by a video or by a draw. The countdown is started again
// because refreshTime() unschedules it whenever the time has run out.
void FormWingmanUI::showSpeedUp() {
    speedUpVideo_.renew();
    SoundManager::playMusic(SoundManager::kDoubleSpeedMusic);
    SoundManager::playSound(SoundManager::kDoubleSpeed);
    showBanner("shuangbei");
    speedUp_.cut();
    changePace();
    showTime();
}

void FormWingmanUI::showTime() {
    everySecond(kCountdown, [this] { refreshTime(); });
}

void FormWingmanUI::refreshTime() {
    // With time left this just updates the label. At 0 the label is hidden, the speed-up is ended,
    // the pace is set back and the countdown stops itself. When the form opens without a speed-up,
    // the first call takes this last path.
    const int seconds = speedUp_.secondsLeft();
    show("tb4", seconds > 0);
    if (seconds > 0) return setText("tb4", Tools::toTime(seconds));
    MergeSpeedUp::end();
    changePace();
    unschedule(kCountdown);
}

// Track and income label change together, both when a speed-up begins and when it ends.
void FormWingmanUI::changePace() {
    track_.setSpeedUp();
    updateGoldSpeedLabel();
}

// --- the UFO

// It is away until its time has come.
void FormWingmanUI::showUFO() {
    // Both the picture and its tap area are switched off, as each is controlled by its own name.
    // The check then runs once a second.
    hide("or2");
    allowTaps("or3", false);
    schedule(
        kUfoWatch, [this](float) { refreshUfO(); }, 1);
}

void FormWingmanUI::refreshUfO() {
    // FormUFOUI stores the time when its offer is accepted. At 119 seconds the UFO is still away,
    // at 120 it comes.
    if (wingmen().ufoTime.passed() < kUfoSeconds) return;
    unschedule(kUfoWatch);
    // The flight is set up while the UFO is still hidden, so it doesn't show at the place where
    // the last flight left it.
    initUFO();
    show("or2");
    allowTaps("or3", true);
}

// Its flight is made of relative moves, so it has to begin at the same place each time.
void FormWingmanUI::initUFO() {
    UIBase* ufo = findChildByName("or2");
    if (!ufo) return;
    // The old flight has to stop before the position is reset, or its remaining moves would be
    // added to the new ones.
    ufo->stopAllActions();
    ufo->setPosition(ufo->getDesignPosition());
    ufo->runAction(cc::KodoActionDataManager::getInstance().getGameActionBy(kUfoAction));
}

}  // namespace zok
