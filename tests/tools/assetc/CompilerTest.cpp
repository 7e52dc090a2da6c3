#include <gmock/gmock.h>

#include <filesystem>

#include "engine/draw/Image.h"
#include "engine/service/Files.h"
#include "engine/service/PropertyList.h"
#include "tests/support/SmallSources.h"
#include "tools/assetc/Compiler.h"
#include "zokCore/component/InputStream.h"
#include "zokCore/component/SingletonT.h"
#include "zokCore/component/editorData/EditorDataManager.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class CompilerTest : public testing::Test {
protected:
    void SetUp() override { ASSERT_THAT(sources.compile(), IsEmpty()); }

    cc::InputStream open(const std::string& name) { return cc::InputStream(sources.output(name)); }
    std::string text(const std::string& name) {
        return engine::Files::get().readText(sources.output(name));
    }

    SmallSources sources;
};

TEST_F(CompilerTest, TheGameReadsTheWorkbook) {
    cc::EditorDataManager book;
    book.initGameDataWithFile(sources.output("gamedata.bin"));

    // A level's waves are rows of sheet 1, and the wave that declares the victory closes them.
    EXPECT_EQ(book.getString<std::string>(0, 0, 2), "0/1");
    EXPECT_EQ(book.getString<std::string>(0, 0, 3), "0");
    EXPECT_EQ(book.getString<std::string>(0, 1, 2), "2/3/1");
    EXPECT_EQ(book.getDataCountByType(1), 4);
    EXPECT_EQ(book.getString<std::string>(1, 0, 2), "0");
    EXPECT_EQ(book.getString<std::string>(1, 2, 2), "50");
    EXPECT_EQ(book.getValue<int>(1, 0, 1), 600);  // the bottom of the scene

    EXPECT_THAT(book.getVector<int>(2, 1, 0), ElementsAre(0, 1));
    EXPECT_THAT(book.getVector<int>(2, 1, 1), ElementsAre(0, 1));

    EXPECT_THAT(book.getVector<int>(3, 0, 0), ElementsAre(2, 1));
    EXPECT_EQ(book.getValue<int>(3, 0, 1), 2);
    EXPECT_EQ(book.getString<std::string>(3, 0, 3), "100/200\\5");
    ASSERT_EQ(book.getLinkDataCount(3, 0), 3);
    const int links[][4] = {{2, 0, 500, 1}, {2, 1, 3, 1}, {2, 0, 7, 9}};
    for (int link = 0; link < 3; ++link) {
        EXPECT_EQ(book.getLinkDataType(3, 0, link), links[link][0]);
        EXPECT_EQ(book.getLinkDataIndex(3, 0, link), links[link][1]);
        EXPECT_EQ(book.getLinkDataValue1(3, 0, link), links[link][2]);
        EXPECT_EQ(book.getLinkDataValue2(3, 0, link), links[link][3]);
    }
}

TEST_F(CompilerTest, AWaveStopsAtACameraThatComesWithItsLastEnemy) {
    cc::InputStream scene = open("Scene/belt.sc");
    scene.ReadStringUTF8();
    scene.ReadJInt32();
    for (int i = 0; i < 3; ++i) scene.ReadStringUTF8();
    ASSERT_EQ(scene.ReadJInt16(), 3);
    std::vector<int> classes;
    for (int i = 0; i < 3; ++i) {
        classes.push_back(scene.ReadJInt16());
        scene.Skip(2);
        scene.ReadStringUTF8();
    }
    EXPECT_THAT(classes, ElementsAre(3, 57, 0));

    ASSERT_EQ(scene.ReadJInt16(), 5);
    std::vector<std::vector<int16_t>> objects;
    for (int i = 0; i < 5; ++i) {
        for (int text = 0; text < 3; ++text) scene.ReadStringUTF8();
        scene.ReadJInt16();
        objects.push_back(scene.ReadArray1Int16());
        ASSERT_EQ(objects.back().size(), 39u);
        scene.Skip(1);
    }
    scene.ReadJInt16();
    EXPECT_FALSE(scene.ranOut());

    // Two darts 45 points apart in time, then their camera at the row where the second appears.
    const auto appears = [](const std::vector<int16_t>& enemy) { return enemy[8] - enemy[15]; };
    EXPECT_EQ(objects[0][7], 480 + 100);
    EXPECT_EQ(objects[1][7], 480 + 380);
    EXPECT_EQ(appears(objects[0]) - appears(objects[1]), 45);
    EXPECT_EQ(objects[2][8], appears(objects[1]));
    EXPECT_EQ(objects[0][16], 2);
    EXPECT_EQ(objects[0][22], 230);
    EXPECT_EQ(objects[0][25], 40);
    EXPECT_EQ(objects[0][29], 1);

    // The boss: its own marks, and those of the camera before it.
    EXPECT_EQ(objects[3][27], 0);
    EXPECT_EQ(objects[3][28], 7);
    EXPECT_EQ(objects[3][13], 0);
    EXPECT_EQ(objects[4][18], 4);
    EXPECT_EQ(objects[4][27], 0);
}

TEST_F(CompilerTest, ListsTheAnimationsAndScenesByNumber) {
    cc::InputStream config = open("Scene/scene.config");
    config.Skip(8);
    std::vector<std::string> animations(config.ReadJUInt16());
    for (std::string& animation : animations) {
        config.Skip(4);
        animation = config.ReadStringUTF8();
    }
    EXPECT_THAT(animations, ElementsAre("things", "spark"));
    std::vector<std::string> scenes(config.ReadJUInt16());
    for (std::string& scene : scenes) {
        scene = config.ReadStringUTF8();
        for (int i = 0; i < 3; ++i) config.ReadStringUTF8();
    }
    EXPECT_THAT(scenes, ElementsAre("start", "belt", "ending"));
}

TEST_F(CompilerTest, PacksTheFramesWithTheirColours) {
    const engine::Value list = engine::readPropertyList(sources.output("frags.plist"));
    const engine::Value& frame = list["frames"]["img/square.png"];
    EXPECT_EQ(frame["sourceSize"].toString(), "{8,8}");
    EXPECT_EQ(list["metadata"]["textureFileName"].toString(), "frags.png");

    int x = 0, y = 0;
    ASSERT_EQ(std::sscanf(frame["frame"].toString().c_str(), "{{%d,%d}", &x, &y), 2);
    const engine::Image page = engine::Image::load(sources.output("frags.png"));
    const size_t middle = 4 * ((y + 4) * static_cast<size_t>(page.width) + x + 4);
    EXPECT_EQ(page.pixels[middle], 255);
    EXPECT_EQ(page.pixels[middle + 2], 0);

    // Half as high as wide, as its layer says.
    const engine::Value shots = engine::readPropertyList(sources.output("bullets.plist"));
    EXPECT_EQ(shots["frames"]["bullets/shot.png"]["sourceSize"].toString(), "{10,5}");
    EXPECT_TRUE(std::filesystem::exists(sources.output("img/both.png")));
    EXPECT_FALSE(std::filesystem::exists(sources.output("img/square.png")));
}

TEST_F(CompilerTest, GivesEachLanguageItsTexts) {
    cc::InputStream index = open("i18n/i18n.bin");
    EXPECT_EQ(index.ReadJInt16(), 0);
    std::vector<std::string> files;
    for (int count = index.ReadJInt16(); count > 0; --count) {
        index.ReadStringUTF8();
        EXPECT_EQ(index.ReadJInt16(), 1);
        files.push_back(index.ReadStringUTF8());
    }
    EXPECT_THAT(files, ElementsAre("a.png", "b.png", "", ""));
    std::vector<std::string> languages(index.ReadJInt16());
    for (std::string& language : languages) language = index.ReadStringUTF8();
    EXPECT_THAT(languages, ElementsAre("en", "cn", "kr", "jp"));
    // Of the design tables: two; of the forms: one.
    ASSERT_EQ(index.ReadJInt32(), 2);
    EXPECT_EQ(index.ReadStringUTF8(), "Coins");
    EXPECT_EQ(index.ReadJInt32(), 0);
    EXPECT_EQ(index.ReadStringUTF8(), "Jewels");
    EXPECT_EQ(index.ReadJInt32(), 1);
    ASSERT_EQ(index.ReadJInt32(), 1);
    EXPECT_EQ(index.ReadStringUTF8(), "Start");

    cc::InputStream japanese = open("i18n/jp/data.bin");
    ASSERT_EQ(japanese.ReadJInt32(), 1);
    EXPECT_EQ(japanese.ReadJInt32(), 1);
    EXPECT_EQ(japanese.ReadStringUTF8(), "宝石");
}

TEST_F(CompilerTest, MakesSoundsFontsAndSkeletons) {
    const std::string sound = text("sounds/beep.mp3");
    EXPECT_TRUE(sound.compare(0, 3, "ID3") == 0 || static_cast<unsigned char>(sound[0]) == 0xFF);
    cc::InputStream sounds = open("Scene/music.bin");
    EXPECT_EQ(sounds.ReadJInt16(), 1);
    EXPECT_EQ(sounds.ReadStringUTF8(), "beep.mp3");

    EXPECT_EQ(text("fonts/font.ttf").substr(0, 4), std::string("\0\1\0\0", 4));
    EXPECT_THAT(text("fonts/numbers.fnt"), testing::HasSubstr("chars count=3\nchar id=49 "));

    EXPECT_THAT(text("EFFECT/spark.atlas"), testing::HasSubstr("\nlight\n  rotate: false\n"));
    cc::InputStream actions = open("ANIMATION/spark.sp");
    EXPECT_EQ(actions.ReadJInt16(), 0);
    EXPECT_EQ(actions.ReadJInt16(), 1);
    EXPECT_EQ(actions.ReadStringUTF8(), "glow");
}

TEST_F(CompilerTest, MakesOnlyWhatChangedAndRemovesWhatNobodyWants) {
    const auto time = [&](const char* name) {
        return std::filesystem::last_write_time(sources.output(name));
    };
    const auto atlas = time("frags.png"), sound = time("sounds/beep.mp3"),
               book = time("gamedata.bin");
    sources.write("sheets/dives.csv", "id,seconds\nswoop,0.75\n");
    sources.write("pictures/shapes.csv",
                  "picture,layers,colours,width\nimg/square.png,square,warm,8\n"
                  "flag/US@2x.png,square,cold,6\nactor/things/coin,square,warm,8\n"
                  "actor/things/jewel,square,warm,8\neffect/spark/light,square,warm,8\n");
    EXPECT_THAT(sources.compile(), IsEmpty());
    EXPECT_EQ(time("sounds/beep.mp3"), sound);
    EXPECT_NE(time("gamedata.bin"), book);
    EXPECT_NE(time("frags.png"), atlas);
    EXPECT_FALSE(std::filesystem::exists(sources.output("img/both.png")));
}

}  // namespace
