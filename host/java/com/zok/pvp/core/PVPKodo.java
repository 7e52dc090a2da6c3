package com.zok.pvp.core;

import static quorva.host.Host.called;

/**
 * The data through which players of a match watch each other, and the game's ends for answers.
 * ChatSDK.h tells what each call is for.
 */
public final class PVPKodo {
    public static void setCloudData(String key, String value, int lifetime) {
        called("setCloudData", key, value, lifetime).chat.setCloudData(key, value, lifetime);
    }

    public static void getCloudData(String key) {
        called("getCloudData", key).chat.getCloudData(key);
    }

    public static void getSimpleId(String clientId) {
        called("getSimpleId", clientId).chat.getShortId(clientId);
    }

    // --- answers to the game. Code -1 is success, and then no text may be null.

    public static native void onSetCloudData(String key, String value, int lifetime, int code);

    /** A key that has no value, or no longer, is a failure. */
    public static native void onGetCloudData(String key, String value, int code);

    public static native void onGetSimpleId(String clientId, String shortId, int code);
}
