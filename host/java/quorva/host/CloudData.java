package quorva.host;

import java.util.HashMap;
import java.util.Map;

/** Texts that all clients see, each for a time. */
final class CloudData {
    private record Entry(String value, long end) {}

    private final Map<String, Entry> entries = new HashMap<>();

    /** An empty value clears the key. */
    void set(String key, String value, long end) {
        if (value.isEmpty()) {
            entries.remove(key);
        } else {
            entries.put(key, new Entry(value, end));
        }
    }

    /** Null when there is nothing, or no longer. */
    String get(String key, long now) {
        final Entry entry = entries.get(key);
        return entry != null && now < entry.end ? entry.value : null;
    }
}
