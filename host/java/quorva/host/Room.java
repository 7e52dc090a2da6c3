package quorva.host;

import java.io.Serializable;
import java.util.ArrayList;
import java.util.List;

/** Clients that meet, and what they have said. */
final class Room {
    record Line(String client, String content, long milliseconds) implements Serializable {}

    final String id;
    final int capacity;
    final boolean isForMatches;
    final List<String> clients = new ArrayList<>();
    final List<Line> lines = new ArrayList<>();

    Room(String id, int capacity, boolean isForMatches) {
        this.id = id;
        this.capacity = capacity;
        this.isForMatches = isForMatches;
    }

    boolean holdsOnly(String client) { return clients.equals(List.of(client)); }
}
