package quorva.host;

import java.io.IOException;
import java.io.PrintWriter;
import java.nio.file.Files;
import java.nio.file.Path;
import java.util.Arrays;
import java.util.stream.Collectors;

/** Writes down every call of the game, a line each, in a file that begins anew with each start. */
final class CallLog {
    private static final String FILE = "host-calls.txt";

    private final PrintWriter writer;

    CallLog(Path folder) throws IOException {
        writer = new PrintWriter(Files.newBufferedWriter(folder.resolve(FILE)), true);
    }

    void add(String method, Object... arguments) {
        writer.println(method
            + Arrays.stream(arguments)
                  .map(argument
                      -> argument instanceof String ? '"' + (String) argument + '"'
                                                    : String.valueOf(argument))
                  .collect(Collectors.joining(", ", "(", ")")));
    }
}
