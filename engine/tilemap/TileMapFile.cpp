/*
 * Reads tile maps in XML and turns them into tiles with places and texture corners. A Reader
 * handles one map: it takes the measures first, then the tilesets, which become sheets, then the
 * layers, whose numbers are looked up in those sheets, and the objects. The file counts rows and
 * heights from the top, the result from the bottom, so y is turned round on the way. A wrong head
 * makes the whole map fail, a damaged layer only itself. TileMapFile::get keeps each map that was
 * read.
 */
#include "engine/tilemap/TileMapFile.h"

#include <algorithm>
#include <charconv>
#include <filesystem>
#include <pugixml.hpp>

#include "engine/base/Log.h"
#include "engine/base/Unpack.h"
#include "engine/service/Files.h"

namespace engine {

namespace {

// More cells than any map has; a damaged file may promise anything.
constexpr unsigned kMostCells = 1 << 20;

// The upper bits of a tile's number tell how it is turned.
constexpr uint32_t kFlippedX = 1u << 31, kFlippedY = 1u << 30, kTransposed = 1u << 29;
// The 29 bits below the flags: 0x80000005 is tile 5, flipped in x.
constexpr uint32_t kNumber = kTransposed - 1;

// Names in a file are relative to that file.
std::string besides(const std::string& file, const std::string& name) {
    // "maps/town/a.tmx" and "../tiles.png" give "maps/tiles.png". An absolute name stays as it is.
    return (std::filesystem::path(file).parent_path() / name).lexically_normal().generic_string();
}

// --- the numbers of a layer

std::vector<uint32_t> readCsv(std::string_view text) {
    std::vector<uint32_t> numbers;
    const char *at = text.data(), *end = at + text.size();
    while (true) {
        at = std::find_if(at, end, [](char c) { return c >= '0' && c <= '9'; });
        uint32_t number = 0;
        const auto result = std::from_chars(at, end, number);
        // Ends here at the end of the text, where no digits are left, and also at a number that
        // does not fit 32 bits. In that case the list is too short, and readLayer refuses the
        // layer.
        if (result.ec != std::errc()) return numbers;
        numbers.push_back(number);
        at = result.ptr;
    }
}

std::vector<uint32_t> readBytes(const std::vector<uint8_t>& bytes) {
    std::vector<uint32_t> numbers;
    // The lowest byte comes first: 05 00 00 80 is 0x80000005. Bytes left over at the end that make
    // no whole number are dropped.
    for (size_t i = 0; i + 3 < bytes.size(); i += 4) {
        numbers.push_back(bytes[i] | bytes[i + 1] << 8 | bytes[i + 2] << 16 |
                          uint32_t(bytes[i + 3]) << 24);
    }
    return numbers;
}

std::vector<uint32_t> readNumbers(pugi::xml_node data, size_t count) {
    const std::string encoding = data.attribute("encoding").value();
    const std::string compression = data.attribute("compression").value();
    if (encoding == "csv") return readCsv(data.text().get());
    if (encoding == "base64") {
        const std::vector<uint8_t> bytes = decodeBase64(data.text().get());
        // A full layer has four bytes for each cell, hence the size given to unpack.
        return readBytes(compression.empty() ? bytes : unpack(bytes, count * 4));
    }
    std::vector<uint32_t> numbers;
    // Without an encoding each cell is an element of its own; one without a "gid" counts as 0, an
    // empty cell, and keeps the others in place.
    for (const pugi::xml_node tile : data.children("tile")) {
        numbers.push_back(tile.attribute("gid").as_uint());
    }
    return numbers;
}

// --- the whole

class Reader {
public:
    explicit Reader(const std::string& file) : name_(file) {}

    bool read() {
        pugi::xml_document document;
        if (!load(name_, document)) return false;
        const pugi::xml_node map = document.child("map");
        const std::string orientation = map.attribute("orientation").as_string("orthogonal");
        columns_ = map.attribute("width").as_uint();
        rows_ = map.attribute("height").as_uint();
        cell_ = {map.attribute("tilewidth").as_float(), map.attribute("tileheight").as_float()};
        // Dividing avoids a product that could overflow: with 1024 rows, at most 1024 columns
        // pass. The test for 0 rows has to stand before it. The sizes are compared with a negation
        // so that a NaN fails as well.
        if (orientation != "orthogonal" || columns_ == 0 || rows_ == 0 ||
            columns_ > kMostCells / rows_ || !(cell_.width > 0) || !(cell_.height > 0)) {
            return false;
        }
        result_.size = {float(columns_) * cell_.width, float(rows_) * cell_.height};
        // Tilesets come first, because addTile looks for its sheet in sheets_ and leaves out what
        // it does not find. The height set above is needed by readObjects.
        for (const pugi::xml_node set : map.children("tileset")) readTileset(set);
        for (const pugi::xml_node layer : map.children("layer")) readLayer(layer);
        for (const pugi::xml_node group : map.children("objectgroup")) readObjects(group);
        return true;
    }

    // Moves the result out, so it is called once, after read() has returned true.
    TileMapFile take() { return std::move(result_); }

private:
    // A picture with one tile or with many.
    struct Sheet {
        // A sheet answers for the numbers from first to first + count - 1.
        uint32_t first;  // number of its first tile
        uint32_t count;
        uint32_t columns;
        Texture* texture;
        Size tile;
        float margin, spacing;
    };

    static bool load(const std::string& file, pugi::xml_document& document) {
        const std::string text = Files::get().readText(file);
        // The document keeps its own copy of the text, which ends with this function.
        return document.load_buffer(text.data(), text.size());
    }

    void readTileset(pugi::xml_node set) {
        const uint32_t first = set.attribute("firstgid").as_uint();
        const std::string source = set.attribute("source").value();
        // A set inside the map has pictures relative to the map; one in its own file, relative to
        // that file. The first number stands in the map in both cases.
        if (source.empty()) return readSheets(set, first, name_);

        const std::string file = besides(name_, source);
        pugi::xml_document document;
        if (!load(file, document)) log("no tiles in %s", file.c_str());
        // When nothing could be loaded, the node is empty and has neither attributes nor children,
        // so no sheet is added and the map is still read.
        readSheets(document.child("tileset"), first, file);
    }

    void readSheets(pugi::xml_node set, uint32_t first, const std::string& file) {
        if (Texture* texture = readTexture(set, file)) {
            const auto number = [&](const char* name) -> int64_t {
                return set.attribute(name).as_uint();
            };
            const int64_t width = number("tilewidth"), height = number("tileheight"),
                          margin = number("margin"), spacing = number("spacing");
            const auto countAlong = [&](int length, int64_t tile) {
                // The last tile needs no spacing behind it, so one is added before dividing: 135
                // pixels with margin 1, spacing 2 and tiles of 32 give 136 / 34 = 4, where 134 /
                // 34 would give 3. A margin larger than the picture gives 0, not a negative count.
                return tile > 0 ? uint32_t(std::max<int64_t>(length - margin + spacing, 0) /
                                           (tile + spacing))
                                : 0;
            };
            const uint32_t columns = countAlong(texture->getPixelsWide(), width);
            const uint32_t rows = countAlong(texture->getPixelsHigh(), height);
            sheets_.push_back({first, columns * rows, columns, texture,
                               Size(float(width), float(height)), float(margin), float(spacing)});
        }
        for (const pugi::xml_node tile : set.children("tile")) {
            Texture* texture = readTexture(tile, file);
            // Tiles that only carry other data have no picture of their own and are already part
            // of the sheet above.
            if (!texture) continue;
            // In a set of single pictures each tile becomes a sheet of one, with the size of its
            // picture; with first 10 and id 3 it is tile 13.
            sheets_.push_back({first + tile.attribute("id").as_uint(), 1, 1, texture,
                               texture->getContentSize(), 0, 0});
        }
    }

    Texture* readTexture(pugi::xml_node parent, const std::string& file) {
        const std::string source = parent.child("image").attribute("source").value();
        if (source.empty()) return nullptr;
        Texture* texture = TextureCache::get().addImage(besides(file, source));
        // Sheets and tiles hold plain pointers; this reference keeps the texture alive as long as
        // the map's content.
        if (texture) result_.textures.emplace_back(texture);
        return texture;
    }

    void readLayer(pugi::xml_node layer) {
        if (!layer.attribute("visible").as_bool(true)) return;
        const size_t count = size_t(columns_) * rows_;
        const std::vector<uint32_t> numbers = readNumbers(layer.child("data"), count);
        // The loop below reads one number for every cell, so a list of another length is refused
        // as a whole.
        if (numbers.size() != count) {
            log("%s has a damaged layer \"%s\"", name_.c_str(), layer.attribute("name").value());
            return;
        }
        const Vec2 offset(layer.attribute("offsetx").as_float(),
                          -layer.attribute("offsety").as_float());
        TileMapFile::Layer result{{},
                                  std::clamp(layer.attribute("opacity").as_float(1), 0.0f, 1.0f)};
        for (size_t i = 0; i < count; ++i) {
            // The file goes row by row from the top. With 10 columns and 5 rows, cell 13 is in
            // column 3 and row 1, which is row 3 from below.
            const Vec2 corner(float(i % columns_) * cell_.width,
                              float(rows_ - 1 - i / columns_) * cell_.height);
            addTile(numbers[i], corner + offset, result.tiles);
        }
        result_.layers.push_back(std::move(result));
    }

    // Tiles stand on the lower left corner of their cell, however large they are.
    void addTile(uint32_t number, Vec2 corner, std::vector<TileMapFile::Tile>& tiles) const {
        const uint32_t plain = number & kNumber;
        const auto sheet = std::find_if(sheets_.begin(), sheets_.end(), [&](const Sheet& s) {
            // The first comparison guards the second, since an unsigned difference below zero
            // would wrap round to a huge number.
            return plain >= s.first && plain - s.first < s.count;
        });
        // 0 is an empty cell. A sheet that was found has a count above 0, so its columns are not 0
        // either and the divisions below are sound.
        if (plain == 0 || sheet == sheets_.end()) return;

        const uint32_t index = plain - sheet->first;
        // Counted from the upper left of the picture. With 4 columns, margin 1, spacing 2 and
        // tiles of 32, index 6 is in column 2 and row 1, at x = 1 + 2 * 34 = 69 and y = 1 + 34 =
        // 35.
        const Vec2 pixel(
            sheet->margin + float(index % sheet->columns) * (sheet->tile.width + sheet->spacing),
            sheet->margin + float(index / sheet->columns) * (sheet->tile.height + sheet->spacing));
        const Size whole = sheet->texture->getContentSize();
        // Half a pixel inside, or the neighbours on the sheet would show as seams.
        const float left = (pixel.x + 0.5f) / whole.width, top = (pixel.y + 0.5f) / whole.height;
        const float right = (pixel.x + sheet->tile.width - 0.5f) / whole.width;
        const float bottom = (pixel.y + sheet->tile.height - 0.5f) / whole.height;

        TileMapFile::Tile tile{sheet->texture,
                               {corner, sheet->tile},
                               {{left, bottom}, {right, bottom}, {left, top}, {right, top}}};
        // The names are references to the four corners, so swapping them changes the tile itself.
        auto& [bottomLeft, bottomRight, topLeft, topRight] = tile.corners;
        // Mirrors the tile along the line from its upper left to its lower right, which also
        // exchanges width and height. It must come before the flips: transposed and then flipped
        // in x is a quarter turn clockwise, while the other order would turn it the other way.
        if (number & kTransposed) {
            std::swap(bottomLeft, topRight);
            std::swap(tile.place.size.width, tile.place.size.height);
        }
        if (number & kFlippedX) {
            std::swap(bottomLeft, bottomRight);
            std::swap(topLeft, topRight);
        }
        if (number & kFlippedY) {
            std::swap(bottomLeft, topLeft);
            std::swap(bottomRight, topRight);
        }
        tiles.push_back(tile);
    }

    // Objects get their lower left corner in the map's coordinates. On a map 320 high, one with y
    // 64 and height 32 ends at 320 - 64 - 32 = 224; if it shows a tile, y is already its lower
    // edge, and it stands at 256.
    void readObjects(pugi::xml_node group) {
        Value::Array objects;
        for (const pugi::xml_node object : group.children("object")) {
            const auto number = [&](const char* name) { return object.attribute(name).as_float(); };
            // Objects that show a tile are placed by their lower edge, all others by the upper one.
            const float below = object.attribute("gid") ? 0 : number("height");
            // The file's own number of an object is left out: "id" is a name that maps use.
            Value::Object properties{{"x", number("x")},
                                     {"y", result_.size.height - number("y") - below},
                                     {"width", number("width")},
                                     {"height", number("height")}};
            for (const pugi::xml_node own : object.child("properties").children("property")) {
                const pugi::xml_attribute value = own.attribute("value");
                // A property has its value in the attribute or, without one, as the text inside
                // the element. It is put behind the four numbers and replaces none of them, even
                // under the same name.
                properties.push_back(
                    {own.attribute("name").value(), value ? value.value() : own.text().get()});
            }
            objects.emplace_back(std::move(properties));
        }
        // Of two groups with the same name the first stays.
        result_.objects.emplace(group.attribute("name").value(), std::move(objects));
    }

    std::string name_;
    TileMapFile result_;
    std::vector<Sheet> sheets_;
    uint32_t columns_ = 0, rows_ = 0;
    Size cell_;
};

}  // namespace

std::shared_ptr<const TileMapFile> TileMapFile::get(const std::string& file) {
    static auto* known = new std::unordered_map<std::string, std::shared_ptr<const TileMapFile>>;
    const auto found = known->find(file);
    if (found != known->end()) return found->second;

    Reader reader(file);
    if (!reader.read()) {
        // A failure is not kept, so the next call tries the file again.
        log("no tile map in %s", file.c_str());
        return nullptr;
    }
    // Callers share this one object; it is const because a change would show in every map made
    // from the file.
    return (*known)[file] = std::make_shared<TileMapFile>(reader.take());
}

}  // namespace engine
