package quorva.host;

import java.nio.file.Path;
import java.util.ArrayList;
import java.util.List;
import java.util.Map;
import java.util.Random;
import java.util.TreeMap;
import java.util.UUID;

/** What the host knows from run to run. */
final class SavedState {
    private transient StateFile file;

    // The game puts ids into the bodies of requests as they are: letters and digits only.
    private String installation;
    private String client;
    private boolean loggedIn;
    private final List<Integer> unreportedBills = new ArrayList<>();
    // By bill. What an older version has noted has none.
    private final Map<Integer, String> paymentNumbers = new TreeMap<>();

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

    /** Null when it has none. No other payment ever gets the same, whatever becomes of the file. */
    synchronized String paymentNumber(int bill) { return paymentNumbers.get(bill); }

    /** False when it is among them, or when the next run would not know of it. */
    synchronized boolean addUnreportedBill(int bill) {
        if (unreportedBills.contains(bill)) return false;
        unreportedBills.add(bill);
        paymentNumbers.put(bill, UUID.randomUUID().toString());
        if (save()) return true;
        removeUnreportedBill(bill);
        return false;
    }

    synchronized void removeUnreportedBill(int bill) {
        unreportedBills.remove(Integer.valueOf(bill));
        paymentNumbers.remove(bill);
        save();
    }

    /** False when the next run will find an older state. */
    synchronized boolean save() { return file.write(this); }
}
