/*
 * Writes a small map file, loads it and checks where the layers are and what is drawn while the
 * map moves. A rolling layer repeats its picture to cover the window, while a decoration passes
 * through and comes back from outside at a random distance. The layers' nodes do the moving, and
 * the first child of each is a batch whose height in the window the tests follow. For layers that
 * start invisible the old map is taken off the scene and createMap is called again.
 */
#include <filesystem>

#include "core/DataOutputStreamEx.h"
#include "engine/base/Log.h"
#include "engine/draw/Texture.h"
#include "game/map/Map.h"
#include "game/map/MapManager.h"
#include "tests/support/Stage.h"
#include "tests/support/TempFolder.h"

using namespace zok;

namespace {

// Map 2: a rolling picture of 100 x 300 in the middle, a layer of no kind, and a mirrored
// decoration of 80 x 200 at the right.
class MapTest : public Stage {
protected:
    static constexpr int kRolling = 4, kPassing = 9;

    MapTest() {
        TextureCache::get().addImage(plainPicture(kGreen, 100, 300), "sky.png");
        TextureCache::get().addImage(fourColours(80, 200), "moon.png");
        createMap(true);
    }

    // The fields have to be written in the order in which load reads them. Seeding right before
    // the map is created lets a test draw the same random numbers again.
    void createMap(bool visible) {
        DataOutputStreamEx out(file);
        for (const int number : {1, 2, 3}) out.writeShort(number);
        const auto write = [&](const char* picture, int type, int anchor, int speed, int tag) {
            out.writeUTF(String(picture));
            out.writeShort(type);
            out.writeShort(anchor);
            out.writeBoolean(visible);
            out.writeShort(speed);
            out.writeShort(tag);
            out.writeBoolean(tag == kPassing);
            out.writeShort(2);
            out.writeShort(0);
        };
        write("sky.png", 0, 1, -150, kRolling);
        write("sky.png", 5, 0, -150, 5);
        write("moon.png", 1, 2, -1000, kPassing);
        out.flush();
        the<MapManager>().load(file.c_str());
        std::srand(5);
        map = Map::create(2);
        scene->addChild(map);
    }

    Node& batch(int tag) { return *map->getChildByTag(tag)->getChildren()[0]; }
    float heightOf(int tag) { return batch(tag).convertToWorldSpace({}).y; }

    TempFolder folder;
    const std::string file = folder.file("maps.bin");
    Map* map;
};

// A layer speed of -150 means -1.5 points per frame and unit of map speed: at 20 that is -30, so
// -300 in 10 frames, and after resetSpeed, at 1, it is -15. The layer of no kind gets no node,
// hence two children.
TEST_F(MapTest, EveryLayerMovesByItsOwnSpeedTimesTheMaps) {
    EXPECT_EQ(map->getChildrenCount(), 2u);
    EXPECT_EQ(Map::create(3)->getChildrenCount(), 0u);
    const Node& layer = *map->getChildByTag(kRolling);
    const auto wayIn10Frames = [&] {
        const float before = layer.getPositionY();
        frames(10);
        return layer.getPositionY() - before;
    };
    EXPECT_EQ(wayIn10Frames(), 0);
    map->setSpeed(20);
    EXPECT_EQ(wayIn10Frames(), -300);
    map->resetSpeed();
    EXPECT_EQ(wayIn10Frames(), -15);
    map->pauseSpeed();
    EXPECT_EQ(wayIn10Frames(), 0);
    map->resumeSpeed();
    EXPECT_EQ(wayIn10Frames(), -15);
}

TEST_F(MapTest, ARollingLayerCoversTheWindowUntilItIsHidden) {
    EXPECT_EQ(batch(kRolling).getChildrenCount(), 5u);
    EXPECT_EQ(batch(kRolling).getPositionX(), 190);
    map->setSpeed(70);
    for (int frame = 1; frame <= 12; ++frame) {
        frames(1);
        // At speed 70 the layer falls 105 a frame and starts over every 298, 2 less than the
        // picture's height, so frame 3 stands at -(315 - 298) = -17.
        if (frame > 1) {
            EXPECT_EQ(heightOf(kRolling), -float(105 * frame % 298));
        }
        EXPECT_EQ(sketch({230, 0, 20, 854}, 1, 6), "g g g g g g");
    }
    // No layer has the tag 77, and the call must change nothing.
    map->hideMapItem(77);
    map->hideMapItem(kRolling);
    frames(15);
    EXPECT_EQ(sketch({230, 0, 20, 854}, 1, 6), ". . . . . .");
    map->showMapItem(kRolling);
    frames(1);
    EXPECT_EQ(sketch({230, 0, 20, 854}, 1, 6), "g g g g g g");
}

TEST_F(MapTest, ADecorationComesBackOneOrTwoWindowsLaterUnlessItIsHidden) {
    std::srand(5);
    // 854 to 1707, so it starts above the window. The next place adds a window, its own height of
    // 200 and another draw.
    const auto first = float(854 + std::rand() % 854);
    const auto second = first + float(854 + 200 + std::rand() % 854);
    // Back to where the map has left the generator.
    std::srand(5);
    std::rand();
    EXPECT_EQ(batch(kPassing).getPosition(), Vec2(400, first));

    const auto passUntil = [&](float height) {
        while (heightOf(kPassing) > height) frames(1);
    };
    map->setSpeed(5);
    passUntil(300);
    EXPECT_EQ(sketch({400, heightOf(kPassing), 80, 200}, 2, 2), "gr wb");
    passUntil(-150);
    // At speed 5 it falls 50 a frame: the loop ends between -200 and -150, and one more frame
    // takes all 200 points of it out of the window.
    frames(1);
    EXPECT_EQ(batch(kPassing).getPositionY(), second);

    map->hideMapItem(kPassing);
    passUntil(-3000);
    map->showMapItem(kPassing);
    frames(18);
    // Without a new place it would be below -3900 now, as 18 frames add 900 to the 3000 it has
    // gone down.
    EXPECT_GT(heightOf(kPassing), 0);
}

TEST_F(MapTest, ALayerMayMoveUp) {
    const auto coversWindow = [&] {
        return pixel(240, 1) == kGreen && pixel(240, 300) == kGreen && pixel(240, 853) == kGreen;
    };
    const auto moon = [&] { return heightOf(kPassing); };
    map->setSpeed(5);
    while (moon() > 300) frames(1);
    // It turns round with the map, and comes again from below.
    map->setSpeed(-5);
    int returns = 0;
    for (int frame = 0; frame < 150; ++frame) {
        const float before = moon();
        frames(1);
        ASSERT_TRUE(coversWindow()) << frame;
        // On the way up, the height drops only when the decoration is put back below the window.
        if (moon() > before) continue;
        ++returns;
        EXPECT_TRUE(before > 800 && moon() <= -150) << before << " to " << moon();
    }
    EXPECT_GE(returns, 3);
    map->setSpeed(0);
    frames(10);
    EXPECT_TRUE(coversWindow());

    // Also when it is shown late.
    scene->removeChild(map);
    createMap(false);
    map->setSpeed(-5);
    frames(100);
    map->showMapItem(kPassing);
    frames(1);
    // Its own height below the edge, so nothing of it shows at first.
    ASSERT_LE(moon(), -200);
    while (moon() < 300) frames(1);
    EXPECT_EQ(sketch({400, moon(), 80, 200}, 2, 2), "gr wb");
}

TEST_F(MapTest, ALayerThatIsBuiltInvisibleIsThereOnlyWhileItIsShown) {
    scene->removeChild(map);
    createMap(false);
    const Node& sky = *map->getChildByTag(kRolling);
    const auto middle = [&] { return int(pixel(240, 400).g); };
    map->setSpeed(3);
    frames(100);
    EXPECT_TRUE(!sky.isVisible() && sky.getChildren().empty());

    map->showMapItem(kRolling);
    frames(1);
    EXPECT_TRUE(sky.isVisible());
    EXPECT_EQ(batch(kRolling).getPositionX(), 190);
    EXPECT_EQ(sketch({230, 0, 20, 854}, 1, 6), "g g g g g g");
    map->hideMapItem(kRolling);
    // Hiding takes effect over some frames; after 62 the pictures are removed, not just invisible.
    frames(62);
    EXPECT_TRUE(!sky.isVisible() && sky.getChildren().empty());

    map->fadeInMapItem(kRolling);
    frames(20);
    const int early = middle();
    frames(45);
    EXPECT_TRUE(0 < early && early < middle() / 2) << early << " of " << middle();
    map->fadeInMapItem(kRolling);  // a second time changes nothing
    frames(2);
    EXPECT_EQ(sketch({230, 0, 20, 854}, 1, 6), "g g g g g g");

    // It comes in from above, however far its layer has gone.
    map->showMapItem(kPassing);
    EXPECT_GE(heightOf(kPassing), 854);
    while (heightOf(kPassing) > 300) frames(1);
    EXPECT_EQ(sketch({400, heightOf(kPassing), 80, 200}, 2, 2), "gr wb");
}

TEST_F(MapTest, AFileThatIsCutShortGivesItsWholeLayers) {
    const engine::LogCapture log;
    // The last short takes 2 bytes, so cutting 3 breaks the third layer; the two before it stay,
    // the one of no kind among them.
    std::filesystem::resize_file(file, std::filesystem::file_size(file) - 3);
    MapManager maps;
    maps.load(file.c_str());
    EXPECT_EQ(maps.getMap(2)->size(), 2u);
    EXPECT_EQ(log.count("cut short"), 1);
}

}  // namespace
