#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "tools/assetc/base/Table.h"
#include "tools/assetc/pictures/Image.h"

namespace pugi {
class xml_document;
}

namespace assetc {

// One picture of the game: a drawing with some of its layers and its colours, at a size in design
// units.
struct Picture {
    std::string name;  // as the game asks for it: "img/lucky.png"
    std::string layers;
    std::string colours;
    std::string svg;  // complete: what it looks like depends on nothing else
    int width = 0;
    int height = 0;
    std::string use;        // "file" or "both"; empty: what its folder stands for
    int order = 0;          // of the tables' rows
    std::string movesLike;  // an animation, where it is a painted copy of that one's
    int action = -1;        // its number in the animation that it belongs to; -1: by the order
    Place place;

    // Frames lie in the atlases, files are loaded by their path, parts belong to an animation.
    bool isFrame() const;
    bool isFile() const;
    bool isPart() const;
    // All that its look depends on.
    std::string recipe() const { return svg + " " + std::to_string(width); }
};

// Reads the drawings: each "NAME.svg" holds layers, the table "NAME.csv" beside it says which
// pictures are made from them, and "colours.css" gives the colours of all.
class Drawings {
public:
    Drawings(const std::string& folder, Problems& problems);
    ~Drawings();

    // All pictures whose name begins with `folder`, sorted by name.
    std::vector<const Picture*> in(const std::string& folder) const;
    const Picture* find(const std::string& name) const;

    // Whether "colours.css" has a set of that name.
    bool hasColours(const std::string& set) const;
    // Adds the animation "jade-dart", which is "dart" in jade and moves like it. Layers with
    // colours of their own keep them.
    void paint(const std::string& animation, const std::string& colours);

private:
    void readTable(const std::string& path);
    void check(const Picture& picture);
    void add(const Table::Row& row, const pugi::xml_document& drawing);
    // Puts the chosen layers together and finds the height.
    void compose(Picture& picture, const pugi::xml_document& drawing);

    Problems& problems_;
    std::string colours_;
    std::unique_ptr<pugi::xml_document> shared_;  // filters and gradients for every drawing
    std::map<std::string, Picture> pictures_;
};

// Draws them all, on every core.
std::vector<Image> draw(const std::vector<const Picture*>& pictures, Problems& problems);

}  // namespace assetc
