/*
 * Makes the level map from "level-map.xml": a tile map for each page, and the JSON text of the
 * moves that lay marks along the paths between levels. Reader turns the XML into Page values,
 * tileMapText writes one page, and routeText writes the paths. The two outputs are tied by number:
 * an object in a tile map names an action by its place in the order in which routeText writes
 * them. A problem found while reading means that nothing is written.
 */
#include "tools/assetc/forms/LevelMap.h"

#include <cmath>
#include <filesystem>

#include "engine/base/Format.h"
#include "engine/base/Geometry.h"
#include "tools/assetc/base/Xml.h"

namespace assetc {

namespace {

using engine::formatText;
using engine::Vec2;

// The game's scroll range relies on these.
constexpr size_t kPages = 5, kLevelsPerPage = 5;
constexpr int kWidth = 480, kStartHeight = 230, kPageHeight = 854;

// The game puts levels and paths this much above their objects.
constexpr int kObjectLift = 80;
constexpr int kObjectSize = 40;

// Stands in the maps under "sp" and names the returned moves; the two must agree.
constexpr const char* kRoute = "route";
// "locked", "current" and "passed", as pathText writes them for each path.
constexpr int kActionsPerPath = 3;
constexpr float kMarkSpacing = 19;
constexpr float kLevelRadius = 34;  // marks keep off it
constexpr int kMarchFrames = 10;

// A picture, by its lower left corner.
struct Sight {
    const Picture* picture;
    int x, y;
};

struct Level {
    Vec2 place;
    int bend;  // of the path to the next one, to the right
};

struct Page {
    int height;
    std::vector<Sight> sights;  // the first one is the ground
    std::vector<Level> levels;
};

// --- reading

class Reader {
public:
    explicit Reader(Workshop& workshop) : workshop_(workshop) {}

    std::vector<Page> read(const XmlElement& source) {
        std::vector<Page> pages;
        for (const XmlElement& page : source.inner) pages.push_back(readPage(page, pages.empty()));
        // routeText takes pages 1 to 4 and 21 levels without a test of its own. It relies on this
        // count and on the count of levels in readPage.
        if (pages.size() != kPages) problem(source, "the map needs its start and four pages");
        return pages;
    }

private:
    Page readPage(const XmlElement& source, bool isStart) {
        refuseOthers(source, {"picture"}, workshop_.problems);
        Page page{isStart ? kStartHeight : kPageHeight, {}, {}};
        if (const Picture* ground = findPicture(source)) {
            if (ground->width != kWidth || ground->height != page.height) {
                problem(source, formatText("the picture must be %d x %d", kWidth, page.height));
            }
            page.sights.push_back({ground, 0, 0});
        }
        for (const XmlElement& element : source.inner) {
            if (element.name == "level") {
                page.levels.push_back(readLevel(element, page));
            } else if (element.name == "sight") {
                addSight(element, page);
            } else {
                problem(element, "a page has no \"" + element.name + "\"");
            }
        }
        if (page.levels.size() != (isStart ? 0 : kLevelsPerPage)) {
            problem(source, "a page has five levels, and the start has none");
        }
        return page;
    }

    Level readLevel(const XmlElement& source, const Page& page) {
        refuseOthers(source, {"at", "bend"}, workshop_.problems);
        Level level{readPlace(source), 0};
        if (source.has("bend") && !readNumber(source["bend"], level.bend)) {
            problem(source, "\"bend\" must be a number");
        }
        // Strictly upwards, so two neighbours on a page are never at one place; keyFrameText
        // divides by their distance.
        if (!page.levels.empty() && level.place.y <= page.levels.back().place.y) {
            problem(source, "the levels of a page go from the bottom up");
        }
        return level;
    }

    void addSight(const XmlElement& source, Page& page) {
        refuseOthers(source, {"picture", "at"}, workshop_.problems);
        const Picture* picture = findPicture(source);
        if (!picture) return;
        const Vec2 middle = readPlace(source);
        // "at" is the picture's middle: one of 100 x 61 at "240 400" has its corner at 190, 370.
        const Sight sight{picture, int(middle.x) - picture->width / 2,
                          int(middle.y) - picture->height / 2};
        if (sight.y + picture->height > page.height) {
            problem(source, "the next page would cut off the picture's top");
        }
        page.sights.push_back(sight);
    }

    Vec2 readPlace(const XmlElement& source) {
        const std::vector<std::string> numbers = parts(source["at"], ' ');
        int x = 0, y = 0;
        if (numbers.size() != 2 || !readNumber(numbers[0], x) || !readNumber(numbers[1], y)) {
            problem(source, "\"at\" needs two numbers");
        }
        return {float(x), float(y)};
    }

    const Picture* findPicture(const XmlElement& source) {
        const Picture* picture = workshop_.drawings.find(source["picture"]);
        if (picture && picture->isFile()) return picture;
        problem(source, "there is no file \"" + source["picture"] + "\"");
        return nullptr;
    }

    void problem(const XmlElement& at, const std::string& sentence) {
        workshop_.problems.add(at.place, sentence);
    }

    Workshop& workshop_;
};

// --- tile maps: one cell, and a layer for each picture

std::string objectText(const Page& page, const Level& level, int size,
                       const std::string& properties) {
    // Tile maps count y from the top. On a page 854 high, a level at y 100 gives 854 - (100 - 80)
    // - 40 = 794 for size 40 and 834 for size 0, so both objects share the lower edge.
    const int top = page.height - (int(level.place.y) - kObjectLift) - size;
    return formatText(R"(  <object x="%d" y="%d" width="%d" height="%d">)", int(level.place.x), top,
                      size, size) +
           "<properties>" + properties + "</properties></object>\n";
}

std::string propertyText(const std::string& name, const std::string& value) {
    return "<property name=\"" + name + "\" value=\"" + value + "\"/>";
}

std::string tileMapText(const Page& page, int firstPath) {
    std::string tiles, layers, objects;
    int tile = 0;
    for (const Sight& sight : page.sights) {
        tiles += formatText("  <tile id=\"%d\"><image source=\"../%s\"/></tile>\n", tile++,
                            sight.picture->name.c_str());
        // Tile ids count from 0 but cells from the firstgid 1, so after tile++ the same variable
        // fits the cell: the second sight has id 1 and cell 2. The y is negated because layer
        // offsets go downwards.
        layers += formatText(
            " <layer offsetx=\"%d\" offsety=\"%d\"><data encoding=\"csv\">%d</data></layer>\n",
            sight.x, -sight.y, tile);
    }
    int path = firstPath;
    for (const Level& level : page.levels) {
        // Path 6 names action 18, which is "locked-6": the paths 0 to 5 have three actions each
        // before it.
        const std::string action = std::to_string(kActionsPerPath * path++);
        objects += objectText(page, level, kObjectSize, propertyText("wintype", "0"));
        objects +=
            objectText(page, level, 0, propertyText("sp", kRoute) + propertyText("id", action));
    }
    return formatText(R"(<map width="1" height="1" tilewidth="%d" tileheight="%d">)", kWidth,
                      page.height) +
           "\n <tileset firstgid=\"1\">\n" + tiles + " </tileset>\n" + layers +
           " <objectgroup name=\"obj\">\n" + objects + " </objectgroup>\n</map>\n";
}

// --- paths

// A key frame with a row of marks along an arc. `march` moves each so far towards the next.
std::string keyFrameText(Vec2 way, int bend, const char* mark, float march) {
    // The control point of a quadratic curve. It is moved aside by twice the bend, as the curve
    // goes half as far: a way of (0, 100) with bend 20 gives (40, 50), and the curve's middle is
    // at (20, 50).
    const Vec2 control = way / 2 + Vec2(way.y, -way.x) * (2 * float(bend) / way.length());
    // An estimate of the arc's length, in the same example about 110, which makes 110 / 19 = 5
    // marks. Below 19 there are none, and the loop that divides by `count` is not entered.
    const float length = std::hypot(way.length(), 2.3f * float(bend));
    const int count = int(length / kMarkSpacing);

    std::string marks;
    for (int i = 0; i < count; ++i) {
        const float t = (float(i) + march) / float(count);
        const Vec2 place = control * (2 * t * (1 - t)) + way * (t * t);
        if (place.length() < kLevelRadius || (way - place).length() < kLevelRadius) continue;
        // Half the curve's derivative, as its length does not matter for the angle. atan2 gets x
        // first, so 0 degrees is up and 90 is to the right.
        const Vec2 heading = control * (1 - 2 * t) + way * t;
        const long degrees = std::lround(std::atan2(heading.x, heading.y) * 180 / M_PI);
        marks += formatText(R"(%s{"picture": "%s", "at": [%ld, %ld], "rotation": %ld})",
                            marks.empty() ? "" : ", ", mark, std::lround(place.x),
                            -std::lround(place.y), degrees);
    }
    return R"({"steps": 3, "parts": [)" + marks + "]}";
}

std::string pathText(size_t path, Vec2 way, int bend) {
    std::string marching;
    // The march goes from 0.0 to 0.9. At 1 the row would look as it does at 0, so the frames can
    // start again without a jump.
    for (int frame = 0; frame < kMarchFrames; ++frame) {
        if (frame > 0) marching += ", ";
        marching += keyFrameText(way, bend, "current", float(frame) / kMarchFrames);
    }
    const auto action = [&](const std::string& name, const std::string& keyFrames) {
        return "\"" + name + "-" + std::to_string(path) + "\": [" + keyFrames + "]";
    };
    // The ids in tileMapText count on this order and on there being three.
    return action("locked", keyFrameText(way, bend, "locked", 0.5f)) + ",\n" +
           action("current", marching) + ",\n" +
           action("passed", keyFrameText(way, bend, "passed", 0.5f));
}

// The pages take turns, so the last path leads to the first level again.
std::string routeText(const std::vector<Page>& pages) {
    std::vector<Level> levels;
    for (size_t page = 0; page < kPages; ++page) {
        // Takes the pages 1, 2, 3, 4 and 1 again, each 854 higher than the one before. The level
        // is a copy, so moving it leaves the page as it was.
        for (Level level : pages[page % (kPages - 1) + 1].levels) {
            level.place.y += float(page * kPageHeight);
            levels.push_back(level);
        }
    }
    std::string actions;
    for (size_t i = 0; i < (kPages - 1) * kLevelsPerPage; ++i) {
        if (i > 0) actions += ",\n";
        // i goes up to 19, and levels[20] is the first level of the repeated page.
        actions += pathText(i, levels[i + 1].place - levels[i].place, levels[i].bend);
    }
    return "{\"actions\": {" + actions + "}}";
}

}  // namespace

WrittenMoves makeLevelMap(Workshop& workshop) {
    const std::string path = workshop.sources + "/level-map.xml";
    if (!std::filesystem::exists(path)) return {};
    const size_t problemsBefore = workshop.problems.lines().size();
    const std::vector<Page> pages = Reader(workshop).read(readXml(path, workshop.problems));
    if (workshop.problems.lines().size() > problemsBefore) return {};

    int firstPath = 0;
    for (size_t i = 0; i < pages.size(); ++i) {
        workshop.output.write("background/map" + std::to_string(i) + ".tmx",
                              tileMapText(pages[i], firstPath));
        // The start has no levels, so page 1 begins at path 0, page 2 at 5 and the last at 15.
        firstPath += int(pages[i].levels.size());
    }
    return {{kRoute, routeText(pages)}};
}

}  // namespace assetc
