/*
 * Decides whether an advert may come now, and puts an overlay in front of it. The entry points
 * check the switches and the shared cool-down, then either add the overlay or, for an
 * interstitial, go straight on to the callback. The overlay plays its timeline, asks for the
 * advert where it is meant to, lingers briefly, then calls back and removes itself.
 */
#include "layers/LayerAdLoading.h"

#include <utility>

#include "engine/action/Composites.h"
#include "engine/action/Instants.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "extension/io/uiData.h"
#include "layers/uiTools.h"
#include "platform/ADs.h"
#include "platform/abManager.h"
#include "qxadscpi/HttpGetAdsData.h"
#include "qxadscpi/LayerAdsCpiFull.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace {

constexpr const char* kLayout = "wqui/ui_ad_loading/Scene_AD_Loading.csb";
constexpr int kDepth = 9999;
// The advert has this long to cover the screen.
constexpr float kLingerSeconds = 0.06f;

}  // namespace

// --- the rules

void LayerAdLoading::afterInterstitial(int levelId, Callback next) {
    // The level is checked first, so that a battle on too low a level does not use up the
    // cool-down.
    const bool isDue = levelId >= remoteSwitches().inter_start_level && takeTurn();
    ShowAdLoading(Director::get().getRunningScene(), isDue, std::move(next));
}

void LayerAdLoading::ShowAdLoadingSecondAction(bool show, Callback callback) {
    if (!remoteSwitches().close_2nd_page || !takeTurn()) return;
    ShowAdLoading(Director::get().getRunningScene(), show, std::move(callback));
}

bool LayerAdLoading::takeTurn() {
    if (uiData::inter_intervalTime > 0) return false;
    uiData::inter_intervalTime = remoteSwitches().inter_interval;
    return true;
}

void LayerAdLoading::ShowAdLoading(Node* parent, bool show, Callback callback) {
    if (parent && show && ZokSDK::hasFull(ADs::kInterstitialTag)) {
        // The overlay owns the callback from here on, and the return keeps it from being called
        // below as well.
        return parent->addChild(engine::create<LayerAdLoading>(true, std::move(callback)), kDepth);
    }
    if (callback) callback();
}

bool LayerAdLoading::CheckShowCpiFullAdLoading(Node* parent, Callback callback, int n) {
    // Counts before the checks, so refused calls count too. With `n` 5, calls 2, 5 and 10 get past
    // the next line; with `n` 0 only call 2 does, and the test for 0 keeps the remainder from
    // dividing by zero.
    const int call = ++checkShowCpiFullAdCount;
    if (call != 2 && (n == 0 || call % n != 0)) return false;
    if (!HttpGetAdsData::CheckRemoteConfigHappend(HttpGetAdsData::kFullSwitch) ||
        !LayerAdsCpiFull::mayShow())
        return false;

    // The overlay lives no longer than its parent.
    auto offer = [parent, callback = std::move(callback)] {
        LayerAdsCpiFull::ShowCpiFull(parent, false, callback);
    };
    parent->addChild(engine::create<LayerAdLoading>(false, std::move(offer)), kDepth);
    return true;
}

// --- the overlay

bool LayerAdLoading::init(bool showsAd, Callback whenOver) {
    if (!LayerBase::init()) return false;
    showsAd_ = showsAd;
    whenOver_ = std::move(whenOver);
    addLayout(kLayout, {240, 427});
    timeline_ = uiTools::playTimeLineAni(root_, kLayout, false);
    if (timeline_) {
        timeline_->setLastFrameCallback([this] { endAnimation(); });
    } else {
        // Nothing would report a last frame, so the end comes at once. Leaving still waits for the
        // delayed action, by which time the caller has added the overlay to its parent.
        endAnimation();
    }
    return true;
}

void LayerAdLoading::menuItemsCallback(Widget*, Widget::TouchEvent phase) {
    if (phase == Widget::TouchEvent::Began) playClick();
}

void LayerAdLoading::endAnimation() {
    if (timeline_) timeline_->setLastFrameCallback(nullptr);
    if (showsAd_) ZokSDK::showFullAd(ADs::kInterstitialTag);
    runAction(Sequence::create(
        {DelayTime::create(kLingerSeconds), CallFunc::create([this] { leave(); })}));
}

void LayerAdLoading::leave() {
    // The callback may take down the parent or the scene, so this reference keeps the layer alive
    // until it has removed itself.
    const RefPtr<Node> self(this);
    if (const Callback whenOver = std::exchange(whenOver_, nullptr)) whenOver();
    removeFromParent();
}
