package quorva.host;

import com.google.gson.JsonElement;
import com.google.gson.JsonObject;
import com.google.gson.JsonParser;
import com.sun.net.httpserver.HttpExchange;
import com.sun.net.httpserver.HttpServer;
import java.io.IOException;
import java.io.InputStream;
import java.io.UncheckedIOException;
import java.math.BigInteger;
import java.net.InetSocketAddress;
import java.net.URLDecoder;
import java.nio.charset.StandardCharsets;
import java.nio.file.Files;
import java.nio.file.Path;
import java.util.HashMap;
import java.util.List;
import java.util.Map;
import java.util.concurrent.ExecutorService;
import java.util.concurrent.Executors;
import java.util.function.Function;

/**
 * Plays the game's remote services over real HTTP, on the loopback address and a free port. Every
 * program and web page of the machine can reach that, so the services answer only under a random
 * word, which the game alone is told. Without it there are just the {@link PublicPages}.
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
    private static final int LARGEST_BODY = 1 << 20;
    private static final String GARBAGE = "{\"status\":1,\"data\":{\"UD_\u00ff<html>Log in first";

    private final Settings settings;
    private final Path folder;
    private final String rankKey;
    private final Map<String, Function<Form, JsonElement>> operations = new HashMap<>();
    private final String word = makeWord() + "/";
    private final HttpServer server;
    // As many as there are requests, so that none waits for one that somebody has only begun.
    private final ExecutorService readers = Executors.newCachedThreadPool(WebServer::reader);

    WebServer(Settings settings, Path folder, Path assets) throws IOException {
        this.settings = settings;
        this.folder = folder;
        rankKey = readRankKey(assets);
        openServices();

        // Head and body of an answer are written apart, and the body must not wait for an echo.
        System.setProperty("sun.net.httpserver.nodelay", "true");
        // Who sends half a request is cut off, after a second and the time to the next look.
        System.setProperty("sun.net.httpserver.maxReqTime", "1");
        System.setProperty("sun.net.httpserver.timerMillis", "250");
        server = HttpServer.create(new InetSocketAddress("127.0.0.1", 0), 0);
        server.createContext("/", this::serve);
        server.setExecutor(readers);
        server.start();
    }

    void stop() {
        server.stop(0);
        readers.shutdown();
        // Whoever is still being answered saves first, and nobody after that.
        synchronized (this) { operations.clear(); }
    }

    /** By the names of the game's settings. */
    JsonObject addresses() {
        final JsonObject addresses = new JsonObject();
        for (String name : ADDRESSES) addresses.addProperty(name, addressOf(word));
        Site.addresses(addressOf("")).forEach(addresses::addProperty);
        return addresses;
    }

    String portraitOf(String name) { return addressOf(PublicPages.portraitOf(name)); }

    private String addressOf(String path) {
        return "http://127.0.0.1:" + server.getAddress().getPort() + "/" + path;
    }

    /** From where Java's own `SecureRandom` has it, too, which would slow down the start. */
    private static String makeWord() throws IOException {
        try (InputStream random = Files.newInputStream(Path.of("/dev/urandom"))) {
            return new BigInteger(1, random.readNBytes(16)).toString(36);
        }
    }

    private static Thread reader(Runnable work) {
        final Thread thread = new Thread(work, "web");
        thread.setDaemon(true);
        return thread;
    }

    /** The service shares it with those who ship the game. */
    private static String readRankKey(Path assets) throws IOException {
        final Path file = assets.resolve("settings.json");
        if (Files.notExists(file)) return "";
        final JsonElement key =
            JsonParser.parseString(Files.readString(file)).getAsJsonObject().get("rankKey");
        return key == null ? "" : key.getAsString();
    }

    /** With what they have stored. */
    private void openServices() {
        final WebState state = WebState.load(folder);
        operations.putAll(new RankService(state, rankKey).operations());
        operations.putAll(new GameServices(state, settings, folder).operations());
    }

    private void serve(HttpExchange exchange) throws IOException {
        try (exchange) {
            final String path = exchange.getRequestURI().getPath().substring(1);
            if (path.startsWith(word)) {
                callService(exchange, path.substring(word.length()));
            } else {
                showPage(exchange, path);
            }
        }
    }

    private void showPage(HttpExchange exchange, String path) throws IOException {
        if (!exchange.getRequestMethod().equals("GET")) {
            exchange.sendResponseHeaders(405, -1);
        } else if (!isOutOfOrder(exchange)) {
            final byte[] page = PublicPages.read(path);
            if (page == null) {
                send(exchange, 404, "no such page");
            } else {
                send(exchange, 200, page);
            }
        }
    }

    private void callService(HttpExchange exchange, String path) throws IOException {
        final byte[] body = exchange.getRequestBody().readNBytes(LARGEST_BODY + 1);
        if (isOutOfOrder(exchange)) return;
        if (body.length > LARGEST_BODY) {
            send(exchange, 413, "too long");
            return;
        }
        try {
            final String answer = answer(path, new String(body, StandardCharsets.UTF_8));
            if (answer == null) {
                send(exchange, 404, "no such service");
            } else {
                send(exchange, 200, answer);
            }
        } catch (IllegalArgumentException fault) {
            send(exchange, 400, "malformed request");
        } catch (UncheckedIOException fault) {
            send(exchange, 507, "cannot save");
        }
    }

    /** As the settings want it; then the request is dealt with. */
    private boolean isOutOfOrder(HttpExchange exchange) throws IOException {
        // Ending without an answer drops the connection.
        if (settings.is("network", "off")) return true;
        if (settings.is("services", "ok")) return false;
        if (settings.is("services", "failing")) {
            send(exchange, 503, "out of service");
        } else {
            send(exchange, 200, GARBAGE);
        }
        return true;
    }

    /** One at a time, so the services need no locks. Null when there is no such service. */
    private synchronized String answer(String path, String body) {
        final Function<Form, JsonElement> operation = operations.get(path);
        if (operation == null) return null;
        try {
            return operation.apply(readForm(body)).toString();
        } catch (UncheckedIOException fault) {
            // What has failed has changed nothing.
            openServices();
            throw fault;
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
