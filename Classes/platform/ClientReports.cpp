// The natives of the host application's general class, through which it tells what became of
// purchases, videos, logins and the like.

#include "engine/base/Log.h"
#include "platform/Report.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace {

// Before the game has prepared its slots, reports are lost without a trace, but for payments.
template <class Slot, class... Values>
void postWhenReady([[maybe_unused]] JNIEnv* environment, const Slot& slot, Values... values) {
    if (ZokSDK::isInit_) report::post(slot, report::copyOf(environment, values)...);
}

// Stores report when they like, also what was paid while the game was not running. All reports of
// payments wait in line until somebody hears them, so each result keeps the number before it.
void postPayment(std::function<void()> report) {
    engine::postToMainThread([report = std::move(report)] {
        ZokSDK::paymentCallback_ ? report() : ZokSDK::earlyPayments_.push_back(report);
    });
}

}  // namespace

#define REPORT(name) extern "C" JNIEXPORT void JNICALL Java_com_android_client_Kodo_##name

// --- purchases and the social account

REPORT(pn)(JNIEnv* environment, jclass, jint bill, jstring number) {
    postPayment([bill, number = engine::fromJava(environment, number)] {
        ZokSDK::paymentNumbers_[bill] = number;
    });
}

REPORT(pr)(JNIEnv*, jclass, jint bill, jint status) {
    postPayment([bill, status] {
        report::call(ZokSDK::paymentCallback_, status, bill);
        const auto listener = ZokSDK::paymentListeners_.extract(bill);
        if (listener && listener.mapped()) listener.mapped()(status == 0);
    });
}

REPORT(pe)(JNIEnv* environment, jclass, jstring text) {
    postWhenReady(environment, ZokSDK::paymentErrorCallback_, text);
}

REPORT(ps)(JNIEnv* environment, jclass, jstring text) {
    postWhenReady(environment, ZokSDK::receiveBillPricesCallback_, text);
}

REPORT(pv)(JNIEnv*, jclass) {
    if (ZokSDK::isInit_) engine::log("payment system valid");
}

REPORT(sns)(JNIEnv* environment, jclass, jint event, jboolean ok, jint value) {
    postWhenReady(environment, ZokSDK::snsCallback_, event, ok, value);
}

// --- advertising

REPORT(rr)(JNIEnv*, jclass, jboolean ok, jint number) {
    if (!ZokSDK::isInit_) return;
    engine::postToMainThread([watched = ok != JNI_FALSE, number] {
        report::call(ZokSDK::rewardAdCallback_, watched, number);
        const auto listener = ZokSDK::rewardListeners_.extract(number);
        if (watched && listener && listener.mapped()) listener.mapped()();
    });
}

REPORT(adloaded)(JNIEnv* environment, jclass, jint value) {
    postWhenReady(environment, ZokSDK::onADLoaded_Globle_, value);
}

REPORT(aws)(JNIEnv* environment, jclass, jint kind, jstring tag) {
    postWhenReady(environment, ZokSDK::adshowdCallback_, kind, tag);
}

REPORT(awc)(JNIEnv* environment, jclass, jint kind, jstring tag) {
    postWhenReady(environment, ZokSDK::adclickedCallback_, kind, tag);
}

REPORT(awd)(JNIEnv* environment, jclass, jint kind, jstring tag) {
    postWhenReady(environment, ZokSDK::adclosedCallback_, kind, tag);
}

REPORT(lar)(JNIEnv* environment, jclass, jstring tag, jboolean ok) {
    postWhenReady(environment, ZokSDK::adloadCallback_, tag, ok);
}

REPORT(deliciouseiconclicked)(JNIEnv* environment, jclass, jstring first, jstring second) {
    postWhenReady(environment, ZokSDK::onDeliciouseIconClickedCallback_, first, second);
}

// --- the device and its services

REPORT(networkstatus)(JNIEnv* environment, jclass, jboolean connected) {
    postWhenReady(environment, ZokSDK::onNetworkStatusChanged_Globle_, connected);
}

REPORT(wvsuccess)(JNIEnv* environment, jclass) {
    postWhenReady(environment, ZokSDK::onWebViewSuccessResult_);
}

REPORT(wvclose)(JNIEnv* environment, jclass) {
    postWhenReady(environment, ZokSDK::onWebViewCloseResult_);
}

REPORT(nd)(JNIEnv* environment, jclass, jstring text) {
    postWhenReady(environment, ZokSDK::receiveNotificationDataCallback_, text);
}

REPORT(gr)(JNIEnv* environment, jclass, jint first, jboolean second) {
    postWhenReady(environment, ZokSDK::achieveCallBack_, first, second);
}

REPORT(lb)
(JNIEnv* environment, jclass, jboolean first, jboolean second, jstring third, jstring fourth) {
    postWhenReady(environment, ZokSDK::leaderBoardCallback_, first, second, third, fourth);
}

REPORT(sr)(JNIEnv* environment, jclass, jint first, jboolean second, jstring text) {
    postWhenReady(environment, ZokSDK::serverCallback_, first, second, text);
}

REPORT(url)(JNIEnv* environment, jclass, jint first, jboolean second, jstring text) {
    postWhenReady(environment, ZokSDK::cacheCallback_, first, second, text);
}

// The host declares it; nothing is behind it.
REPORT(hal)(JNIEnv*, jclass) {}
