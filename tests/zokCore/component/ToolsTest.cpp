/*
 * Checks the helpers in Tools, from numbers, texts and digests to times, points and screenshots.
 * The text and number tests compare the result of a plain call at once. The screenshot test needs
 * a scene to draw and a temporary folder to write to, and it collects the file names its callback
 * gets, which show what was saved.
 */
#include <gmock/gmock.h>

#include <filesystem>

#include "engine/draw/RenderTexture.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"
#include "engine/service/Files.h"
#include "tests/support/Stage.h"
#include "tests/support/TempFolder.h"
#include "zokCore/component/Tools.h"

namespace cc {
namespace {

using testing::ElementsAre;

TEST(FrameworkToolsTest, ReadsAndWritesNumbers) {
    // Reading skips leading blanks, stops at the first character that does not belong to the
    // number, and gives 0 when there is none.
    EXPECT_EQ(Tools::toInt(" 42abc"), 42);
    EXPECT_EQ(Tools::toInt("-7"), -7);
    EXPECT_EQ(Tools::toInt("abc"), 0);
    EXPECT_EQ(Tools::toInt(""), 0);
    EXPECT_EQ(Tools::toUInt64("18446744073709551615"), 18446744073709551615u);
    EXPECT_EQ(Tools::toFloat(" 1.5abc"), 1.5f);
    EXPECT_EQ(Tools::toFloat("abc"), 0);

    EXPECT_EQ(Tools::toString(-7), "-7");
    EXPECT_EQ(Tools::toString(true), "1");
    EXPECT_EQ(Tools::toString(static_cast<unsigned short>(65535)), "65535");
    EXPECT_EQ(Tools::toString(0.5f), "0.5");
    // Six significant digits are kept, so longer numbers lose their tail.
    EXPECT_EQ(Tools::toString(1234567.0), "1.23457e+06");
}

TEST(FrameworkToolsTest, FormatsTextsOfAnyLength) {
    const std::string name(5000, 'x');
    // The 0 between the format and its values does not show up in the text; string_format has no
    // such argument.
    EXPECT_EQ(Tools::format("id=%s&n=%d", 0, name.c_str(), 3), "id=" + name + "&n=3");
    EXPECT_EQ(Tools::string_format("%d/%d, %.1f%%", 2, 10, 20.0f), "2/10, 20.0%");
}

TEST(FrameworkToolsTest, CutsAtEverySeparator) {
    EXPECT_THAT(Tools::split("a,,b", ","), ElementsAre("a", "", "b"));
    EXPECT_THAT(Tools::split("a,", ","), ElementsAre("a", ""));
    // Each character of the separator text cuts by itself.
    EXPECT_THAT(Tools::split("a;b,c", ",;"), ElementsAre("a", "b", "c"));
    EXPECT_THAT(Tools::split("a,b", ""), ElementsAre("a,b"));
    EXPECT_THAT(Tools::split("", ","), ElementsAre(""));

    std::string pair = "key=value";
    // The part before the separator is returned and the rest stays in pair. Without a separator
    // the result is empty and pair is left alone.
    EXPECT_EQ(Tools::splitS(pair, "="), "key");
    EXPECT_EQ(pair, "value");
    EXPECT_EQ(Tools::splitS(pair, "="), "");
    EXPECT_EQ(pair, "value");

    EXPECT_THAT(Tools::splitByMultiSeparator("big_3.png", "_", "."),
                ElementsAre("big", "3", "png"));
    // When the first separator is absent its part is empty, so the name and the ending keep their
    // places.
    EXPECT_THAT(Tools::splitByMultiSeparator("big.png", "_", "."), ElementsAre("", "big", "png"));

    std::string lines = "a\r\nb\r\n";
    Tools::replace_all(lines, "\r\n", "\n");
    EXPECT_EQ(lines, "a\nb\n");
}

TEST(FrameworkToolsTest, DigestsTexts) {
    // The digests that the algorithm's own description lists, and a text of exactly one block.
    EXPECT_EQ(Tools::md5(""), "d41d8cd98f00b204e9800998ecf8427e");
    EXPECT_EQ(Tools::md5("message digest"), "f96b697d7cb7938d525a2f31aaf161d0");
    EXPECT_EQ(Tools::md5("1234567890123456789012345678901234567890123456789012345678901234567890"
                         "1234567890"),
              "57edf4a22be3c955ac49da2e2107b67a");
    // A full block of 64 bytes leaves no room for the padding and the length, so a second block
    // has to follow.
    EXPECT_EQ(Tools::md5(std::string(64, 'a')), "014842d480b571495a4a0363793f7367");
}

TEST(FrameworkToolsTest, GoesByTheScreenAndItsFrames) {
    // At 60 frames a second, 3661 seconds are one hour, one minute and one second. The 59 frames
    // left over do not make another second.
    EXPECT_EQ(Tools::toTime(3661 * 60 + 59, 2), "01:01:01");
    // Until the launch has set the screen, it lies on its side.
    EXPECT_EQ(Tools::ConvertPointToGL({10, 80}), engine::Vec2(10, 400));
    // Both ways turn y round on a height of 480: 480 - 80 = 400, and 480 - 400 = 80.
    EXPECT_EQ(Tools::ConvertPointFromGL({10, 400}), engine::Vec2(10, 80));
}

struct ScreenShotTest : Stage {};

TEST_F(ScreenShotTest, ShowsTheSceneOrOneNode) {
    const TempFolder folder;
    engine::Files::get().setWritablePath(folder.file(""));
    auto* red =
        engine::Sprite::createWithTexture(engine::Texture::create(plainPicture(kRed, 480, 854)));
    red->setPosition(240, 427);
    auto* green =
        engine::Sprite::createWithTexture(engine::Texture::create(plainPicture(kGreen, 40, 40)));
    green->setPosition(100, 100);
    scene->addChild(red);
    scene->addChild(green);

    std::vector<std::string> files;
    const auto note = [&](engine::RenderTexture*, const std::string& file) {
        files.push_back(file);
    };
    // Pixels lie row by row from the top, 4 bytes each, while nodes count y from the bottom. The
    // green square at y 100 is therefore looked for in row 854 - 100 = 754.
    const auto pixel = [](const engine::Image& image, size_t x, size_t y) {
        const uint8_t* p = &image.pixels[(y * size_t(image.width) + x) * 4];
        return engine::Color4B(p[0], p[1], p[2], p[3]);
    };
    engine::RenderTexture* shot = Tools::screenShot(false, note, nullptr, 2);
    const engine::Image whole = shot->readPicture();
    EXPECT_EQ(whole.width, 480);
    EXPECT_EQ(whole.height, 854);
    EXPECT_TRUE(isNear(pixel(whole, 100, 754), kGreen));
    EXPECT_TRUE(isNear(pixel(whole, 300, 300), kRed));

    // The same picture again, from nothing.
    Tools::screenShot(shot, true, note, green);
    EXPECT_TRUE(isNear(pixel(shot->readPicture(), 300, 300), kClear));
    Tools::screenShot(shot, true, note, green);
    EXPECT_THAT(files, ElementsAre("", "ScreenShot_0001.png", "ScreenShot_0002.png"));
    EXPECT_TRUE(engine::Files::get().exists(folder.file("ScreenShot_0002.png")));

    engine::Files::get().setWritablePath(folder.file("gone"));
    // With its folder gone the picture cannot be saved, and then the callback is not called, so
    // the list stays at three.
    std::filesystem::remove(folder.file("gone"));
    Tools::screenShot(shot, true, note, green);
    EXPECT_EQ(files.size(), 3u);
}

}  // namespace
}  // namespace cc
