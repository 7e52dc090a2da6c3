#pragma once

#include "engine/draw/DrawNode.h"

namespace engine {

// Shows at the edges of a scroll view which part of its content is seen, and fades when nothing
// moves any more.
class ScrollBar : public DrawNode {
public:
    static ScrollBar* create();

    // `content` lies in the space of the view. `distance` is kept from the corner between the
    // right and the lower edge, where both bars begin.
    void show(Size view, const Rect& content, Vec2 distance);

private:
    void drawThumb(Vec2 begin, Vec2 end);
};

}  // namespace engine
