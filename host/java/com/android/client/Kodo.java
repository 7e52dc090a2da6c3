package com.android.client;

import static quorva.host.Host.called;

/** The host's general services, as the game calls them, and the game's ends for their reports. */
public final class Kodo {
    // --- analytics

    public static void trackEvent(String name, String parameters) {
        called("trackEvent", name, parameters);
    }

    public static void setUserProperty(String key, String value) {
        called("setUserProperty", key, value);
    }

    // --- configuration

    public static String getConfig(int number) {
        final var host = called("getConfig", number);
        return switch (number) {
            case 1 -> "7222";
            case 9 -> "1.0.0";
            case 11 -> host.installation();
            default -> null;
        };
    }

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

    // --- reports to the game

    /** Before `pr` reports that payment. A second report of the same number brings no goods. */
    public static native void pn(int bill, String number);

    /** At any time: the game's first screen brings the goods. Other reports before it are lost. */
    public static native void pr(int bill, int status);

    public static native void pe(String text);

    public static native void ps(String text);

    public static native void pv();

    public static native void sns(int event, boolean ok, int value);

    public static native void rr(boolean ok, int number);

    public static native void adloaded(int value);

    public static native void aws(int kind, String tag);

    public static native void awc(int kind, String tag);

    public static native void awd(int kind, String tag);

    public static native void lar(String tag, boolean ok);

    public static native void deliciouseiconclicked(String first, String second);

    public static native void networkstatus(boolean connected);

    public static native void wvsuccess();

    public static native void wvclose();

    public static native void nd(String text);

    public static native void gr(int first, boolean second);

    public static native void lb(boolean first, boolean second, String third, String fourth);

    public static native void sr(int first, boolean second, String text);

    public static native void url(int first, boolean second, String text);

    public static native void hal();
}
