#pragma once

#include <vector>

#include "engine/draw/Renderer.h"

namespace engine::skeleton {

// Cuts triangles so that only what lies inside an outline is left. The outline may bend inwards,
// but must not cross itself.
class OutlineClip {
public:
    explicit OutlineClip(std::vector<Vec2> outline);

    // Replaces the triangles by their parts inside.
    void cut(std::vector<Vertex>& vertices, std::vector<uint16_t>& indices) const;

private:
    std::vector<std::vector<Vec2>> parts_;  // counter-clockwise, without inward bends
};

}  // namespace engine::skeleton
