#pragma once

#include <atomic>
#include <functional>
#include <map>
#include <string>
#include <utility>
#include <vector>

#include "engine/service/Java.h"

// The general services of the host application: analytics, remote configuration, purchases, the
// social account, advertising and the device.
//
// Calls are made on the main thread and return at once. What comes later arrives in the slots at
// the end, on the main thread too. A slot holds one callback, or none: fill it before the call that
// it answers. Its texts last only while it runs.
class ZokSDK {
public:
    // --- analytics

    static void trackEvent(const std::string& name,
                           const std::string& parameters = "default,default") {
        kodo("trackEvent").call({name, parameters});
    }
    static void setUserProperty(const std::string& key, const std::string& value) {
        kodo("setUserProperty").call({key, value});
    }

    // --- configuration

    // 1 is the application's id, 9 its version, 11 the id of this installation.
    static std::string getConfig(int number) {
        return kodo("getConfig").askText(kNoConfig, {number});
    }
    static constexpr const char* kNoConfig = "{}";  // of a host that does not tell
    static std::string getRemoteConfigString(const std::string& key) {
        return kodo("getRemoteConfigString").askText("", {key});
    }
    static bool getRemoteConfigBoolean(const std::string& key) {
        return kodo("getRemoteConfigBoolean").askBool({key});
    }
    static int getRemoteConfigInt(const std::string& key) {
        return kodo("getRemoteConfigInt").askInt({key});
    }

    // --- purchases and the social account

    // The store's price list in JSON, by bill id.
    static std::string getPaymentDatas() { return kodo("getPaymentDatas").askText("{}"); }
    // `paymentCallback_` hears how it went.
    static void pay(int bill) { kodo("pay").call({bill}); }

    static bool isNetworkConnected() { return kodo("isNetworkConnected").askBool(); }
    static bool isLogin() { return kodo("isLogin").askBool(); }
    // `snsCallback_` hears how it went.
    static void login() { kodo("login").call(); }
    static void logout() { kodo("logout").call(); }
    // The account's profile in JSON.
    static std::string me() { return kodo("me").askText("{}"); }

    // --- advertising

    static bool hasRewardAd(const std::string& tag) { return kodo("hasRewardAd").askBool({tag}); }
    static bool hasRewardAd() { return kodo("hasRewardAd").askBool(); }
    // The listener hears of a video that was watched to its end.
    static void showRewardAd(const std::string& tag, std::function<void()> listener) {
        rewardListeners_[++rewardIndex_] = std::move(listener);
        kodo("showRewardAd").call({tag, rewardIndex_});
    }
    static bool hasFull(const std::string& tag) { return kodo("hasFull").askBool({tag}); }
    static void showFullAd(const std::string& tag) { kodo("showFullAd").call({tag}); }
    static void showBanner(const std::string& tag, int position) {
        kodo("showBanner").call({tag, position});
    }
    static void closeBanner() { kodo("closeBanner").call(); }
    static void closeNativeBanner(const std::string& tag) { kodo("closeNativeBanner").call({tag}); }
    static void closeDeliciousIconAd() { kodo("closeDeliciousIconAd").call(); }

    // --- the device

    // Asked once; the display does not change.
    static bool hasNotch() {
        if (notchState_ == -1) notchState_ = kodo("hasNotch").askBool();
        return notchState_ == 1;
    }
    static void rate() { kodo("rate").call(); }
    // The host ends the application soon after.
    static void onQuit() { kodo("onQuit").call(); }
    // In pixels of the screen, from its upper left corner.
    static void showWebView(const std::string& address, int x, int y, int width, int height) {
        kodo("showWebView", "%s%d: error to get methodInfo###################")
            .call({address, x, y, width, height});
    }
    static void closeWebView() { kodo("closeWebView").call(); }

    // --- state

    // Until the preload sets it, for good, the host's reports are dropped, but for payments. Its
    // threads read it.
    inline static std::atomic<bool> isInit_{false};

    inline static int notchState_ = -1;  // not asked yet; then 0 or 1

    // Each serves one report and goes with it: by bill id with whether it was paid, and by the
    // number of the video, which is never used again.
    inline static std::map<int, std::function<void(bool paid)>> paymentListeners_;
    inline static std::map<int, std::function<void()>> rewardListeners_;
    inline static int rewardIndex_ = 0;

    // --- slots

    // Status 0 means paid. The number of that payment, by bill, is there before; an older host
    // gives none. The callback takes it out.
    inline static std::function<void(int status, int bill)> paymentCallback_;
    inline static std::map<int, std::string> paymentNumbers_;
    // Fills that slot, which at once hears what was reported while it was empty.
    static void hearPayments(std::function<void(int status, int bill)> callback) {
        paymentCallback_ = std::move(callback);
        for (const auto& report : std::exchange(earlyPayments_, {})) report();
    }
    inline static std::vector<std::function<void()>> earlyPayments_;  // in the order of sending

    inline static std::function<void(const char* text)> paymentErrorCallback_;
    inline static std::function<void(const char* text)> receiveBillPricesCallback_;

    // Event 1 is a login that has ended.
    inline static std::function<void(int event, bool ok, int value)> snsCallback_;

    inline static std::function<void(bool ok, int number)> rewardAdCallback_;
    inline static std::function<void(int value)> onADLoaded_Globle_;
    // Kind 1 is an interstitial.
    inline static std::function<void(int kind, const char* tag)> adshowdCallback_;
    inline static std::function<void(int kind, const char* tag)> adclickedCallback_;
    inline static std::function<void(int kind, const char* tag)> adclosedCallback_;
    inline static std::function<void(const char* tag, bool ok)> adloadCallback_;
    inline static std::function<void(const char*, const char*)> onDeliciouseIconClickedCallback_;

    inline static std::function<void(bool connected)> onNetworkStatusChanged_Globle_;
    inline static std::function<void()> onWebViewSuccessResult_;
    inline static std::function<void()> onWebViewCloseResult_;
    inline static std::function<void(const char* text)> receiveNotificationDataCallback_;

    inline static std::function<void(int, bool)> achieveCallBack_;
    inline static std::function<void(bool, bool, const char*, const char*)> leaderBoardCallback_;
    inline static std::function<void(int, bool, const char*)> serverCallback_;
    inline static std::function<void(int, bool, const char*)> cacheCallback_;

private:
    static engine::JavaMethod kodo(const char* method,
                                   const char* complaint = engine::JavaMethod::kComplaint,
                                   const char* file = __builtin_FILE(),
                                   int line = __builtin_LINE()) {
        return {"com/android/client/Kodo", method, file, line, complaint};
    }
};
