package quorva.host;

import java.nio.file.Path;
import java.util.ArrayList;
import java.util.List;
import java.util.Random;

/** What the host knows from run to run. */
final class SavedState {
    private transient StateFile file;

    // The game puts ids into the bodies of requests as they are: letters and digits only.
    private String installation;
    private String client;
    private boolean loggedIn;
    private final List<Integer> unreportedBills = new ArrayList<>();

    static SavedState load(Path folder, Random random) {
        final StateFile file = new StateFile(folder.resolve("host-state.json"));
        SavedState state = file.read(SavedState.class);
        if (state == null) {
            state = new SavedState();
        } else if (isMissing(state.installation) || isMissing(state.client)) {
            System.err.println("the host's file lacks an id of the player, who gets a new one");
        }
        state.file = file;
        if (isMissing(state.installation)) state.installation = makeId(random);
        if (isMissing(state.client)) state.client = makeId(random);
        state.save();
        return state;
    }

    private static boolean isMissing(String id) { return id == null || id.isEmpty(); }

    private static String makeId(Random random) {
        return String.format("%016x", random.nextLong());
    }

    String installation() { return installation; }

    /** The player's id among all that chat. */
    String client() { return client; }

    synchronized boolean isLoggedIn() { return loggedIn; }

    synchronized void setLoggedIn(boolean value) {
        loggedIn = value;
        save();
    }

    /** Bills that are paid, but whose goods the game has not stored yet. */
    synchronized List<Integer> unreportedBills() { return List.copyOf(unreportedBills); }

    /** False when it is among them. */
    synchronized boolean addUnreportedBill(int bill) {
        if (unreportedBills.contains(bill)) return false;
        unreportedBills.add(bill);
        save();
        return true;
    }

    synchronized void removeUnreportedBill(int bill) {
        unreportedBills.remove(Integer.valueOf(bill));
        save();
    }

    synchronized void save() { file.write(this); }
}
