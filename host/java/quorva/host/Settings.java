package quorva.host;

import java.io.IOException;
import java.io.InputStream;
import java.io.StringReader;
import java.nio.charset.StandardCharsets;
import java.nio.file.Files;
import java.nio.file.Path;
import java.util.Map;
import java.util.Properties;

/**
 * How the host's services behave. The player's folder has a file for it, which is read at the
 * start; commands change it while the game runs.
 */
final class Settings {
    private static final String FILE = "host-settings.properties";

    private static final String SECONDS = "\\d+(\\.\\d+)?";
    private static final Map<String, String> PATTERNS = Map.ofEntries(
        Map.entry("network", "on|off"), Map.entry("video", "ready|none"),
        Map.entry("videoResult", "ok|failed"), Map.entry("interstitial", "ready|none"),
        Map.entry("payResult", "ok|failed"), Map.entry("loginResult", "ok|failed"),
        Map.entry("delay", SECONDS), Map.entry("longDelay", SECONDS),
        Map.entry("opponent", "joining|waiting|absent"), Map.entry("strength", "even|weak|strong"),
        Map.entry("chat", "ok|failed"), Map.entry("notch", "no|yes"),
        Map.entry("services", "ok|failing|garbage"));
    private static final String CODE = "code.";
    private static final String REWARDS = "\\d+:\\d+(,\\d+:\\d+)*";

    private final Properties values = new Properties();

    Settings(Path folder) {
        final Path file = folder.resolve(FILE);
        final Properties own = new Properties();
        try (InputStream defaults = Settings.class.getResourceAsStream("/settings.properties")) {
            final byte[] text = defaults.readAllBytes();
            values.load(readerOf(text));
            if (Files.notExists(file)) StateFile.replace(file, text);
            own.load(readerOf(Files.readAllBytes(file)));
        } catch (IOException fault) {
            System.err.println("the host goes by its defaults: " + fault);
        }
        own.forEach((name, value) -> {
            if (change((String) name, (String) value)) return;
            System.err.println(file + ": cannot use " + name + " = " + value);
        });
    }

    /**
     * Whatever the player's editor made of his comments, the values are plain letters. A "u" behind
     * a backslash, as in a path, would have to begin a letter's number, or nothing could be read.
     */
    private static StringReader readerOf(byte[] text) {
        return new StringReader(
            new String(text, StandardCharsets.UTF_8).replaceAll("\\\\u(?!\\p{XDigit}{4})", "/u"));
    }

    boolean is(String name, String value) { return values.getProperty(name).equals(value); }

    double seconds(String name) { return Double.parseDouble(values.getProperty(name)); }

    /** Like "0:500,1:20"; null when there is no such code. */
    String rewardsOfCode(String code) { return values.getProperty(CODE + code); }

    /** False when there is no such setting or value. */
    boolean change(String name, String value) {
        final boolean known =
            value.matches(name.startsWith(CODE) ? REWARDS : PATTERNS.getOrDefault(name, ""));
        if (known) values.setProperty(name, value);
        return known;
    }
}
