package quorva.host;

import java.util.PriorityQueue;

/**
 * Does what comes later: on one thread, in the order of its time.
 *
 * <p>Time is the machine's own, or the game's: one that is played in fixed steps then meets the
 * same answers in the same frame.
 */
final class Timeline {
    private record Task(long time, long number, Runnable work) implements Comparable<Task> {
        @Override
        public int compareTo(Task other) {
            return time != other.time ? Long.compare(time, other.time)
                                      : Long.compare(number, other.number);
        }
    }

    private final PriorityQueue<Task> tasks = new PriorityQueue<>();
    private final Thread thread = new Thread(this::work, "host");
    private long tasksSoFar;
    private boolean working;
    private boolean stopped;

    // Microseconds since 1970. The machine may change its date meanwhile.
    private final long begin = System.currentTimeMillis() * 1000 - System.nanoTime() / 1000;

    // The game's time, which runs up to its goal task by task.
    private final boolean followsGame;
    private long clock;
    private long goal;

    Timeline(boolean followsGame) {
        this.followsGame = followsGame;
        thread.setDaemon(true);
        thread.start();
    }

    boolean followsGame() { return followsGame; }

    synchronized void in(double seconds, Runnable work) {
        tasks.add(new Task(now() + Math.round(seconds * 1e6), ++tasksSoFar, work));
        notifyAll();
    }

    /** Milliseconds since 1970. */
    synchronized long milliseconds() { return now() / 1000; }

    /** Returns when everything has been done that was due before this moment. */
    synchronized void setClock(long microseconds) {
        goal = microseconds;
        notifyAll();
        while (!stopped && (working || isDue(tasks.peek()))) await(0);
        clock = microseconds;
    }

    /** Nothing more is done when this returns. */
    synchronized void stop() {
        stopped = true;
        notifyAll();
        while (working) await(0);
    }

    private long now() { return followsGame ? clock : begin + System.nanoTime() / 1000; }

    private boolean isDue(Task task) {
        return task != null && task.time <= (followsGame ? goal : now());
    }

    private void work() {
        for (Task task = next(); task != null; task = next()) {
            try {
                task.work.run();
            } catch (RuntimeException mistake) {
                mistake.printStackTrace();
            }
        }
    }

    /** Waits for it; null at the end. */
    private synchronized Task next() {
        working = false;
        notifyAll();
        while (!stopped && !isDue(tasks.peek())) {
            final boolean timeComesAlone = !tasks.isEmpty() && !followsGame;
            await(timeComesAlone ? (tasks.peek().time - now()) / 1000 + 1 : 0);
        }
        if (stopped) return null;
        working = true;
        if (followsGame) clock = Math.max(clock, tasks.peek().time);
        return tasks.poll();
    }

    /** For a change, at most so many milliseconds; 0 has no limit. */
    private void await(long milliseconds) {
        try {
            wait(milliseconds);
        } catch (InterruptedException nobodyDoesThat) {
            Thread.currentThread().interrupt();
        }
    }
}
