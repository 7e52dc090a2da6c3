package quorva.host;

/** The device itself. A desktop does not vibrate. */
public final class MainActivity {
    public static void vibrate(int milliseconds) { Host.called("vibrate", milliseconds); }

    public static void cancelVibrate(int nothing) { Host.called("cancelVibrate", nothing); }
}
