package quorva.host;

import com.android.client.Kodo;
import java.io.IOException;
import java.nio.file.Path;
import java.util.Random;
import java.util.Set;
import java.util.concurrent.ExecutionException;
import java.util.concurrent.FutureTask;

/** The services that the game calls. They answer from a thread of their own, after a while. */
public final class Host {
    // The game's first screen asks one of these when it has filled the slots for purchases and
    // adverts. What is reported before is lost, but for purchases: those the game only remembers
    // until then, and the host forgets a bill soon after its report.
    private static final Set<String> FIRST_QUESTIONS =
        Set.of("isLogin", "hasRewardAd", "isNetworkConnected", "showBanner");

    private static volatile FutureTask<Host> starting;

    final Settings settings;
    final CallLog calls;
    final SavedState saved;
    final Random random = new Random();
    final Timeline timeline;
    final WebServer web;

    public final Purchases purchases = new Purchases(this);
    public final Adverts adverts = new Adverts(this);
    public final Account account = new Account(this);
    public final RemoteConfig remoteConfig;
    public final ChatService chat;

    private boolean chatIsOpen;
    private boolean slotsAreFilled;

    private Host(Path folder, Path assets, boolean followsGame) throws IOException {
        if (followsGame) random.setSeed(1);
        settings = new Settings(folder);
        calls = new CallLog(folder);
        saved = SavedState.load(folder, random);
        timeline = new Timeline(followsGame);
        remoteConfig = new RemoteConfig(assets);
        web = new WebServer(settings, folder, assets);
        chat = new ChatService(this);
    }

    // --- for whoever starts the game

    /**
     * Before the game calls anything. A host that follows the game has no time of its own: it goes
     * on with `setClock`, and always decides alike.
     *
     * <p>Returns at once, so that the logo need not wait; the first call that needs it does.
     */
    public static void start(String folder, String assets, boolean followsGame) {
        starting = new FutureTask<>(() -> new Host(Path.of(folder), Path.of(assets), followsGame));
        new Thread(starting, "host start").start();
    }

    /** Where its remote services are, as a JSON object of the game's settings. */
    public static String offeredSettings() { return running().web.addresses().toString(); }

    /** In minutes since 1970 and microseconds. What was due before has been sent on return. */
    public static void setClock(int minutes, int microseconds) {
        running().timeline.setClock(minutes * 60_000_000L + microseconds);
    }

    /**
     * Changes a setting, or closes the web view as the player does. False when it knows neither.
     */
    public static boolean command(String name, String value) {
        if (name.equals("webView") && value.equals("close")) {
            running().timeline.in(0, Kodo::wvclose);
            return true;
        }
        if (!running().settings.change(name, value)) return false;
        if (name.equals("video") && running().slotsAreFilled) running().adverts.announceVideo();
        return true;
    }

    /** The game has stored its goods. */
    public static void forgetBill(int bill) { running().saved.removeUnreportedBill(bill); }

    /**
     * Sends nothing more, and saves. Purchases are reported in the next run. Does not throw, since
     * the game has yet to save its own.
     */
    public static void stop() {
        final Host host;
        try {
            host = running();
        } catch (IllegalStateException neverStarted) {
            return;
        }
        host.timeline.stop();
        host.web.stop();
        host.saved.save();
    }

    // --- for the classes that the game calls

    /** Notes the call. */
    public static Host called(String method, Object... arguments) {
        final Host host = running();
        host.calls.add(method, arguments);
        host.openWhatWaitedFor(method);
        return host;
    }

    public boolean is(String setting, String value) { return settings.is(setting, value); }

    public String installation() { return saved.installation(); }

    public void quit() { timeline.in(0, Launcher::askToEnd); }

    /**
     * A desktop has no web view: the page goes to the browser, and the view closes again. In a
     * script it stays until a command closes it.
     */
    public void showPage(String address) {
        if (timeline.followsGame()) return;
        Launcher.openAddress(address);
        timeline.in(1, Kodo::wvclose);
    }

    private static Host running() {
        try {
            return starting.get();
        } catch (ExecutionException | InterruptedException fault) {
            throw new IllegalStateException("the host has not started", fault);
        }
    }

    private void openWhatWaitedFor(String method) {
        if (!chatIsOpen && method.equals("getConfig")) {
            chatIsOpen = true;
            chat.open();
        }
        if (!slotsAreFilled && FIRST_QUESTIONS.contains(method)) {
            slotsAreFilled = true;
            purchases.reportEarlierOnes();
            adverts.announceVideo();
        }
    }
}
