package quorva.host;

import com.android.client.Kodo;
import com.google.gson.Gson;
import java.util.Map;

/** The player's account in a social network. */
public final class Account {
    private static final int LOGIN = 1;

    private final Host host;

    Account(Host host) { this.host = host; }

    public boolean isLoggedIn() { return host.saved.isLoggedIn(); }

    /** The game also asks for it while logged in, and waits for the answer all the same. */
    public void login() {
        host.timeline.in(host.settings.seconds("delay"), () -> {
            final boolean ok = host.is("network", "on") && host.is("loginResult", "ok");
            // First, because the game asks for the profile when it hears of the login.
            if (ok) host.saved.setLoggedIn(true);
            Kodo.sns(LOGIN, ok, 0);
        });
    }

    public void logout() { host.saved.setLoggedIn(false); }

    public String profile() {
        if (!isLoggedIn()) return "{}";
        // The game's cloud save hangs on the id, so no two players may share one.
        return new Gson().toJson(Map.of("id", host.saved.installation(), "name", "Captain",
            "picture", Map.of("data", Map.of("url", host.web.portraitOf("captain")))));
    }
}
