package quorva.host;

import com.google.gson.Gson;
import com.p2p.chat.core.ChatRoomKodo;
import com.zok.pvp.core.PVPKodo;
import java.util.ArrayList;
import java.util.List;
import java.util.Queue;
import java.util.concurrent.ConcurrentLinkedQueue;
import java.util.function.Supplier;

/**
 * The game's connection to the rooms: asks for it, answers as late as a network would, and brings
 * what others do. Everything but the ids happens on the host's thread.
 */
public final class ChatService {
    /** Those that several games share, in a test. The host's opponent stays in its own. */
    static RoomService sharedRooms;

    /** The way to the rooms. Has a request done there, and gives the game the answer, later. */
    interface Connection {
        void send(Host host, Supplier<Runnable> request);
    }

    /** That of a test; or else the service's own. */
    static Connection testedConnection;

    private static final int SUCCESS = -1;
    private static final int FAILURE = 1;

    // Seconds. Even with a long delay the rooms answer before the game asks them again.
    private static final double SLOWEST_ANSWER = 0.5;
    private static final double BETWEEN_NEWS = 0.1;
    private static final int SHORT_ID_LENGTH = 6;

    private final Host host;
    private final RoomService rooms;
    private final Opponent opponent;
    private final Queue<Supplier<Runnable>> requests = new ConcurrentLinkedQueue<>();

    ChatService(Host host) {
        this.host = host;
        final RoomServer own = new RoomServer();
        rooms = sharedRooms == null ? own : sharedRooms;
        opponent = new Opponent(host, own);
    }

    void open() {
        host.timeline.in(host.settings.seconds("delay"), () -> {
            opponent.everySecond();
            bringNews();
            ChatRoomKodo.onInit(SUCCESS);
        });
    }

    public String player() { return host.saved.client(); }

    // --- rooms

    public void joinRoom(String id, int capacity) {
        answer(() -> {
            opponent.expectPlayer(id);
            final boolean isIn = rooms.enterMatch(player(), id, capacity);
            return () -> ChatRoomKodo.onJoinRoom(isIn ? id : null, isIn ? SUCCESS : FAILURE);
        });
    }

    public void joinAutoAddRoom(String name, int capacity) {
        answer(() -> {
            if (host.settings.is("chat", "failed")) {
                return () -> ChatRoomKodo.onJoinAutoAddRoom(null, FAILURE);
            }
            opponent.chatIn(name, capacity);
            final String id = rooms.enterChat(player(), name, capacity);
            return () -> ChatRoomKodo.onJoinAutoAddRoom(id, SUCCESS);
        });
    }

    /** Those in which somebody else waits alone. The pattern ends in a star. */
    public void findRooms(String pattern) {
        record Found(String roomId, int num) {}
        final String prefix = pattern.substring(0, pattern.indexOf('*'));
        answer(() -> {
            opponent.beFound(prefix);
            final List<Found> found = new ArrayList<>();
            for (String id : rooms.findWaiting(player(), prefix)) found.add(new Found(id, 1));
            return () -> ChatRoomKodo.onGetRoomInfoByPrefix(new Gson().toJson(found), SUCCESS);
        });
    }

    public void listUsers(String roomId) {
        answer(() -> {
            // Only who waits there asks, every second.
            rooms.stay(player());
            final String users = new Gson().toJson(rooms.usersOf(roomId));
            return () -> ChatRoomKodo.onGetUserList(users, SUCCESS);
        });
    }

    public void countUsers(String roomId) {
        answer(() -> {
            final int count = rooms.usersOf(roomId).size();
            return () -> ChatRoomKodo.onGetUserCount(roomId, count, SUCCESS);
        });
    }

    // --- talking

    public void talk(String roomId, String content) {
        answer(() -> {
            rooms.say(player(), roomId, content);
            return () -> {}; // everybody in the room hears it
        });
    }

    /** The last ones, oldest first. */
    public void listLines(String roomId, int count) {
        record Said(String roomId, String clientId, String content, long time, boolean isMe) {}
        answer(() -> {
            final List<Said> last = new ArrayList<>();
            for (Room.Line line : rooms.linesOf(roomId, count)) {
                last.add(new Said(roomId, line.client(), line.content(), line.milliseconds(),
                    line.client().equals(player())));
            }
            return () -> ChatRoomKodo.onGetTalkHistories(new Gson().toJson(last), SUCCESS);
        });
    }

    // --- cloud data

    public void setCloudData(String key, String value, int lifetime) {
        answer(() -> {
            rooms.write(player(), key, value, lifetime);
            return () -> PVPKodo.onSetCloudData(key, value, lifetime, SUCCESS);
        });
    }

    public void getCloudData(String key) {
        answer(() -> {
            final String value = rooms.read(key);
            return () -> PVPKodo.onGetCloudData(key, value, value != null ? SUCCESS : FAILURE);
        });
    }

    /** Friends find a player's own room by his short id. */
    public void getShortId(String client) {
        answer(() -> {
            final boolean known = rooms.knows(client);
            final String shortId = known ? client.substring(0, SHORT_ID_LENGTH) : null;
            return () -> PVPKodo.onGetSimpleId(client, shortId, known ? SUCCESS : FAILURE);
        });
    }

    // --- what happens by itself

    private void bringNews() {
        host.timeline.in(BETWEEN_NEWS, this::bringNews);
        for (RoomService.News news : rooms.listen(player(), host.timeline.milliseconds())) {
            if (host.is("network", "off")) continue;
            final Room.Line line = news.line();
            if (line == null) {
                ChatRoomKodo.onLeaveRoom(news.room(), SUCCESS);
            } else {
                ChatRoomKodo.onTalking(news.room(), line.client(), line.client().equals(player()),
                    line.content(), String.valueOf(line.milliseconds()), SUCCESS);
            }
        }
    }

    private void answer(Supplier<Runnable> request) {
        if (testedConnection == null) {
            sendInOrder(request);
        } else {
            testedConnection.send(host, request);
        }
    }

    /** Sends answers in the order of their requests, even when the delay changes meanwhile. */
    private void sendInOrder(Supplier<Runnable> request) {
        requests.add(request);
        host.timeline.in(Math.min(host.settings.seconds("delay"), SLOWEST_ANSWER), () -> {
            final Supplier<Runnable> next = requests.remove();
            if (host.is("network", "on")) next.get().run();
        });
    }
}
