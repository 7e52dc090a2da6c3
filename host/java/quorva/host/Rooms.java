package quorva.host;

import java.util.Collection;
import java.util.LinkedHashMap;
import java.util.Map;

/** All rooms. A client may chat in several, and be in one for a match. Empty rooms vanish. */
final class Rooms {
    private final Map<String, Room> rooms = new LinkedHashMap<>();

    Collection<Room> all() { return rooms.values(); }

    /** Null when there is none. */
    Room find(String id) { return rooms.get(id); }

    /** The room for a match that the client is in, or null. */
    Room matchOf(String client) {
        for (Room room : rooms.values()) {
            if (room.isForMatches && room.clients.contains(client)) return room;
        }
        return null;
    }

    /**
     * Leaves the client's former match, unless the new room is full. Who is in it already stays.
     */
    boolean enterMatch(String client, String id, int capacity) {
        final Room former = matchOf(client);
        if (former != null && former.id.equals(id)) return true;
        if (!enter(client, id, capacity, true)) return false;
        if (former != null) leave(client, former);
        return true;
    }

    /** The first room of that name that has a place left. */
    Room enterChat(String client, String name, int capacity) {
        for (int number = 1;; ++number) {
            final String id = name + "_" + number;
            if (enter(client, id, capacity, false)) return rooms.get(id);
        }
    }

    void leave(String client, Room room) {
        room.clients.remove(client);
        if (room.clients.isEmpty()) rooms.remove(room.id);
    }

    private boolean enter(String client, String id, int capacity, boolean isForMatches) {
        final Room room = rooms.computeIfAbsent(id, name -> new Room(name, capacity, isForMatches));
        if (room.clients.contains(client)) return true;
        final boolean isFull = room.clients.size() >= Math.max(1, room.capacity);
        return !isFull && room.clients.add(client);
    }
}
