package quorva.host;

import com.google.gson.Gson;
import com.google.gson.stream.JsonReader;
import com.google.gson.stream.JsonToken;
import java.io.IOException;
import java.io.StringReader;
import java.nio.ByteBuffer;
import java.nio.channels.FileChannel;
import java.nio.charset.StandardCharsets;
import java.nio.file.Files;
import java.nio.file.NoSuchFileException;
import java.nio.file.Path;
import java.nio.file.StandardCopyOption;
import java.nio.file.StandardOpenOption;
import java.util.Arrays;
import java.util.List;
import java.util.zip.CRC32;

/**
 * Keeps the fields of an object from run to run, as JSON that ends in a checksum. There are two
 * equal files, and whichever is damaged or missing is made anew from the other. Nothing here
 * throws, because the game needs the host anyway.
 */
record StateFile(Path file) {
    private static final String SEAL = ",\"checksum\":\"";

    /** Null when there is none, or none that is sound. The next `write` heals what is not. */
    <T> T read(Class<T> type) {
        for (Path place : places()) {
            try {
                return parse(Files.readAllBytes(place), type);
            } catch (NoSuchFileException missing) {
                continue;
            } catch (IOException | RuntimeException damage) {
                setAside(place, damage);
            }
        }
        return null;
    }

    /**
     * Both files, unless they hold it already. False when the next `read` will give an older state.
     */
    boolean write(Object state) {
        final String text = new Gson().toJson(state);
        final String open = text.substring(0, text.length() - 1);
        final byte[] sealed = bytesOf(open + sealOf(open));
        boolean isRead = false;
        for (Path place : places()) {
            try {
                if (!holds(place, sealed)) replace(place, sealed);
                isRead = true;
            } catch (IOException fault) {
                System.err.println("the host cannot save: " + fault);
                // The next `read` takes this one. A newer copy would only come up later, in its place.
                if (!isRead && Files.exists(place)) return false;
            }
        }
        return isRead;
    }

    /** Leaves the old file or the new one, whatever ends the process or the machine. */
    static void replace(Path file, byte[] content) throws IOException {
        final Path fresh = beside(file, ".new");
        // It may be left from a run that was killed, even by another user.
        Files.deleteIfExists(fresh);
        try {
            try (FileChannel out = FileChannel.open(
                     fresh, StandardOpenOption.CREATE_NEW, StandardOpenOption.WRITE)) {
                for (ByteBuffer rest = ByteBuffer.wrap(content); rest.hasRemaining();)
                    out.write(rest);
                out.force(true);
            }
            Files.move(fresh, file, StandardCopyOption.ATOMIC_MOVE);
        } finally {
            Files.deleteIfExists(fresh);
        }
    }

    private List<Path> places() { return List.of(file, beside(file, ".copy")); }

    private static Path beside(Path file, String ending) {
        return file.resolveSibling(file.getFileName() + ending);
    }

    /** Without a checksum, as older versions wrote it, the text is taken as it is. */
    private static <T> T parse(byte[] bytes, Class<T> type) throws IOException {
        final String text =
            StandardCharsets.UTF_8.newDecoder().decode(ByteBuffer.wrap(bytes)).toString();
        final int end = text.lastIndexOf(SEAL);
        if (end >= 0 && !text.substring(end).equals(sealOf(text.substring(0, end))))
            throw new IOException("wrong checksum");

        // Strict, unlike `Gson.fromJson`, which makes something of nearly everything.
        final JsonReader reader = new JsonReader(new StringReader(text));
        final T state = new Gson().getAdapter(type).read(reader);
        if (state == null || reader.peek() != JsonToken.END_DOCUMENT)
            throw new IOException("not one object");
        return state;
    }

    private static void setAside(Path place, Exception damage) {
        Path aside = beside(place, ".damaged");
        for (int i = 2; Files.exists(aside); ++i) aside = beside(place, ".damaged" + i);
        System.err.println(place + " is damaged and is set aside as " + aside + ": " + damage);
        try {
            Files.move(place, aside);
        } catch (IOException fault) {
            System.err.println("that has failed: " + fault);
        }
    }

    private static boolean holds(Path place, byte[] content) {
        try {
            return Arrays.equals(Files.readAllBytes(place), content);
        } catch (IOException fault) {
            return false;
        }
    }

    private static byte[] bytesOf(String text) { return text.getBytes(StandardCharsets.UTF_8); }

    /** What follows such a text. */
    private static String sealOf(String text) {
        final CRC32 sum = new CRC32();
        sum.update(bytesOf(text));
        return SEAL + String.format("%08x\"}", sum.getValue());
    }
}
