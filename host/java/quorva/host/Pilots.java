package quorva.host;

import com.google.gson.JsonObject;
import java.util.Map;
import java.util.Random;
import java.util.StringJoiner;
import java.util.TreeMap;

/**
 * Other players of ranked matches, each with one recorded flight. Every power is about 3 % above
 * the one before, so that whoever plays finds more than five who are a fair match.
 */
final class Pilots {
    private static final int COUNT = 149;
    private static final double LOWEST_POWER = 2000;
    private static final double HIGHEST_POWER = 160_000;
    private static final int TIERS = 7;
    static final int PLANES = 14;
    private static final int FIRST_ID = 1001;
    // A match has a checkpoint every 3 s. Between these two, enemies bring a score; the boss does
    // not.
    private static final int FIRST_ENEMIES = 2;
    private static final int LAST_ENEMIES = 24;

    // Two lengths without a common divisor: no name comes twice.
    private static final String[] FIRST_NAMES = {"Amber", "Silent", "Lucky", "Iron", "Polar",
        "Swift", "Solar", "Stray", "Night", "Brave", "Misty", "Royal", "Rapid"};
    private static final String[] LAST_NAMES = {"Fox", "Heron", "Otter", "Lynx", "Raven", "Comet",
        "Tiger", "Moth", "Crane", "Viper", "Panda", "Wolf"};
    private static final String[] COUNTRIES = {"US", "ES", "HU", "NO", "FR", "NL", "JP", "KR", "IT",
        "DK", "PL", "FI", "IE", "TH", "BE", "BR", "VN", "SE", "ID", "UA", "AT", "GB", "CN", "CH",
        "DE", "CA", "RO", "CO"};

    /** By user id. */
    static Map<String, Double> tiers() {
        final Map<String, Double> tiers = new TreeMap<>();
        for (int i = 0; i < COUNT; ++i) tiers.put(String.valueOf(FIRST_ID + i), (double) tierOf(i));
        return tiers;
    }

    /** As the game stores it after a match. Null for who is none of them. */
    static String recordOf(String userId) {
        for (int i = 0; i < COUNT; ++i) {
            if (userId.equals(String.valueOf(FIRST_ID + i))) return describe(i).toString();
        }
        return null;
    }

    private static int tierOf(int pilot) { return pilot * TIERS / COUNT; }

    /** Without a rate: to the game, that is one like the player's own. */
    private static JsonObject describe(int pilot) {
        final String name =
            FIRST_NAMES[pilot % FIRST_NAMES.length] + " " + LAST_NAMES[pilot % LAST_NAMES.length];
        final Random random = new Random(name.hashCode());
        final StringBuilder props = new StringBuilder();
        for (int i = 0; i < 5; ++i) props.append(random.nextInt(8) <= tierOf(pilot) ? 1 : 0);
        final int power = (int) Math.round(
            LOWEST_POWER * Math.pow(HIGHEST_POWER / LOWEST_POWER, pilot / (COUNT - 1.0)));

        final JsonObject record = new JsonObject();
        record.addProperty("id", name);
        record.addProperty("power", power);
        record.addProperty("country", COUNTRIES[pilot % COUNTRIES.length]);
        record.addProperty("picture", "");
        record.addProperty("proProp", props.toString());
        record.addProperty("planeID", pilot * PLANES / COUNT);
        fly(tierOf(pilot), power, random, record);
        return record;
    }

    /** Adds the score at each checkpoint and in the end, and whether the stage was finished. */
    private static void fly(int tier, int power, Random random, JsonObject record) {
        // The stages of the higher tiers are longer, and from the fourth on end with a great boss.
        final int stage = (tier == 0 ? 19 : tier < 3 ? 24 : 46) + random.nextInt(8);
        final boolean finished = random.nextInt(5) > 0;
        final int checkpoints = finished ? stage : stage / 2 + random.nextInt(stage / 2);
        final int skill = 6 + random.nextInt(tier == 0 ? 5 : 7);

        final StringJoiner scores = new StringJoiner("/");
        int score = 0;
        for (int i = 0; i < checkpoints; ++i) {
            if (i >= FIRST_ENEMIES && i < LAST_ENEMIES) score += 100 * random.nextInt(skill);
            scores.add(String.valueOf(score));
        }
        final float forFinish = finished ? 1.5f - 0.1f * random.nextInt(5) : 1;
        final float forHits = 1.5f - 0.1f * (random.nextInt(4) + (finished ? 0 : 1));
        final float forPower = 1 + power / 30000f;
        scores.add(String.valueOf((int) (score * forFinish * forHits * forPower)));
        record.addProperty("score", scores.toString());
        record.addProperty("die", finished ? 1 : 0);
    }
}
