package quorva.host;

import com.google.gson.JsonObject;
import java.util.Map;
import java.util.Random;
import java.util.StringJoiner;
import java.util.TreeMap;

/**
 * Two dozen other players of ranked matches, each with one recorded flight. Half of them are a fair
 * match for a new player; the others grow from tier to tier.
 */
final class Pilots {
    private record Pilot(String name, String country, int tier, int power, int plane, int rate) {}

    private static final Pilot[] ALL = {
        new Pilot("Altair", "US", 0, 1950, 0, 0),
        new Pilot("Brisa", "ES", 0, 2250, 0, 0),
        new Pilot("Corvin", "HU", 0, 2250, 0, 2),
        new Pilot("Dagny", "NO", 0, 2350, 0, 0),
        new Pilot("Emeric", "FR", 0, 2550, 0, 4),
        new Pilot("Fenna", "NL", 0, 2100, 0, 0),
        new Pilot("Gaku", "JP", 0, 2650, 1, 3),
        new Pilot("Haneul", "KR", 0, 2250, 0, 0),
        new Pilot("Ilaria", "IT", 0, 2450, 2, 5),
        new Pilot("Joren", "DK", 0, 2550, 0, 0),
        new Pilot("Kasia", "PL", 0, 2050, 0, 1),
        new Pilot("Lumi", "FI", 0, 2600, 1, 0),
        new Pilot("Maeve", "IE", 1, 3900, 1, 18),
        new Pilot("Niran", "TH", 1, 7400, 2, 22),
        new Pilot("Odile", "BE", 2, 11200, 2, 25),
        new Pilot("Paulo", "BR", 2, 17600, 3, 31),
        new Pilot("Quynh", "VN", 3, 26800, 4, 34),
        new Pilot("Runa", "SE", 3, 35500, 5, 38),
        new Pilot("Sari", "ID", 4, 48300, 6, 42),
        new Pilot("Taras", "UA", 4, 61900, 7, 47),
        new Pilot("Ulla", "AT", 5, 80400, 8, 53),
        new Pilot("Vesper", "GB", 5, 98700, 10, 58),
        new Pilot("Wenli", "CN", 6, 126000, 11, 66),
        new Pilot("Xenia", "CH", 6, 158500, 13, 74),
    };
    private static final int FIRST_ID = 1001;
    // One for every 3 s of a match, and the final one.
    private static final int SCORES = 61;

    /** By user id. */
    static Map<String, Double> tiers() {
        final Map<String, Double> tiers = new TreeMap<>();
        for (int i = 0; i < ALL.length; ++i) tiers.put(idOf(i), (double) ALL[i].tier);
        return tiers;
    }

    /** As the game stores it after a match. Null for who is none of them. */
    static String recordOf(String userId) {
        for (int i = 0; i < ALL.length; ++i) {
            if (idOf(i).equals(userId)) return describe(ALL[i]).toString();
        }
        return null;
    }

    private static String idOf(int index) { return String.valueOf(FIRST_ID + index); }

    private static JsonObject describe(Pilot pilot) {
        final Random random = new Random(pilot.name.hashCode());
        final StringBuilder props = new StringBuilder();
        for (int prop = 0; prop < 5; ++prop) props.append(random.nextInt(8) <= pilot.tier ? 1 : 0);

        final JsonObject record = new JsonObject();
        record.addProperty("id", pilot.name);
        record.addProperty("power", pilot.power);
        record.addProperty("country", pilot.country);
        record.addProperty("picture", "");
        record.addProperty("proProp", props.toString());
        record.addProperty("score", fly(pilot, random));
        record.addProperty("planeID", pilot.plane);
        record.addProperty("die", 0);
        record.addProperty("rate", pilot.rate);
        return record;
    }

    /** Later waves are worth more. */
    private static String fly(Pilot pilot, Random random) {
        final double skill = 0.7 + 0.3 * pilot.tier + 0.5 * random.nextDouble();
        final StringJoiner scores = new StringJoiner("/");
        long score = 0;
        for (int i = 0; i < SCORES; ++i) {
            score += 10 * Math.round(skill * (3 + i / 6.0 + random.nextInt(6)));
            scores.add(String.valueOf(score));
        }
        return scores.toString();
    }
}
