package quorva.host;

import java.io.Console;
import java.io.IOError;
import java.util.concurrent.locks.LockSupport;

/** Starts the game, which is a library, and ends with it. */
public final class Launcher {
    /** Takes the game's options. The property "game" is the path of its library. */
    public static void main(String[] options) {
        load(System.getProperty("game"));
        final int exitCode = open(options);
        if (exitCode >= 0) System.exit(exitCode);
        createApplication();
        listenToCommands();
        final boolean sound = run();
        Host.stop();
        finish();
        System.exit(sound ? 0 : 1);
    }

    /** From here on the natives of all classes are found. */
    static void load(String library) { System.load(library); }

    /**
     * Starts the host with the game's folders. Returns -1, or the code to exit with when there is
     * nothing to play: the options only ask for help, or cannot be used.
     */
    private static native int open(String[] options);

    /** Every game has its own. */
    private static native void createApplication();

    /** Returns when the game is over. False when something failed. */
    private static native boolean run();

    /** Takes the game down. Nothing may report to it any more. */
    private static native void finish();

    /** From any thread. */
    static native void askToEnd();

    /** From any thread. Shows a page in the system's browser. */
    static native void openAddress(String address);

    /**
     * From any thread. Calls `Host.forgetBill` when all that the reports so far have changed is on
     * the disk. A payment that was reported before the game's first form has changed nothing yet.
     */
    static native void forgetBehindReport(int bill);

    /** Lines like "video none", when somebody sits at the terminal. */
    private static void listenToCommands() {
        final Console console = System.console();
        if (console == null) return;
        final Thread listener = new Thread(() -> {
            for (String line = readLine(console); line != null; line = readLine(console)) {
                final String[] words = line.trim().split("\\s+");
                if (words.length != 2 || !Host.command(words[0], words[1])) {
                    console.printf(
                        "Commands are \"webView close\" and what host/settings.properties has,"
                        + " for example \"video none\".%n");
                }
            }
        });
        listener.setDaemon(true);
        listener.start();
    }

    /** A game in the background cannot read its terminal before it comes to the foreground. */
    private static String readLine(Console console) {
        while (true) {
            try {
                return console.readLine();
            } catch (IOError notNow) {
                LockSupport.parkNanos(500_000_000);
            }
        }
    }
}
