package quorva.host;

import java.io.IOException;
import java.io.UncheckedIOException;
import java.nio.file.Path;
import java.util.Map;
import java.util.Set;
import java.util.TreeMap;
import java.util.TreeSet;

/** What the remote services have stored. Who changes it, saves it. */
final class WebState {
    private transient StateFile file;

    // The rank service: user ids by installation, scores by list and user, texts by key and user.
    final Map<String, String> users = new TreeMap<>();
    final Map<String, Map<String, Double>> lists = new TreeMap<>();
    final Map<String, Map<String, String>> texts = new TreeMap<>();

    // The game services.
    final Set<String> accounts = new TreeSet<>();
    final Map<String, String> cloudSaves = new TreeMap<>();
    final Set<String> usedCodes = new TreeSet<>();

    static WebState load(Path folder) {
        final StateFile file = new StateFile(folder.resolve("host-services.json"));
        WebState state = file.read(WebState.class);
        if (state == null) state = new WebState();
        state.file = file;
        file.write(state);
        return state;
    }

    /** Throws when the next run would not know of the change. */
    void save() {
        if (!file.write(this)) throw new UncheckedIOException(new IOException("cannot save"));
    }
}
