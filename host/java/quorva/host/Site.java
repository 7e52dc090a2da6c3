package quorva.host;

import java.io.IOException;
import java.io.InputStream;
import java.util.HashMap;
import java.util.Map;

/** The pages that the game opens. They are sections of one, which shows the one that is asked for. */
final class Site {
    static final String PATH = "site.html";

    // By the game's setting that names the page.
    private static final Map<String, String> SECTIONS = Map.of("newsPage", "news", "privacyPage",
        "privacy", "socialPage", "community", "termsPage", "terms");

    /** By the names of the game's settings. */
    static Map<String, String> addresses(String root) {
        final Map<String, String> addresses = new HashMap<>();
        SECTIONS.forEach((setting, section) -> addresses.put(setting, root + PATH + "#" + section));
        return addresses;
    }

    static byte[] read() throws IOException {
        try (InputStream page = Site.class.getResourceAsStream("/" + PATH)) {
            return page.readAllBytes();
        }
    }
}
