package quorva.host;

import java.io.ByteArrayOutputStream;
import java.io.DataOutputStream;
import java.io.IOException;
import java.nio.ByteBuffer;
import java.nio.charset.StandardCharsets;
import java.util.zip.CRC32;
import java.util.zip.DeflaterOutputStream;

/**
 * A profile picture: a pilot in a helmet. Painted by hand, because Java's own drawing would bring
 * second copies of the game's picture libraries into its process.
 */
final class Portrait {
    private static final int SIDE = 128;
    private static final int[] ACCENTS = {0x35c8ff, 0xffb347, 0xff6f91, 0x6fe3a5, 0xb48cff};

    /** As PNG. The seed chooses its colour. */
    static byte[] paint(int seed) throws IOException {
        final int accent = ACCENTS[Math.floorMod(seed, ACCENTS.length)];
        final ByteArrayOutputStream packed = new ByteArrayOutputStream();
        try (DeflaterOutputStream deflater = new DeflaterOutputStream(packed)) {
            final ByteBuffer rows = ByteBuffer.allocate(SIDE * (1 + 4 * SIDE));
            for (int y = 0; y < SIDE; ++y) {
                rows.put((byte) 0); // no filter
                for (int x = 0; x < SIDE; ++x) {
                    rows.putInt(colourAt(x - 63.5, y, accent) << 8 | 255);
                }
            }
            deflater.write(rows.array());
        }

        final ByteArrayOutputStream file = new ByteArrayOutputStream();
        final DataOutputStream out = new DataOutputStream(file);
        out.writeLong(0x89504e470d0a1a0aL);
        final byte[] eightBitsWithAlpha = {8, 6, 0, 0, 0};
        writeChunk(out, "IHDR",
            ByteBuffer.allocate(13).putInt(SIDE).putInt(SIDE).put(eightBitsWithAlpha).array());
        writeChunk(out, "IDAT", packed.toByteArray());
        writeChunk(out, "IEND", new byte[0]);
        return file.toByteArray();
    }

    /** From the back to the front; x counts from the middle. */
    private static int colourAt(double x, double y, int accent) {
        final int shell = mix(0xf4f7fc, 0x8494b4, (x + y - 20) / 130);
        int colour = mix(mix(0x0b1230, accent, 0.55), 0x0b1230, Math.hypot(x, y - 58) / 85);
        colour = mix(colour, mix(0x3b4a78, 0x1b2444, (y - 98) / 30), oval(x, y - 136, 58, 38));
        colour = mix(colour, accent, oval(x, y - 96, 27, 11));
        colour = mix(colour, accent, oval(Math.abs(x) - 37, y - 60, 7, 14));
        colour = mix(colour, shell, oval(x, y - 57, 38, 41));
        colour = mix(colour, accent, oval(x, y - 24, 5, 8));
        colour = mix(colour, 0x10162e, oval(x, y - 60, 31, 24));
        colour = mix(colour, mix(0x141c40, accent, (y - 46) / 44), oval(x, y - 60, 28, 21));
        return mix(colour, 0xffffff, 0.7 * oval(x + 11, y - 50 + (x + 11) / 3, 9, 3));
    }

    /** How much of a pixel it covers, before that is kept within 0 and 1. */
    private static double oval(double x, double y, double halfWidth, double halfHeight) {
        final double outside = Math.hypot(x / halfWidth, y / halfHeight) - 1;
        return Math.min(1, 0.5 - outside * Math.min(halfWidth, halfHeight));
    }

    private static int mix(int from, int to, double share) {
        final double kept = Math.max(0, Math.min(1, share));
        int colour = 0;
        for (int shift = 0; shift < 24; shift += 8) {
            final double channel = (from >> shift & 255) * (1 - kept) + (to >> shift & 255) * kept;
            colour |= (int) Math.round(channel) << shift;
        }
        return colour;
    }

    private static void writeChunk(DataOutputStream out, String type, byte[] content)
        throws IOException {
        final byte[] name = type.getBytes(StandardCharsets.US_ASCII);
        final CRC32 sum = new CRC32();
        sum.update(name);
        sum.update(content);
        out.writeInt(content.length);
        out.write(name);
        out.write(content);
        out.writeInt((int) sum.getValue());
    }
}
