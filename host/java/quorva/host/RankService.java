package quorva.host;

import com.google.gson.JsonElement;
import com.google.gson.JsonObject;
import com.google.gson.JsonPrimitive;
import java.nio.charset.StandardCharsets;
import java.security.MessageDigest;
import java.security.NoSuchAlgorithmException;
import java.util.ArrayList;
import java.util.Comparator;
import java.util.HexFormat;
import java.util.List;
import java.util.Map;
import java.util.TreeMap;
import java.util.function.Function;
import quorva.host.WebServer.Form;

/** Rank lists and users' texts. Beside the player it knows the {@link Pilots}. */
final class RankService {
    private static final int DONE = 1;
    private static final int DENIED = 0;
    private static final int REFUSED = -1;
    private static final String RECORD_KEY = "UserData";

    private final WebState state;
    private final String key;

    RankService(WebState state, String key) {
        this.state = state;
        this.key = key;
    }

    /** By their paths. */
    Map<String, Function<Form, JsonElement>> operations() {
        return Map.of("User/myid", this::login, "Appdata/setRankList", signed(this::setScore),
            "Appdata/getRankRange", signed(this::getRange), "Appdata/deleteRankUser",
            signed(this::remove), "Appdata/commit", signed(this::setText), "Appdata/get",
            signed(this::getTexts));
    }

    private JsonElement login(Form form) {
        if (form.get("uuid").isBlank()) return reply(REFUSED, "no uuid", null);
        state.users.putIfAbsent(form.get("uuid"), String.valueOf(5001 + state.users.size()));
        state.save();
        return reply(DONE, "ok", new JsonPrimitive(state.users.get(form.get("uuid"))));
    }

    /** An operation that gives its data, or null, to those who are logged in and have the key. */
    private Function<Form, JsonElement> signed(Function<Form, JsonElement> operation) {
        return form -> {
            if (!state.users.containsKey(form.get("uuid"))) return reply(DENIED, "log in", null);
            final String token = md5(form.get("user_id") + key + form.get("app_id")
                + form.get("uuid") + form.get("stamp"));
            if (!token.equals(form.get("token"))) return reply(DENIED, "wrong token", null);
            return reply(DONE, "ok", operation.apply(form));
        };
    }

    private JsonElement setScore(Form form) {
        final double score = Double.parseDouble(form.get("score"));
        if (!Double.isFinite(score)) throw new IllegalArgumentException("no score");
        listOf(form).put(form.get("user_id"), score);
        state.save();
        return null;
    }

    /**
     * From "end" places below the user to "start" places above. The best come last: there the game
     * looks for opponents of a player who is stronger than all.
     */
    private JsonElement getRange(Form form) {
        final Map<String, Double> scores = new TreeMap<>(listOf(form));
        scores.putAll(Pilots.tiers());
        final List<String> ranked = new ArrayList<>(scores.keySet());
        ranked.sort(Comparator.comparing(scores::get));

        final int own = ranked.indexOf(form.get("user_id"));
        final int above = Integer.parseInt(form.get("start"));
        final int below = Integer.parseInt(form.get("end"));
        final JsonObject range = new JsonObject();
        for (int place = 0; place < ranked.size(); ++place) {
            if (own - place > below || place - own > above) continue;
            range.addProperty(ranked.get(place), scores.get(ranked.get(place)));
        }
        return range;
    }

    private JsonElement remove(Form form) {
        listOf(form).remove(form.get("user_id"));
        state.save();
        return null;
    }

    private JsonElement setText(Form form) {
        state.texts.computeIfAbsent(form.get("rk"), name -> new TreeMap<>())
            .put(form.get("user_id"), form.get("rv"));
        state.save();
        return null;
    }

    private JsonElement getTexts(Form form) {
        final Map<String, String> stored = state.texts.getOrDefault(form.get("rk"), Map.of());
        final JsonObject texts = new JsonObject();
        for (String user : form.get("user_id").split(",")) {
            final String text = stored.getOrDefault(
                user, form.get("rk").equals(RECORD_KEY) ? Pilots.recordOf(user) : null);
            texts.add(user, text != null ? new JsonPrimitive(text) : new JsonPrimitive(false));
        }
        return texts;
    }

    /** Without the pilots, who are in every list. */
    private Map<String, Double> listOf(Form form) {
        final String name =
            String.join("/", form.get("rank_tag"), form.get("rank_type"), form.get("date"));
        return state.lists.computeIfAbsent(name, unknown -> new TreeMap<>());
    }

    private static JsonObject reply(int status, String message, JsonElement data) {
        final JsonObject reply = new JsonObject();
        reply.addProperty("status", status);
        reply.addProperty("msg", message);
        if (data != null) reply.add("data", data);
        return reply;
    }

    private static String md5(String text) {
        try {
            return HexFormat.of().formatHex(
                MessageDigest.getInstance("MD5").digest(text.getBytes(StandardCharsets.UTF_8)));
        } catch (NoSuchAlgorithmException everyJavaHasIt) {
            throw new IllegalStateException(everyJavaHasIt);
        }
    }
}
