package com.android.client;

import static quorva.host.Host.called;

/**
 * The host's general services, as the game calls them, and the game's ends for their reports.
 *
 * <p>Calls come on the game's thread and return at once. ZokSDK.h tells what each is for.
 */
public final class Kodo {
    // --- analytics

    public static void trackEvent(String name, String parameters) {
        called("trackEvent", name, parameters);
    }

    public static void setUserProperty(String key, String value) {
        called("setUserProperty", key, value);
    }

    // --- configuration

    /** The game's id at its services, its version, and the id of this installation. */
    public static String getConfig(int number) {
        final var host = called("getConfig", number);
        return switch (number) {
            case 1 -> "7222";
            case 9 -> "1.0.0";
            case 11 -> host.installation();
            default -> null;
        };
    }

    // abManager.h tells what the keys do, and the assets' raw/default.json has good values. The game
    // keeps none of its own: what the host does not know is false, 0 or empty.

    public static boolean getRemoteConfigBoolean(String key) {
        return called("getRemoteConfigBoolean", key).remoteConfig.truth(key);
    }

    public static int getRemoteConfigInt(String key) {
        return called("getRemoteConfigInt", key).remoteConfig.number(key);
    }

    public static String getRemoteConfigString(String key) {
        return called("getRemoteConfigString", key).remoteConfig.text(key);
    }

    // --- purchases and the social account

    /** The prices by bill, like {"1": {"price": "$0.99"}}. */
    public static String getPaymentDatas() {
        return called("getPaymentDatas").purchases.priceList();
    }

    public static void pay(int bill) {
        called("pay", bill).purchases.pay(bill);
    }

    public static boolean isNetworkConnected() {
        return called("isNetworkConnected").is("network", "on");
    }

    public static boolean isLogin() {
        return called("isLogin").account.isLoggedIn();
    }

    public static void login() {
        called("login").account.login();
    }

    public static void logout() {
        called("logout").account.logout();
    }

    /** Like {"id": "5a", "name": "Captain", "picture": {"data": {"url": "https://..."}}}. */
    public static String me() {
        return called("me").account.profile();
    }

    // --- advertising

    public static boolean hasRewardAd(String tag) {
        return called("hasRewardAd", tag).adverts.hasVideo();
    }

    public static boolean hasRewardAd() {
        return called("hasRewardAd").adverts.hasVideo();
    }

    public static void showRewardAd(String tag, int number) {
        called("showRewardAd", tag, number).adverts.showVideo(number);
    }

    public static boolean hasFull(String tag) {
        return called("hasFull", tag).adverts.hasInterstitial();
    }

    public static void showFullAd(String tag) {
        called("showFullAd", tag).adverts.showInterstitial(tag);
    }

    public static void showBanner(String tag, int position) {
        called("showBanner", tag, position);
    }

    public static void closeBanner() {
        called("closeBanner");
    }

    public static void closeNativeBanner(String tag) {
        called("closeNativeBanner", tag);
    }

    public static void closeDeliciousIconAd() {
        called("closeDeliciousIconAd");
    }

    // --- the device

    public static boolean hasNotch() {
        return called("hasNotch").is("notch", "yes");
    }

    public static void rate() {
        called("rate");
    }

    public static void onQuit() {
        called("onQuit").quit();
    }

    public static void showWebView(String address, int x, int y, int width, int height) {
        called("showWebView", address, x, y, width, height).showPage(address);
    }

    public static void closeWebView() {
        called("closeWebView");
    }

    // --- reports to the game, from any thread. It hears them in its next frame, in their order.
    // Those of payments wait for its first form; what else comes before somebody listens is lost.

    /**
     * Before `pr` reports that payment: its number at the store. A number brings its goods once,
     * however often it is reported; a payment without one brings them each time.
     */
    public static native void pn(int bill, String number);

    /**
     * A payment has ended: status 0 is paid and brings the goods. Every `pay` needs this answer:
     * without it the player can try that bill again only after a minute. A host reports what was
     * paid in each run anew, up to the one in which `Launcher.forgetBehindReport` finds the goods
     * on the disk.
     */
    public static native void pr(int bill, int status);

    /** In place of `pr` when it is unknown which payment has failed: all can be started again. */
    public static native void pe(String reason);

    /**
     * Event 1 is the end of a `login`, which needs it also when the player is logged in already.
     * When it is ok, `isLogin` and `me` know him by then. No other event is heard.
     */
    public static native void sns(int event, boolean ok, int unused);

    /** The end of the `showRewardAd` of that number. Who has watched it all gets the reward. */
    public static native void rr(boolean watched, int number);

    /** A video for a reward is ready, so that buttons for it appear. */
    public static native void adloaded(int unused);

    /**
     * An advert was closed. Kind 1 is that of `showFullAd`, which brings the reward of a video when
     * it was shown for want of one.
     */
    public static native void awd(int kind, String tag);

    /** The player has closed the page of `showWebView`; the form around it closes, too. */
    public static native void wvclose();

    // --- reports that change nothing in the game. A host may leave them out.

    /** Payments are possible. It is only logged. */
    public static native void pv();

    /** The store's prices have come. The game asks for them itself, once at its start. */
    public static native void ps(String prices);

    /** An advert is shown, of the kinds of `awd`. */
    public static native void aws(int kind, String tag);

    /** It was tapped. */
    public static native void awc(int kind, String tag);

    /** An advert was loaded, or could not be. */
    public static native void lar(String tag, boolean ok);

    /** The icon was tapped that `closeDeliciousIconAd` takes away. */
    public static native void deliciouseiconclicked(String first, String second);

    /** The game asks `isNetworkConnected` instead. */
    public static native void networkstatus(boolean connected);

    /** The page of `showWebView` is there. */
    public static native void wvsuccess();

    /** What a notification has brought. */
    public static native void nd(String text);

    // Answers about achievements, leader boards, a server and a cache, for which the game never asks.

    public static native void gr(int first, boolean second);

    public static native void lb(boolean first, boolean second, String third, String fourth);

    public static native void sr(int first, boolean second, String text);

    public static native void url(int first, boolean second, String text);

    /** Nothing. */
    public static native void hal();
}
