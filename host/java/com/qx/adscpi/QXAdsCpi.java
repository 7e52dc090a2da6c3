package com.qx.adscpi;

import static quorva.host.Host.called;

/** Promotes the maker's other games, none of which is installed here. */
public final class QXAdsCpi {
    public static boolean isInstalledPackage(String name) {
        called("isInstalledPackage", name);
        return false;
    }
}
