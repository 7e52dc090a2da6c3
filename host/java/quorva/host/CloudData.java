package quorva.host;

import java.util.HashMap;
import java.util.Map;

/** Texts that all clients see, each for a time. */
final class CloudData {
    private record Entry(String value, long end) {}

    private final Map<String, Entry> entries = new HashMap<>();
    private final Timeline timeline;

    CloudData(Timeline timeline) { this.timeline = timeline; }

    /** An empty value clears the key. */
    void set(String key, String value, long lifetime) {
        if (value.isEmpty()) {
            entries.remove(key);
        } else {
            entries.put(key, new Entry(value, timeline.milliseconds() + lifetime));
        }
    }

    /** Null when there is nothing, or no longer. */
    String get(String key) {
        final Entry entry = entries.get(key);
        return entry != null && timeline.milliseconds() < entry.end ? entry.value : null;
    }
}
