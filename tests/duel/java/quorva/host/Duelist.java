package quorva.host;

import java.io.IOException;
import java.io.ObjectInputStream;
import java.io.ObjectOutputStream;
import java.lang.reflect.InvocationHandler;
import java.lang.reflect.Method;
import java.lang.reflect.Proxy;
import java.net.InetAddress;
import java.net.Socket;
import java.util.List;

/** Inside a game that takes part in a `Duel`: its host asks for the rooms there. */
public final class Duelist implements InvocationHandler {
    private final ObjectOutputStream questions;
    private final ObjectInputStream answers;
    private final Habits habits;

    /** Comes before the game's start, with the duel's port and the habits of the service. */
    public static void premain(String arguments) throws IOException {
        endWithDuel();
        final List<String> words = List.of(arguments.split(" "));
        final Habits habits = new Habits(words.subList(1, words.size()));
        ChatService.testedConnection = habits;
        ChatService.sharedRooms = (RoomService) Proxy.newProxyInstance(
            RoomService.class.getClassLoader(), new Class<?>[] {RoomService.class},
            new Duelist(Integer.parseInt(words.get(0)), habits));
    }

    /** Even when the duel is killed while the game hangs. Nothing is ever written there. */
    private static void endWithDuel() {
        final Thread watch = new Thread(() -> {
            try {
                System.in.read();
            } catch (IOException fault) {
                // That is its end, too.
            }
            Runtime.getRuntime().halt(1);
        });
        watch.setDaemon(true);
        watch.start();
    }

    private Duelist(int port, Habits habits) throws IOException {
        this.habits = habits;
        final Socket duel = new Socket(InetAddress.getLoopbackAddress(), port);
        duel.setTcpNoDelay(true);
        questions = new ObjectOutputStream(duel.getOutputStream());
        answers = new ObjectInputStream(duel.getInputStream());
    }

    @Override
    public Object invoke(Object rooms, Method method, Object[] arguments) throws Throwable {
        final String question = method.getName();
        if (question.equals("write")) {
            arguments[2] = habits.store((String) arguments[1], (String) arguments[2]);
            if (arguments[2] == null) return null;
        }
        questions.writeObject(new Object[] {question, arguments});
        questions.reset();
        final Object answer = answers.readObject();
        return question.equals("read") ? habits.read((String) arguments[0], (String) answer)
                                       : answer;
    }
}
