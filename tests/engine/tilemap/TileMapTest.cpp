/*
 * Writes small tile maps to a folder, loads them and compares what is drawn or read. The fixture
 * paints four tiles and saves them both one by one and together in a sheet. `make` wraps layers in
 * a map file and loads it, `add` shows that map alone in the scene and draws a frame, and `look`
 * reduces the picture to letters, four for each cell. Damaged input is checked through the log as
 * well as the picture.
 */
#include <algorithm>
#include <filesystem>

#include "engine/base/Log.h"
#include "engine/draw/Sprite.h"
#include "engine/tilemap/TileMap.h"
#include "tests/support/Stage.h"
#include "tests/support/TempFolder.h"

using namespace engine;

namespace {

// Maps of 3 x 2 cells of 40 x 20 units. Tile 1 is red, 2 green, 3 blue, and 4 has four colours.
class TileMapTest : public Stage {
protected:
    TileMapTest() {
        // The folder must be there before the pictures are saved into it.
        std::filesystem::create_directory(folder.file("tiles"));
        const Image tiles[] = {plainPicture(kRed, 40, 20), plainPicture(kGreen, 40, 20),
                               plainPicture(kBlue, 40, 20), fourColours(40, 20)};
        // Margin, tile, spacing, tile and margin make 2 + 40 + 2 + 40 + 2 = 86 across and 2 + 20 +
        // 2 + 20 + 2 = 46 down.
        Image sheet = plainPicture(kWhite, 86, 46);
        for (int i = 0; i < 4; ++i) {
            tiles[i].savePng(folder.file("tiles/" + std::to_string(i) + ".png"));
            for (int y = 0; y < 20; ++y) {
                // Tiles are 42 apart across and 22 down, spacing included, so the fourth begins at
                // column 44 and row 24. One row of a tile is 40 pixels of 4 bytes, the 160 copied
                // below.
                const int column = 2 + i % 2 * 42, row = 2 + i / 2 * 22 + y;
                std::copy_n(&tiles[i].pixels[size_t(y) * 160], 160,
                            &sheet.pixels[size_t(row * sheet.width + column) * 4]);
            }
        }
        sheet.savePng(folder.file("tiles/sheet.png"));
    }

    TileMap* make(const std::string& content, const std::string& tileset = kSheet) {
        // Files are read once, so each map gets its own.
        const std::string name = "map" + std::to_string(++maps_) + ".tmx";
        return TileMap::create(
            folder.write(name,
                         "<map orientation='orthogonal' width='3' height='2' tilewidth='40' "
                         "tileheight='20'>" +
                             tileset + content + "</map>"));
    }
    TileMap* add(const std::string& content, const std::string& tileset = kSheet) {
        // The map before must go, or it would show through the empty cells of the next one.
        scene->removeAllChildren();
        TileMap* map = make(content, tileset);
        scene->addChild(map);
        frames();
        return map;
    }
    static std::string layer(const std::string& tiles, const std::string& attributes = "") {
        return "<layer " + attributes + "><data encoding='csv'>" + tiles + "</data></layer>";
    }
    // Each letter covers 20 x 10 units, a quarter of a cell, and the upper row comes first.
    std::string look() const { return sketch({0, 0, 120, 40}, 6, 4); }

    static constexpr const char* kSheet =
        "<tileset firstgid='1' tilewidth='40' tileheight='20' margin='2' spacing='2'>"
        "<image source='tiles/sheet.png'/></tileset>";
    TempFolder folder;

private:
    // Counts the maps made by a test, so that their files are map1.tmx, map2.tmx and so on.
    int maps_ = 0;
};

TEST_F(TileMapTest, ReadsTilesHoweverTheyAreWritten) {
    // This file names its picture "sheet.png", without the folder, so the path must be taken from
    // where the tileset lies and not from the map.
    folder.write("tiles/outside.tsx",
                 "<tileset tilewidth='40' tileheight='20' margin='2' spacing='2'>"
                 "<image source='sheet.png'/></tileset>");
    const std::string csv = "<data encoding='csv'>\n1,2,3,\n4,0,1\n</data>";
    // Every case describes the same six cells, so one sketch serves them all. Number 0, or a tile
    // without a number, is an empty cell. In the last case a tile's number is its id plus the
    // `firstgid` of its set: id 1 in the second set is tile 4.
    const struct {
        const char* what;
        std::string data, tileset;
    } cases[] = {
        {"csv", csv, kSheet},
        {"base64", "<data encoding='base64'>\n AQAAAAIAAAADAAAABAAAAAAAAAABAAAA\n</data>", kSheet},
        {"gzip",
         "<data encoding='base64' compression='gzip'>"
         "H4sIAAAAAAACA2NkYGBgAmJmIGZhgABGIAYAYzFYehgAAAA=</data>",
         kSheet},
        {"zlib",
         "<data encoding='base64' compression='zlib'>eNpjZGBgYAJiZiBmYYAARiAGAAC8AAw=</data>",
         kSheet},
        {"elements",
         "<data><tile gid='1'/><tile gid='2'/><tile gid='3'/><tile gid='4'/><tile/><tile gid='1'/>"
         "</data>",
         kSheet},
        {"a tileset of its own", csv, "<tileset firstgid='1' source='tiles/outside.tsx'/>"},
        {"a picture for each tile", csv,
         "<tileset firstgid='1'><tile id='0'><image source='tiles/0.png'/></tile>"
         "<tile id='1'><image source='tiles/1.png'/></tile></tileset>"
         "<tileset firstgid='3'><tile id='0'><image source='tiles/2.png'/></tile>"
         "<tile id='1'><image source='tiles/3.png'/></tile></tileset>"},
    };
    for (const auto& c : cases) {
        const TileMap* map = add("<layer>" + c.data + "</layer>", c.tileset);
        ASSERT_TRUE(map) << c.what;
        EXPECT_EQ(map->getContentSize(), Size(120, 40));
        EXPECT_EQ(look(), "rrggbb rrggbb rg..rr bw..rr") << c.what;
    }
}

TEST_F(TileMapTest, TurnsTiles) {
    // The flags are the top bits of a tile's number. The diagonal one swaps rows and columns
    // first, and the others mirror the result: "rg bw" becomes "rb gw", which kX then turns into
    // "br wg", a quarter turn clockwise.
    constexpr unsigned kX = 1u << 31, kY = 1u << 30, kDiagonal = 1u << 29;
    const struct {
        unsigned flags;
        const char* looks;  // of the tile, which stands on the lower left corner of its cell
    } cases[] = {{0, "rg bw"},
                 {kX, "gr wb"},
                 {kY, "bw rg"},
                 {kX | kY, "wb gr"},
                 {kX | kDiagonal, "br wg"},
                 {kY | kDiagonal, "gw rb"}};
    for (const auto& c : cases) {
        // The fourth number is the lower left cell, whose corner is the origin of the stage.
        add(layer("0,0,0," + std::to_string(4 | c.flags) + ",0,0"));
        // Swapping the axes makes the tile 20 wide and 40 high, so it reaches up into the cell
        // above.
        const bool upright = c.flags & kDiagonal;
        EXPECT_EQ(sketch({0, 0, upright ? 20.f : 40.f, upright ? 40.f : 20.f}, 2, 2), c.looks);
    }
}

TEST_F(TileMapTest, LaysLayersOverEachOtherAndBelowItsChildren) {
    TileMap* map = add(layer("1,1,1,1,1,1") + layer("2,0,0,0,0,0", "offsetx='20' offsety='10'") +
                       layer("3,3,3,3,3,3", "visible='0'") + layer("0,0,0,0,0,4", "opacity='0.4'"));
    // The offset moves the green tile 20 to the right and 10 down, so it covers parts of four
    // cells. The hidden blue layer must not show.
    EXPECT_EQ(look(), "rrrrrr rggrrr rggrrr rrrrrr");
    // This is the blue quarter of the faint tile over red: 0.6 of 255 is 153, and 0.4 of 255 is
    // 102.
    EXPECT_TRUE(isNear(pixel(90, 5), {153, 0, 102, 255}));

    Sprite* path = Sprite::createWithTexture(Texture::create(plainPicture(kBlue, 40, 20)));
    // Covers 40 to 80 across and 10 to 30 up, and so the right half of the green tile, which shows
    // that even a child at order 0 lies above the layers.
    path->setPosition(60, 20);
    map->addChild(path, 0);
    map->setPosition(0, 100);
    frames();
    EXPECT_EQ(sketch({0, 100, 120, 40}, 6, 4), "rrrrrr rgbbrr rgbbrr rrrrrr");
}

// The sheet is white between its tiles.
TEST_F(TileMapTest, ShowsNoSeamsWhenScaled) {
    TileMap* map = add(layer("1,1,1,1,1,1"));
    map->setScale(2.73f);
    map->setPosition(20.4f, 30.7f);
    frames();
    const Image image = picture();
    int others = 0;
    // The scaled map ends at about 348 across and 140 up. The loops stay a pixel or more inside
    // its border, where edge pixels may be mixed with the background.
    for (int y = 32; y < 30 + 109; ++y) {
        for (int x = 22; x < 20 + 327; ++x) {
            // Rows of the picture run from the top, while y runs from the bottom of a stage 854
            // high.
            const uint8_t* p = &image.pixels[size_t((853 - y) * image.width + x) * 4];
            others += Color4B(p[0], p[1], p[2], p[3]) != kRed;
        }
    }
    EXPECT_EQ(others, 0);
}

TEST_F(TileMapTest, TellsTheObjectsOfAGroup) {
    const TileMap* map = make(
        "<objectgroup name='other'/>"
        "<objectgroup name='obj'>"
        "<object id='7' x='10' y='5' width='30' height='8'><properties>"
        "<property name='wintype' value='1'/><property name='text'>two\nlines</property>"
        "</properties></object>"
        "<object id='3' gid='1' x='1.5' y='30' width='40' height='20'><properties>"
        "<property name='id' type='int' value='12'/></properties></object>"
        "<object id='5' x='0' y='0'/>"
        "</objectgroup>");
    // y is turned to point up and names the lower edge: 40 - 5 - 8 = 27. An object with a tile
    // already gives its lower edge in the file, so there it is 40 - 30 = 10. Property values stay
    // strings, even with the type int, and the object's own id is not passed on.
    const Value::Array expected = {
        Value::Object{{"x", 10.0},
                      {"y", 27.0},
                      {"width", 30.0},
                      {"height", 8.0},
                      {"wintype", "1"},
                      {"text", "two\nlines"}},
        Value::Object{{"x", 1.5}, {"y", 10.0}, {"width", 40.0}, {"height", 20.0}, {"id", "12"}},
        Value::Object{{"x", 0.0}, {"y", 40.0}, {"width", 0.0}, {"height", 0.0}}};
    EXPECT_EQ(map->getObjects("obj"), expected);
    EXPECT_TRUE(map->getObjects("other").empty());
    EXPECT_TRUE(map->getObjects("no such").empty());
}

TEST_F(TileMapTest, DamagedFilesGiveNoMapOrNoLayer) {
    const auto isMap = [&](const char* attributes) {
        LogCapture log;
        const std::string file =
            folder.write("damaged.tmx", std::string("<map ") + attributes + "/>");
        const bool made = TileMap::create(file);
        // A refused file is named exactly once in the log, and a map that loads is not mentioned.
        EXPECT_EQ(log.count("damaged.tmx"), made ? 0 : 1);
        return made;
    };
    EXPECT_FALSE(TileMap::create("no/such.tmx"));
    EXPECT_FALSE(isMap("width='3"));
    EXPECT_FALSE(isMap("width='0' height='2' tilewidth='40' tileheight='20'"));
    // A comparison with nan is false, so a test for sizes of zero or less would not catch it.
    EXPECT_FALSE(isMap("width='3' height='2' tilewidth='nan' tileheight='20'"));
    // Each side is beyond the largest signed 32-bit number, 2147483647, before the two are even
    // multiplied.
    EXPECT_FALSE(isMap("width='4000000000' height='4000000000' tilewidth='40' tileheight='20'"));
    EXPECT_FALSE(
        isMap("orientation='hexagonal' width='3' height='2' tilewidth='9' tileheight='9'"));

    LogCapture log;
    // Too few tiles, a number that does not fit 32 bits, data that is cut off and a compression
    // that is not known. Each costs only the layer: the map still loads and is drawn empty.
    const char* const kDamaged[] = {
        "<data encoding='csv'>1,2,3</data>",
        "<data encoding='csv'>1,2,3,4,5,99999999999999</data>",
        "<data encoding='base64' compression='zlib'>eNpjZGBgYAJi</data>",
        "<data encoding='base64' compression='new'>AQAAAAIAAAADAAAABAAAAAAAAAABAAAA</data>",
    };
    for (const char* data : kDamaged) {
        add("<layer name='ground'>" + std::string(data) + "</layer>");
        EXPECT_EQ(look(), "...... ...... ...... ......") << data;
    }
    // One message for each damaged layer, which gives the name of the layer.
    EXPECT_EQ(log.count("ground"), 4);

    // Tiles that no tileset has are left out.
    add(layer("1,5,536870911,0,0,1"), std::string(kSheet) +
                                          "<tileset firstgid='5' tilewidth='4' tileheight='4'>"
                                          "<image source='gone.png'/></tileset>"
                                          "<tileset firstgid='6' source='gone.tsx'/>");
    // Only the first and last cells have a tile to show. Tile 5 belongs to a set whose picture is
    // missing, and 536870911 is the largest number below the three flag bits, far beyond any set.
    // Neither these nor the missing tileset file may stop the rest from being drawn.
    EXPECT_EQ(look(), "rr.... rr.... ....rr ....rr");
}

}  // namespace
