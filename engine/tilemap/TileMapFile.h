#pragma once

#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/base/Value.h"
#include "engine/draw/Texture.h"

namespace engine {

// What stands in a tile map's file, ready to be drawn. Coordinates are those of the map: from its
// lower left corner, y up.
struct TileMapFile {
    // A tile in its place, and what of the texture each corner shows, in the order of a quad.
    struct Tile {
        Texture* texture;
        Rect place;
        Vec2 corners[4];
    };
    struct Layer {
        std::vector<Tile> tiles;
        float opacity;
    };

    Size size;
    std::vector<Layer> layers;                              // that can be seen, from below
    std::unordered_map<std::string, Value::Array> objects;  // by group
    std::vector<RefPtr<Texture>> textures;

    // Read once and kept. Null, with a log line, when the file is missing or no map.
    static std::shared_ptr<const TileMapFile> get(const std::string& file);
};

}  // namespace engine
