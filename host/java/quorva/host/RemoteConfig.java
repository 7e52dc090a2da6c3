package quorva.host;

import com.google.gson.JsonElement;
import com.google.gson.JsonObject;
import com.google.gson.JsonParser;
import com.google.gson.JsonPrimitive;
import java.io.IOException;
import java.nio.file.Files;
import java.nio.file.Path;

/** Values that the publisher can change without a new version. Here they come with the assets. */
public final class RemoteConfig {
    private JsonElement values = new JsonObject();

    RemoteConfig(Path assets) throws IOException {
        final Path file = assets.resolve("raw/default.json");
        if (!Files.exists(file)) return;
        values =
            JsonParser.parseString(Files.readString(file)).getAsJsonObject().get("remoteconfig");
    }

    public boolean truth(String key) {
        final JsonPrimitive value = find(key);
        return value != null && value.getAsBoolean();
    }

    public int number(String key) {
        final JsonPrimitive value = find(key);
        return value != null && value.isNumber() ? value.getAsInt() : 0;
    }

    public String text(String key) {
        final JsonPrimitive value = find(key);
        return value != null ? value.getAsString() : "";
    }

    /** Dots in the key go down into objects. */
    private JsonPrimitive find(String key) {
        JsonElement value = values;
        for (String name : key.split("\\.")) {
            if (value == null || !value.isJsonObject()) return null;
            value = value.getAsJsonObject().get(name);
        }
        return value != null && value.isJsonPrimitive() ? value.getAsJsonPrimitive() : null;
    }
}
