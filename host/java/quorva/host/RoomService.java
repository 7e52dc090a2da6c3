package quorva.host;

import java.io.Serializable;
import java.util.List;

/**
 * Where players meet: rooms to chat in, rooms for live matches, and texts that everybody sees. Each
 * player is a client with an id of his own. Times are in milliseconds.
 */
interface RoomService {
    /** Something was said in a room, or, without a line, the client is out of it. */
    record News(String room, Room.Line line) implements Serializable {}

    /** False when it is full. A client is in one room for a match, so he leaves the former. */
    boolean enterMatch(String client, String room, int capacity);

    /** After half a minute without this, or a word of how he is doing, he is out of that room. */
    void stay(String client);

    /** Returns the id of the first room of that name that has a place left. */
    String enterChat(String client, String name, int capacity);

    /** The rooms whose ids begin so, and in which somebody else waits alone. */
    List<String> findWaiting(String client, String prefix);

    List<String> usersOf(String room);

    /** Whoever is in the room hears it, the speaker too. Others cannot speak there. */
    void say(String client, String room, String content);

    /** The last ones, oldest first. */
    List<Room.Line> linesOf(String room, int count);

    /** An empty text clears the key. Under his own id a client tells how he is doing. */
    void write(String client, String key, String text, long lifetime);

    /** Null when there is nothing, or no longer. */
    String read(String key);

    boolean knows(String client);

    /**
     * What has happened since the last time. The service goes by the time of whoever listens, so a
     * client does that all the while.
     */
    List<News> listen(String client, long time);
}
