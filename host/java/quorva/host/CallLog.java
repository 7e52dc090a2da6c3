package quorva.host;

import java.io.IOException;
import java.io.OutputStream;
import java.io.PrintWriter;
import java.nio.charset.StandardCharsets;
import java.nio.file.Files;
import java.nio.file.Path;
import java.util.Arrays;
import java.util.stream.Collectors;

/** Writes down every call of the game, a line each, in a file that begins anew with each start. */
final class CallLog {
    private static final String FILE = "host-calls.txt";

    private final PrintWriter writer;
    private boolean missesLines;

    CallLog(Path folder) {
        writer = new PrintWriter(open(folder.resolve(FILE)), true, StandardCharsets.UTF_8);
    }

    private static OutputStream open(Path file) {
        try {
            return Files.newOutputStream(file);
        } catch (IOException fault) {
            System.err.println("the game's calls are not written down: " + fault);
            return OutputStream.nullOutputStream();
        }
    }

    void add(String method, Object... arguments) {
        writer.println(method
            + Arrays.stream(arguments)
                  .map(argument
                      -> argument instanceof String ? '"' + (String) argument + '"'
                                                    : String.valueOf(argument))
                  .collect(Collectors.joining(", ", "(", ")")));
        if (missesLines || !writer.checkError()) return;
        missesLines = true;
        System.err.println("the list of the game's calls misses some: the disk may be full");
    }
}
