#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "zokCore/component/SingletonT.h"

namespace zok {

// One layer of a backdrop, as the map file describes it.
struct MapM {
    static constexpr int16_t kRolling = 0;
    static constexpr int16_t kDecoration = 1;

    int16_t type = kRolling;
    int16_t anchor = 0;  // 0 left, 1 centred, 2 right
    int16_t tag = 0;
    int16_t overlap = 0;  // of two tiles
    int16_t delay = 0;    // frames until the layer is active
    std::string fileName;
    bool visible = false;
    bool flipX = false;
    float speed = 0;  // hundredths of a point per frame; negative is down
};

// The backdrops of the battles, each a list of layers from the back to the front.
class MapManager {
public:
    // A file that is cut short gives the layers that are whole.
    void load(const char* path);
    // Null when there is no such map.
    const std::vector<MapM>* getMap(int id) const;

private:
    std::map<int, std::vector<MapM>> maps_;
};

}  // namespace zok
