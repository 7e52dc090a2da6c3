/*
 * Checks the way of a picture from a file to the screen. The ImageTest cases build PNG and JPEG
 * data, some of it damaged or inflated, and decode it without a window. The TextureTest cases run
 * on a Stage and check the texture cache, sampling, partial updates and the lists that name the
 * frames of an atlas. Files go into one folder for the whole process, so their names must not
 * clash by accident. The caches are shared as well, which is why tests that fill the texture cache
 * empty it at the end.
 */
#include <png.h>
#include <sys/resource.h>
#include <zlib.h>

#include <fstream>

#include "engine/base/Log.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"
#include "engine/service/Files.h"
#include "tests/support/Stage.h"
#include "tests/support/TempFolder.h"

// Last, because it uses types that it does not include.
#include <jpeglib.h>

using namespace engine;

namespace {

// Compresses into memory with libjpeg. The order matters: the size and colour space must be set
// before jpeg_set_defaults, which derives its settings from them, and the progression after it but
// before the start.
std::string encodeJpeg(const Image& image, bool progressive = false) {
    jpeg_compress_struct jpeg = {};
    jpeg_error_mgr errors;
    jpeg.err = jpeg_std_error(&errors);
    jpeg_create_compress(&jpeg);
    unsigned char* bytes = nullptr;
    unsigned long size = 0;
    jpeg_mem_dest(&jpeg, &bytes, &size);
    jpeg.image_width = JDIMENSION(image.width);
    jpeg.image_height = JDIMENSION(image.height);
    jpeg.input_components = 4;
    // An extension of libjpeg-turbo that takes four bytes for a pixel. JPEG has no alpha, so that
    // byte is dropped.
    jpeg.in_color_space = JCS_EXT_RGBA;
    jpeg_set_defaults(&jpeg);
    if (progressive) jpeg_simple_progression(&jpeg);
    jpeg_start_compress(&jpeg, TRUE);
    for (int y = 0; y < image.height; ++y) {
        // libjpeg wants a pointer to writable rows but only reads them here.
        auto* row = const_cast<uint8_t*>(&image.pixels[size_t(y) * image.width * 4]);
        jpeg_write_scanlines(&jpeg, &row, 1);
    }
    jpeg_finish_compress(&jpeg);
    jpeg_destroy_compress(&jpeg);
    // The buffer was allocated by jpeg_mem_dest, and its address and size are final only after
    // jpeg_finish_compress. It belongs to the caller, hence the copy and the free.
    const std::string result(reinterpret_cast<char*>(bytes), size);
    free(bytes);
    return result;
}

// Of the process, which runs one test.
const TempFolder& folder() {
    static const TempFolder folder;
    return folder;
}

std::string write(const std::string& name, const std::string& content) {
    return folder().write(name, content);
}

std::string writePng(const std::string& name, const Image& image) {
    const std::string path = folder().file(name);
    EXPECT_TRUE(image.savePng(path));
    return path;
}

TEST(ImageTest, APngComesBackPremultiplied) {
    const Image image = Image::load(writePng("half.png", plainPicture({200, 100, 0, 128}, 3, 2)));
    EXPECT_EQ(image.width, 3);
    EXPECT_EQ(image.height, 2);
    // 200 x 128 / 255 is 100.4 and 100 x 128 / 255 is 50.2; alpha itself stays as it is.
    EXPECT_EQ(image.pixels, plainPicture({100, 50, 0, 128}, 3, 2).pixels);

    // And straight again in a file.
    const Image again = Image::load(writePng("again.png", image));
    // In the file 100 is about 199 again, and 199 x 128 / 255 = 99.9 rounds back to 100, so
    // another round changes nothing.
    EXPECT_EQ(again.pixels, image.pixels);
}

TEST(ImageTest, TheContentTellsTheKindNotTheName) {
    const std::string jpeg = encodeJpeg(plainPicture({10, 200, 30, 255}, 16, 8));
    const Image image = Image::load(write("jpeg.png", jpeg));
    ASSERT_EQ(image.width, 16);
    ASSERT_EQ(image.height, 8);
    // JPEG loses detail, so the colour may be off by 4.
    EXPECT_TRUE(isNear({image.pixels[0], image.pixels[1], image.pixels[2], image.pixels[3]},
                       {10, 200, 30, 255}, 4));
}

TEST(ImageTest, DamagedPicturesAreEmpty) {
    std::ifstream file(writePng("whole.png", fourColours(64, 64)), std::ios::binary);
    const std::string png{std::istreambuf_iterator<char>(file), {}};
    const std::string jpeg = encodeJpeg(fourColours(64, 64));
    std::string endless = png;  // with a chunk that claims nearly 4 GB
    // A PNG chunk starts with four bytes of length, directly before its name.
    endless.replace(png.find("IDAT") - 4, 4, "\xFF\xFF\xFF\xF4");
    // Covers no data, data of no known kind, a PNG cut within its signature and in its middle, the
    // false length, and a JPEG cut near its beginning.
    const std::string damaged[] = {
        "", "text", png.substr(0, 5), png.substr(0, png.size() / 2), endless, jpeg.substr(0, 30)};
    for (const std::string& content : damaged) {
        EXPECT_TRUE(Image::decode(content.data(), content.size()).empty()) << content.size();
    }
}

// Anybody may have made a picture that another player shows.
TEST(ImageTest, ASmallFileCostsLittleTime) {
    std::string jpeg = encodeJpeg(fourColours(64, 64), true);
    EXPECT_EQ(Image::decode(jpeg.data(), jpeg.size()).width, 64);
    // FF DA starts a scan. Inside compressed data a byte FF is followed by 00, so the search
    // cannot stop there by chance. The last two bytes are the end marker, before which the copies
    // have to go.
    const size_t lastScan = jpeg.rfind("\xFF\xDA"), end = jpeg.size() - 2;
    const std::string scan = jpeg.substr(lastScan, end - lastScan);
    // The position stays valid, as each copy goes in at the same place and pushes the others back.
    // In a progressive JPEG a scan refines the whole picture, so 100 more mean 100 more passes for
    // few bytes; the decoder has to refuse them.
    for (int i = 0; i < 100; ++i) jpeg.insert(end, scan);
    EXPECT_TRUE(Image::decode(jpeg.data(), jpeg.size()).empty());
}

// A chunk of a PNG file: its name, the beginning of its content, and then `text`, packed.
std::string packedChunk(const std::string& beginning, const std::string& text) {
    // The upper limit for the packed size. compress replaces it with the real size, to which the
    // chunk is then cut.
    uLongf size = compressBound(text.size());
    std::string chunk = beginning + std::string(size, 0);
    compress(reinterpret_cast<Bytef*>(&chunk[beginning.size()]), &size,
             reinterpret_cast<const Bytef*>(text.data()), text.size());
    chunk.resize(beginning.size() + size);
    const auto bytesOf = [](uint32_t number) {
        std::string bytes(4, 0);
        png_save_uint_32(reinterpret_cast<png_bytep>(bytes.data()), number);
        return bytes;
    };
    // The checksum covers name and content, while the length in front counts the content without
    // the four letters of the name. Both numbers are stored with the highest byte first.
    const auto sum = crc32(0, reinterpret_cast<const Bytef*>(chunk.data()), uInt(chunk.size()));
    return bytesOf(uint32_t(chunk.size() - 4)) + chunk + bytesOf(uint32_t(sum));
}

TEST(ImageTest, APngWithMoreThanItsPixelsIsRefused) {
    const std::string png = engine::Files::get().readText(writePng("8.png", fourColours(8, 8)));
    const size_t rows = png.find("IDAT") - 4, end = png.find("IEND") - 4;
    // Keeps the header of a real file and replaces what lies between it and the end chunk with one
    // chunk of zeros, so only the amount of pixel data varies.
    const auto withRows = [&](size_t size) {
        const std::string file =
            png.substr(0, rows) + packedChunk("IDAT", std::string(size, 0)) + png.substr(end);
        return Image::decode(file.data(), file.size());
    };
    // A row is one byte for the filter and 8 pixels of 4 bytes, 33 in all. 8 rows are 264 bytes
    // and fit the header; 80 rows are 2640 and do not.
    constexpr size_t kRow = 1 + 8 * 4;
    EXPECT_EQ(withRows(8 * kRow).width, 8);
    EXPECT_TRUE(withRows(80 * kRow).empty());
}

TEST(ImageTest, ASmallFileCostsLittleMemory) {
    const std::string chunk =
        packedChunk(std::string("zTXtname\0\0", 10), std::string(7'000'000, 'x'));
    const std::string path = writePng("texts.png", fourColours(64, 64));
    std::string png = engine::Files::get().readText(path);
    // 30 texts of 7 MB would take 210 MB unpacked. They stand before the pixels, so the decoder
    // meets them first, and the position is searched anew because the file grows.
    for (int i = 0; i < 30; ++i) png.insert(png.find("IDAT") - 4, chunk);
    const auto mostKilobytes = [] {
        rusage usage{};
        getrusage(RUSAGE_SELF, &usage);
        return usage.ru_maxrss;
    };
    // The value is the highest use so far, in kilobytes on Linux, and never falls. It is therefore
    // taken after the test's own large strings were built.
    const long before = mostKilobytes();
    EXPECT_EQ(Image::decode(png.data(), png.size()).width, 64);
    EXPECT_LT(mostKilobytes() - before, 50'000);
}

class TextureTest : public Stage {};

TEST_F(TextureTest, TheCacheGivesOneTextureForOneKey) {
    TextureCache& cache = TextureCache::get();
    const std::string file = writePng("cached.png", fourColours(20, 10));
    Texture* texture = cache.addImage(file);
    ASSERT_NE(texture, nullptr);
    EXPECT_EQ(texture->getContentSize(), Size(20, 10));
    EXPECT_TRUE(texture->hasPremultipliedAlpha());
    EXPECT_EQ(cache.addImage(file), texture);

    const std::string address = "http://pictures/1";
    Texture* fromNet = cache.addImage(plainPicture(kRed, 2, 2), address);
    // The key decides: a different picture under a known key yields the texture that is already
    // there.
    EXPECT_EQ(cache.addImage(plainPicture(kGreen, 2, 2), address), fromNet);
    EXPECT_EQ(cache.getTextureForKey(address), fromNet);

    LogCapture logs;
    EXPECT_EQ(cache.addImage("missing.png"), nullptr);
    // The failure is logged once, with the name of the file.
    EXPECT_EQ(logs.count("missing.png"), 1);
    cache.removeAllTextures();
}

TEST_F(TextureTest, RemovingUnusedOnesKeepsWhatFramesAndSpritesShow) {
    TextureCache& cache = TextureCache::get();
    cache.addImage(plainPicture(kRed, 2, 2), "unused");
    // Held here by the frame alone and below by a sprite in the scene, whereas the first texture
    // has no holder besides the cache.
    const RefPtr<SpriteFrame> frame =
        SpriteFrame::create(cache.addImage(plainPicture(kRed, 2, 2), "frame"), {0, 0, 2, 2});
    scene->addChild(Sprite::createWithTexture(cache.addImage(plainPicture(kRed, 2, 2), "sprite")));
    frames();
    cache.removeUnusedTextures();
    EXPECT_EQ(cache.getTextureForKey("unused"), nullptr);
    EXPECT_NE(cache.getTextureForKey("frame"), nullptr);
    EXPECT_NE(cache.getTextureForKey("sprite"), nullptr);
    cache.removeAllTextures();
}

TEST_F(TextureTest, SamplesSmoothlyOrNot) {
    Image image = plainPicture(kBlack, 2, 1);
    image.pixels[0] = 255;
    Texture* texture = Texture::create(image);
    Sprite* sprite = Sprite::createWithTexture(texture);
    sprite->setScale(100);
    sprite->setPosition(200, 200);
    scene->addChild(sprite);
    frames();
    // Enlarged to 200 x 100, the two pixels meet at x = 200, where smoothing mixes red and black
    // half and half.
    EXPECT_TRUE(isNear(pixel(200, 200), {128, 0, 0, 255}, 3));
    texture->setSmooth(false);
    frames();
    EXPECT_EQ(pixel(198, 200), kRed);
    EXPECT_EQ(pixel(202, 200), kBlack);
}

TEST_F(TextureTest, APartCanBeReplacedAndOutlivesTheContext) {
    Texture* texture = Texture::create(plainPicture(kRed, 20, 20));
    Sprite* sprite = Sprite::createWithTexture(texture);
    sprite->setPosition(100, 100);
    scene->addChild(sprite);
    // The position counts from the picture's upper left, so this is the upper right quarter. The
    // bytes passed live only until the end of the statement, yet the second round needs them: the
    // texture has to keep the change itself.
    texture->update(10, 0, 10, 10, plainPicture(kGreen, 10, 10).pixels.data());
    for (int context = 1; context <= 2; ++context) {
        frames();
        EXPECT_EQ(pixel(105, 105), kGreen) << context;
        EXPECT_EQ(pixel(105, 95), kRed) << context;
        loseGLContext();
    }
}

// --- atlas lists

std::string plist(const std::string& frame, const std::string& metadata) {
    return R"(<?xml version="1.0"?><plist version="1.0"><dict><key>frames</key><dict>)"
           "<key>folder/green.png</key><dict>" +
           frame + "</dict></dict><key>metadata</key><dict>" + metadata + "</dict></dict></plist>";
}

std::string entry(const std::string& key, const std::string& value) {
    return "<key>" + key + "</key>" + value;
}

std::string text(const std::string& value) {
    return "<string>" + value + "</string>";
}

std::string number(int value) {
    return "<integer>" + std::to_string(value) + "</integer>";
}

// The green quarter, out of a picture of 40 x 30 where it lay 5 right of the middle and 3 below.
TEST_F(TextureTest, AtlasListsOfEveryFormat) {
    writePng("atlas0.png", fourColours(20, 20));
    writePng("elsewhere.png", fourColours(20, 20));
    // No picture is named after the lists 1 to 3, so these load only if this entry is followed.
    // List 0 has no such entry and finds atlas0.png by its own name.
    const std::string named = entry("textureFileName", text("elsewhere.png"));
    const struct {
        std::string frame, metadata;
        bool rotated;
    } rows[] = {
        {entry("x", number(10)) + entry("y", number(0)) + entry("width", number(10)) +
             entry("height", number(8)) + entry("offsetX", number(5)) +
             entry("offsetY", number(-3)) + entry("originalWidth", number(40)) +
             entry("originalHeight", number(30)),
         "", false},
        {entry("frame", text("{{10,0},{10,8}}")) + entry("offset", text("{5,-3}")) +
             entry("sourceSize", text("{40,30}")) + entry("rotated", "<true/>"),
         entry("format", number(1)) + named, false},
        {entry("frame", text("{{10, 0}, {10, 8}}")) + entry("offset", text("{5, -3}")) +
             entry("sourceSize", text("{40, 30}")) + entry("rotated", "<true/>"),
         entry("format", number(2)) + named, true},
        {entry("textureRect", text("{{10,0},{10,8}}")) + entry("spriteOffset", text("{5,-3}")) +
             entry("spriteSourceSize", text("{40,30}")) + entry("textureRotated", "<true/>"),
         entry("format", number(3)) + named, true},
    };
    SpriteFrameCache& cache = SpriteFrameCache::get();
    for (int format = 0; format < 4; ++format) {
        SCOPED_TRACE(format);
        const std::string name = "atlas" + std::to_string(format) + ".plist";
        ASSERT_TRUE(cache.addSpriteFramesWithFile(
            write(name, plist(rows[format].frame, rows[format].metadata))));
        // The lists all use the same frame name, so a later list has to replace the earlier frame:
        // with format 2 the rotation changes from false to true.
        SpriteFrame* frame = cache.getSpriteFrameByName("folder/green.png");
        ASSERT_NE(frame, nullptr);
        EXPECT_EQ(frame->getRect(), Rect(10, 0, 10, 8));
        EXPECT_EQ(frame->getOffset(), Vec2(5, -3));
        EXPECT_EQ(frame->getOriginalSize(), Size(40, 30));
        // The rectangle keeps its 10 x 8 whether the frame is rotated or not.
        EXPECT_EQ(frame->isRotated(), rows[format].rotated);
        EXPECT_EQ(frame->getTexture()->getContentSize(), Size(20, 20));
    }
}

TEST_F(TextureTest, AtlasListsThatCannotBeUsed) {
    const std::string frame = entry("frame", text("{{0,0},{2,2}}"));
    const std::string lists[] = {
        "missing.plist", write("empty.plist", ""), write("text.plist", "text"),
        write("format.plist", plist(frame, entry("format", number(7)))),
        write("picture.plist", plist(frame, entry("textureFileName", text("missing.png"))))};
    for (const std::string& list : lists) {
        EXPECT_FALSE(SpriteFrameCache::get().addSpriteFramesWithFile(list)) << list;
    }
    // A refused list leaves no frame behind, not even where the frame's own entry was readable.
    EXPECT_EQ(SpriteFrameCache::get().getSpriteFrameByName("folder/green.png"), nullptr);
}

}  // namespace
