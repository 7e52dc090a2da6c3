package quorva.host;

import java.io.IOException;
import java.io.ObjectInputStream;
import java.io.ObjectOutputStream;
import java.lang.reflect.InvocationHandler;
import java.lang.reflect.Method;
import java.lang.reflect.Proxy;
import java.net.InetAddress;
import java.net.Socket;

/** Inside a game that takes part in a `Duel`: its host asks for the rooms there. */
public final class Duelist implements InvocationHandler {
    private final ObjectOutputStream questions;
    private final ObjectInputStream answers;

    /** Comes before the game's start. */
    public static void premain(String port) throws IOException {
        endWithDuel();
        ChatService.sharedRooms =
            (RoomService) Proxy.newProxyInstance(RoomService.class.getClassLoader(),
                new Class<?>[] {RoomService.class}, new Duelist(Integer.parseInt(port)));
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

    private Duelist(int port) throws IOException {
        final Socket duel = new Socket(InetAddress.getLoopbackAddress(), port);
        duel.setTcpNoDelay(true);
        questions = new ObjectOutputStream(duel.getOutputStream());
        answers = new ObjectInputStream(duel.getInputStream());
    }

    @Override
    public Object invoke(Object rooms, Method method, Object[] arguments) throws Throwable {
        questions.writeObject(new Object[] {method.getName(), arguments});
        questions.reset();
        return answers.readObject();
    }
}
