package quorva.host;

import com.google.gson.Gson;
import com.google.gson.JsonObject;
import com.zok.pvp.core.PVPKodo;
import java.util.HashMap;
import java.util.List;
import java.util.Map;
import java.util.Random;
import java.util.Set;
import java.util.function.Supplier;

/**
 * How a service of rooms may behave that does all that it has to. A script names these in a line
 * like "all habits late=1.5 refuse":
 *
 * <ul>
 *   <li>late=S, jitter=S: an answer takes so many seconds, or up to so many
 *   <li>reorder: answers overtake each other
 *   <li>double=0.3, lossy=0.1: such a part of them comes twice, or never
 *   <li>empty, null: a missing text is a success and "", or "null"
 *   <li>slowword=S: the word of a defeat is read so much later than the rest
 *   <li>refuse, silent: that word is refused, or its storing never answered
 *   <li>foreign: the records have no numbers, as if another game had written them
 * </ul>
 */
final class Habits implements ChatService.Connection {
    private static final Set<String> KNOWN = Set.of("late", "jitter", "reorder", "double", "lossy",
        "empty", "null", "slowword", "refuse", "silent", "foreign");
    private static final double USUAL_WAY = 0.3; // seconds
    private static final int FAILURE = 1;

    private final Map<String, Double> habits = new HashMap<>();
    private final Random random = new Random(1);
    private double lastAnswer;
    // The request that is being done is about the word of a defeat, and in vain.
    private boolean isAboutWord;
    private boolean isRefused;

    Habits(List<String> words) {
        for (String word : words) {
            final String[] parts = word.split("=");
            if (!KNOWN.contains(parts[0])) throw new IllegalArgumentException("no habit: " + word);
            habits.put(parts[0], parts.length > 1 ? Double.parseDouble(parts[1]) : 1);
        }
    }

    private boolean has(String habit) { return habits.containsKey(habit); }

    private double get(String habit) { return habits.getOrDefault(habit, 0.0); }

    // --- texts

    /** What is stored under that key; null when the service does not. */
    String store(String key, String text) {
        isAboutWord = key.contains("_lost_");
        isRefused = isAboutWord && (has("refuse") || has("silent"));
        if (isRefused) return null;
        if (!has("foreign") || !text.startsWith("{")) return text;
        final JsonObject record = new Gson().fromJson(text, JsonObject.class);
        for (String number : List.of("visit", "rivalsVisit", "beatenVisits")) record.remove(number);
        return record.toString();
    }

    String read(String key, String text) {
        isAboutWord = key.contains("_lost_");
        if (text != null) return text;
        return has("empty") ? "" : has("null") ? "null" : null;
    }

    // --- answers

    @Override
    public void send(Host host, Supplier<Runnable> request) {
        final double now = host.timeline.milliseconds() / 1000.0;
        double way = has("jitter") ? random.nextDouble() * get("jitter")
                                   : habits.getOrDefault("late", USUAL_WAY);
        if (!has("reorder")) way = Math.max(way, lastAnswer - now);
        lastAnswer = now + way;

        final double half = way / 2;
        host.timeline.in(half, () -> {
            if (host.is("network", "off")) return;
            isAboutWord = isRefused = false;
            final Runnable done = request.get();
            if (random.nextDouble() < get("lossy") || (isRefused && has("silent"))) return;
            final Runnable answer = isRefused ? ()
                -> PVPKodo.onSetCloudData(null, null, 0, FAILURE)
                : done;
            host.timeline.in(half + (isAboutWord ? get("slowword") : 0), answer);
            if (random.nextDouble() < get("double")) host.timeline.in(half + 1, answer);
        });
    }
}
