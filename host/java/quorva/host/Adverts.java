package quorva.host;

import com.android.client.Kodo;

/** Adverts that show nothing: their reports come as if somebody had watched. */
public final class Adverts {
    private static final int INTERSTITIAL = 1;

    private final Host host;

    Adverts(Host host) { this.host = host; }

    public boolean hasVideo() { return host.settings.is("video", "ready"); }

    /**
     * Each is answered exactly once, and at once: on a phone it covers the game as long as it
     * plays.
     */
    public void showVideo(int number) {
        final boolean watched = hasVideo() && host.settings.is("videoResult", "ok");
        host.timeline.in(0, () -> Kodo.rr(watched, number));
        if (!watched) announceVideo();
    }

    public boolean hasInterstitial() { return host.settings.is("interstitial", "ready"); }

    public void showInterstitial(String tag) {
        if (!hasInterstitial()) return;
        final double shown = host.settings.seconds("delay");
        host.timeline.in(shown, () -> Kodo.aws(INTERSTITIAL, tag));
        host.timeline.in(
            Math.max(shown, host.settings.seconds("longDelay")), () -> Kodo.awd(INTERSTITIAL, tag));
    }

    void announceVideo() {
        if (hasVideo()) host.timeline.in(host.settings.seconds("delay"), () -> Kodo.adloaded(1));
    }
}
