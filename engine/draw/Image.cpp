/*
 * Turns the bytes of PNG and JPEG files into RGBA pixels, and writes such pixels as PNG. Decoding
 * begins in decodeStored, which tries the fast decoder for plain files first and turns to libpng
 * or libjpeg only for what that one leaves. Both paths check the announced size before they take
 * memory for the pixels, and every failure ends as an empty picture. The stored colours are then
 * either multiplied by their alpha, or only marked when the file has them so already.
 */
#include "engine/draw/Image.h"

#include <jpeglib.h>
#include <png.h>

#include <algorithm>
#include <csetjmp>
#include <cstdio>
#include <cstring>
#include <fstream>
#include <string_view>

#include "engine/draw/PlainPng.h"
#include "engine/service/Files.h"

namespace engine {

namespace {

// Also bounds the memory of withSize: sides of 8192 make 8192 * 8192 * 4 bytes, which is 256 MiB.
bool isUsable(unsigned width, unsigned height, unsigned largestSide) {
    return width > 0 && height > 0 && width <= largestSide && height <= largestSide;
}

Image withSize(unsigned width, unsigned height) {
    return {int(width), int(height), std::vector<uint8_t>(size_t(width) * height * 4), false};
}

// What the library shall see of a PNG file. It unpacks all that is in there, of which a small file
// can hold gigabytes.
struct PngContent {
    explicit PngContent(std::string_view data) {
        constexpr size_t kSignature = 8, kHead = 8, kFrame = 12;  // the frame has a checksum, too
        file = data.substr(0, kSignature);
        data.remove_prefix(file.size());
        while (data.size() >= kFrame) {
            // This length comes from the file and may exceed what is left. The chunk is then cut
            // at the end of the data, but has at least the 12 bytes of its frame, so that the loop
            // moves on and the name can be read.
            const size_t length = png_get_uint_32(reinterpret_cast<png_const_bytep>(data.data()));
            // A damaged file may claim so much that the sum would not fit into 32 bits.
            const std::string_view chunk = data.substr(0, kFrame + std::min(length, data.size()));
            const std::string_view name = chunk.substr(4, 4);
            // The rows are one packed stream that may be split over several chunks, so the pieces
            // are joined without their frames.
            if (name == "IDAT") packedRows += chunk.substr(kHead, length);
            if (name != "zTXt" && name != "iTXt") file += chunk;
            data.remove_prefix(chunk.size());
        }
    }

    // A pixel has at most 8 bytes, and a row one more. Interlaced pictures have up to twice the
    // rows.
    bool canBelongTo(size_t width, size_t height) const {
        // A picture of 2 x 2 may unpack to 3 * 3 * 8 = 72 bytes. Damaged rows pass here, because
        // only too many bytes give false; libpng then has to refuse them.
        return areRowsWithin(packedRows, (width + 1) * (height + 1) * 8);
    }

    std::string file;  // without its packed texts
    std::string packedRows;
};

Image decodePng(const void* data, size_t size, int largestSide) {
    // Must outlive the reading below, because libpng keeps a pointer to these bytes and does not
    // copy them.
    const PngContent content({static_cast<const char*>(data), size});
    png_image png = {};
    png.version = PNG_IMAGE_VERSION;
    if (!png_image_begin_read_from_memory(&png, content.file.data(), content.file.size())) {
        return {};
    }
    // Set after the head is read, which fills in the file's own format. From here on libpng
    // converts to 8 bits a channel.
    png.format = PNG_FORMAT_RGBA;
    Image image;
    if (isUsable(png.width, png.height, largestSide) &&
        content.canBelongTo(png.width, png.height)) {
        image = withSize(png.width, png.height);
        if (!png_image_finish_read(&png, nullptr, image.pixels.data(), 0, nullptr)) image = {};
    }
    // Needed when the size was refused and the reading never finished; after a finished one it
    // does nothing.
    png_image_free(&png);
    return image;
}

// The library hands back only the base, from which the error handler casts down to find the place
// to jump to.
struct JpegErrors : jpeg_error_mgr {
    std::jmp_buf leave;
};

// A picture that grows sharper scan by scan has about ten. Each costs the time of a whole picture,
// and a small file can hold a million.
void refuseEndlessScans(j_common_ptr info) {
    constexpr int kMostScans = 100;
    if (reinterpret_cast<j_decompress_ptr>(info)->input_scan_number > kMostScans) {
        info->err->error_exit(info);
    }
}

// The image belongs to the caller, because an error leaves this function by a jump.
bool decodeJpeg(const void* data, size_t size, int largestSide, Image& image) {
    // Zeroed, so that destroying it is harmless even when the creation itself fails.
    jpeg_decompress_struct jpeg = {};
    JpegErrors errors;
    jpeg.err = jpeg_std_error(&errors);
    errors.error_exit = [](j_common_ptr info) {
        std::longjmp(static_cast<JpegErrors*>(info->err)->leave, 1);
    };
    errors.output_message = [](j_common_ptr) {};
    // Comes back a second time, with 1, when any call below fails. It has to stand before the
    // first call that can.
    if (setjmp(errors.leave)) {
        jpeg_destroy_decompress(&jpeg);
        return false;
    }
    jpeg_create_decompress(&jpeg);
    jpeg_progress_mgr progress = {};
    // Set after the creation, which clears the structure except for its error handler.
    progress.progress_monitor = refuseEndlessScans;
    jpeg.progress = &progress;
    jpeg_mem_src(&jpeg, static_cast<const unsigned char*>(data), size);
    jpeg_read_header(&jpeg, TRUE);
    // Reading the head chooses a default here, so this must follow it. The library fills the alpha
    // with 255.
    jpeg.out_color_space = JCS_EXT_RGBA;
    const bool usable = isUsable(jpeg.image_width, jpeg.image_height, largestSide);
    if (usable) {
        image = withSize(jpeg.image_width, jpeg.image_height);
        jpeg_start_decompress(&jpeg);
        while (jpeg.output_scanline < jpeg.output_height) {
            JSAMPROW row = &image.pixels[size_t(jpeg.output_scanline) * jpeg.output_width * 4];
            jpeg_read_scanlines(&jpeg, &row, 1);
        }
        jpeg_finish_decompress(&jpeg);
    }
    jpeg_destroy_decompress(&jpeg);
    return usable;
}

// As the file has it.
Image decodeStored(const void* data, size_t size, int largestSide) {
    constexpr unsigned char kPng[] = {0x89, 'P', 'N', 'G'};
    constexpr unsigned char kJpeg[] = {0xFF, 0xD8};
    // The signatures come as references to arrays, so sizeof gives their full length and not that
    // of a pointer.
    const auto startsWith = [&](const auto& signature) {
        return size > sizeof signature && std::memcmp(data, signature, sizeof signature) == 0;
    };
    Image image = decodePlainPng({static_cast<const char*>(data), size}, largestSide);
    if (image.empty() && startsWith(kPng)) image = decodePng(data, size, largestSide);
    // An error in the middle of a JPEG leaves a picture that is filled in part, which is dropped
    // here.
    if (startsWith(kJpeg) && !decodeJpeg(data, size, largestSide, image)) image = {};
    return image;
}

// Four pixels at once, as numbers with the alpha on top.
void premultiplyFour(uint8_t* bytes) {
    using Pixels = uint32_t __attribute__((vector_size(16)));
    using Halves = uint16_t __attribute__((vector_size(16)));
    static_assert(__BYTE_ORDER__ == __ORDER_LITTLE_ENDIAN__);
    Pixels pixels;
    std::memcpy(&pixels, bytes, sizeof pixels);
    const Pixels alpha = pixels >> 24;
    const auto timesAlpha = [&](Pixels twoChannels) {
        // Each 16-bit half holds one channel, and 255 * 255 + 127 = 65152 still fits. A colour of
        // 200 with alpha 128 gives 25727 / 255 = 100.
        return Pixels((Halves(twoChannels & 0x00FF00FF) * Halves(alpha | alpha << 16) + 127) / 255);
    };
    // Red and blue go first, then green and alpha, moved down by 8 bits. The alpha's place is
    // filled with 255, so that multiplying gives the alpha itself back.
    pixels = timesAlpha(pixels) | timesAlpha(pixels >> 8 | 0x00FF0000) << 8;
    std::memcpy(bytes, &pixels, sizeof pixels);
}

}  // namespace

void Image::premultiply() {
    // A second pass would darken the colours again.
    if (premultiplied) return;
    premultiplied = true;
    constexpr size_t kFour = 16;  // bytes
    const size_t whole = pixels.size() / kFour * kFour;
    uint8_t* bytes = pixels.data();
    for (size_t i = 0; i < whole; i += kFour) premultiplyFour(bytes + i);

    // The last one to three pixels are padded with zeros to a full group, so nothing is read or
    // written past the end. Five pixels are 20 bytes: 16 above, 4 here.
    uint8_t rest[kFour] = {};
    std::copy(bytes + whole, bytes + pixels.size(), rest);
    premultiplyFour(rest);
    std::copy_n(rest, pixels.size() - whole, bytes + whole);
}

Image Image::copy(const void* rgba, int width, int height, bool premultiplied) {
    const auto* bytes = static_cast<const uint8_t*>(rgba);
    return {width, height, {bytes, bytes + size_t(width) * height * 4}, premultiplied};
}

Image Image::decode(const void* data, size_t size, int largestSide) {
    Image image = decodeStored(data, size, largestSide);
    image.premultiply();
    return image;
}

Image Image::load(const std::string& file) {
    const std::vector<unsigned char> bytes = Files::get().readBytes(file);
    return decode(bytes.data(), bytes.size());
}

Image Image::loadPremultiplied(const std::string& file) {
    const std::vector<unsigned char> bytes = Files::get().readBytes(file);
    Image image = decodeStored(bytes.data(), bytes.size(), kLargestSide);
    image.premultiplied = true;
    return image;
}

bool Image::savePng(const std::string& path) const {
    if (empty()) return false;
    Image straight = *this;
    // The encoder writes the bytes as they are, and PNG wants colours that are not premultiplied.
    for (size_t i = 0; premultiplied && i + 3 < pixels.size(); i += 4) {
        const int alpha = pixels[i + 3];
        // With alpha 0 the colours are lost and the division is impossible; with 255 they are
        // right already.
        if (alpha == 0 || alpha == 255) continue;
        for (size_t c = i; c < i + 3; ++c) {
            // Rounds to the nearest, but cannot restore what premultiplying lost: 200 at alpha 128
            // was stored as 100 and comes back as 25564 / 128 = 199. The limit catches colours
            // above their alpha.
            straight.pixels[c] = uint8_t(std::min(255, (pixels[c] * 255 + alpha / 2) / alpha));
        }
    }
    std::ofstream file(path, std::ios::binary);
    // Flushed before the answer, so that a failed write is reported too.
    return bool(file << encodePlainPng(straight) << std::flush);
}

}  // namespace engine
