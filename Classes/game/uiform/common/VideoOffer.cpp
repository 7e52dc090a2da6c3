/*
 * Switches a button and two marks between three states as the network and the host report, and
 * opens the waiting form at a tap. Reports pass through hearNetwork, which drops repeats, and end
 * in show. A null button_ means that start has not found its controls, and the public methods that
 * use them then return at once.
 */
#include "game/uiform/common/VideoOffer.h"

#include <utility>

#include "platform/ADs.h"
#include "platform/videoADManager.h"
#include "player/GameData.h"
#include "zokCore/component/ui/UICustomBase.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace zok {

namespace {

constexpr const char* kVideoLoadedAlias = "uiADload";
constexpr const char* kWaitForVideo = "wait for a video";
constexpr float kLongestWaitSeconds = 5;

}  // namespace

VideoOffer::~VideoOffer() {
    stop();
    // The callback captures this, and the button may outlive the offer, so it has to be taken off
    // here.
    if (button_) button_->setTouchEndCallback(nullptr);
}

bool VideoOffer::start(cc::UIBase* owner, const Controls& controls, const Video& video) {
    // An earlier watch hangs on the earlier button and has to end before button_ is replaced.
    stop();
    owner_ = owner;
    video_ = video;
    noNetwork_ = owner->findChildByName(controls.noNetwork);
    noVideo_ = owner->findChildByName(controls.noVideo);
    // A form itself has the empty name.
    hint_ = controls.hint.empty() ? nullptr : owner->findChildByName(controls.hint);
    // The button is looked up only when both marks exist. A set button_ therefore vouches for all
    // three, and show needs no null checks.
    button_ = noNetwork_ && noVideo_ ? owner->findChildByName(controls.button) : nullptr;
    if (!button_) return false;

    owner->onTap(controls.button, [this] {
        ADs::shieldVideoButton(button_.get());
        // The choice between whenTapped and take is made when the posted task runs, outside the
        // button's own touch handling.
        owner_->postTask([this] { whenTapped ? whenTapped() : take(); });
    });
    renew();
    return true;
}

void VideoOffer::take() {
    if (!button_) return;
    if (!keepsButtonAtTap) {
        show(kNoVideoReady);
        if (hint_) hint_->setVisible(false);
    }
    if (stopsWatchingAtTap)
        videoADManager::closeUpdate(videoADManager::getPlacement(video_.kind), button_.get());
    // The interstitial is only a stopgap: this offer has to allow it, and no rewarded video may be
    // ready at this moment.
    openWaitingForm(video_, takesInterstitial && !ZokSDK::hasRewardAd(ADs::kVideoTag));
}

void VideoOffer::stop() {
    if (!button_) return;
    // The watch, the delayed fallback and the refresh functions all hang on the button, and each
    // has to be taken off separately. button_ itself stays set, so renew can start again.
    videoADManager::closeUpdate(videoADManager::getPlacement(video_.kind), button_.get());
    button_->unschedule(kWaitForVideo);
    forms().removeUIRefreshByNameFunction(button_.get());
}

void VideoOffer::withdraw() {
    if (!button_) return;
    stop();
    for (cc::UIBase* control : {button_.get(), noNetwork_, noVideo_}) control->setVisible(false);
}

void VideoOffer::renew() {
    if (!button_) return;
    // Forgets the last report. Otherwise an unchanged state would count as a repeat in
    // hearNetwork, and the controls would stay as they are.
    lastNetState_ = 0;
    watchNetwork();
}

void VideoOffer::watchNetwork() {
    videoADManager::networkConnectedTimer(videoADManager::getPlacement(video_.kind), button_.get(),
                                          [this](bool, int state) { hearNetwork(state); });
}

void VideoOffer::hearNetwork(int state) {
    // The exchange stores the new state and compares with the old one: of the reports online,
    // online, offline, only the first and the third go further.
    if (state == std::exchange(lastNetState_, state)) return;
    state == videoADManager::kOnline ? networkConnected() : show(kNoNetwork);
}

void VideoOffer::networkConnected() {
    const bool isReady = ZokSDK::hasRewardAd(ADs::kVideoTag);
    for (const char* name : {videoADManager::kVideoLoaded, kVideoLoadedAlias}) {
        button_->onRefresh(name, [this] { offerNewVideo(); });
    }
    // Has to come before the timer is set, because show cancels any timer of that name.
    show(isReady ? kReady : kNoVideoReady);
    if (!isReady && takesInterstitial) {
        button_->scheduleOnce(
            kWaitForVideo, [this](float) { show(kReady); }, kLongestWaitSeconds);
    }
}

void VideoOffer::offerNewVideo() {
    // A video that loads while offline changes nothing; the next online report asks for a ready
    // one anyway.
    if (lastNetState_ != videoADManager::kOnline) return;
    show(kReady);
    // Takes up the watch again, which take may have closed.
    watchNetwork();
}

void VideoOffer::show(State state) {
    button_->unschedule(kWaitForVideo);
    button_->setVisible(state == kReady);
    noVideo_->setVisible(state == kNoVideoReady);
    noNetwork_->setVisible(state == kNoNetwork);
    if (whenShown) whenShown(state);
}

void VideoOffer::play(const Video& video) {
    openWaitingForm(video, false);
}

void VideoOffer::openWaitingForm(const Video& video, bool asInterstitial) {
    if (video.parameters) ZokSDK::trackEvent(video.event, video.parameters);
    player().pendingVideoKind = video.kind;
    // Always anew: one left over would let some later interstitial pay this reward.
    player().interstitialInsteadOfVideo = asInterstitial;
    popUp("loading2");
}

void VideoOffer::onReward(cc::UIBase* owner, MovieType kind, std::function<void()> task) {
    // The placement of the kind serves as the refresh name, so owner hears of videos of this kind
    // only.
    owner->onRefresh(videoADManager::getPlacement(kind), std::move(task));
}

}  // namespace zok
