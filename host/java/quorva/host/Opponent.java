package quorva.host;

import com.google.gson.Gson;
import java.util.List;

/**
 * The second client. He sits in a room of his own, comes to the player or lets himself be found,
 * plays a match against him, and talks in the chat room.
 */
final class Opponent {
    // It begins with the short id, by which the player finds the room in which he is at home.
    static final String CLIENT = "pilot2client";
    private static final String HOME = "pilot2";

    private static final int PLAYERS = 2;
    private static final long DAY = 86_400_000; // milliseconds
    // Seconds.
    private static final int UNTIL_HE_COMES = 3;
    private static final int PATIENCE = 30;

    /** What the players of a match tell each other. */
    private static final class Progress {
        String id = "Pilot";
        int power = 5000;
        String country = "US";
        String picture = "";
        int score;
        int planeID;
        boolean isDie;
        int curWave; // 0 before the battle
        int curWaveUseTime; // seconds
        int lifeCount = 3;
        boolean isReady;
        // The number of this stay in a room, and of that of the player whom he has met there.
        long visit;
        long rivalsVisit;

        boolean isReadyFor(Progress rival) {
            return isReady && (visit == 0 || rivalsVisit == rival.visit);
        }
    }

    private record Stake(boolean isCoin, int cost) {}
    // Written once: he names it every second, and a script may skip a month.
    private static final String STAKE = new Gson().toJson(new Stake(true, 1000));
    private record Message(String userName, String userInfo, Object content) {}
    private record Challenge(int maxLevel, int power, boolean isCoin, int cost, String content) {}

    private static final String[] OLD_LINES = {
        "Who beats wave 9?", "I do, with two wingmen.", "Then come and show it!"};
    private static final String[] NEW_LINES = {"That last boss took all my shields.",
        "Keep moving, then they cannot aim.", "Good flight everybody!"};

    private final Host host;
    private final RoomServer server;
    private final Rooms rooms;
    private Progress progress = new Progress();
    private boolean playing;
    private int patience;
    private String chatRoom;
    private int linesSaid;

    Opponent(Host host, RoomServer server) {
        this.host = host;
        this.server = server;
        rooms = server.rooms;
    }

    // --- rooms

    private void goHome() {
        enter(HOME);
        nameStake();
    }

    private void nameStake() {
        server.write(CLIENT, HOME, STAKE, DAY);
    }

    /** The player looks for rooms whose ids begin with his stake. */
    void beFound(String prefix) {
        if (host.settings.is("opponent", "waiting")) {
            enter(prefix + CLIENT);
            patience = PATIENCE;
        } else if (!isWithPlayer()) {
            goHome();
        }
    }

    /** The player is about to enter a room. */
    void expectPlayer(String id) {
        if (server.usersOf(id).contains(CLIENT)) {
            beginAnew();
        } else {
            host.timeline.in(UNTIL_HE_COMES, () -> comeTo(id));
        }
    }

    private void comeTo(String id) {
        final boolean needed = server.usersOf(id).equals(List.of(player()));
        if (needed && !host.settings.is("opponent", "absent")) enter(id);
    }

    private void enter(String id) {
        beginAnew();
        server.enterMatch(CLIENT, id, PLAYERS);
    }

    private boolean isWithPlayer() {
        final Room match = rooms.matchOf(CLIENT);
        return match != null && match.clients.contains(player());
    }

    private String player() { return host.saved.client(); }

    // --- matches

    /** Goes on by itself from the first call on. Until then he is nowhere. */
    void everySecond() {
        host.timeline.in(1, this::everySecond);
        server.listen(CLIENT, host.timeline.milliseconds());
        server.stay(CLIENT);
        if (isWithPlayer()) {
            patience = 0;
            play();
        } else if (playing) {
            playing = false;
            progress.isDie = true;
            publish();
        } else if (server.usersOf(HOME).contains(CLIENT)) {
            nameStake(); // for he may wait there for longer than a day
        } else if (--patience < 0) {
            goHome();
        }
    }

    private void play() {
        final String told = server.read(player());
        // The player clears what he tells when the match begins.
        final Progress other = told == null ? null : new Gson().fromJson(told, Progress.class);
        if (other != null && !progress.isReadyFor(other)) {
            progress.isReady = true;
            progress.rivalsVisit = other.visit;
            progress.power = Math.max(1, other.power - 200 + host.random.nextInt(401));
        }
        playing |= other != null && other.isReadyFor(progress);
        if (playing && other != null && other.curWave >= 1 && !progress.isDie) fly();
        publish();
    }

    /** One second of the match. */
    private void fly() {
        progress.curWave = Math.max(1, progress.curWave);
        ++progress.curWaveUseTime;
        if (progress.curWaveUseTime >= secondsForWave()) {
            ++progress.curWave;
            progress.curWaveUseTime = 0;
        }
        final boolean mayBeHit = host.settings.is("strength", "even");
        if (!mayBeHit || progress.curWaveUseTime % 5 != 0 || host.random.nextInt(101) > 8) return;
        if (progress.lifeCount > 0) {
            --progress.lifeCount;
        } else {
            progress.isDie = true;
        }
    }

    /** A long lead ends the match, so the weak one loses and the strong one wins. */
    private int secondsForWave() {
        if (host.settings.is("strength", "weak")) return Integer.MAX_VALUE;
        if (host.settings.is("strength", "strong")) return 2;
        return (progress.curWave <= 3 ? 15 : 35) + host.random.nextInt(11);
    }

    private void beginAnew() {
        playing = false;
        progress = new Progress();
        progress.visit = host.timeline.milliseconds();
        progress.planeID = host.random.nextInt(Pilots.PLANES);
        publish();
    }

    private void publish() { server.write(CLIENT, CLIENT, new Gson().toJson(progress), DAY); }

    // --- talking

    /** The player is about to enter the chat room. */
    void chatIn(String name, int capacity) {
        if (chatRoom != null) return;
        final Room room = rooms.enterChat(CLIENT, name, capacity);
        chatRoom = room.id;
        long time = host.timeline.milliseconds() - 60_000L * OLD_LINES.length;
        for (String line : OLD_LINES) {
            room.lines.add(new Room.Line(CLIENT, messageOf(line), time));
            time += 50_000;
        }
        talkLater();
    }

    private void talkLater() {
        host.timeline.in(15 + host.random.nextInt(20), () -> {
            server.say(CLIENT, chatRoom, messageOf(nextContent()));
            talkLater();
        });
    }

    private Object nextContent() {
        final int number = linesSaid++;
        // Who accepts a challenge comes to his home, where he must be alone.
        if (number % 3 == 2 && server.usersOf(HOME).equals(List.of(CLIENT))) {
            return new Challenge(12, progress.power, true, 1000, "You PVP Event!");
        }
        return number % 3 == 1 ? "emoji_3" : NEW_LINES[number / 3 % NEW_LINES.length];
    }

    private static String messageOf(Object content) {
        return new Gson().toJson(new Message("Pilot", "", content));
    }
}
