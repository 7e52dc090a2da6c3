/*
 * Shows a tile map as a node. create() takes the content from TileMapFile, which the maps of the
 * same file share and none may change; draw() turns each visible tile into a quad, layer by layer
 * in the order of the file, and getObjects() hands out the objects. A TileMap needs its file_ for
 * both, so it is made through create().
 */
#include "engine/tilemap/TileMap.h"

#include "engine/draw/Renderer.h"
#include "engine/tilemap/TileMapFile.h"

namespace engine {

TileMap* TileMap::create(const std::string& file) {
    auto content = TileMapFile::get(file);
    if (!content) return nullptr;
    auto* map = engine::create<TileMap>();
    map->setContentSize(content->size);
    map->file_ = std::move(content);
    return map;
}

const Value::Array& TileMap::getObjects(const std::string& group) const {
    static const auto* const kNone = new Value::Array;
    const auto found = file_->objects.find(group);
    return found == file_->objects.end() ? *kNone : found->second;
}

void TileMap::draw(Renderer* renderer, const Transform& transform, uint32_t) {
    const float globalZ = getEffectiveGlobalZOrder();
    for (const TileMapFile::Layer& layer : file_->layers) {
        // Rounded to the nearest: half of 255 gives 128. The layer's opacity was clamped to 0 to 1
        // on reading, so the result fits a byte.
        const auto opacity = uint8_t(layer.opacity * float(getDisplayedOpacity()) + 0.5f);
        const Color4B color = premultiplied(getDisplayedColor(), opacity);
        for (const TileMapFile::Tile& tile : layer.tiles) {
            const Rect& place = tile.place;
            // Tested tile by tile, so a large map costs quads only for what is on the screen.
            if (!renderer->isVisible(transform.apply(place))) continue;
            const auto vertex = [&](float x, float y, Vec2 corner) {
                const Vec2 at = transform.apply(Vec2(x, y));
                return Vertex{at.x, at.y, 0, color, corner.x, corner.y};
            };
            *renderer->addQuads(globalZ, {tile.texture, getGLProgramState(), {}}, 1) = {
                vertex(place.minX(), place.minY(), tile.corners[0]),
                vertex(place.maxX(), place.minY(), tile.corners[1]),
                vertex(place.minX(), place.maxY(), tile.corners[2]),
                vertex(place.maxX(), place.maxY(), tile.corners[3])};
        }
    }
}

}  // namespace engine
