/*
 * Reads the table of backdrop layers and writes them by map into one binary file. Each row becomes
 * a layer, which is copied into the maps it names after its number is set and its picture checked.
 * Layers of skies take their numbers from one count for the whole table and are also entered by
 * name for each sky; the others are counted from 1 in each map.
 */
#include "tools/assetc/stages/Backdrops.h"

#include <algorithm>
#include <map>

#include "game/map/MapManager.h"
#include "tools/assetc/base/Text.h"

namespace assetc {

namespace {

using zok::MapM;

// A battle draws one of these.
constexpr int kNeededMaps[] = {2, 3};
constexpr int kScreenWidth = 480;
// The layers of skies have the same numbers in all maps, which the other layers never reach.
constexpr int16_t kFirstOfSkies = 101;

// The place of the field's word among the words; an empty field is the first.
int16_t choose(const Table::Row& row, const std::string& column,
               const std::vector<std::string>& words, Problems& problems) {
    if (row[column].empty()) return 0;
    const auto found = std::find(words.begin(), words.end(), row[column]);
    if (found != words.end()) return static_cast<int16_t>(found - words.begin());
    problems.add(row.place(), "\"" + column + "\" cannot be \"" + row[column] + "\"");
    // The row goes on with the first word, so that its other fields are checked too.
    return 0;
}

MapM readLayer(const Table::Row& row, Problems& problems) {
    MapM layer;
    layer.fileName = row["picture"];
    // The places of the words in these lists are the numbers in the file, so their order is part
    // of its format.
    layer.type = choose(row, "kind", {"rolls", "passes"}, problems);
    layer.anchor = choose(row, "side", {"left", "middle", "right"}, problems);
    layer.flipX = choose(row, "mirrored", {"no", "yes"}, problems) == 1;
    layer.overlap = static_cast<int16_t>(row.number("overlap", 0, problems));
    layer.delay = static_cast<int16_t>(row.number("delay", 1, problems));
    // An empty field counts as the first word, so "yes" stands first here, but "no" for
    // "mirrored".
    layer.visible = choose(row, "visible", {"yes", "no"}, problems) == 0;

    int hundredths = 0;
    // 32767 hundredths are 327.67. The limit keeps the speed within a short, as writeLayer stores
    // it.
    if (!readHundredths(row["speed"], hundredths) || hundredths < 0 || hundredths > INT16_MAX) {
        problems.add(row.place(), "\"speed\" must lie between 0 and 327");
    }
    // Stored negated: a speed of 1.5 becomes -150.
    layer.speed = float(-hundredths);
    return layer;
}

// Needs the layer's number to be set already, since number 1 has a rule of its own.
void checkLayer(Workshop& workshop, const MapM& layer, const Place& place) {
    const Picture* picture = workshop.drawings.find(layer.fileName);
    if (!picture || !picture->isFile()) {
        return workshop.problems.add(place, "there is no file \"" + layer.fileName + "\"");
    }
    if (layer.type == MapM::kRolling && picture->height <= layer.overlap) {
        workshop.problems.add(place, "the picture must be higher than its overlap");
    }
    if (layer.tag == 1 && (layer.type != MapM::kRolling || picture->width < kScreenWidth)) {
        workshop.problems.add(place, "the first layer must roll and be as wide as the screen");
    }
}

void addToSkies(Workshop& workshop, const Table::Row& row, const std::vector<std::string>& skies,
                int number) {
    const std::string name = std::to_string(number);
    for (const std::string& sky : skies) {
        workshop.names.add(layerOfSky(sky), name, number, row.place());
    }
    // An empty field means visible, so the row itself has to say "no".
    if (row["visible"] != "no") {
        workshop.problems.add(row.place(), "a layer of a sky is built invisible");
    }
}

void writeLayer(zok::DataOutputStreamEx& out, const MapM& layer) {
    out.writeUTF(zok::String(layer.fileName));
    out.writeShort(layer.type);
    out.writeShort(layer.anchor);
    out.writeBoolean(layer.visible);
    out.writeShort(static_cast<int>(layer.speed));
    out.writeShort(layer.tag);
    out.writeBoolean(layer.flipX);
    out.writeShort(layer.overlap);
    out.writeShort(layer.delay);
}

}  // namespace

std::string layerOfSky(const std::string& sky) {
    return "layer of the sky \"" + sky + "\"";
}

void makeBackdrops(Workshop& workshop) {
    const std::string path = workshop.sources + "/battle/backdrops.csv";
    Problems& problems = workshop.problems;
    const Table table(path, readText(path), problems);
    std::map<int, std::vector<MapM>> maps;
    std::map<int, int16_t> counts;  // by map, of the layers without a sky
    int16_t nextOfSkies = kFirstOfSkies;
    for (const Table::Row& row : table.rows()) {
        MapM layer = readLayer(row, problems);
        const std::vector<std::string> skies = wordsOf(row["skies"]);
        if (!skies.empty()) {
            // Taken once for the row, so the layer has the same number in all its maps: 101 for
            // the first row with a sky, 102 for the next.
            layer.tag = nextOfSkies++;
            addToSkies(workshop, row, skies, layer.tag);
        }
        const std::vector<std::string> ids = wordsOf(row["map"]);
        if (ids.empty()) problems.add(row.place(), "the layer belongs to no map");
        for (const std::string& map : ids) {
            int id = 0;
            if (!readNumber(map, id)) problems.add(row.place(), "there is no map " + map);
            // Set anew for each map, as the counts differ: one row may be layer 1 in map 2 and
            // layer 4 in map 3.
            if (skies.empty()) layer.tag = ++counts[id];
            checkLayer(workshop, layer, row.place());
            maps[id].push_back(layer);
        }
    }
    // Only after the last row is it known which maps there are.
    for (const int id : kNeededMaps) {
        if (maps.count(id)) continue;
        workshop.problems.add(table.place(), "there is no map " + std::to_string(id));
    }

    workshop.output.write("map/maps.bin", [&](zok::DataOutputStreamEx& out) {
        out.writeShort(static_cast<int>(maps.size()));
        // The maps come out ascending by id; the layers keep the order of their rows.
        for (const auto& [id, layers] : maps) {
            out.writeShort(id);
            out.writeShort(static_cast<int>(layers.size()));
            for (const MapM& layer : layers) writeLayer(out, layer);
        }
    });
}

}  // namespace assetc
