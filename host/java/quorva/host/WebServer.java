package quorva.host;

import com.google.gson.JsonElement;
import com.google.gson.JsonObject;
import com.google.gson.JsonParser;
import com.sun.net.httpserver.HttpExchange;
import com.sun.net.httpserver.HttpServer;
import java.io.IOException;
import java.net.InetSocketAddress;
import java.net.URLDecoder;
import java.nio.charset.StandardCharsets;
import java.nio.file.Files;
import java.nio.file.Path;
import java.util.HashMap;
import java.util.List;
import java.util.Map;
import java.util.function.Function;

/**
 * Plays the game's remote services over real HTTP, on the loopback address and a free port. One
 * thread answers all requests, so the services need no locks.
 */
final class WebServer {
    /** The fields of a request. */
    record Form(Map<String, String> fields) {
        /** Empty when it is missing. */
        String get(String name) { return fields.getOrDefault(name, ""); }
    }

    // The game's settings that name a service.
    private static final List<String> ADDRESSES = List.of("rankService", "gameServices",
        "cloudService", "geolocationService", "challengeService", "promotionService",
        "statisticsService");
    private static final String PORTRAITS = "portraits/";
    private static final String GARBAGE = "{\"status\":1,\"data\":{\"UD_\u00ff<html>Log in first";

    private final Settings settings;
    private final Map<String, Function<Form, JsonElement>> operations = new HashMap<>();
    private final HttpServer server;

    WebServer(Settings settings, Path folder, Path assets) throws IOException {
        this.settings = settings;
        final WebState state = WebState.load(folder);
        operations.putAll(new RankService(state, readRankKey(assets)).operations());
        operations.putAll(new GameServices(state, settings, folder).operations());

        // Head and body of an answer are written apart, and the body must not wait for an echo.
        System.setProperty("sun.net.httpserver.nodelay", "true");
        server = HttpServer.create(new InetSocketAddress("127.0.0.1", 0), 0);
        server.createContext("/", this::serve);
        server.start();
    }

    void stop() { server.stop(0); }

    /** By the names of the game's settings. */
    JsonObject addresses() {
        final JsonObject addresses = new JsonObject();
        for (String name : ADDRESSES) addresses.addProperty(name, address());
        Site.addresses(address()).forEach(addresses::addProperty);
        return addresses;
    }

    /** Each name has a picture of its own. */
    String portraitOf(String name) { return address() + PORTRAITS + name + ".png"; }

    private String address() { return "http://127.0.0.1:" + server.getAddress().getPort() + "/"; }

    /** The service shares it with those who ship the game. */
    private static String readRankKey(Path assets) throws IOException {
        final Path file = assets.resolve("settings.json");
        if (Files.notExists(file)) return "";
        final JsonElement key =
            JsonParser.parseString(Files.readString(file)).getAsJsonObject().get("rankKey");
        return key == null ? "" : key.getAsString();
    }

    private void serve(HttpExchange exchange) throws IOException {
        try (exchange) {
            final byte[] body = exchange.getRequestBody().readAllBytes();
            // Ending without an answer drops the connection.
            if (settings.is("network", "off")) return;
            if (settings.is("services", "failing")) {
                send(exchange, 503, "out of service");
            } else if (settings.is("services", "garbage")) {
                send(exchange, 200, GARBAGE);
            } else {
                answer(exchange, new String(body, StandardCharsets.UTF_8));
            }
        }
    }

    private void answer(HttpExchange exchange, String body) throws IOException {
        final String path = exchange.getRequestURI().getPath().substring(1);
        try {
            if (path.startsWith(PORTRAITS)) {
                send(exchange, 200, Portrait.paint(path.hashCode()));
            } else if (path.equals(Site.PATH)) {
                send(exchange, 200, Site.read());
            } else if (operations.containsKey(path)) {
                send(exchange, 200, operations.get(path).apply(readForm(body)).toString());
            } else {
                send(exchange, 404, "no such service");
            }
        } catch (IllegalArgumentException fault) {
            send(exchange, 400, "malformed request");
        }
    }

    private static Form readForm(String body) {
        final Map<String, String> fields = new HashMap<>();
        for (String field : body.split("&")) {
            final String[] sides = field.split("=", 2);
            if (sides.length < 2) continue;
            fields.put(sides[0], URLDecoder.decode(sides[1], StandardCharsets.UTF_8));
        }
        return new Form(fields);
    }

    private static void send(HttpExchange exchange, int code, String text) throws IOException {
        send(exchange, code, text.getBytes(StandardCharsets.UTF_8));
    }

    private static void send(HttpExchange exchange, int code, byte[] body) throws IOException {
        exchange.sendResponseHeaders(code, body.length);
        exchange.getResponseBody().write(body);
    }
}
