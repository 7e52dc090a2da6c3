package quorva.host;

import com.google.gson.JsonArray;
import com.google.gson.JsonElement;
import com.google.gson.JsonObject;
import com.google.gson.JsonParseException;
import com.google.gson.JsonParser;
import java.io.IOException;
import java.nio.file.Files;
import java.nio.file.Path;
import java.nio.file.StandardOpenOption;
import java.util.Map;
import java.util.function.Function;
import quorva.host.WebServer.Form;

/** What the game asks of its backend in play: cloud saves, codes, the country, and statistics. */
final class GameServices {
    private static final int DONE = 1;
    private static final int DENIED = 0;
    private static final int KNOWN_ALREADY = -1003;
    private static final int REDEEMED = 200;

    private final WebState state;
    private final Settings settings;
    private final Path statistics;

    GameServices(WebState state, Settings settings, Path folder) {
        this.state = state;
        this.settings = settings;
        statistics = folder.resolve("host-statistics.txt");
    }

    /** By their paths. */
    Map<String, Function<Form, JsonElement>> operations() {
        return Map.of("json/", this::locate, "api/gamefile/getTimeRange", this::getTimeRange,
            "api/Index/setUserInfo", this::register, "api/Index/setUserData", this::store,
            "api/Index/getUserData", this::fetch, "api/Redcode/authRedCode", this::redeem,
            "api/Dot/LevelCountUseLevelInfo", this::count);
    }

    private JsonElement locate(Form form) {
        final JsonObject place = new JsonObject();
        place.addProperty("countryCode", "DE");
        return place;
    }

    /** Within it, the title would open a web page. */
    private JsonElement getTimeRange(Form form) { return reply(DENIED, ""); }

    private JsonElement register(Form form) {
        if (form.get("uid").isEmpty()) return reply(DENIED, "no user");
        if (!state.accounts.add(form.get("uid"))) return reply(KNOWN_ALREADY, "known already");
        state.save();
        return reply(DONE, "");
    }

    private JsonElement store(Form form) {
        if (form.get("uid").isEmpty()) return reply(DENIED, "no user");
        if (!isObject(form.get("udata"))) return reply(DENIED, "no record");
        state.cloudSaves.put(form.get("uid"), form.get("udata"));
        state.save();
        return reply(DONE, "");
    }

    private JsonElement fetch(Form form) {
        final String record = state.cloudSaves.get(form.get("uid"));
        final JsonObject reply = reply(DONE, "");
        if (record != null && isObject(record)) reply.add("data", JsonParser.parseString(record));
        return reply;
    }

    private JsonElement redeem(Form form) {
        final String code = form.get("redcode");
        final String rewards = settings.rewardsOfCode(code);
        if (rewards == null) return reply(DENIED, "no such code");
        if (!state.usedCodes.add(code)) return reply(DENIED, "the code was used");
        state.save();

        final JsonArray list = new JsonArray();
        for (String reward : rewards.split(",")) {
            final JsonObject goods = new JsonObject();
            goods.addProperty("goods_id", reward.split(":")[0]);
            goods.addProperty("goods_num", reward.split(":")[1]);
            list.add(goods);
        }
        final JsonObject reply = reply(REDEEMED, "");
        reply.add("data", list);
        return reply;
    }

    /** A line for each report. */
    private JsonElement count(Form form) {
        try {
            Files.writeString(statistics, form.get("levelInfo") + "\n", StandardOpenOption.CREATE,
                StandardOpenOption.APPEND);
            return reply(DONE, "");
        } catch (IOException fault) {
            return reply(DENIED, "cannot write");
        }
    }

    private static boolean isObject(String text) {
        try {
            return JsonParser.parseString(text).isJsonObject();
        } catch (JsonParseException noJson) {
            return false;
        }
    }

    private static JsonObject reply(int status, String error) {
        final JsonObject reply = new JsonObject();
        reply.addProperty("status", status);
        reply.addProperty("error", error);
        return reply;
    }
}
