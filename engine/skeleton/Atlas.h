#pragma once

#include <string>
#include <vector>

#include "engine/draw/Texture.h"

namespace engine::skeleton {

// Where a picture lies on a page, perhaps turned and without its empty edges.
struct AtlasRegion {
    std::string name;
    RefPtr<Texture> texture;  // null when the page's picture is missing
    Size pageSize;
    Vec2 corner;     // upper left, on the page
    Size size;       // before turning
    int turned = 0;  // degrees counter-clockwise: 0, 90, 180 or 270
    Size wholeSize;  // with the edges
    Vec2 offset;     // of the part without edges, from the lower left

    // The part without edges, in shares of the whole picture from its upper left.
    Rect getPart() const;
    // Where a point of the whole picture lies on the page. Both go from 0 to 1 and start at the
    // upper left.
    Vec2 toPage(Vec2 point) const;
};

// The pictures of skeletons, from an atlas text.
class Atlas : public Ref {
public:
    // Null, with a log line, when the file is missing or names no picture.
    static Atlas* createFromFile(const std::string& file);
    // Page pictures are looked for in `folder`, which is empty or ends in "/".
    static Atlas* createFromText(const std::string& text, const std::string& folder);

    // Null when there is none of that name.
    const AtlasRegion* findRegion(const std::string& name) const;

private:
    std::vector<AtlasRegion> regions_;
};

}  // namespace engine::skeleton
