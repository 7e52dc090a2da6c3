package quorva.host;

import java.util.ArrayList;
import java.util.List;
import java.util.Map;
import java.util.TreeMap;

/** The rules of the rooms, for any number of clients. */
final class RoomServer implements RoomService {
    // Milliseconds.
    private static final long SILENCE_OF_THE_GONE = 30_000;

    private static final class Client {
        final List<News> news = new ArrayList<>();
        long lastSign;
    }

    final Rooms rooms = new Rooms();
    private final CloudData texts = new CloudData();
    private final Map<String, Client> clients = new TreeMap<>();
    private long now;

    @Override
    public boolean enterMatch(String client, String id, int capacity) {
        final Room former = rooms.matchOf(client);
        if (!rooms.enterMatch(client, id, capacity)) return false;
        if (former != null && !former.id.equals(id)) tell(client, new News(former.id, null));
        stay(client);
        return true;
    }

    @Override
    public String enterChat(String client, String name, int capacity) {
        return rooms.enterChat(client, name, capacity).id;
    }

    @Override
    public List<String> findWaiting(String client, String prefix) {
        final List<String> found = new ArrayList<>();
        for (Room room : rooms.all()) {
            final boolean waits = room.clients.size() == 1 && !room.holdsOnly(client);
            if (waits && room.id.startsWith(prefix)) found.add(room.id);
        }
        return found;
    }

    @Override
    public void stay(String client) {
        clientOf(client).lastSign = now;
    }

    @Override
    public List<String> usersOf(String id) {
        final Room room = rooms.find(id);
        return room == null ? List.of() : List.copyOf(room.clients);
    }

    @Override
    public void say(String client, String id, String content) {
        final List<String> users = usersOf(id);
        if (!users.contains(client)) return;
        final var line = new Room.Line(client, content, now);
        rooms.find(id).lines.add(line);
        for (String user : users) tell(user, new News(id, line));
    }

    @Override
    public List<Room.Line> linesOf(String id, int count) {
        final Room room = rooms.find(id);
        final List<Room.Line> lines = room == null ? List.of() : room.lines;
        return List.copyOf(lines.subList(Math.max(0, lines.size() - count), lines.size()));
    }

    @Override
    public void write(String client, String key, String text, long lifetime) {
        final boolean staysCleared = text.isEmpty() && read(key) == null;
        if (key.equals(client) && !staysCleared) stay(client);
        texts.set(key, text, now + lifetime);
    }

    @Override
    public String read(String key) {
        return texts.get(key, now);
    }

    @Override
    public boolean knows(String client) {
        return clients.containsKey(client);
    }

    @Override
    public List<News> listen(String client, long time) {
        now = time;
        takeOutTheGone();
        final List<News> unheard = clientOf(client).news;
        final List<News> news = List.copyOf(unheard);
        unheard.clear();
        return news;
    }

    /** Nobody says that he leaves a match, or the room in which he waited for one. */
    private void takeOutTheGone() {
        for (String client : clients.keySet()) {
            final Room room = rooms.matchOf(client);
            if (room == null || now - clientOf(client).lastSign < SILENCE_OF_THE_GONE) continue;
            rooms.leave(client, room);
            tell(client, new News(room.id, null));
        }
    }

    private void tell(String client, News news) { clientOf(client).news.add(news); }

    private Client clientOf(String id) { return clients.computeIfAbsent(id, name -> new Client()); }
}
