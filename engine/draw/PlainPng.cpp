#include "engine/draw/PlainPng.h"

#include <libdeflate.h>

#include <algorithm>
#include <memory>
#include <optional>

namespace engine {

namespace {

// A file is the signature and three chunks: the head, all rows packed together, and an empty end.
constexpr std::string_view kSignature = "\x89PNG\r\n\x1a\n";
// The head: width and height, four bytes each, and then: 8 bits a channel, with alpha, packed and
// filtered as usual, not interlaced.
constexpr size_t kKindPlace = 8;
constexpr std::string_view kKind("\x08\x06\0\0\0", 5);
// Each row begins with this number, and holds by how much its bytes differ from the row above.
constexpr uint8_t kUpperFilter = 2;

std::string bytesOf(uint32_t number) {
    return {char(number >> 24), char(number >> 16), char(number >> 8), char(number)};
}

uint32_t numberAt(std::string_view bytes, size_t place) {
    uint32_t number = 0;
    for (const char byte : bytes.substr(place, 4)) number = number << 8 | uint8_t(byte);
    return number;
}

std::string chunkOf(const char* name, const std::string& content) {
    const std::string checked = name + content;
    return bytesOf(uint32_t(content.size())) + checked +
           bytesOf(libdeflate_crc32(0, checked.data(), checked.size()));
}

// The content of the chunk with which `file` begins, and which it loses. Nothing when that one has
// another name or is damaged.
std::optional<std::string_view> takeChunk(std::string_view& file, std::string_view name) {
    constexpr size_t kFrame = 12;  // its length, its name, and its checksum at the end
    if (file.size() < kFrame || file.substr(4, 4) != name) return {};
    const size_t length = numberAt(file, 0);
    if (length > file.size() - kFrame) return {};
    if (libdeflate_crc32(0, &file[4], 4 + length) != numberAt(file, 8 + length)) return {};

    const std::string_view content = file.substr(8, length);
    file.remove_prefix(kFrame + length);
    return content;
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

// A success only when it fills all of the `size` bytes.
libdeflate_result unpack(std::string_view packed, uint8_t* to, size_t size) {
    libdeflate_decompressor* unpacker = libdeflate_alloc_decompressor();
    if (!unpacker) return LIBDEFLATE_INSUFFICIENT_SPACE;
    const auto result =
        libdeflate_zlib_decompress(unpacker, packed.data(), packed.size(), to, size, nullptr);
    libdeflate_free_decompressor(unpacker);
    return result;
}

// The rows are unpacked into the picture's own memory. Each then moves forward over the filters'
// numbers, and gets the row above added.
Image restore(std::string_view packedRows, size_t width, size_t height) {
    const size_t rowSize = width * 4;
    std::vector<uint8_t> pixels((1 + rowSize) * height);
    if (unpack(packedRows, pixels.data(), pixels.size()) != LIBDEFLATE_SUCCESS) return {};

    for (size_t y = 0; y < height; ++y) {
        const uint8_t* packedRow = &pixels[y * (1 + rowSize)];
        if (*packedRow != kUpperFilter) return {};
        uint8_t* row = &pixels[y * rowSize];
        std::copy_n(packedRow + 1, rowSize, row);
        if (y == 0) continue;
        const uint8_t* above = row - rowSize;
        for (size_t i = 0; i < rowSize; ++i) row[i] = uint8_t(row[i] + above[i]);
    }
    pixels.resize(rowSize * height);
    return {int(width), int(height), std::move(pixels), false};
}

}  // namespace

Image decodePlainPng(std::string_view file, int largestSide) {
    if (file.substr(0, kSignature.size()) != kSignature) return {};
    file.remove_prefix(kSignature.size());
    const auto head = takeChunk(file, "IHDR");
    const auto rows = takeChunk(file, "IDAT");
    if (!head || !rows || !takeChunk(file, "IEND")) return {};
    if (head->size() < kKindPlace || head->substr(kKindPlace) != kKind) return {};

    const uint32_t width = numberAt(*head, 0), height = numberAt(*head, 4);
    if (std::min(width, height) == 0 || std::max(width, height) > uint32_t(largestSide)) return {};
    return restore(*rows, width, height);
}

bool areRowsWithin(std::string_view packedRows, size_t mostBytes) {
    const std::unique_ptr<uint8_t[]> rows(new uint8_t[mostBytes]);  // touched only as far as needed
    return unpack(packedRows, rows.get(), mostBytes) != LIBDEFLATE_INSUFFICIENT_SPACE;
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
    const std::string head = bytesOf(image.width) + bytesOf(image.height) + std::string(kKind);
    return std::string(kSignature) + chunkOf("IHDR", head) + chunkOf("IDAT", pack(rows)) +
           chunkOf("IEND", "");
}

}  // namespace engine
