/*
 * Compiles a folder of small sources and reads the output back, partly with the game's own readers
 * and partly field by field. The fixture compiles the unchanged sources before each of its tests;
 * a test then looks at that output, or overwrites some sources, compiles again and checks the
 * files or the problems. readObjects turns a compiled scene into one array of numbers for each
 * object, which the scene tests index directly. The last test lowers a limit of the whole process
 * and has to put it back.
 */
#include <gmock/gmock.h>
#include <sys/resource.h>

#include <csignal>
#include <filesystem>

#include "core/Constants.h"
#include "engine/draw/Image.h"
#include "engine/service/Files.h"
#include "engine/service/PropertyList.h"
#include "game/bullet/BulletManager.h"
#include "game/map/MapManager.h"
#include "tests/support/SmallSources.h"
#include "tools/assetc/Compiler.h"
#include "tools/assetc/weapons/Weapons.h"
#include "zokCore/component/InputStream.h"
#include "zokCore/component/editorData/AnimationData.h"
#include "zokCore/component/editorData/EditorDataManager.h"
#include "zokCore/component/editorData/SceneCommonDataManager.h"

namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Not;

class CompilerTest : public testing::Test {
protected:
    // A failed ASSERT here keeps the test body from running, so each test starts from sources that
    // compile and from a full set of outputs.
    void SetUp() override { ASSERT_THAT(sources.compile(), IsEmpty()); }

    cc::InputStream open(const std::string& name) { return cc::InputStream(sources.output(name)); }
    // Gives the whole file as it is, so it serves for binary files too.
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
    // Both levels close with row 1. The wave of the victory is stored once and shared, so rows 0
    // to 3 are enough for 0/1 and 2/3/1.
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
    // Each line is the sheet and the row that a link leads to, then its two values. The order of
    // the links counts, and two of them may lead to the same row, as the first and the last do.
    const int links[][4] = {{2, 0, 500, 1}, {2, 1, 3, 1}, {2, 0, 7, 9}};
    for (int link = 0; link < 3; ++link) {
        EXPECT_EQ(book.getLinkDataType(3, 0, link), links[link][0]);
        EXPECT_EQ(book.getLinkDataIndex(3, 0, link), links[link][1]);
        EXPECT_EQ(book.getLinkDataValue1(3, 0, link), links[link][2]);
        EXPECT_EQ(book.getLinkDataValue2(3, 0, link), links[link][3]);
    }
}

// Reads a compiled scene from its start and gives the number array of each object. Every field
// before and between the arrays has to be read or skipped in order and at its exact width, or all
// that follows is misread. The checks are EXPECT because ASSERT cannot be used in a function that
// returns a value.
std::vector<std::vector<int16_t>> readObjects(cc::InputStream scene) {
    scene.ReadStringUTF8();
    scene.ReadJInt32();
    for (int i = 0; i < 3; ++i) scene.ReadStringUTF8();
    std::vector<int> classes(scene.ReadJUInt16());
    for (int& ai : classes) {
        ai = scene.ReadJInt16();
        scene.Skip(2);
        scene.ReadStringUTF8();
    }
    // So this serves only scenes whose table holds just these three classes in this order.
    EXPECT_THAT(classes, ElementsAre(3, 57, 0));

    std::vector<std::vector<int16_t>> objects(scene.ReadJUInt16());
    for (auto& object : objects) {
        for (int text = 0; text < 3; ++text) scene.ReadStringUTF8();
        scene.ReadJInt16();
        object = scene.ReadArray1Int16();
        EXPECT_EQ(object.size(), 39u);
        scene.Skip(1);
    }
    scene.ReadJInt16();
    // A layout that is longer than the file shows here.
    EXPECT_FALSE(scene.ranOut());
    return objects;
}

TEST_F(CompilerTest, TheCameraOfALairComesAfterItsLastMonster) {
    sources.write("scenes/belt.json", R"({"waves": {
"pair": {"enemies": [{"enemy": "dart", "x": 0, "y": 700, "lair": "queen",
                      "count": 4, "apart": 20, "waves": 2, "pause": 60}]},
"boss": {"script": "win", "enemies": [{"enemy": "queen", "x": 240}]}}})");
    ASSERT_THAT(sources.compile(), testing::IsEmpty());
    const auto objects = readObjects(open("Scene/belt.sc"));
    ASSERT_EQ(objects.size(), 9u);
    // Field 8 falls as the battle goes on, so the smaller number comes later. An enemy appears at
    // field 8 less field 15.
    const auto &lair = objects[0], &camera = objects[1], &script = objects[4];
    // The lair has the group of the queen, the second enemy, while the group it sends out, checked
    // next, is that of the dart, the first.
    EXPECT_EQ(lair[22], assetc::kFirstEnemyGroup + 1);
    // After the leading 1 come count, apart, the group of the dart, waves and pause. Four darts
    // have three gaps of 20, which is 60 frames a wave; two waves and the pause of 60 make the 180
    // frames of work used below.
    EXPECT_THAT(std::vector(lair.begin() + 31, lair.begin() + 37),
                ElementsAre(1, 4, 20, assetc::kFirstEnemyGroup, 2, 60));
    EXPECT_EQ(854 + lair[15] - 30, 700);
    // 180 frames of work and 90 more, at 1.5 points each.
    EXPECT_EQ(lair[8] - lair[15] - camera[8], 405);
    EXPECT_EQ(script[2], 10);
    // The script lies more than 32 points beyond the camera, so it is reached after it.
    EXPECT_LT(script[8], camera[8] - 32);
}

TEST_F(CompilerTest, AWaveStopsAtACameraThatComesWithItsLastEnemy) {
    const auto objects = readObjects(open("Scene/belt.sc"));
    ASSERT_EQ(objects.size(), 9u);

    // Two darts 45 points apart in time, then their camera at the row where the second appears.
    const auto appears = [](const std::vector<int16_t>& enemy) { return enemy[8] - enemy[15]; };
    // Field 7 is x with 480 added, so the darts stand at 100 and 380, the same distance from
    // either edge of a screen 480 wide.
    EXPECT_EQ(objects[0][7], 480 + 100);
    EXPECT_EQ(objects[1][7], 480 + 380);
    // At 1.5 points a frame, 45 points are 30 frames, half a second.
    EXPECT_EQ(appears(objects[0]) - appears(objects[1]), 45);
    EXPECT_EQ(objects[2][8], appears(objects[1]));
    EXPECT_EQ(objects[0][16], 2);
    EXPECT_EQ(objects[0][22], assetc::kFirstEnemyGroup);
    EXPECT_EQ(objects[0][25], 40);
    EXPECT_EQ(objects[0][29], 1);

    // The boss, whose health bar empties once and whose camera starts no scripts again.
    EXPECT_EQ(objects[5][27], 0);
    EXPECT_EQ(objects[5][28], 1);
    EXPECT_EQ(objects[5][13], 0);
    EXPECT_EQ(objects[6][18], 0);
}

TEST_F(CompilerTest, TheSceneHurriesUntilTheFirstEnemyOfAWaveIsDue) {
    const auto objects = readObjects(open("Scene/belt.sc"));
    ASSERT_EQ(objects.size(), 9u);
    const auto &fast = objects[3], &usual = objects[4];
    // Speeds in hundredths of a point a frame: 150 is the usual 1.5, and 2775 is 27.75, whose
    // whole part is the 27 in the last check.
    EXPECT_EQ(fast[15], 2775);
    EXPECT_EQ(usual[15], 150);
    // On the lowest screen as the wave begins, and one quick step below the top of the tallest.
    const int start = fast[8] + 32;
    EXPECT_EQ(start % 32, 0);
    EXPECT_EQ(usual[8], start - 1330 + 27);
}

TEST_F(CompilerTest, ListsTheAnimationsAndScenesByNumber) {
    cc::InputStream config = open("Scene/scene.config");
    // Fields that do not matter here are skipped by width: 8 bytes before the first count, 4
    // before the name of each animation, and three texts after the name of each scene. ElementsAre
    // checks the order as well as the names.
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

// One clip with everything that a clip can have.
TEST_F(CompilerTest, PutsClipsTogether) {
    sources.write(
        "pictures/walker.svg",
        "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 10 10'>"
        "<g id='leg' box='0 0 10 5'><rect class='body' width='10' height='5'/></g></svg>");
    // The leg is 20 wide, and its box of 10 by 5 makes it 10 high. The cold leg has the same layer
    // and width and differs only in colours, which lets it stand in for the leg in another look.
    sources.write("pictures/walker.csv",
                  "picture,layers,colours,width\nactor/walker/leg,leg,warm,20\n"
                  "actor/walker/cold leg,leg,cold,20\nactor/walker/lamp,leg,warm,8\n");
    sources.write("clips/walker.json", R"({"actions": {
        "stand": [{"parts": ["leg"]}],
        "walk": [{"steps": 3, "sound": "beep", "parts": [
                     {"picture": "leg", "at": [15, -5], "flip": true, "rotation": 100},
                     {"picture": "lamp", "color": "#ff8000", "opacity": 40, "scale": 50}]},
                 {"collision": [1, 2, 3, 4], "attack": [-5, -6, 7, 8]}]},
        "light": ["lamp"], "looks": [{"leg": "cold leg"}]})");
    ASSERT_THAT(sources.compile(), IsEmpty());

    const auto clip =
        cc::AnimationData::createWithFileName(sources.output("ANIMATION/walker.actor"));
    ASSERT_TRUE(clip);
    // Three pictures are drawn but two are listed: the cold leg lies on walker-1.png, an
    // alternative to the page of the leg, and the lamp, named under "light", needs a page of its
    // own for additive blending.
    ASSERT_EQ(clip->pictures.size(), 2u);
    EXPECT_EQ(clip->pictures[0].path, "vfs/walker.png");
    EXPECT_THAT(clip->pictures[0].alternatives, ElementsAre("vfs/walker-1.png"));
    EXPECT_EQ(clip->modules[1].picture, 1);

    // The leg stands, 10 wide and 20 high, and leans a little more.
    const auto& parts = clip->parts;
    EXPECT_EQ(parts[0].transform, 0);
    // The rotation of 100 is split: the transform takes the flip and a quarter turn, and the
    // remaining 10 stay in the tint.
    EXPECT_EQ(parts[1].transform, 6);
    // "at" is the middle of the part. Standing, the leg is 10 by 20, so its left edge is 15 - 5 =
    // 10; y is turned over, so its top is 5 + 10 = 15.
    EXPECT_EQ(parts[1].corner, engine::Vec2(10, 15));
    EXPECT_EQ(clip->tints[size_t(parts[1].tint)].rotation, 10);
    const auto& lamp = clip->tints[size_t(parts[2].tint)];
    // An opacity of 40 percent is 102 of 255, and a scale of 50 is 0.5.
    EXPECT_EQ(lamp.color, engine::Color4B(255, 128, 0, 102));
    EXPECT_EQ(lamp.scaleX, 0.5f);

    EXPECT_EQ(clip->findKeyFrame(1, 0)->duration, 3);
    EXPECT_EQ(clip->findKeyFrame(1, 0)->sound, 0);
    // With no collision in the source the box comes from the pictures and is smaller than they
    // are. The leg of 20 by 10 reaches 7 and 3 to each side of its middle, about 0.35 of its size
    // in whole numbers; standing around 15, -5 it gives 12, -12 and 6 by 14.
    EXPECT_EQ(clip->getCollisionBox(0, 0), engine::Rect(-7, -3, 14, 6));
    EXPECT_EQ(clip->getCollisionBox(1, 0), engine::Rect(12, -12, 6, 14));  // without the lamp
    EXPECT_EQ(clip->getCollisionBox(1, 1), engine::Rect(1, 2, 3, 4));
    EXPECT_EQ(clip->getAttackBox(1, 1), engine::Rect(-5, -6, 7, 8));

    cc::SceneCommonDataManager scenes;
    scenes.initWithFile(sources.output("Scene/scene.config"));
    EXPECT_TRUE(scenes.isImageNeedBlendAdditive("vfs/walker-light.png"));
    EXPECT_FALSE(scenes.isImageNeedBlendAdditive("vfs/walker.png"));
    EXPECT_EQ(scenes.getClassIDByAniFileName("walker"), 1);

    // The same places in other colours.
    const auto rect = clip->modules[0].rect;
    // Reads the pixel in the middle of the leg, away from its edges. The rectangle comes from the
    // first page and is used for both, so this also checks that the alternative page has the same
    // layout.
    const auto pixel = [&](const char* page) {
        const engine::Image image = engine::Image::load(sources.output(page));
        const auto row = size_t(rect.midY()), column = size_t(rect.midX());
        const uint8_t* place = &image.pixels[4 * (row * size_t(image.width) + column)];
        return engine::Color3B(place[0], place[1], place[2]);
    };
    EXPECT_EQ(pixel("vfs/walker.png"), engine::Color3B(255, 0, 0));
    EXPECT_EQ(pixel("vfs/walker-1.png"), engine::Color3B(0, 0, 255));
}

TEST_F(CompilerTest, PacksTheFramesWithTheirColours) {
    const engine::Value list = engine::readPropertyList(sources.output("frags.plist"));
    const engine::Value& frame = list["frames"]["img/square.png"];
    EXPECT_EQ(frame["sourceSize"].toString(), "{8,8}");
    EXPECT_EQ(list["metadata"]["textureFileName"].toString(), "frags.png");

    int x = 0, y = 0;
    // Only the corner is read from the text of the frame. The picture is 8 by 8, so 4 more in each
    // direction is its middle.
    ASSERT_EQ(std::sscanf(frame["frame"].toString().c_str(), "{{%d,%d}", &x, &y), 2);
    const engine::Image page = engine::Image::load(sources.output("frags.png"));
    const size_t middle = 4 * ((y + 4) * static_cast<size_t>(page.width) + x + 4);
    // Red is full and blue is empty: the warm colours.
    EXPECT_EQ(page.pixels[middle], 255);
    EXPECT_EQ(page.pixels[middle + 2], 0);

    // Half as high as wide, as its layer says.
    const engine::Value shots = engine::readPropertyList(sources.output("bullets.plist"));
    EXPECT_EQ(shots["frames"]["bullets/shot.png"]["sourceSize"].toString(), "{10,5}");
    // A picture either gets a file of its own or goes into the atlas, where square.png was found
    // above; it must not be written twice.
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
    // Only the first four names are compared.
    files.resize(4);
    EXPECT_THAT(files, ElementsAre("a.png", "b.png", "", ""));
    std::vector<std::string> languages(index.ReadJInt16());
    for (std::string& language : languages) language = index.ReadStringUTF8();
    // Given both ends, std::equal compares the lengths too, so a language too many or too few
    // fails, as does another order than that of kLanguageTags.
    EXPECT_TRUE(std::equal(languages.begin(), languages.end(), std::begin(zok::kLanguageTags),
                           std::end(zok::kLanguageTags)));
    // Of the design tables: two; of the forms: one.
    ASSERT_EQ(index.ReadJInt32(), 2);
    EXPECT_EQ(index.ReadStringUTF8(), "Coins");
    EXPECT_EQ(index.ReadJInt32(), 0);
    EXPECT_EQ(index.ReadStringUTF8(), "Jewels");
    EXPECT_EQ(index.ReadJInt32(), 1);
    ASSERT_EQ(index.ReadJInt32(), 1);
    EXPECT_EQ(index.ReadStringUTF8(), "Start");

    cc::InputStream japanese = open("i18n/jp/data.bin");
    // One text, under the number 1 that the index gives to "Jewels"; "Coins" has no entry. Between
    // the two characters stands a zero-width space, where a line may break without a visible gap.
    ASSERT_EQ(japanese.ReadJInt32(), 1);
    EXPECT_EQ(japanese.ReadJInt32(), 1);
    EXPECT_EQ(japanese.ReadStringUTF8(), "宝\u200B石");
}

TEST_F(CompilerTest, MakesSoundsFontsAndSkeletons) {
    const std::string sound = text("sounds/beep.mp3");
    // An MP3 starts with an ID3 tag or directly with a frame, whose first byte is 0xFF. The cast
    // is needed because char may be signed, and then the byte would compare as -1.
    EXPECT_TRUE(sound.compare(0, 3, "ID3") == 0 || static_cast<unsigned char>(sound[0]) == 0xFF);
    cc::InputStream sounds = open("Scene/music.bin");
    EXPECT_EQ(sounds.ReadJInt16(), 1);
    EXPECT_EQ(sounds.ReadStringUTF8(), "beep.mp3");

    // The length is given because the text begins with a zero byte, at which a plain literal would
    // end.
    EXPECT_EQ(text("fonts/font.ttf").substr(0, 4), std::string("\0\1\0\0", 4));
    // Character 49 is the digit 1.
    EXPECT_THAT(text("fonts/numbers.fnt"), testing::HasSubstr("chars count=3\nchar id=49 "));

    EXPECT_THAT(text("EFFECT/spark.atlas"), testing::HasSubstr("\nlight\n  rotate: false\n"));
    cc::InputStream actions = open("ANIMATION/spark.sp");
    EXPECT_EQ(actions.ReadJInt16(), 0);
    EXPECT_EQ(actions.ReadJInt16(), 1);
    EXPECT_EQ(actions.ReadStringUTF8(), "glow");
}

TEST_F(CompilerTest, TheGameReadsTheBackdrops) {
    sources.write("battle/backdrops.csv",
                  "map,picture,kind,side,speed,mirrored,overlap,delay\n"
                  "2,map/sky.png,,,1,,,\n"
                  "3,map/sky.png,rolls,middle,0.45,,3,\n"
                  "3,img/both.png,passes,right,2.5,yes,,40\n");
    ASSERT_THAT(sources.compile(), IsEmpty());
    zok::MapManager maps;
    maps.load(sources.output("map/maps.bin").c_str());

    const auto fields = [&](size_t index) {
        // Speed is stored in hundredths and negative, so 0.45 becomes -45 and 2.5 becomes -250.
        // Empty columns get defaults: a delay of 1, an overlap of 0, not mirrored; without a
        // "visible" column a layer is visible. Tags count the layers of a map from 1.
        const zok::MapM& layer = maps.getMap(3)->at(index);
        return std::vector<int>{layer.type,  layer.anchor,  int(layer.speed), layer.tag,
                                layer.flipX, layer.overlap, layer.delay,      layer.visible};
    };
    EXPECT_THAT(fields(0), ElementsAre(0, 1, -45, 1, 0, 3, 1, 1));
    EXPECT_THAT(fields(1), ElementsAre(1, 2, -250, 2, 1, 0, 40, 1));
}

TEST_F(CompilerTest, TheFirstSceneWithASkyShowsItForTheWholeBattle) {
    // A row for "2 3" goes into both maps, and a layer may belong to two skies. Map 3 has an
    // ordinary layer after the sky layers, to show that they do not disturb its count.
    sources.write("battle/backdrops.csv",
                  "map,picture,visible,skies,speed\n2,map/sky.png,,,1\n3,map/sky.png,,,1\n"
                  "2 3,map/sky.png,no,dusk,1\n2 3,map/sky.png,no,reef dusk,1\n"
                  "2 3,map/sky.png,no,reef,1\n3,map/sky.png,,,1\n");
    sources.write("scripts/begin.txt", "once\nset sky to 0 for the battle\nbegin the waves\n");
    // Whichever scene comes first finds sky at 0, sets it to 1 and shows its own sky; later scenes
    // find 1 and leave the sky alone.
    sources.write("scripts/enter-scene.txt", "when sky = 0\nset sky to 1\nshow the sky\n");
    const std::string levels = R"("levels": {
"1": {"all": {"enemies": [{"enemy": "dart", "x": 100}]}},
"2": {"all": {"enemies": [{"enemy": "dart", "x": 100}]}}}})";
    sources.write("scenes/region.json",
                  R"({"sky": "dusk", "later skies": {"2": "reef"}, )" + levels);
    ASSERT_THAT(sources.compile(), IsEmpty());

    zok::MapManager maps;
    maps.load(sources.output("map/maps.bin").c_str());
    const auto tags = [&](int map) {
        std::vector<int> found;
        for (const zok::MapM& layer : *maps.getMap(map)) {
            // A hidden layer is noted with a minus, so one list shows order, tag and visibility.
            found.push_back(layer.visible ? layer.tag : -layer.tag);
        }
        return found;
    };
    // Sky layers have tags from 101, in the order of their rows: 101 is dusk alone, 102 reef and
    // dusk, 103 reef alone. The ordinary layers still get 1 and 2.
    EXPECT_THAT(tags(2), ElementsAre(1, -101, -102, -103));
    EXPECT_THAT(tags(3), ElementsAre(1, -101, -102, -103, 2));

    // The scripts of level 2, of which the first has one condition and three commands.
    cc::InputStream scripts = open("Scene/script.bin");
    // One more start than the count says. The starts are distances from the end of this table,
    // which is where the stream stands once all are read.
    std::vector<int> starts(size_t(scripts.ReadJInt16()) + 1);
    for (int& start : starts) start = scripts.ReadJInt32();
    scripts.Skip(starts[4] + 4);
    scripts.Skip(scripts.ReadJInt32() + 2);
    scripts.ReadJInt32();
    ASSERT_EQ(scripts.ReadUInt8(), 3);
    std::vector<std::pair<int, int>> changes;
    for (int i = 0; i < 3; ++i) {
        scripts.Skip(1);
        const int variable = scripts.ReadJInt16();
        scripts.Skip(1);
        changes.emplace_back(variable, scripts.ReadJInt16());
    }
    // The compiler hands out the number of the variable, so it is taken from the first command and
    // not written down here.
    const int sky = changes[0].first;
    using Pair = std::pair<int, int>;
    // The first command sets sky to 1. "show the sky" became one command for each layer of reef,
    // the sky from level 2 on: 102 and 103, but not 101, which belongs to dusk only.
    EXPECT_THAT(changes, ElementsAre(Pair(sky, 1), Pair(23, 102), Pair(23, 103)));

    // The next scene sets all variables to 0 whose kind is 2.
    cc::InputStream variables = open("Scene/questvar.bin");
    std::vector<int> lasting;
    for (int count = variables.ReadJInt16(); count > 0; --count) {
        const int variable = variables.ReadUInt8();
        if (variables.ReadUInt8() != 2) lasting.push_back(variable);
    }
    // Only sky may outlive a scene. Were it set to 0 with the others, each scene would meet "when
    // sky = 0" again and show another sky over the first.
    EXPECT_THAT(lasting, ElementsAre(sky));

    sources.write("battle/backdrops.csv",
                  "map,picture,visible,skies,speed\n2,map/sky.png,,,1\n3,map/sky.png,,,1\n"
                  "2 3,map/sky.png,yes,dusk,1\n");
    sources.write(
        "scenes/region.json",
        "{\"sky\": \"dusk\", \"later skies\": {\"2\": \"reef\",\n\"3\": \"dusk\"}, " + levels);
    // Three mistakes at once: a sky layer that is visible, a later sky for a level 3 that the
    // region does not have, and reef, which no layer names any more. The matcher wants exactly
    // these three problems, so one mistake must not hide another or cause more.
    EXPECT_THAT(sources.compile(),
                testing::UnorderedElementsAre(
                    testing::HasSubstr("backdrops.csv:4: a layer of a sky is built invisible"),
                    testing::HasSubstr("region.json:2: no level here begins with this sky"),
                    testing::HasSubstr("region.json: there is no sky \"reef\"")));
}

class SuppliesTest : public CompilerTest {
protected:
    // The base class compiles the unchanged sources first. The two tables are only written here
    // and take effect when the test compiles. Courier drops fire and reactor full fire; rift has
    // hit points but no row in the first table and serves only as a lair.
    void SetUp() override {
        CompilerTest::SetUp();
        sources.write("scenes/enemies.csv",
                      "enemy,explosion,drop,chance,scale,ai\n"
                      "dart,small,,,100,\nqueen,large,,,100,guns\n"
                      "courier,small,fire,200,100,\nreactor,small,full fire,200,100,\n");
        sources.write("weapons/enemies.txt",
                      "enemy dart: looks things/coin, 20 hit points\n"
                      "enemy courier: like dart\nenemy reactor: like dart\nenemy rift: like dart\n"
                      "enemy queen: looks things/jewel, 900 hit points\n");
    }
};

TEST_F(SuppliesTest, TheGunsGrowUntilTheSuperFormComesBeforeTheHardestWave) {
    // "fire" asks for four drops of fire in this level. The courier brings one itself, so three
    // are left for the darts of the first four waves.
    sources.write("scenes/reef.json", R"({"fire": 4, "levels": {"1": {
"first": {"enemies": [{"enemy": "courier", "x": 240},
                      {"enemy": "dart", "x": 240, "at": 1, "count": 3, "every": 1}]},
"second": {"enemies": [{"enemy": "dart", "x": 240}]},
"third": {"enemies": [{"enemy": "dart", "x": 240, "lair": "rift"}, {"enemy": "dart", "x": 240}]},
"fourth": {"enemies": [{"enemy": "dart", "x": 240, "hit points": 50}]},
"easy": {"enemies": [{"enemy": "dart", "x": 240, "count": 2}]},
"hard": {"enemies": [{"enemy": "dart", "x": 240, "lair": "rift", "count": 3}]},
"last": {"enemies": [{"enemy": "reactor", "x": 240},
                     {"enemy": "dart", "x": 240, "at": 1, "hit points": 900}]}}}})");
    ASSERT_THAT(sources.compile(), IsEmpty());

    std::vector<int> drops, extraHitPoints;
    const auto objects = readObjects(open("Scene/level-1.sc"));
    for (const auto& object : objects) {
        // Passes over cameras and everything else that is no enemy.
        if (object[1] != 1) continue;
        drops.push_back(object[20]);
        extraHitPoints.push_back(object[25]);
    }
    // 1 is fire, 2 full fire and -1 nothing. Fire falls from the courier, the last dart of the
    // first wave, the free dart of the third and the dart of the fourth, which makes four; the
    // lairs carry none. The final 2 belongs to a reactor that the compiler added, the other one to
    // the reactor in the source.
    EXPECT_THAT(drops, ElementsAre(1, -1, -1, 1, -1, -1, 1, 1, -1, -1, -1, 2, -1, 2));
    // From the easy wave on, when all the fire has been given, darts get 30 more hit points, and
    // the 900 of the last one become 930. The 50 of the fourth wave are its own, and the reactors
    // get nothing extra.
    EXPECT_THAT(extraHitPoints, ElementsAre(0, 0, 0, 0, 0, 0, 0, 50, 30, 30, 30, 0, 930, 0));

    // Beside the last enemy of the easy wave, and awaited like him.
    const auto last = std::find_if(objects.rbegin(), objects.rend(), [](const auto& object) {
        // Searched from the back. The lair of the hard wave also has 30 in field 25, but its field
        // 31 is set, so the second dart of the easy wave is found.
        return object[1] == 1 && object[25] == 30 && object[31] == 0;
    });
    ASSERT_NE(last, objects.rend());
    // The added reactor is the last object of the scene, though it appears before the hard wave.
    EXPECT_EQ(objects.back()[8], (*last)[8]);
    EXPECT_EQ(objects.back()[16], (*last)[16]);
}

TEST_F(SuppliesTest, ARegionHearsWhatItsGunsLack) {
    const std::string dart = R"({"enemies": [{"enemy": "dart", "x": 240}]})";
    const std::string darts = R"("a": )" + dart + R"(, "b": )" + dart + R"(, "c": )" + dart;
    // Each case is one region with one level. Three waves of one dart cannot give three drops of
    // fire, because only two darts come in the first two thirds. A wave without "enemies" and one
    // with an empty list count alike.
    const struct {
        std::string fire, waves, complaint;
    } kRegions[] = {
        {"0", darts, "\"fire\" is 1 or more"},
        {"3", darts, "two thirds of \"level-1\" too few enemies come"},
        {"1", "", "too few enemies come"},
        {"1", R"("a": {}, "b": )" + dart, "has no enemies and would never end"},
        {"1", darts + R"(, "d": {"enemies": []})", "has no enemies and would never end"},
    };
    for (const auto& region : kRegions) {
        sources.write("scenes/reef.json", "{\"fire\": " + region.fire + ", \"levels\": {\"1\": {" +
                                              region.waves + "}}}");
        // Contains, because a case may cause other problems too.
        EXPECT_THAT(sources.compile(), testing::Contains(testing::HasSubstr(region.complaint)));
    }

    // The last region is still there and asks for fire, but the table now has no row for the
    // enemies that carry it.
    sources.write("scenes/enemies.csv",
                  "enemy,explosion,drop,chance,scale,ai\ndart,small,,,,\nqueen,large,,,,guns\n");
    EXPECT_THAT(sources.compile(), testing::Contains(testing::HasSubstr("need a row \"reactor\"")));
}

TEST_F(CompilerTest, TheLevelsOfARegionAreScenesInItsColours) {
    sources.write("pictures/ships.svg",
                  "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 10 10'>"
                  "<g id='hull'><rect class='body' width='10' height='10'/></g></svg>");
    sources.write("pictures/ships.csv",
                  "picture,layers,colours,width\nactor/kite/body,hull,warm,8\n");
    sources.write("clips/kite.json", R"({"actions": {"fly": [{"parts": ["body"]}]}})");
    sources.write("scenes/enemies.csv",
                  "enemy,explosion,scale,ai\ndart,small,,\nkite,small,,\n"
                  "queen,large,,guns\n");
    // The two ways differ by name and in that hop-right follows a script. This makes it visible
    // below which way a mirrored enemy was given.
    sources.write("weapons/enemies.txt",
                  "enemy dart: looks things/coin, 20 hit points\n"
                  "enemy kite: looks kite/fly, 30 hit points\n"
                  "way hop-left\n  at 1: y to -300 in 400 frames\n"
                  "way hop-right\n  at 1: y to -300 in 400 frames\n  follows hops\n"
                  "script hops\n  at 2: x by 9\n"
                  "enemy queen: looks things/jewel, 900 hit points\n");
    // Level 1 has one kite that is mirrored into a pair; level 2 has a list of places that is gone
    // through twice.
    sources.write("scenes/reef.json", R"({"colours": {"warm": "cold"}, "levels": {
"1": {"a pincer": {"enemies": [{"enemy": "kite", "way": "hop-left", "x": 100, "mirrored": true}]}},
"2": {"a pincer": {"enemies": [{"enemy": "dart", "x": [240, [200, 280]], "every": 1, "count": 2}]},
      "the end": {"enemies": [{"enemy": "dart", "x": 240}]}}}})");
    sources.write("sheets/levels.csv",
                  "name,power,waves,endless\nFirst,100,level-2@hard/level-1,boss\n");
    ASSERT_THAT(sources.compile(), IsEmpty());

    cc::EditorDataManager book;
    book.initGameDataWithFile(sources.output("gamedata.bin"));
    EXPECT_EQ(book.getString<std::string>(0, 0, 2), "0/1/2/3");

    auto& weapons = the<zok::BulletManager>();
    // The scenes name their enemies by group number only, so the groups have to be loaded from the
    // same compile before getGroup is asked.
    ASSERT_TRUE(weapons.initWithBin(sources.output("Scene/bulletParticals.bin").c_str(),
                                    sources.output("Scene/bulletGroups.bin").c_str()));
    const auto pincer = readObjects(open("Scene/level-1.sc"));
    ASSERT_EQ(pincer.size(), 5u);
    for (const size_t side : {0, 1}) {
        const zok::BulletEmitterGroupM* group = weapons.getGroup(pincer[side][22]);
        EXPECT_EQ(group->main->aniFile, "cold-kite");
        // The left kite has one script. The mirrored one has two, because it flies hop-right,
        // which also follows hops.
        EXPECT_EQ(group->groupScripts.size(), side + 1);
        // The mirror of 100 is 480 - 100 = 380.
        EXPECT_EQ(pincer[side][7], 480 + (side == 0 ? 100 : 380));
    }
    const engine::Image page = engine::Image::load(sources.output("vfs/cold-kite.png"));
    // The blue of the pixel at column 5 and row 5: the region turned the warm kite cold.
    EXPECT_EQ(page.pixels[4 * size_t(page.width * 5 + 5) + 2], 255);

    // One, two together a second later, and all again.
    std::vector<std::pair<int, int>> places;
    const auto wedges = readObjects(open("Scene/level-2.sc"));
    for (size_t i = 0; i < 6; ++i) {
        // 90 points are one second, 60 frames of 1.5 points. One entry of the list comes each
        // second, and an inner list comes together: 240, then 200 and 280, and the same two steps
        // again.
        places.emplace_back(wedges[i][7] - 480, (wedges[0][8] - wedges[i][8]) / 90);
    }
    using Pair = std::pair<int, int>;
    EXPECT_THAT(places, ElementsAre(Pair(240, 0), Pair(200, 1), Pair(280, 1), Pair(240, 2),
                                    Pair(200, 3), Pair(280, 3)));

    // The same wave in the next region.
    sources.write("scenes/shore.json", R"({"levels": {
"3": {"a pincer": {"from level": 1}}}})");
    ASSERT_THAT(sources.compile(), IsEmpty());
    // Loaded again because another compile may number the groups differently.
    ASSERT_TRUE(weapons.initWithBin(sources.output("Scene/bulletParticals.bin").c_str(),
                                    sources.output("Scene/bulletGroups.bin").c_str()));
    const auto again = readObjects(open("Scene/level-3.sc"));
    ASSERT_EQ(again.size(), pincer.size());
    // The wave comes with its mirrored half, but not with the colours of the region it was taken
    // from: shore has none, so the plain kite flies.
    EXPECT_EQ(again[1][7], 480 + 380);
    EXPECT_EQ(weapons.getGroup(again[1][22])->main->aniFile, "kite");

    sources.write("scenes/shore.json", R"({"levels": {"3": {
"a clamp": {"from level": 1}}}})");
    EXPECT_THAT(sources.compile(),
                testing::Contains(testing::HasSubstr("shore.json:2: no earlier level 1 has this")));
    // Reef loses its levels next, and a wave taken from level 1 would then be a problem of its
    // own.
    sources.remove("scenes/shore.json");

    sources.write("scenes/reef.json", R"({"colours": {
"warm": "rusty"}, "levels": {}})");
    EXPECT_THAT(
        sources.compile(),
        testing::Contains(testing::HasSubstr("reef.json:2: there are no colours \"rusty\"")));
}

TEST_F(CompilerTest, MakesOnlyWhatChangedAndRemovesWhatNobodyWants) {
    const auto time = [&](const char* name) {
        return std::filesystem::last_write_time(sources.output(name));
    };
    // Taken after the compile of SetUp, to compare with the second one.
    const auto atlas = time("frags.png"), sound = time("sounds/beep.mp3"),
               book = time("gamedata.bin");
    sources.write("sheets/dives.csv", "id,seconds\nswoop,0.75\n");
    // The new table leaves out img/both.png, so its output has to go; the atlas is made again
    // because its pictures come from here.
    sources.write("pictures/shapes.csv",
                  "picture,layers,colours,width\nimg/square.png,square,warm,8\n"
                  "flag/US@2x.png,square,cold,6\nactor/things/coin,square,warm,8\n"
                  "actor/things/jewel,square,warm,8\neffect/spark/light,square,warm,8\n");
    EXPECT_THAT(sources.compile(), IsEmpty());
    // Nothing that the sound is made from has changed, so its file must not be touched.
    EXPECT_EQ(time("sounds/beep.mp3"), sound);
    EXPECT_NE(time("gamedata.bin"), book);
    EXPECT_NE(time("frags.png"), atlas);
    EXPECT_FALSE(std::filesystem::exists(sources.output("img/both.png")));
}

TEST_F(CompilerTest, AMistakeThatWasUndoneLeavesNothingBehind) {
    const char* const names[] = {"frags.png", "img/both.png", "sounds/beep.mp3"};
    std::vector<std::string> before;
    for (const char* name : names) before.push_back(text(name));

    // One picture only changes its colours, beside another that names a layer which is not there.
    // Whatever the failed compile made or noted down must not pass for up to date later.
    sources.write("pictures/shapes.csv",
                  "picture,layers,colours,width,as\nimg/square.png,square,cold,8,\n"
                  "img/both.png,dot,warm,6,both\nimg/typo.png,sqare,warm,8,\n");
    sources.write("sounds/beep.json",
                  R"({"voices": [{"instrument": "pipe", "step": 0.1, "notes": "G4 C4"}]})");
    EXPECT_THAT(sources.compile(), Not(IsEmpty()));
    // Only the sources go back; the outputs of the failed compile stay, and the next one has to
    // put them right. They are compared byte for byte.
    sources.reset();
    EXPECT_THAT(sources.compile(), IsEmpty());
    for (size_t i = 0; i < before.size(); ++i) EXPECT_EQ(text(names[i]), before[i]) << names[i];
}

// Files that may not grow are met like a full disk.
TEST(FullDiskTest, WhatCannotBeWrittenIsAProblemAndLeavesNothingHalfWritten) {
    rlimit room{};
    getrlimit(RLIMIT_FSIZE, &room);
    // Only the soft limit is lowered, to 50 bytes a file. The hard limit stays, so the old value
    // can be set again without special rights.
    const rlimit none{50, room.rlim_max};
    // Writing past the limit raises this signal, which by default ends the process. Ignored, it
    // lets the write fail with an error that the compiler can report.
    std::signal(SIGXFSZ, SIG_IGN);

    // Made before the limit is set, because the sources have to be written in full.
    SmallSources sources;
    setrlimit(RLIMIT_FSIZE, &none);
    const std::vector<std::string> problems = sources.compile();
    // Lifted before the first check, since the limit holds for every file of the process, a test
    // report included.
    setrlimit(RLIMIT_FSIZE, &room);
    for (const char* name : {"gamedata.bin", "frags.png", "img/both.png", "fonts/numbers.png",
                             "sounds/beep.mp3.raw", "sounds/beep.mp3"}) {
        const std::filesystem::path path = sources.output(name);
        const std::string folder = path.parent_path().string();
        // The problem names the folder and not the file, so files of one folder share a message.
        EXPECT_THAT(problems, Contains(folder + ": has files that cannot be written"));
        EXPECT_FALSE(std::filesystem::exists(path)) << name;
    }
    // The same sources compile once there is room, so the failure must not be remembered as
    // finished work.
    EXPECT_THAT(sources.compile(), IsEmpty());
    EXPECT_TRUE(std::filesystem::exists(sources.output("sounds/beep.mp3")));
}

}  // namespace
