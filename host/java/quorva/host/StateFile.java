package quorva.host;

import com.google.gson.Gson;
import com.google.gson.JsonParseException;
import java.io.IOException;
import java.nio.charset.CharacterCodingException;
import java.nio.file.Files;
import java.nio.file.Path;
import java.nio.file.StandardCopyOption;

/** Keeps the fields of an object from run to run, as JSON. */
record StateFile(Path file) {
    /** Null when there is none. A damaged file is set aside: the game needs the host anyway. */
    <T> T read(Class<T> type) throws IOException {
        if (Files.notExists(file)) return null;
        try {
            return new Gson().fromJson(Files.readString(file), type);
        } catch (JsonParseException | CharacterCodingException damage) {
            final Path aside = beside(".damaged");
            Files.move(file, aside, StandardCopyOption.REPLACE_EXISTING);
            System.err.println(file + " is damaged and was set aside as " + aside);
            return null;
        }
    }

    /** Writes aside and renames, so that a kill leaves the old file or the new one. */
    void write(Object state) {
        final Path aside = beside(".new");
        try {
            Files.writeString(aside, new Gson().toJson(state));
            Files.move(aside, file, StandardCopyOption.ATOMIC_MOVE);
        } catch (IOException fault) {
            System.err.println("the host cannot save: " + fault);
        }
    }

    private Path beside(String ending) { return file.resolveSibling(file.getFileName() + ending); }
}
