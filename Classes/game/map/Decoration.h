#pragma once

#include "game/map/MapLayer.h"

namespace zok {

// A layer of the backdrop with one picture that passes by now and then, one or two windows apart.
class Decoration : public MapLayer {
public:
    static Decoration* create(const std::string& name, int16_t delay, bool visible);
    bool initWithFile(const std::string& name, int16_t delay, bool visible);

    using Node::setPosition;
    void setPosition(Vec2 position) override;

private:
    void addPictures() override;
    // With its lower edge at this height of the window.
    void placeInWindow(float y);
};

}  // namespace zok
