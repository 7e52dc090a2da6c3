package quorva.host;

import java.io.IOException;
import java.nio.file.Files;
import java.nio.file.Path;

/** Starts the host without a game, so that the build sees which classes a start needs. */
final class Rehearsal {
    /** Takes a folder to save in, and that of the assets. */
    public static void main(String[] folders) throws IOException {
        Files.createDirectories(Path.of(folders[0]));
        // The second start reads what the first has saved.
        for (int start = 0; start < 2; ++start) {
            Host.start(folders[0], folders[1], false);
            Host.offeredSettings();
            Host.called("rehearsal", "text", 1);
            Host.stop();
        }
    }
}
