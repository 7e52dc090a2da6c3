#pragma once

#include <string>
#include <vector>

#include "engine/base/Geometry.h"

class Layouts;

namespace cc {
class UIBase;
}

namespace engine {
class Label;
class Node;
class Sprite;
}  // namespace engine

namespace gallery {

// One feature, drawn by the engine in a scene of its own of 480 x 854 units.
struct Page {
    std::string name;  // and that of its picture
    int frames;        // that pass before the picture is taken
    void (*fill)(engine::Node& page);
};

// A file adds its pages by defining one of these:
//
//     const Pages pages{{"blending", 1, showBlending}, {"flips", 1, showFlips}};
struct Pages {
    Pages(std::initializer_list<Page> pages);

    // Those of all files, by name.
    static std::vector<Page>& all();
};

// --- what many pages show. World coordinates, as everywhere in the tree.

// A picture from tests/gallery/pictures.
engine::Sprite* addPicture(engine::Node& page, const std::string& file, engine::Vec2 position);
// Small words over all else.
engine::Label* addCaption(engine::Node& page, const std::string& text, engine::Vec2 place);
cc::UIBase* openForm(engine::Node& page, const Layouts& layouts, const std::string& name);

}  // namespace gallery
