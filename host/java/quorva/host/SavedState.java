package quorva.host;

import com.google.gson.Gson;
import com.google.gson.JsonParseException;
import java.io.IOException;
import java.nio.charset.CharacterCodingException;
import java.nio.file.Files;
import java.nio.file.Path;
import java.nio.file.StandardCopyOption;
import java.util.ArrayList;
import java.util.List;
import java.util.Random;

/** What the host knows from run to run. */
final class SavedState {
    private static final String FILE = "host-state.json";

    private transient Path folder;

    // The game puts ids into the bodies of requests as they are: letters and digits only.
    private String installation;
    private String client;
    private boolean loggedIn;
    private final List<Integer> unreportedBills = new ArrayList<>();

    static SavedState load(Path folder, Random random) throws IOException {
        SavedState state = read(folder.resolve(FILE));
        if (state == null) {
            state = new SavedState();
            state.installation = String.format("%016x", random.nextLong());
            state.client = String.format("%016x", random.nextLong());
        }
        state.folder = folder;
        state.save();
        return state;
    }

    /** Null when there is none. A damaged file is set aside: the game needs the host anyway. */
    private static SavedState read(Path file) throws IOException {
        if (Files.notExists(file)) return null;
        try {
            return new Gson().fromJson(Files.readString(file), SavedState.class);
        } catch (JsonParseException | CharacterCodingException damage) {
            final Path aside = file.resolveSibling(FILE + ".damaged");
            Files.move(file, aside, StandardCopyOption.REPLACE_EXISTING);
            System.err.println(file + " is damaged and was set aside as " + aside);
            return null;
        }
    }

    String installation() { return installation; }

    /** The player's id among all that chat. */
    String client() { return client; }

    synchronized boolean isLoggedIn() { return loggedIn; }

    synchronized void setLoggedIn(boolean value) {
        loggedIn = value;
        save();
    }

    /** Bills that are paid, but of which the game has not heard yet. */
    synchronized List<Integer> unreportedBills() { return List.copyOf(unreportedBills); }

    synchronized void addUnreportedBill(int bill) {
        unreportedBills.add(bill);
        save();
    }

    synchronized void removeUnreportedBill(int bill) {
        unreportedBills.remove(Integer.valueOf(bill));
        save();
    }

    /** Writes aside and renames, so that a kill leaves the old file or the new one. */
    private void save() {
        final Path aside = folder.resolve(FILE + ".new");
        try {
            Files.writeString(aside, new Gson().toJson(this));
            Files.move(aside, folder.resolve(FILE), StandardCopyOption.ATOMIC_MOVE);
        } catch (IOException fault) {
            System.err.println("the host cannot save: " + fault);
        }
    }
}
