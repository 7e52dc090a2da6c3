/*
 * Reads a binary map file into lists of layers, one list for each map id, and hands them out by
 * id. A layer is kept only if the data lasted to its end.
 */
#include "game/map/MapManager.h"

#include "core/DataInputStreamEx.h"
#include "engine/base/Log.h"

namespace zok {

namespace {

// The reads follow the order of the file, which is not the order of the fields in MapM. A swapped
// line would shift the meaning of the values after it.
MapM readLayer(DataInputStreamEx& in) {
    const auto number = [&in] { return static_cast<int16_t>(in.readShort()); };
    MapM layer;
    layer.fileName = in.readUTF();
    layer.type = number();
    layer.anchor = number();
    layer.visible = in.readBoolean();
    layer.speed = number();
    layer.tag = number();
    layer.flipX = in.readBoolean();
    layer.overlap = number();
    layer.delay = number();
    return layer;
}

}  // namespace

void MapManager::load(const char* path) {
    DataInputStreamEx in(path);
    for (int mapsLeft = in.readShort(); mapsLeft > 0; --mapsLeft) {
        const int id = in.readShort();
        int layersLeft = in.readShort();
        if (in.ranOut()) break;

        std::vector<MapM>& layers = maps_[id];
        // An id that comes again replaces its earlier layers.
        layers.clear();
        for (; layersLeft > 0 && !in.ranOut(); --layersLeft) {
            MapM layer = readLayer(in);
            if (!in.ranOut()) layers.push_back(std::move(layer));
        }
        if (in.ranOut()) break;
    }
    if (in.ranOut()) engine::log("The map file %s is missing or cut short", path);
}

const std::vector<MapM>* MapManager::getMap(int id) const {
    const auto found = maps_.find(id);
    return found == maps_.end() ? nullptr : &found->second;
}

}  // namespace zok
