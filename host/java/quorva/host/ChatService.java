package quorva.host;

import com.google.gson.Gson;
import com.p2p.chat.core.ChatRoomKodo;
import com.zok.pvp.core.PVPKodo;
import java.util.ArrayList;
import java.util.List;
import java.util.Queue;
import java.util.concurrent.ConcurrentLinkedQueue;

/**
 * Chat rooms, rooms for live matches, and the cloud data of their players. There are two clients:
 * the player and `Opponent`.
 *
 * <p>Everything but the ids happens on the host's thread.
 */
public final class ChatService {
    private static final int SUCCESS = -1;
    private static final int FAILURE = 1;

    // Seconds. The game asks every second and hears only the answer to its newest request.
    private static final double SLOWEST_ANSWER = 0.5;
    private static final int SHORT_ID_LENGTH = 6;
    // Milliseconds.
    private static final long SILENCE_OF_THE_GONE = 30_000;

    final Host host;
    final Rooms rooms = new Rooms();
    final CloudData cloud;
    private final Opponent opponent;
    private final Queue<Runnable> requests = new ConcurrentLinkedQueue<>();
    private long silentSince;

    ChatService(Host host) {
        this.host = host;
        cloud = new CloudData(host.timeline);
        opponent = new Opponent(this);
    }

    void open() {
        host.timeline.in(host.settings.seconds("delay"), () -> {
            opponent.goHome();
            everySecond();
            ChatRoomKodo.onInit(SUCCESS);
        });
    }

    public String player() { return host.saved.client(); }

    // --- rooms

    public void joinRoom(String id, int capacity) {
        answer(() -> {
            final Room former = rooms.matchOf(player());
            opponent.expectPlayer(id);
            if (!rooms.enterMatch(player(), id, capacity)) {
                ChatRoomKodo.onJoinRoom(null, FAILURE);
                return;
            }
            silentSince = host.timeline.milliseconds();
            if (former != null && !former.id.equals(id))
                ChatRoomKodo.onLeaveRoom(former.id, SUCCESS);
            ChatRoomKodo.onJoinRoom(id, SUCCESS);
        });
    }

    public void joinAutoAddRoom(String name, int capacity) {
        answer(() -> {
            if (host.settings.is("chat", "failed")) {
                ChatRoomKodo.onJoinAutoAddRoom(null, FAILURE);
                return;
            }
            opponent.chatIn(name, capacity);
            ChatRoomKodo.onJoinAutoAddRoom(rooms.enterChat(player(), name, capacity).id, SUCCESS);
        });
    }

    /** Those in which somebody else waits alone. The pattern ends in a star. */
    public void findRooms(String pattern) {
        record Found(String roomId, int num) {}
        final String prefix = pattern.substring(0, pattern.indexOf('*'));
        answer(() -> {
            opponent.beFound(prefix);
            final List<Found> found = new ArrayList<>();
            for (Room room : rooms.all()) {
                final boolean waiting = room.clients.size() == 1 && !room.holdsOnly(player());
                if (waiting && room.id.startsWith(prefix)) found.add(new Found(room.id, 1));
            }
            ChatRoomKodo.onGetRoomInfoByPrefix(new Gson().toJson(found), SUCCESS);
        });
    }

    public void listUsers(String roomId) {
        answer(() -> ChatRoomKodo.onGetUserList(new Gson().toJson(usersOf(roomId)), SUCCESS));
    }

    public void countUsers(String roomId) {
        answer(() -> ChatRoomKodo.onGetUserCount(roomId, usersOf(roomId).size(), SUCCESS));
    }

    private List<String> usersOf(String roomId) {
        final Room room = rooms.find(roomId);
        return room == null ? List.of() : room.clients;
    }

    // --- talking

    public void talk(String roomId, String content) {
        answer(() -> say(player(), roomId, content));
    }

    /** Whoever is in the room hears it, the speaker too. */
    void say(String client, String roomId, String content) {
        if (!usersOf(roomId).contains(client)) return;
        final var line = new Room.Line(client, content, host.timeline.milliseconds());
        rooms.find(roomId).lines.add(line);
        if (!usersOf(roomId).contains(player())) return;
        ChatRoomKodo.onTalking(roomId, client, client.equals(player()), content,
            String.valueOf(line.milliseconds()), SUCCESS);
    }

    /** The last ones, oldest first. */
    public void listLines(String roomId, int count) {
        record Said(String roomId, String clientId, String content, long time, boolean isMe) {}
        answer(() -> {
            final Room room = rooms.find(roomId);
            final List<Room.Line> lines = room == null ? List.of() : room.lines;
            final List<Said> last = new ArrayList<>();
            for (Room.Line line : lines.subList(Math.max(0, lines.size() - count), lines.size())) {
                last.add(new Said(roomId, line.client(), line.content(), line.milliseconds(),
                    line.client().equals(player())));
            }
            ChatRoomKodo.onGetTalkHistories(new Gson().toJson(last), SUCCESS);
        });
    }

    // --- cloud data

    public void setCloudData(String key, String value, int lifetime) {
        answer(() -> {
            final boolean staysCleared = value.isEmpty() && cloud.get(key) == null;
            if (key.equals(player()) && !staysCleared) silentSince = host.timeline.milliseconds();
            cloud.set(key, value, lifetime);
            PVPKodo.onSetCloudData(key, value, lifetime, SUCCESS);
        });
    }

    public void getCloudData(String key) {
        answer(() -> {
            final String value = cloud.get(key);
            PVPKodo.onGetCloudData(key, value, value != null ? SUCCESS : FAILURE);
        });
    }

    /** Friends find a player's own room by his short id. */
    public void getShortId(String client) {
        answer(() -> {
            final boolean known = client.equals(player()) || client.equals(Opponent.CLIENT);
            final String shortId = known ? client.substring(0, SHORT_ID_LENGTH) : null;
            PVPKodo.onGetSimpleId(client, shortId, known ? SUCCESS : FAILURE);
        });
    }

    // --- what happens by itself

    private void everySecond() {
        host.timeline.in(1, this::everySecond);
        takeOutTheGone();
        opponent.everySecond();
    }

    /**
     * Nobody says that he leaves. A player who does has cleared his record or stops writing it. But
     * he also clears it when a match begins, and writes nothing while he waits for somebody.
     */
    private void takeOutTheGone() {
        final Room room = rooms.matchOf(player());
        if (room == null) return;
        final boolean silent = cloud.get(player()) == null || opponent.isPlaying();
        if (!silent || host.timeline.milliseconds() - silentSince < SILENCE_OF_THE_GONE) return;
        rooms.leave(player(), room);
        ChatRoomKodo.onLeaveRoom(room.id, SUCCESS);
    }

    /** Sends answers in the order of their requests, even when the delay changes meanwhile. */
    private void answer(Runnable request) {
        requests.add(request);
        host.timeline.in(Math.min(host.settings.seconds("delay"), SLOWEST_ANSWER),
            () -> requests.remove().run());
    }
}
