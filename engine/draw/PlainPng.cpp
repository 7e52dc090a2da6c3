#include "engine/draw/PlainPng.h"

#include <libdeflate.h>

#include <algorithm>
#include <cstring>
#include <optional>
#include <string_view>

namespace engine {

namespace {

constexpr std::string_view kSignature = "\x89PNG\r\n\x1a\n";
// In the head, after the size: bits a channel, colour type, compression, filtering, interlacing.
constexpr std::string_view kOpaque("\x08\x02\0\0\0", 5), kWithAlpha("\x08\x06\0\0\0", 5);

// --- chunks

struct Chunks {
    std::string_view head;
    std::string packedRows;
};

uint32_t numberAt(std::string_view bytes, size_t place) {
    uint32_t number = 0;
    for (const char byte : bytes.substr(place, 4)) number = number << 8 | uint8_t(byte);
    return number;
}

std::string bytesOf(uint32_t number) {
    return {char(number >> 24), char(number >> 16), char(number >> 8), char(number)};
}

std::string chunkOf(const char* name, const std::string& content) {
    const std::string checked = name + content;
    return bytesOf(uint32_t(content.size())) + checked +
           bytesOf(libdeflate_crc32(0, checked.data(), checked.size()));
}

std::optional<Chunks> readChunks(std::string_view file) {
    constexpr size_t kFrame = 12;  // of a chunk: its length, its name, and its checksum at the end
    if (file.substr(0, kSignature.size()) != kSignature) return {};
    file.remove_prefix(kSignature.size());

    Chunks chunks;
    while (file.size() >= kFrame) {
        const size_t length = numberAt(file, 0);
        if (length > file.size() - kFrame) return {};
        if (libdeflate_crc32(0, &file[4], 4 + length) != numberAt(file, 8 + length)) return {};

        const std::string_view name = file.substr(4, 4), content = file.substr(8, length);
        if (name == "IEND") return chunks;
        if (name == "IHDR") {
            chunks.head = content;
        } else if (name == "IDAT") {
            chunks.packedRows += content;
        } else if (name != "bKGD" && name != "sRGB") {
            return {};
        }
        file.remove_prefix(kFrame + length);
    }
    return {};
}

bool unpack(const std::string& packed, uint8_t* bytes, size_t size) {
    libdeflate_decompressor* unpacker = libdeflate_alloc_decompressor();
    if (!unpacker) return false;
    const auto result =
        libdeflate_zlib_decompress(unpacker, packed.data(), packed.size(), bytes, size, nullptr);
    libdeflate_free_decompressor(unpacker);
    return result == LIBDEFLATE_SUCCESS;
}

std::string pack(const std::vector<uint8_t>& bytes) {
    libdeflate_compressor* packer = libdeflate_alloc_compressor(6);
    if (!packer) return {};
    std::string packed(libdeflate_zlib_compress_bound(packer, bytes.size()), 0);
    packed.resize(
        libdeflate_zlib_compress(packer, bytes.data(), bytes.size(), packed.data(), packed.size()));
    libdeflate_free_compressor(packer);
    return packed;
}

// --- filters: a row holds by how much each pixel differs from a guess

// The four channels are worked on at once.
using Pixel = int16_t __attribute__((vector_size(8)));
using PixelBytes = uint8_t __attribute__((vector_size(4)));

Pixel pixelAt(const uint8_t* place) {
    PixelBytes bytes;
    std::memcpy(&bytes, place, sizeof bytes);
    return __builtin_convertvector(bytes, Pixel);
}

Pixel magnitude(Pixel pixel) {
    return pixel > -pixel ? pixel : -pixel;
}

Pixel guessZero(Pixel, Pixel, Pixel) {
    return Pixel{};
}

Pixel guessLeft(Pixel left, Pixel, Pixel) {
    return left;
}

Pixel guessUpper(Pixel, Pixel upper, Pixel) {
    return upper;
}

Pixel guessMean(Pixel left, Pixel upper, Pixel) {
    return (left + upper) >> 1;
}

// That of the three which is nearest to left + upper - corner.
Pixel guessNearest(Pixel left, Pixel upper, Pixel corner) {
    const Pixel toLeft = magnitude(upper - corner), toUpper = magnitude(left - corner);
    const Pixel toCorner = magnitude(left + upper - corner - corner);
    const Pixel other = toUpper > toCorner ? corner : upper;
    return toLeft > (toUpper < toCorner ? toUpper : toCorner) ? other : left;
}

// `from` has `channels` bytes a pixel, and four are read of each. The other rows have four.
template <Pixel (*guess)(Pixel, Pixel, Pixel)>
void restoreRow(const uint8_t* from, size_t channels, const uint8_t* above, uint8_t* to,
                size_t width) {
    const Pixel opaque = {0, 0, 0, int16_t(channels == 3 ? 255 : 0)};
    Pixel left{}, corner{};
    for (size_t x = 0; x < width; ++x) {
        const Pixel upper = pixelAt(above + x * 4);
        left = (pixelAt(from + x * channels) + guess(left, upper, corner)) & 255;
        corner = upper;
        const auto bytes = __builtin_convertvector(left | opaque, PixelBytes);
        std::memcpy(to + x * 4, &bytes, sizeof bytes);
    }
}

// No pixel depends on its left neighbour, so the compiler works on many at once.
void restoreUpperRow(const uint8_t* __restrict from, size_t channels,
                     const uint8_t* __restrict above, uint8_t* __restrict to, size_t width) {
    if (channels != 4) return restoreRow<guessUpper>(from, channels, above, to, width);
    for (size_t i = 0; i < width * 4; ++i) to[i] = uint8_t(from[i] + above[i]);
}

// By the number with which a row begins.
constexpr uint8_t kUpperFilter = 2;
constexpr decltype(&restoreRow<guessZero>) kFilters[] = {
    restoreRow<guessZero>, restoreRow<guessLeft>, restoreUpperRow, restoreRow<guessMean>,
    restoreRow<guessNearest>};

// The rows are unpacked into the end of the picture's own memory, and move forward one by one.
Image restore(const std::string& packedRows, size_t width, size_t height, size_t channels) {
    const size_t rowSize = 1 + width * channels;
    std::vector<uint8_t> pixels((1 + width * 4) * height);
    uint8_t* rows = &pixels[pixels.size() - rowSize * height];
    if (!unpack(packedRows, rows, rowSize * height)) return {};

    std::vector<uint8_t> row(rowSize + 1);
    const std::vector<uint8_t> zeros(width * 4);
    const uint8_t* above = zeros.data();
    for (size_t y = 0; y < height; ++y) {
        std::copy_n(rows + y * rowSize, rowSize, row.begin());
        if (row[0] >= std::size(kFilters)) return {};
        uint8_t* to = &pixels[y * width * 4];
        kFilters[row[0]](&row[1], channels, above, to, width);
        above = to;
    }
    pixels.resize(width * height * 4);
    return {int(width), int(height), std::move(pixels), false};
}

}  // namespace

Image decodePlainPng(std::string_view file, int largestSide) {
    const std::optional<Chunks> chunks = readChunks(file);
    if (!chunks || chunks->head.size() != 13) return {};

    const std::string_view kind = chunks->head.substr(8);
    const uint32_t width = numberAt(chunks->head, 0), height = numberAt(chunks->head, 4);
    if (std::min(width, height) == 0 || std::max(width, height) > uint32_t(largestSide)) return {};
    if (kind != kOpaque && kind != kWithAlpha) return {};
    return restore(chunks->packedRows, width, height, kind == kOpaque ? 3 : 4);
}

std::string encodePlainPng(const Image& image) {
    const size_t rowSize = size_t(image.width) * 4;
    std::vector<uint8_t> rows;
    rows.reserve(image.pixels.size() + size_t(image.height));
    for (size_t row = 0; row < image.pixels.size(); row += rowSize) {
        rows.push_back(kUpperFilter);
        for (size_t i = row; i < row + rowSize; ++i) {
            rows.push_back(uint8_t(image.pixels[i] - (row > 0 ? image.pixels[i - rowSize] : 0)));
        }
    }
    const std::string head = bytesOf(image.width) + bytesOf(image.height) + std::string(kWithAlpha);
    return std::string(kSignature) + chunkOf("IHDR", head) + chunkOf("IDAT", pack(rows)) +
           chunkOf("IEND", "");
}

}  // namespace engine
