#pragma once

#include <memory>
#include <string>

#include "engine/base/Value.h"
#include "engine/scene/Node.h"

namespace engine {

struct TileMapFile;

// A landscape of tiles. Its layers lie below all children whose z is not negative.
class TileMap : public Node {
public:
    // Null, with a log line, when the file is missing or no map. Files are read once.
    static TileMap* create(const std::string& file);

    // The objects of a group in the order of the file; none when there is no such group. An object
    // has the numbers "x" and "y" of its lower left corner, counted from that of the map, "width"
    // and "height", and its own properties as texts.
    const Value::Array& getObjects(const std::string& group) const;

    void draw(Renderer* renderer, const Transform& transform, uint32_t flags) override;

private:
    std::shared_ptr<const TileMapFile> file_;
};

}  // namespace engine
