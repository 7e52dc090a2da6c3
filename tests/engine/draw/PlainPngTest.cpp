/*
 * Checks a reader and writer of PNG files against libpng. Noise pictures go through encodePlainPng
 * and decodePlainPng and must come back unchanged, and libpng must read the same pixels from the
 * written file. Files that libpng wrote in other forms, damaged files and pictures over the size
 * limit must give an empty image. The last test compares premultiply with rounded floating-point
 * results.
 */
#include <gtest/gtest.h>
#include <png.h>

#include <random>

#include "engine/draw/PlainPng.h"

using namespace engine;

namespace {

constexpr int kWidth = 37, kHeight = 9;

// Values far apart, so that the sums of the filters wrap.
Image noise(bool opaque) {
    constexpr uint8_t kValues[] = {0, 1, 2, 3, 127, 128, 200, 254, 255};
    // Starts from the default seed, so every run has the same noise.
    std::minstd_rand random;
    Image image{kWidth, kHeight, {}, false};
    for (int i = 0; i < kWidth * kHeight * 4; ++i) {
        image.pixels.push_back(opaque && i % 4 == 3 ? 255 : kValues[random() % std::size(kValues)]);
    }
    return image;
}

// By the general library.
std::string encode(Image image, int colourType, int filter, int interlacing) {
    std::string file;
    png_structp png = png_create_write_struct(PNG_LIBPNG_VER_STRING, nullptr, nullptr, nullptr);
    png_infop info = png_create_info_struct(png);
    // Captures nothing, as libpng takes a plain function pointer; the string comes back through
    // the io pointer.
    const auto append = [](png_structp writer, png_bytep bytes, size_t size) {
        static_cast<std::string*>(png_get_io_ptr(writer))->append(bytes, bytes + size);
    };
    png_set_write_fn(png, &file, append, [](png_structp) {});
    png_set_IHDR(png, info, kWidth, kHeight, 8, colourType, interlacing, 0, 0);
    png_set_filter(png, 0, filter);
    std::vector<png_bytep> rows;
    for (size_t y = 0; y < kHeight; ++y) rows.push_back(&image.pixels[y * kWidth * 4]);
    png_set_rows(png, info, rows.data());
    const bool hasAlpha = colourType == PNG_COLOR_TYPE_RGBA;
    // Without an alpha channel libpng has to drop the fourth byte of each pixel.
    png_write_png(png, info, hasAlpha ? 0 : PNG_TRANSFORM_STRIP_FILLER_AFTER, nullptr);
    png_destroy_write_struct(&png, &info);
    return file;
}

TEST(PlainPngTest, WhatIsWrittenIsReadByBoth) {
    const Image image = noise(false);
    const std::string file = encodePlainPng(image);
    EXPECT_EQ(decodePlainPng(file, 100).pixels, image.pixels);

    png_image png = {};
    png.version = PNG_IMAGE_VERSION;
    ASSERT_TRUE(png_image_begin_read_from_memory(&png, file.data(), file.size()));
    std::vector<uint8_t> pixels(PNG_IMAGE_SIZE(png));
    ASSERT_TRUE(png_image_finish_read(&png, nullptr, pixels.data(), 0, nullptr));
    EXPECT_EQ(pixels, image.pixels);

    // Here each row is moved over itself.
    const Image column{1, kWidth * kHeight, image.pixels, false};
    EXPECT_EQ(decodePlainPng(encodePlainPng(column), 1000).pixels, image.pixels);
}

TEST(PlainPngTest, OtherFilesAreLeftToTheLibrary) {
    // Each row differs in one respect from RGBA with the up filter and no interlacing.
    const struct {
        int colourType, filter, interlacing;
    } kOthers[] = {
        {PNG_COLOR_TYPE_RGB, PNG_FILTER_UP, PNG_INTERLACE_NONE},
        {PNG_COLOR_TYPE_RGBA, PNG_FILTER_UP, PNG_INTERLACE_ADAM7},
        {PNG_COLOR_TYPE_RGBA, PNG_FILTER_NONE, PNG_INTERLACE_NONE},
        {PNG_COLOR_TYPE_RGBA, PNG_ALL_FILTERS, PNG_INTERLACE_NONE},
    };
    for (const auto& [colourType, filter, interlacing] : kOthers) {
        // An RGB file loses the alpha, and it is 255 when read back, so the source must be opaque
        // to compare.
        Image image = noise(colourType == PNG_COLOR_TYPE_RGB);
        const std::string file = encode(image, colourType, filter, interlacing);
        EXPECT_TRUE(decodePlainPng(file, 100).empty()) << colourType << " " << filter;
        // Image::decode gives premultiplied colours. Encoding came first, because the file needs
        // the plain ones.
        image.premultiply();
        EXPECT_EQ(Image::decode(file.data(), file.size()).pixels, image.pixels);
    }
}

TEST(PlainPngTest, WhatIsDamagedOrTooLargeIsRefused) {
    const std::string file = encodePlainPng(noise(false));
    EXPECT_FALSE(decodePlainPng(file, kWidth).empty());
    // The limit itself is allowed: the width is 37, so 36 refuses it.
    EXPECT_TRUE(decodePlainPng(file, kWidth - 1).empty());
    for (size_t i = 0; i < file.size(); ++i) {
        std::string changed = file;
        // One flipped bit anywhere must be noticed, in headers and checksums too.
        changed[i] ^= 0x40;
        EXPECT_TRUE(decodePlainPng(changed, 100).empty()) << i;
        EXPECT_TRUE(decodePlainPng(file.substr(0, i), 100).empty()) << i;
    }
}

TEST(PlainPngTest, EveryColourIsPremultipliedToTheNearestValue) {
    Image image, expected;
    // One more than a multiple of four pixels.
    for (int i = 0; i <= 256 * 256; ++i) {
        // Each block of 256 pixels has one red and every alpha, so all pairs occur. The first
        // pixel has alpha 77 and red 99: 99 * 77 / 255 = 29.9, which gives 30.
        const int alpha = (i + 77) % 256, red = (i / 256 + 99) % 256;
        for (const int colour : {red, 255 - red, red ^ 85}) {
            image.pixels.push_back(uint8_t(colour));
            expected.pixels.push_back(uint8_t(std::lround(colour * alpha / 255.0)));
        }
        image.pixels.push_back(uint8_t(alpha));
        expected.pixels.push_back(uint8_t(alpha));
    }
    image.premultiply();
    EXPECT_TRUE(image.pixels == expected.pixels);
}

}  // namespace
