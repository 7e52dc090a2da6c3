#pragma once

#include <functional>

#include "layers/LayerBase.h"

// The short animation that comes before an interstitial, and the rules for when one comes. It lies
// over everything, has the host show the advert at its last frame, and goes; the game then goes on
// by its callback, which is lost when the parent leaves the scene first.
class LayerAdLoading : public LayerBase {
public:
    using Callback = std::function<void()>;

    // At the end of a battle: an interstitial comes before `next` when the level is late enough and
    // the last one long enough ago. The day without adverts makes no difference.
    static void afterInterstitial(int levelId, Callback next);
    // When a page is left. Where the remote switch or the cool-down forbid it, not even the
    // callback is called.
    static void ShowAdLoadingSecondAction(bool show, Callback callback);
    // Marks where an interstitial could come as a form goes. None does.
    static void ShowAdLoadingSecond(bool, const Callback&) {}
    // Without `show`, or when the host has none ready, the callback is called at once.
    static void ShowAdLoading(Node* parent, bool show, Callback callback);

    // The same animation before an offer of another game, see `LayerAdsCpiFull`. The second call of
    // a run and every `n`th have a chance. When it returns false, the callback is not called.
    static bool CheckShowCpiFullAdLoading(Node* parent, Callback callback, int n);
    inline static int checkShowCpiFullAdCount = 0;

    using LayerBase::init;
    bool init(bool showsAd, Callback whenOver);

private:
    // Starts the cool-down, whether or not an advert is ready. False while it is still running.
    static bool takeTurn();

    void menuCloseCallback(Widget* sender, Widget::TouchEvent phase) override {
        menuItemsCallback(sender, phase);
    }
    void menuItemsCallback(Widget* sender, Widget::TouchEvent phase) override;
    void endAnimation();
    void leave();

    bool showsAd_ = false;
    Callback whenOver_;
};
