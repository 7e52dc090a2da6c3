package quorva.host;

import java.io.BufferedReader;
import java.io.IOException;
import java.io.ObjectInputStream;
import java.io.ObjectOutputStream;
import java.lang.reflect.Method;
import java.net.InetAddress;
import java.net.ServerSocket;
import java.net.Socket;
import java.nio.file.Files;
import java.nio.file.Path;
import java.util.Collections;
import java.util.Comparator;
import java.util.List;
import java.util.Map;
import java.util.TreeMap;
import java.util.concurrent.ExecutorCompletionService;
import java.util.concurrent.ExecutorService;
import java.util.concurrent.Executors;
import java.util.stream.Collectors;
import java.util.stream.Stream;

/**
 * Plays a script for several players, each with a game of his own. The games share the rooms, and
 * take turns: who is furthest behind plays on while the others wait. So a script ends alike on
 * every machine.
 */
public final class Duel {
    /** Begins a line that names those of the rooms' service; see `Habits`. */
    private static final String HABITS = "habits";

    private final String program;
    private final String assets;
    private final Path script;
    private final Path folder;

    /** They end with the program, whatever went wrong. */
    private final ExecutorService threads = Executors.newCachedThreadPool(work -> {
        final Thread thread = new Thread(work);
        thread.setDaemon(true);
        return thread;
    });
    private final ServerSocket door = new ServerSocket(0, 0, InetAddress.getLoopbackAddress());
    private final RoomServer rooms = new RoomServer();
    /** How far each client has come whose game has not ended. */
    private final Map<String, Long> times = new TreeMap<>();

    /**
     * Takes the program that plays scripts, its assets, the script, and a folder in which each
     * player gets one for his progress and his pictures.
     */
    public static void main(String[] arguments) throws Exception {
        System.exit(new Duel(arguments).play() ? 0 : 1);
    }

    private Duel(String[] arguments) throws IOException {
        program = arguments[0];
        assets = arguments[1];
        script = Path.of(arguments[2]);
        folder = Path.of(arguments[3]);
    }

    private boolean play() throws Exception {
        deleteOldFolder();
        final List<String> lines = Files.readAllLines(script);
        final List<String> players = lines.stream()
                                         .filter(line -> line.matches("[a-z]+ .*"))
                                         .map(line -> line.substring(0, line.indexOf(' ')))
                                         .filter(name -> !name.equals("all"))
                                         .distinct()
                                         .toList();
        for (String player : players) times.put(clientOf(player), 0L);

        threads.submit(this::admitGames);
        final var ends = new ExecutorCompletionService<String>(threads);
        for (String player : players) ends.submit(() -> play(player, lines));
        for (int playing = players.size(); playing > 0; --playing) {
            final String fault = ends.take().get();
            if (fault == null) continue;
            // The others could only miss him.
            System.out.println(fault);
            return false;
        }
        return true;
    }

    private void deleteOldFolder() throws IOException {
        if (Files.notExists(folder)) return;
        try (Stream<Path> old = Files.walk(folder)) {
            for (Path path : old.sorted(Comparator.reverseOrder()).toList()) Files.delete(path);
        }
    }

    // --- the games

    /** Returns null, or what the game has said last when the player's lines fail. */
    private String play(String player, List<String> lines) throws Exception {
        final Path own = folder.resolve(player);
        final Path save = Files.createDirectories(own.resolve("save"));
        new StateFile(save.resolve("host-state.json"))
            .write(Map.of("installation", player, "client", clientOf(player)));
        // Those of the others are left empty, so that a failure names the right one.
        final List<String> his =
            lines.stream()
                .map(line -> line.matches("(all|" + player + ") .*") ? line.split(" +", 2)[1] : "")
                .toList();
        final Path part = own.resolve(script.getFileName());
        Files.write(part, his.stream().map(line -> line.startsWith(HABITS) ? "" : line).toList());
        final String habits = his.stream()
                                  .filter(line -> line.startsWith(HABITS))
                                  .map(line -> line.substring(HABITS.length()))
                                  .collect(Collectors.joining());

        final var classes = Duel.class.getProtectionDomain().getCodeSource().getLocation();
        final ProcessBuilder game = new ProcessBuilder(program, "--assets", assets, "--script",
            part.toString(), "--shots", own.toString(), "--save", save.toString());
        game.environment().put("JAVA_TOOL_OPTIONS",
            "\"-javaagent:" + Path.of(classes.toURI()) + "=" + door.getLocalPort() + habits + "\"");
        final Process process = game.redirectErrorStream(true).start();
        String last = "";
        try (BufferedReader log = process.inputReader()) {
            for (String line = log.readLine(); line != null; line = log.readLine()) {
                last = player + ": " + line;
                System.out.println(last);
            }
            return process.waitFor() == 0 ? null : last;
        } finally {
            leave(clientOf(player));
        }
    }

    /** So that six letters of a name are the short id, by which friends find his room. */
    private static String clientOf(String player) { return player + "1"; }

    private synchronized void leave(String client) {
        times.remove(client);
        notifyAll();
    }

    // --- the rooms

    /** One that is started again comes again. */
    private Void admitGames() throws IOException {
        while (true) {
            final Socket game = door.accept();
            game.setTcpNoDelay(true);
            threads.submit(() -> serve(game));
        }
    }

    private void serve(Socket game) {
        try (game; var answers = new ObjectOutputStream(game.getOutputStream());
             var questions = new ObjectInputStream(game.getInputStream())) {
            while (true) {
                final Object[] question = (Object[]) questions.readObject();
                answers.writeObject(answer((String) question[0], (Object[]) question[1]));
                answers.reset();
            }
        } catch (IOException ended) {
            // The game has, or it is started again.
        } catch (ReflectiveOperationException | InterruptedException mistake) {
            mistake.printStackTrace();
        }
    }

    private synchronized Object answer(String question, Object[] arguments)
        throws ReflectiveOperationException, InterruptedException {
        if (question.equals("listen")) awaitTurn((String) arguments[0], (Long) arguments[1]);
        for (Method method : RoomService.class.getMethods()) {
            if (method.getName().equals(question)) return method.invoke(rooms, arguments);
        }
        throw new NoSuchMethodException(question);
    }

    private void awaitTurn(String client, long time) throws InterruptedException {
        times.replace(client, time);
        notifyAll();
        while (times.containsKey(client) && !client.equals(furthestBehind())) wait();
    }

    /** The first by name of those who are. */
    private String furthestBehind() {
        return Collections.min(times.entrySet(), Map.Entry.comparingByValue()).getKey();
    }
}
