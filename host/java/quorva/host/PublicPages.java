package quorva.host;

import java.io.IOException;

/**
 * What the host's server shows to everybody: other programs of the machine, and any web page. So
 * nothing here depends on the player or changes anything.
 */
final class PublicPages {
    private static final String PORTRAITS = "portraits/";

    /** Each name has a picture of its own. */
    static String portraitOf(String name) { return PORTRAITS + name + ".png"; }

    /** Null when there is no such page. */
    static byte[] read(String path) throws IOException {
        if (path.startsWith(PORTRAITS)) return Portrait.paint(path.hashCode());
        if (path.equals(Site.PATH)) return Site.read();
        return null;
    }
}
