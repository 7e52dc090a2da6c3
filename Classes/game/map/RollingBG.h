#pragma once

#include "game/map/MapLayer.h"

namespace zok {

// A layer of the backdrop that covers the window with one picture above the other, without end.
class RollingBG : public MapLayer {
public:
    static RollingBG* create(const std::string& name, int16_t overlap, int16_t delay, bool visible);
    bool initWithFile(const std::string& name, int16_t overlap, int16_t delay, bool visible);

    using Node::setPosition;
    void setPosition(Vec2 position) override;

private:
    void addPictures() override;

    int16_t overlap_ = 0;
    int step_ = 0;  // from one tile to the next
};

}  // namespace zok
